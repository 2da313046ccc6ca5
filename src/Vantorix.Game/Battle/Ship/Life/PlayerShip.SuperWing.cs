using System.Collections;

namespace Vantorix.Game;

/// <summary>The start of super mode, and the wings that show it.</summary>
public partial class PlayerShip
{
    const float HawkShieldSeconds = 8;

    /// <summary>Used for all wings without an animation of their own.</summary>
    public GameObject? CommonWings;
    public Animator? CypherWings;
    public Animator? PredatorWings;
    public GameObject? ShownWings;
    public ParticleSystem? SuperModeEffect;
    public GameObject? HawkShieldEffect;
    public GameObject? HawkShieldCountdown;
    public string? BurningFieldTemplate;

    Routine? hawkShieldRoutine;

    /// <summary>Starts super mode as if <paramref name="secondsPassed"/> seconds of it had already passed.</summary>
    public void StartSuperMode(float secondsPassed)
    {
        bool wasSuper = Controller.IsSuper;
        float previousSecondsLeft = Controller.TotalSuperSeconds - Controller.SecondsInSuper;
        Controller.CalculateSuperSeconds();
        SuperWingReporter.ReportToMatch();
        Controller.IsSuper = true;
        Controller.SecondsInSuper = secondsPassed;
        // If super mode was already running, it must not end earlier than before.
        if (wasSuper)
            Controller.SecondsInSuper = Math.Min(secondsPassed, Controller.TotalSuperSeconds - previousSecondsLeft);
        SoundManager.SharedInstance.PlayEffect("super-power");
        ShowWings(isOn: true, isInstant: false);
        if (Controller.CurrentShipIndex == ShipIndex.Ship5)
            ResizeShip5Laser(isSuper: true, forced: false);
        if (Controller.CurrentShipIndex == ShipIndex.Ship10)
            ResizeShip10Lasers(isSuper: true);
        if (BattleEquipment.Wing == SuperWing.Hawk)
            StartHawkShieldIfDown();
        else if (BattleEquipment.Wing == SuperWing.Golden && Controller.CurrentShipIndex != ShipIndex.Ship14)
            BattleScreen.Instance?.MakeShipGoldenOnce();
        PowerDisplay.Refresh();
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnSuper, forced: false, enemy: null);
    }

    /// <summary>Shows or hides the equipped super wing, together with the effects of super mode.</summary>
    /// <param name="isInstant">Whether animated wings skip the animation with which they appear.</param>
    public void ShowWings(bool isOn, bool isInstant)
    {
        CypherWings?.GameObject.SetActive(false);
        PredatorWings?.GameObject.SetActive(false);
        CommonWings?.SetActive(false);
        Animator? animatedWings = BattleEquipment.Wing switch
        {
            SuperWing.Cypher => CypherWings,
            SuperWing.Predator => PredatorWings,
            _ => null,
        };
        ShownWings = animatedWings?.GameObject ?? CommonWings;
        ShownWings?.SetActive(isOn);
        if (isOn && isInstant)
            animatedWings?.Play("Idle");
        PlayerController.SetEffectPlaying(SuperModeEffect, isOn);
        const float UntilHidden = -1;
        if (isOn)
            Controller.ShowScreenEffect(ScreenEffect.Super, UntilHidden);
        else
            Controller.HideScreenEffect(ScreenEffect.Super);
    }

    internal void StartHawkShieldIfDown()
    {
        if (HawkShieldEffect is not { IsActiveItself: true })
            StartHawkShield();
    }

    /// <summary>Raises the shield of the Hawk wing for some seconds, or restarts it.</summary>
    public void StartHawkShield()
    {
        StopRoutine(hawkShieldRoutine);
        hawkShieldRoutine = StartRoutine(KeepHawkShieldUp());
    }

    IEnumerator KeepHawkShieldUp()
    {
        HawkShieldEffect?.SetActive(true);
        Protection.ExtendShield(HawkShieldSeconds);
        HawkShieldCountdown?.SetActive(true);
        yield return Wait.Seconds(HawkShieldSeconds);
        EndHawkShield();
    }

    void EndHawkShield()
    {
        StopRoutine(hawkShieldRoutine);
        HawkShieldCountdown?.SetActive(false);
        HawkShieldEffect?.SetActive(false);
    }
}
