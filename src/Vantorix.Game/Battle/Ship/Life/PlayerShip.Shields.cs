using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The shields of ships 8 and 12. They are started by the weapon, an evolve or an item, show a countdown, and recharge
/// after use.
/// </summary>
public partial class PlayerShip
{
    /// <summary>
    /// Whether the shield that was used last still recharges. Until then, neither of the two starts, unless it is
    /// forced.
    /// </summary>
    public bool IsShieldRecharging;
    public bool HasUsedShip8Shield;
    public bool HasUsedShip12Shield;
    public GameObject? Ship8Shield;
    public GameObject? Ship12Shield;

    /// <summary>Shown if ship 12's shield was started by its evolve.</summary>
    public GameObject? Ship12ShieldLightning;
    public bool IsShip12ShieldFromEvolve;

    /// <summary>The shield that a partner of ship 10 gives this ship in a match.</summary>
    public Animator? Ship10ShieldAnimator;

    /// <summary>Total damage of the battle when ship 8's shield went up. Later damage charges the shield.</summary>
    public double DamageDealtAtShieldStart;

    /// <summary>Game time at which the shield's effects end; 0 if no end is scheduled.</summary>
    public double ShieldEndTime;

    Routine? shieldRechargeRoutine;
    Routine? shieldEndRoutine;

    /// <param name="forced">Whether to start the shield even if it still recharges.</param>
    public void ActivateShip8Shield(float duration, bool forced)
    {
        if (IsDead || (IsShieldRecharging && !forced))
            return;
        HasUsedShip8Shield = true;
        DamageDealtAtShieldStart = Battlefield.TotalDamage;
        Ship8Shield?.SetActive(true);
        SoundManager.SharedInstance.PlayEffect("shield-on", 0.7f);
        Protection.ExtendShield(duration);
        ScheduleShieldEnd(duration);
        bool canChargeShield = BattleSkins.OfShip(8) is 4 or 6;
        if (canChargeShield)
            StartShieldCharge(duration);
        StartShieldRecharge(ShipIndex.Ship8);
        RestartShieldCountdown(Ship8Shield, duration);
    }

    /// <summary>Starts the shield of ship 12, which also turns the ship into a robot.</summary>
    /// <param name="forced">Whether to start the shield even if it still recharges.</param>
    public void ActivateShip12Shield(float duration, bool forced)
    {
        if (IsDead || (IsShieldRecharging && !forced))
            return;
        HasUsedShip12Shield = true;
        Ship12Shield?.SetActive(true);
        if (Controller.CurrentShipIndex == ShipIndex.Ship12)
        {
            Ship12Transformer.Instance?.BecomeRobot();
            if (IsShip12ShieldFromEvolve)
                Ship12ShieldLightning?.SetActive(true);
        }
        Protection.ExtendShield(duration);
        ScheduleShieldEnd(duration);
        StartShieldRecharge(ShipIndex.Ship12);
        RestartShieldCountdown(Ship12Shield, duration);
    }

    void StartShieldRecharge(int shipIndex)
    {
        IsShieldRecharging = true;
        StopRoutine(shieldRechargeRoutine);
        float rechargeSeconds = GameRandom.Range(EvolveIntervals[shipIndex]);
        shieldRechargeRoutine = StartRoutine(RechargeShield(rechargeSeconds));
    }

    IEnumerator RechargeShield(float seconds)
    {
        yield return Wait.Seconds(seconds);
        IsShieldRecharging = false;
    }

    static void RestartShieldCountdown(GameObject? shield, float duration)
    {
        if (shield?.GetInChildren<ShieldCountdown>(inactive: true) is not { } countdown)
            return;
        countdown.TotalSeconds = duration;
        countdown.Restart();
    }

    /// <summary>Schedules the end of the shield's effects. Ignored if a later end is already scheduled.</summary>
    void ScheduleShieldEnd(float delay)
    {
        if (ShieldEndTime > Time.Now + delay)
            return;
        ShieldEndTime = Time.Now + delay;
        StopRoutine(shieldEndRoutine);
        shieldEndRoutine = StartRoutine(EndShieldAfter(delay));
    }

    IEnumerator EndShieldAfter(float delay)
    {
        yield return Wait.Seconds(delay);
        // There is no sound for ship 12's shield, because the ship plays one when it transforms back.
        if (!BattleManager.HasEnded && Ship8Shield is { IsActive: true })
            SoundManager.SharedInstance.PlayEffect("shield-off");
        EndShieldEffects();
    }

    void EndShieldEffects()
    {
        Ship8Shield?.SetActive(false);
        Ship12Shield?.SetActive(false);
        Ship12ShieldLightning?.SetActive(false);
        IsShip12ShieldFromEvolve = false;
        HideShieldCharge();
        if (Controller.CurrentShipIndex == ShipIndex.Ship12)
        {
            if (BattleSkins.OfShip(12) == 1)
                ShowMergeFlash();
            Ship12Transformer.Instance?.BecomeShip();
        }
        ShieldEndTime = 0;
    }

    /// <summary>
    /// Ends the shield item, and hides all other shields. Those go on protecting the ship for as long as they would
    /// have lasted.
    /// </summary>
    public void RemoveShieldsAndItem()
    {
        EndAllShields();
        BombAndShield.ExistingInstance?.DeactivateShield();
    }

    void EndAllShields()
    {
        EndHawkShield();
        StopRoutine(shieldEndRoutine);
        EndShieldEffects();
    }

    public void ShowShip10Shield(bool isOn)
    {
        if (isOn)
            Ship10ShieldAnimator?.GameObject.SetActive(true);
        Ship10ShieldAnimator?.Play(isOn ? "Intro" : "Outro");
    }
}
