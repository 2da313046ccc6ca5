namespace Vantorix.Game;

/// <summary>The battle screen.</summary>
[Unbuilt("the battle screen")]
public partial class UIGameplay : Component
{
    public static UIGameplay? instance;

    /// <summary>Hero mines left to place; the ship does not fire while any remain.</summary>
    public int numBulletCircle;

    /// <summary>A <see cref="PilotSquad"/>, 0 for none.</summary>
    public int pilotSquadActive;

    /// <summary>Revives taken in this battle.</summary>
    public int countRelife;
    public float perDmgGoldenShip;
    public float perReduceEvolveGolden = 1;
    public UIHexPower? uiHextechPower;

    public void UpdateBulletCircle() { }
    public void CheckHextechPower() { }
    public void ForceGoldenShip() { }
    public bool IsGoldenShip() => false;
}
