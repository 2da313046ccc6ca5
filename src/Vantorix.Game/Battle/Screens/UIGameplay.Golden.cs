namespace Vantorix.Game;

/// <summary>When the gauge of the golden ship is shown, and what fills it.</summary>
public partial class UIGameplay
{
    public UIHexPower? uiHextechPower;
    public float perDmgGoldenShip;
    public float perReduceEvolveGolden = 1;

    /// <summary>Number of living bosses.</summary>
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

    /// <summary>
    /// Restores the golden look when the player collects the current ship again, possibly with another skin.
    /// </summary>
    public void RestoreGoldenLook()
    {
        if (IsGoldenShip())
            uiHextechPower!.ShowGold(true);
    }

    /// <summary>Makes the ship golden, once per battle. Triggered by a super wing.</summary>
    public void ForceGoldenShip()
    {
        if (wingActiveGolden || uiHextechPower is not { } gauge)
            return;
        wingActiveGolden = true;
        if (IsGoldenShip())
            return;
        gauge.GameObject.SetActive(true);
        gauge.ForceActiveGolden(1);
        // If the player owns the golden form, the gauge can still fill further, unless the ship has already been golden
        // in this battle.
        if (gauge.shipActivated[PlayerController.Instance.typeBull])
            gauge.progressObj.SetActive(false);
    }

    public bool IsGoldenShip() => uiHextechPower is { GameObject.Active: true, levelPower: >= 1 };
}
