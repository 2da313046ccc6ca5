namespace Vantorix.Game;

// Shows the event's two pilots, and starts battles for trying out a booster.
public sealed partial class EventScreen
{
    public Image[] PilotImages = [];

    void ShowPilots()
    {
        for (int i = 0; i < PilotImages.Length; i++)
            PilotImages[i].Sprite = PilotBook.LoadPortrait(EventPilots.GetPilot(EventRuns.BigEventName, i + 1));
    }

    public void ClickFirstPilot() => ShowPilot(1);

    public void ClickSecondPilot() => ShowPilot(2);

    static void ShowPilot(int slot)
    {
        SoundManager.PlayClick();
        PilotDetailsPopup.Instance.Show(EventPilots.GetPilot(EventRuns.BigEventName, slot));
    }

    public void ClickTryBomb() =>
        StartTrial(static () =>
        {
            ActiveBoosters.HasBomb = true;
            ActiveBoosters.BombType = (int)BombType.Electro;
        });

    public void ClickTryShield() =>
        StartTrial(static () =>
        {
            ActiveBoosters.HasShield = true;
            ActiveBoosters.ShieldType = (int)ShieldType.Fire;
        });

    /// <summary>
    /// Starts the battle without waves that is also used for trials in the hangar. It returns to this screen.
    /// </summary>
    void StartTrial(Action equipBooster)
    {
        SoundManager.PlayClick();
        if (isLeaving)
            return;
        isLeaving = true;
        CurrentTrial.IsForEvent = true;
        equipBooster();
        CurrentBattle.Level = 0;
        BattleEquipment.StartShip = 1;
        CurrentTrial.Ship = 1;
        LoadingOverlay.LoadScene("LoadingCampaign");
    }
}
