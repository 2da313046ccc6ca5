/*
 * Gives the result buttons their actions. Start passes them to Bind, which puts the click sound
 * and the count of an ignored gold offer before the button's own action. After a win, replaying,
 * going on and leaving (outside the tutorial) run through AskForRatingThen, which hands the action
 * to the rating popup if one is due; the hangar buttons skip that step.
 */
namespace Vantorix.Game;

/// <summary>The buttons below the result of a battle, and where they lead.</summary>
public sealed class ResultButtons : Component
{
    public Button? VictoryHome;
    public Button? VictoryReplay;
    public Button? VictoryHangar;
    public Button? NextLevel;
    public Button? DefeatHome;
    public Button? DefeatReplay;
    public Button? DefeatHangar;

    protected override void Start()
    {
        Bind(VictoryHome, LeaveAfterWin);
        Bind(VictoryReplay, static () => AskForRatingThen(Replay));
        Bind(VictoryHangar, OpenHangar);
        Bind(NextLevel, static () => AskForRatingThen(static () => BattleManager.Instance.Mode.ContinueAfterWin()));
        Bind(DefeatHome, LeaveBattle);
        Bind(DefeatReplay, Replay);
        Bind(DefeatHangar, OpenHangar);
    }

    /// <summary>
    /// A null button is skipped, so a layout can leave some out.
    /// </summary>
    static void Bind(Button? button, Action click) =>
        button?.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            BattleScreen.Instance?.DoubleGoldOffer?.CountIgnoredOffer();
            click();
        });

    public static void LeaveAfterWin()
    {
        if (GameContext.Instance.IsTutorial)
        {
            FirstTutorial.Complete();
            LoadingOverlay.LoadScene("CampaignMap");
        }
        else
        {
            AskForRatingThen(LeaveBattle);
        }
        // Runs at once, without waiting for the player to answer the rating popup.
        SaveData.Save();
    }

    /// <summary>Goes on after a win, but first asks for a rating if that is due.</summary>
    static void AskForRatingThen(Action onDone)
    {
        if (RateGamePopup.ShouldAsk(CurrentBattle.Level))
            RateGamePopup.Instance.Show(onDone);
        else
            onDone();
    }

    public static void LeaveBattle() => LoadingOverlay.LoadScene(BattleManager.Instance.Mode.ExitScene);

    public static void Replay()
    {
        // This flag is static, so without the reset it would carry over into the replayed battle.
        Revives.HasRevivedInLevel = false;
        BattleManager.Instance.Mode.Replay();
    }

    public static void OpenHangar() => LoadingOverlay.LoadScene("Hangar");
}
