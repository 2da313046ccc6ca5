using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The shields of ships 8 and 12. They are started by the weapon, an evolve or an item, show a countdown, and recharge
/// after use.
/// </summary>
public partial class PlayerShip
{
    /// <summary>Whether a shield is recharging, so that only a forced start succeeds. Shared by both ships.</summary>
    public bool IsShieldRecharging;
    public bool HasUsedShield8;
    public bool HasUsedShield12;
    public GameObject? Shield8;
    public GameObject? Shield12;
    public double DamageDealtAtShieldStart;

    /// <summary>Whether ship 12's shield was started by its evolve.</summary>
    public bool IsShield12FromEvolve;
    public GameObject? Shield12Lightning;

    /// <summary>Game time at which the shield's effects end; 0 if no end is scheduled.</summary>
    public double ShieldEndTime;

    Routine? shieldRechargeRoutine;
    Routine? shieldEndRoutine;

    public bool IsElementalShieldOn => ElementalShieldEffect.Instance is { IsActivated: true };

    public void ActivateShield8(float duration, bool forced)
    {
        if (IsDead || (IsShieldRecharging && !forced))
            return;
        HasUsedShield8 = true;
        DamageDealtAtShieldStart = BattleManager.TotalDamageDealt;
        Shield8?.SetActive(true);
        SoundManager.SharedInstance.PlayEffect("shield-on", 0.7f);
        ExtendShield(duration);
        ScheduleShieldEnd(duration, true);
        if (PlayerState.SkinOf(8) is 4 or 6)
            StartShieldCharge(duration);
        StartShieldRecharge(7);
        RestartShieldCountdown(Shield8, duration);
    }

    public void ActivateShield12(float duration, bool forced)
    {
        if (IsDead || (IsShieldRecharging && !forced))
            return;
        HasUsedShield12 = true;
        Shield12?.SetActive(true);
        if (Controller.CurrentShipIndex == ShipIndex.Ship12)
        {
            Ship12Transformer.Instance?.BecomeRobot();
            if (IsShield12FromEvolve)
                Shield12Lightning?.SetActive(true);
        }
        ExtendShield(duration);
        ScheduleShieldEnd(duration, false);
        StartShieldRecharge(11);
        RestartShieldCountdown(Shield12, duration);
    }

    void StartShieldRecharge(int ship)
    {
        IsShieldRecharging = true;
        StopRoutine(shieldRechargeRoutine);
        shieldRechargeRoutine = StartRoutine(RechargeShield(PlayerController.RandomInRange(EvolveIntervals[ship])));
    }

    IEnumerator RechargeShield(float wait)
    {
        yield return Wait.Seconds(wait);
        IsShieldRecharging = false;
    }

    static void RestartShieldCountdown(GameObject? shield, float duration)
    {
        if (shield?.GetInChildren<ShieldCountdown>(true) is not { } countdown)
            return;
        countdown.TotalSeconds = duration;
        countdown.Restart();
    }

    /// <summary>Schedules the end of the shield's effects. Ignored if a later end is already scheduled.</summary>
    public void ScheduleShieldEnd(float delay, bool isShip8)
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
        // Ship 12 plays its own sound when it transforms back.
        if (!BattleManager.HasEnded && Shield8 is { Active: true })
            SoundManager.SharedInstance.PlayEffect("shield-off");
        EndShieldEffects();
    }

    void EndShieldEffects()
    {
        Shield8?.SetActive(false);
        Shield12?.SetActive(false);
        Shield12Lightning?.SetActive(false);
        IsShield12FromEvolve = false;
        HideShieldCharge();
        if (Controller.CurrentShipIndex == ShipIndex.Ship12)
        {
            if (PlayerState.SkinOf(12) == 1)
                ShowMergeFlash();
            Ship12Transformer.Instance?.BecomeShip();
        }
        ShieldEndTime = 0;
    }

    /// <summary>
    /// Removes the shield's effects and the shield item at once. Invulnerability already granted continues.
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

    public void SetChargingShieldWave(bool safe) => IsChargingShieldWave = safe;
}
