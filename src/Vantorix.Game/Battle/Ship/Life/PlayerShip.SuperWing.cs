namespace Vantorix.Game;

/// <summary>The start of super mode, and the wings that show it.</summary>
public partial class PlayerShip
{
    public GameObject? Wings;
    public ParticleSystem? SuperModeEffect;
    public string? BurningFieldTemplate;

    /// <summary>Starts super mode as if <paramref name="secondsPassed"/> seconds of it had already passed.</summary>
    public void StartSuperMode(float secondsPassed)
    {
        bool wasSuper = Controller.SuperMode.IsActive;
        float previousSecondsLeft = Controller.SuperMode.TotalSeconds - Controller.SuperMode.SecondsActive;
        Controller.SuperMode.CalculateTotalSeconds();
        SuperWingReporter.ReportToMatch();
        Controller.SuperMode.IsActive = true;
        Controller.SuperMode.SecondsActive = secondsPassed;
        // If super mode was already running, it must not end earlier than before.
        if (wasSuper)
            Controller.SuperMode.SecondsActive = Math.Min(
                secondsPassed,
                Controller.SuperMode.TotalSeconds - previousSecondsLeft
            );
        SoundManager.SharedInstance.PlayEffect("super-power");
        ShowWings(true);
        if (Controller.CurrentShipIndex == ShipIndex.Ship5)
            ResizeShip5Laser(isSuper: true, forced: false);
        if (Controller.CurrentShipIndex == ShipIndex.Ship10)
            ResizeShip10Lasers(isSuper: true);
        if (BattleEquipment.Wing == SuperWing.Hawk)
            HawkShield.StartIfDown();
        else if (BattleEquipment.Wing == SuperWing.Golden && Controller.CurrentShipIndex != ShipIndex.Ship14)
            BattleScreen.Instance?.GoldenShip.ActivateOnce();
        PowerDisplay.Refresh();
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnSuper, forced: false, enemy: null);
    }

    /// <summary>Shows or hides the wings, together with the effects of super mode.</summary>
    internal void ShowWings(bool isOn)
    {
        Wings?.SetActive(false);
        Wings?.SetActive(isOn);
        PlayerController.SetEffectPlaying(SuperModeEffect, isOn);
        const float UntilHidden = -1;
        if (isOn)
            ScreenEffects.Show(ScreenEffect.Super, UntilHidden);
        else
            ScreenEffects.Hide(ScreenEffect.Super);
    }
}
