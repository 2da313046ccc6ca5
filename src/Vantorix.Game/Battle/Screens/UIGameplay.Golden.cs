namespace Vantorix.Game;

/// <summary>When the gauge of the golden ship is there, and what fills it.</summary>
public partial class UIGameplay
{
    public UIHexPower? uiHextechPower;
    public float perDmgGoldenShip;
    public float perReduceEvolveGolden = 1;

    /// <summary>Bosses alive now.</summary>
    public int activeBosses;

    bool wingActiveGolden;

    public void StartFightingBoss() => activeBosses++;

    public void EndFightingBoss() => activeBosses--;

    public void AddHexEXP(float exp)
    {
        if (uiHextechPower is { GameObject.Active: true } gauge)
            gauge.SetProgress(exp);
    }

    public void CheckHextechPower()
    {
        if (uiHextechPower is not { } gauge)
            return;
        int ship = PlayerController.Instance.typeBull;
        if (UIHexPower.GoldenLevel(ship) > 0 && !gauge.shipActivated[ship])
        {
            gauge.GameObject.SetActive(true);
            gauge.ActivatePower(ship);
        }
        else
        {
            gauge.RemoveGolden();
        }
    }

    /// <summary>The very ship that is flown has been taken, perhaps in another skin.</summary>
    public void KeepGold()
    {
        if (IsGoldenShip())
            uiHextechPower!.ShowGold(true);
    }

    /// <summary>A super wing makes the ship golden, once in a battle.</summary>
    public void ForceGoldenShip()
    {
        if (wingActiveGolden || uiHextechPower is not { } gauge)
            return;
        wingActiveGolden = true;
        if (IsGoldenShip())
            return;
        gauge.GameObject.SetActive(true);
        gauge.ForceActiveGolden(1);
        // A golden form that the player owns goes on from there, unless it has been worn already.
        if (gauge.shipActivated[PlayerController.Instance.typeBull])
            gauge.progressObj.SetActive(false);
    }

    public bool IsGoldenShip() => uiHextechPower is { GameObject.Active: true, levelPower: >= 1 };
}
