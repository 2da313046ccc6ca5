/*
 * Starts super mode and shows the wings selected by ItemManager.indexSuperWing. SuperPower sets
 * the timer in playerCtrl, calls ShowSuperWing for the visuals, and then applies the extras of
 * ships 5 and 10 and of the Hawk and Golden wings. The Hawk wing adds a timed shield whose effects
 * are run by WaitEffWings and removed by HideHawkWing, either when the time is up or when all
 * shields are forced off.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The start of super mode, and the wings that show it.</summary>
public partial class Player
{
    const float HawkWingTime = 8;

    /// <summary>The common wings, and the two animated ones.</summary>
    public GameObject? superWing;
    public Animator? superWingMech;
    public Animator? superWingPredator;
    public GameObject? currentSuperWing;
    public ParticleSystem? fxSuper;
    public GameObject? goldenWingsEff;
    public GameObject? cooldownGolden;
    public string? fxBurningWing;

    Routine? hawkWingRoutine;

    /// <summary>Starts super mode as if <paramref name="startTime"/> seconds of it had already passed.</summary>
    public void SuperPower(float startTime)
    {
        // Never shorten a super mode that is already running.
        float timeLeft = playerCtrl.super ? playerCtrl.timeSuperFinal - playerCtrl.timesuper : float.NegativeInfinity;
        // The time left is measured before this call, so it still refers to the old end if
        // timeSuperFinal changes here.
        playerCtrl.CheckTimeSuper();
        SuperWingPVPHandler.SendPVPSuperWingEvent();
        playerCtrl.super = true;
        // With 8 seconds left and a timeSuperFinal of 12, a startTime of 5 becomes min(5, 12 - 8)
        // = 4, which keeps the 8 seconds. If super mode was off, the negative infinity makes the
        // second value infinite, so startTime is used.
        playerCtrl.timesuper = Math.Min(startTime, playerCtrl.timeSuperFinal - timeLeft);
        SoundManager.instance.PlaySoundFx("super-power");
        ShowSuperWing(true, false);
        if (playerCtrl.typeBull == ShipIndex.Ship5)
            SetLevelLaser5(true, false);
        if (playerCtrl.typeBull == ShipIndex.Ship10)
            SetLevelLaser10(true);
        if (ItemManager.indexSuperWing == SuperWing.Hawk)
            ActivateShieldHawkWingIfDown();
        else if (ItemManager.indexSuperWing == SuperWing.Golden && playerCtrl.typeBull != ShipIndex.Ship14)
            UIGameplay.instance?.ForceGoldenShip();
        PlayerController.RefreshPowerDisplay();
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnSuper, false, null);
    }

    public void ShowSuperWing(bool isOn, bool instant)
    {
        // All wings are hidden first, so a wing shown under an earlier selection does not stay
        // visible beside the new one.
        superWingMech?.GameObject.SetActive(false);
        superWingPredator?.GameObject.SetActive(false);
        superWing?.SetActive(false);
        Animator? animatedWing = ItemManager.indexSuperWing switch
        {
            SuperWing.Cypher => superWingMech,
            SuperWing.Predator => superWingPredator,
            _ => null,
        };
        // Falls back to the common wings for other selections, and also if the animated wing is
        // not assigned.
        currentSuperWing = animatedWing?.GameObject ?? superWing;
        currentSuperWing?.SetActive(isOn);
        // Skips the animated wing's opening. The common wings have no animator here, so instant
        // makes no difference to them.
        if (isOn && instant)
            animatedWing?.Play("Idle");
        PlayerController.Play(fxSuper, isOn);
        if (isOn)
            playerCtrl.ShowScreenEffect(ScreenEffect.Super, -1);
        else
            playerCtrl.HideScreenEffect(ScreenEffect.Super);
    }

    internal void ActivateShieldHawkWingIfDown()
    {
        // The visible effect marks a running Hawk shield, which is then left to finish instead of
        // being restarted.
        if (goldenWingsEff is not { ActiveSelf: true })
            ActivateShieldHawkWing();
    }

    public void ActivateShieldHawkWing()
    {
        // Otherwise the earlier wait would run out first and hide the effects of the new shield
        // too soon.
        StopRoutine(hawkWingRoutine);
        hawkWingRoutine = StartRoutine(WaitEffWings());
    }

    IEnumerator WaitEffWings()
    {
        goldenWingsEff?.SetActive(true);
        SetShield(HawkWingTime);
        cooldownGolden?.SetActive(true);
        yield return Wait.Seconds(HawkWingTime);
        HideHawkWing();
    }

    void HideHawkWing()
    {
        // Also stops a wait that is still pending when shields are forced off. At the normal end
        // the routine calls this as its last step, so nothing is cut short.
        StopRoutine(hawkWingRoutine);
        cooldownGolden?.SetActive(false);
        goldenWingsEff?.SetActive(false);
    }
}
