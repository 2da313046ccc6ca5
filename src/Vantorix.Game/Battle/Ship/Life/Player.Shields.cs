using System.Collections;

namespace Vantorix.Game;

/// <summary>The shields of ships 8 and 12: started by their weapon, their evolve or an item, renewed after a wait, shown with a countdown.</summary>
public partial class Player
{
    /// <summary>A shield has started and its wait is not over: only a forced start succeeds. One flag for both ships.</summary>
    public bool checkActive;
    public bool shield8everActive, shield12everActive;
    public GameObject? safeSpaceShip8, safeSpaceShip12;
    public double ship8_shieldStartDmg;

    /// <summary>Ship 12's shield comes from its evolve.</summary>
    public bool isEvolve12;
    public GameObject? thunderFx;

    /// <summary>Game time at which the shield's look ends; 0 when nothing is scheduled.</summary>
    public double targetShieldDeactivateTime;

    Routine? shieldWait, corDeactivateShield;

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
        if (playerCtrl.typeBull == 11)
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
        shieldWait = StartRoutine(WaitShield(PlayerController.Within(evolveActivateInterval[ship])));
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

    /// <summary>An end that comes earlier than the one already scheduled does not count.</summary>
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
        // Ship 12 is heard as it changes back.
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
        if (playerCtrl.typeBull == 11)
        {
            if (ItemManager.SkinOf(12) == 1)
                ShowMergeFlash();
            Ship12Controller.instance?.TransformShip();
        }
        targetShieldDeactivateTime = 0;
    }

    /// <summary>Takes the looks and the shield item away at once. A time of protection already granted stays.</summary>
    public void ForceDeactivateShield()
    {
        TakeShieldsDown();
        ItemInGamePlay.instance?.ForceDeactivateShield();
    }

    void TakeShieldsDown()
    {
        HideHawkWing();
        StopRoutine(corDeactivateShield);
        _DeactivateShield();
    }

    public void ActivateShieldBomb(bool safe) => safeLifeShieldBomb = safe;
}
