namespace Vantorix.Game;

/// <summary>
/// The golden form of the ship: when its gauge is shown, what fills it, and the bonuses that the ship has now.
/// </summary>
public sealed class GoldenForm(BattleScreen screen)
{
    /// <summary>Whether <see cref="ActivateOnce"/> has been called in this battle.</summary>
    bool hasBeenActivated;

    /// <summary>Additional damage, as a share of the normal damage.</summary>
    public float DamageBonus;

    /// <summary>How much faster the ship can evolve again.</summary>
    public float EvolveSpeedFactor = 1;

    /// <summary>Null in battles without golden ships.</summary>
    GoldenShipGauge? Gauge => screen.GoldenShipGauge;

    public bool IsActive => Gauge is { GameObject.IsActive: true, Level: >= 1 };

    public void FillGauge(float experience)
    {
        if (Gauge is { GameObject.IsActive: true } gauge)
            gauge.AddExperience(experience);
    }

    /// <summary>
    /// Prepares the gauge for the current ship. Hides it if the ship has no golden form, or has already been golden in
    /// this battle.
    /// </summary>
    public void PrepareGauge()
    {
        if (Gauge is not { } gauge)
            return;
        int ship = PlayerController.Instance.CurrentShip;
        bool canBecomeGolden = GoldenShipGauge.GetMaxLevel(ship) > 0 && !gauge.HasShipBeenGolden[ship];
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
    public void RestoreLook()
    {
        if (IsActive)
            Gauge!.ShowGoldenLook();
    }

    /// <summary>
    /// Makes the ship golden, once per battle. The golden super wing does this when super mode starts for the first
    /// time. If the ship is already golden at that moment, the wing has no effect in this battle.
    /// </summary>
    public void ActivateOnce()
    {
        if (hasBeenActivated || Gauge is not { } gauge)
            return;
        hasBeenActivated = true;
        if (IsActive)
            return;
        gauge.GameObject.SetActive(true);
        gauge.GiveBonusesUpToLevel(1);
        // If the player owns the golden form, the gauge can still fill further, unless the ship has already been golden
        // in this battle.
        if (gauge.HasShipBeenGolden[PlayerController.Instance.CurrentShip])
            gauge.ProgressPanel.SetActive(false);
    }
}
