/*
 * Connects the buttons of the result screens to the ways out of a battle. BindResultButtons gives
 * them a shared click wrapper around their own action. After a win, the actions pass through
 * AskForRatingThen, which may put the rating popup in between; after a defeat, they go on
 * directly. The current mode decides where leaving, replaying and continuing lead, while the
 * upgrade and tutorial exits load fixed scenes.
 */
namespace Vantorix.Game;

/// <summary>The buttons of the result screens, and where they lead.</summary>
public partial class BattleScreen
{
    public Button? VictoryHomeButton;
    public Button? HomeButton;
    public Button? VictoryReplayButton;
    public Button? NextLevelButton;
    public Button? VictoryHangarButton;
    public Button? DefeatHangarButton;
    public Button? DefeatHomeButton;
    public Button? DefeatReplayButton;

    void BindResultButtons()
    {
        Bind(VictoryHomeButton, ClickVictoryHome);
        Bind(HomeButton, ClickHome);
        Bind(VictoryReplayButton, ClickVictoryReplay);
        Bind(NextLevelButton, ClickNextLevel);
        Bind(DefeatHangarButton, ClickUpgrade);
        Bind(VictoryHangarButton, ClickUpgrade);
        Bind(DefeatHomeButton, ClickDefeatHome);
        Bind(DefeatReplayButton, ClickDefeatReplay);

        // Skips buttons that the template lacks. DoubleGoldOffer is read at the click, not here,
        // so an offer set after binding still counts.
        void Bind(Button? button, Action click) =>
            button?.Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                DoubleGoldOffer?.CountIgnoredOffer();
                click();
            });
    }

    public void ClickVictoryHome()
    {
        if (GameContext.Instance.IsTutorial)
        {
            FirstTutorial.Complete();
            LoadingOverlay.LoadScene("ChoseLevel");
        }
        else
        {
            AskForRatingThen(LeaveBattle);
        }
        // Runs without waiting for the rating popup: if that is open, the game is saved before the
        // player has left the battle.
        SaveData.Save();
    }

    /// <summary>Goes on after a win, but first asks for a rating if that is due.</summary>
    static void AskForRatingThen(Action goOn)
    {
        // The popup receives goOn and takes over the next step, so nothing may follow here that
        // relies on the scene change having begun.
        if (RateGamePopup.ShouldAsk(CurrentBattle.Level))
            RateGamePopup.Instance.Show(goOn);
        else
            goOn();
    }

    public void ClickHome() => LeaveBattle();

    public void ClickDefeatHome() => LeaveBattle();

    public static void LeaveBattle() => LoadingOverlay.LoadScene(BattleManager.Instance.Mode.ExitScene);

    public void ClickVictoryReplay() => AskForRatingThen(Replay);

    public void ClickDefeatReplay() => Replay();

    void Replay()
    {
        // This flag is static and would carry over into the repeated battle, so it is cleared
        // before the mode starts that.
        BattleManager.HasRevivedInLevel = false;
        BattleManager.Instance.Mode.Replay();
    }

    public void ClickNextLevel() => AskForRatingThen(static () => BattleManager.Instance.Mode.ContinueAfterWin());

    public void ClickUpgrade() => LoadingOverlay.LoadScene("Upgrade");
}
