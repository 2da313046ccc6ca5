namespace Vantorix.Game;

/// <summary>When the gauge of the golden ship is shown, and what fills it.</summary>
public partial class BattleScreen
{
    public GoldenShipGauge? GoldenShipGauge;

    /// <summary>Additional damage of a golden ship, as a share of its normal damage.</summary>
    public float GoldenDamageBonus;

    /// <summary>How much faster a golden ship can evolve again.</summary>
    public float GoldenEvolveSpeedFactor = 1;

    /// <summary>Number of living bosses.</summary>
    public int LivingBossCount;

    bool hasForcedGoldenShip;

    public void StartFightingBoss() => LivingBossCount++;

    public void EndFightingBoss() => LivingBossCount--;

    public void FillGoldenShipGauge(float experience)
    {
        if (GoldenShipGauge is { GameObject.IsActive: true } gauge)
            gauge.AddExperience(experience);
    }

    /// <summary>
    /// Prepares the gauge for the current ship. Hides it if the ship has no golden form, or has already been golden in
    /// this battle.
    /// </summary>
    public void PrepareGoldenShipGauge()
    {
        if (GoldenShipGauge is not { } gauge)
            return;
        int shipIndex = PlayerController.Instance.CurrentShipIndex;
        bool canBecomeGolden = GoldenShipGauge.MaxLevelOf(shipIndex) > 0 && !gauge.HasShipBeenGolden[shipIndex];
        if (canBecomeGolden)
        {
            gauge.GameObject.SetActive(true);
            gauge.ResetGauge();
        }
        else
        {
            gauge.ResetAndHide();
        }
    }

    /// <summary>
    /// Restores the golden look when the player collects the current ship again, possibly with another skin.
    /// </summary>
    public void RestoreGoldenLook()
    {
        if (IsShipGolden())
            GoldenShipGauge!.ShowGoldenLook(true);
    }

    /// <summary>Makes the ship golden, once per battle. Triggered by a super wing.</summary>
    public void MakeShipGoldenOnce()
    {
        if (hasForcedGoldenShip || GoldenShipGauge is not { } gauge)
            return;
        hasForcedGoldenShip = true;
        if (IsShipGolden())
            return;
        gauge.GameObject.SetActive(true);
        gauge.GiveBonusesUpToLevel(1);
        // If the player owns the golden form, the gauge can still fill further, unless the ship has already been golden
        // in this battle.
        if (gauge.HasShipBeenGolden[PlayerController.Instance.CurrentShipIndex])
            gauge.ProgressPanel.SetActive(false);
    }

    public bool IsShipGolden() => GoldenShipGauge is { GameObject.IsActive: true, Level: >= 1 };
}
