using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The shields of ships 8 and 12. They are started by the weapon, an evolve or an item, show a countdown, and recharge
/// after use.
/// </summary>
public partial class Player
{
    /// <summary>Whether a shield is recharging, so that only a forced start succeeds. Shared by both ships.</summary>
    public bool checkActive;
    public bool shield8everActive;
    public bool shield12everActive;
    public GameObject? safeSpaceShip8;
    public GameObject? safeSpaceShip12;
    public double ship8_shieldStartDmg;

    /// <summary>Whether ship 12's shield was started by its evolve.</summary>
    public bool isEvolve12;
    public GameObject? thunderFx;

    /// <summary>Game time at which the shield's effects end; 0 if no end is scheduled.</summary>
    public double targetShieldDeactivateTime;

    Routine? shieldWait;
    Routine? corDeactivateShield;

    public bool isElementalShieldOn => MGElementalShield.instance is { isActivated: true };

    public void ActivateShield(float duration, bool forced)
    {
        if (isDead || (checkActive && !forced))
            return;
        shield8everActive = true;
        ship8_shieldStartDmg = GameManager.totalDamageDealt;
        safeSpaceShip8?.SetActive(true);
        SoundManager.instance.PlaySoundFx("shield-on", 0.7f);
        SetShield(duration);
        DeactivateShield(duration, true);
        if (ItemManager.SkinOf(8) is 4 or 6)
            StartShieldCharge(duration);
        StartShieldWait(7);
        RestartCountdown(safeSpaceShip8, duration);
    }

    public void ActivateShield12(float duration, bool forced)
    {
        if (isDead || (checkActive && !forced))
            return;
        shield12everActive = true;
        safeSpaceShip12?.SetActive(true);
        if (playerCtrl.typeBull == ShipIndex.Ship12)
        {
            Ship12Controller.instance?.TransformRobot();
            if (isEvolve12)
                thunderFx?.SetActive(true);
        }
        SetShield(duration);
        DeactivateShield(duration, false);
        StartShieldWait(11);
        RestartCountdown(safeSpaceShip12, duration);
    }

    void StartShieldWait(int ship)
    {
        checkActive = true;
        StopRoutine(shieldWait);
        shieldWait = StartRoutine(WaitShield(PlayerController.RandomInRange(evolveActivateInterval[ship])));
    }

    IEnumerator WaitShield(float wait)
    {
        yield return Wait.Seconds(wait);
        checkActive = false;
    }

    static void RestartCountdown(GameObject? shield, float duration)
    {
        if (shield?.GetInChildren<DownTimeShield>(true) is not { } countdown)
            return;
        countdown.timeShield = duration;
        countdown.ResetTime();
    }

    /// <summary>Schedules the end of the shield's effects. Ignored if a later end is already scheduled.</summary>
    public void DeactivateShield(float delay, bool isShip8)
    {
        if (targetShieldDeactivateTime > Time.Now + delay)
            return;
        targetShieldDeactivateTime = Time.Now + delay;
        StopRoutine(corDeactivateShield);
        corDeactivateShield = StartRoutine(EndShieldAfter(delay));
    }

    IEnumerator EndShieldAfter(float delay)
    {
        yield return Wait.Seconds(delay);
        // Ship 12 plays its own sound when it transforms back.
        if (!GameManager.HasEnded && safeSpaceShip8 is { Active: true })
            SoundManager.instance.PlaySoundFx("shield-off");
        _DeactivateShield();
    }

    void _DeactivateShield()
    {
        safeSpaceShip8?.SetActive(false);
        safeSpaceShip12?.SetActive(false);
        thunderFx?.SetActive(false);
        isEvolve12 = false;
        HideShieldCharge();
        if (playerCtrl.typeBull == ShipIndex.Ship12)
        {
            if (ItemManager.SkinOf(12) == 1)
                ShowMergeFlash();
            Ship12Controller.instance?.TransformShip();
        }
        targetShieldDeactivateTime = 0;
    }

    /// <summary>
    /// Removes the shield's effects and the shield item at once. Invulnerability already granted continues.
    /// </summary>
    public void ForceDeactivateShield()
    {
        DeactivateAllShields();
        ItemInGamePlay.instance?.ForceDeactivateShield();
    }

    void DeactivateAllShields()
    {
        HideHawkWing();
        StopRoutine(corDeactivateShield);
        _DeactivateShield();
    }

    public void ActivateShieldBomb(bool safe) => safeLifeShieldBomb = safe;
}
