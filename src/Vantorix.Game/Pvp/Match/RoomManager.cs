namespace Vantorix.Game;

[Unbuilt("match rooms")]
public partial class RoomManager : Component
{
    /// <summary>Enemies gain that much health with the player's victories.</summary>
    public static float impactHPOnWinPercentage;

    public static int CalcCPRange() => 1;

    /// <summary>The equipped skin of a ship, by weapon index.</summary>
    public static int GetShipSkinIndex(int typeBull) => ItemManager.SkinOf(typeBull + 1);
}
