using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The shields of ships 8 and 12. They are started by the weapon, an evolve or an item, show a countdown, and recharge
/// after use. Other ships can get them from an item, too.
/// </summary>
public sealed class ShipShields(PlayerShip ship)
{
    public GameObject? Ship8Shield;
    public GameObject? Ship12Shield;

    /// <summary>Shown if ship 12's shield was started by its evolve.</summary>
    public GameObject? Ship12Lightning;

    /// <summary>
    /// Whether the shield that was used last still recharges. Until then, neither of the two starts, unless it is
    /// forced.
    /// </summary>
    bool isRecharging;

    /// <summary>Game time at which the shield's effects end; 0 if no end is scheduled.</summary>
    double endTime;
    Routine? rechargeRoutine;
    Routine? endRoutine;

    /// <summary>Collects damage while ship 8's shield is up, and releases it as an explosion.</summary>
    public ShieldCharge Ship8Charge { get; } = new(ship);

    public bool HasUsedShip8Shield { get; private set; }
    public bool HasUsedShip12Shield { get; private set; }
    public bool IsShip12ShieldFromEvolve { get; private set; }

    /// <param name="forced">Whether to start the shield even if it still recharges.</param>
    public void ActivateShip8Shield(float duration, bool forced)
    {
        if (ship.IsDead || (isRecharging && !forced))
            return;
        HasUsedShip8Shield = true;
        double damageBefore = Battlefield.TotalDamage;
        SoundManager.Instance.PlayEffect("shield-on", 0.7f);
        Raise(Ship8Shield, duration);
        // An ability that only these two skins have.
        bool canChargeShield = BattleSkins.GetSkin(8) is 4 or 6;
        if (canChargeShield)
            Ship8Charge.Start(duration, damageBefore);
    }

    /// <summary>Starts the shield of ship 12, which also turns the ship into a robot.</summary>
    /// <param name="forced">Whether to start the shield even if it still recharges.</param>
    public void ActivateShip12Shield(float duration, bool forced)
    {
        if (ship.IsDead || (isRecharging && !forced))
            return;
        HasUsedShip12Shield = true;
        ship.Controller.Weapons.Current.OnShip12ShieldStarted();
        Raise(Ship12Shield, duration);
    }

    internal void ActivateShip12ShieldByEvolve(float duration)
    {
        IsShip12ShieldFromEvolve = true;
        ActivateShip12Shield(duration, forced: true);
    }

    void Raise(GameObject? shield, float duration)
    {
        shield?.SetActive(true);
        ship.Protection.ExtendShield(duration);
        ScheduleEnd(duration);
        StartRecharge();
        RestartCountdown(shield, duration);
    }

    void StartRecharge()
    {
        isRecharging = true;
        ship.StopRoutine(rechargeRoutine);
        float seconds = GameRandom.Range(EvolveWait.Interval.Min, EvolveWait.Interval.Max);
        rechargeRoutine = ship.StartRoutine(Recharge(seconds));
    }

    IEnumerator Recharge(float seconds)
    {
        yield return Wait.Seconds(seconds);
        isRecharging = false;
    }

    internal void FinishRecharging() => isRecharging = false;

    static void RestartCountdown(GameObject? shield, float duration)
    {
        if (shield?.GetInChildren<ShieldCountdown>(inactive: true) is not { } countdown)
            return;
        countdown.TotalSeconds = duration;
        countdown.Restart();
    }

    /// <summary>Schedules the end of the shield's effects. Ignored if a later end is already scheduled.</summary>
    void ScheduleEnd(float delay)
    {
        if (endTime > Time.Now + delay)
            return;
        endTime = Time.Now + delay;
        ship.StopRoutine(endRoutine);
        endRoutine = ship.StartRoutine(EndAfter(delay));
    }

    IEnumerator EndAfter(float delay)
    {
        yield return Wait.Seconds(delay);
        // There is no sound for ship 12's shield, because the ship plays one when it transforms back.
        if (!BattleManager.HasEnded && Ship8Shield is { IsActive: true })
            SoundManager.Instance.PlayEffect("shield-off");
        HideEffects();
    }

    /// <summary>
    /// Ends the effects of both shields at once. The ship remains protected for the rest of their time.
    /// </summary>
    internal void End()
    {
        ship.StopRoutine(endRoutine);
        HideEffects();
    }

    void HideEffects()
    {
        Ship8Shield?.SetActive(false);
        Ship12Shield?.SetActive(false);
        Ship12Lightning?.SetActive(false);
        IsShip12ShieldFromEvolve = false;
        Ship8Charge.Hide();
        ship.Controller.Weapons.Current.OnShieldEnded();
        endTime = 0;
    }
}
