/*
 * Wires the result buttons to the scene or mode that follows a battle. BindEndButtons, called from
 * Start, gives each button the same wrapper: click sound, a call on the double-gold offer, then
 * its own action. Replay, next and the non-tutorial home button of a win pass through AfterRating,
 * which may hold the action back until the rating dialog continues it; the lose buttons act
 * directly.
 */
namespace Vantorix.Game;

/// <summary>The buttons of the result screens, and where they lead.</summary>
public partial class UIGameplay
{
    public Button? btnHomeWin;
    public Button? btnHome;
    public Button? btnReplayWin;
    public Button? btnNext;
    public Button? btnUpgradeWin;
    public Button? btnUpgrade;
    public Button? btnHomeLose;
    public Button? btnReplayLose;

    void BindEndButtons()
    {
        (Button? Button, Action Click)[] buttons =
        [
            (btnHomeWin, ClickHomeWin),
            (btnHome, ClickHome),
            (btnReplayWin, ClickReplayWin),
            (btnNext, ClickNextLevel),
            (btnUpgrade, ClickUpgrade),
            (btnUpgradeWin, ClickUpgrade),
            (btnHomeLose, ClickHomeLose),
            (btnReplayLose, ClickReplayLose),
        ];
        foreach ((Button? button, Action click) in buttons)
        {
            // A button missing from the layout is null and is skipped.
            button?.OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                uiDoubleGold?.CheckTurnDontWatchVideo();
                click();
            });
        }
    }

    public void ClickHomeWin()
    {
        // The tutorial skips both the rating question and the mode's ExitScene.
        if (GameContext.Instance.isTutorial)
        {
            Player.PassFirstTutorial();
            WaitScene.LoadScene("ChoseLevel");
        }
        else
        {
            AfterRating(LoadHomeOrEvent);
        }
        // Runs without waiting for the rating dialog, so the save does not depend on its answer.
        MGEncryptedData.Save(checkLimit: false);
    }

    /// <summary>Goes on after a win, but first asks for a rating if that is due.</summary>
    static void AfterRating(Action goOn)
    {
        if (DialogRateGame.ShouldAsk(GameManager.levelScene))
            DialogRateGame.Instance.Show(goOn);
        else
            goOn();
    }

    public void ClickHome() => LoadHomeOrEvent();

    public void ClickHomeLose() => LoadHomeOrEvent();

    public static void LoadHomeOrEvent() => WaitScene.LoadScene(GameManager.Instance.Mode.ExitScene);

    public void ClickReplayWin() => AfterRating(Replay);

    public void ClickReplayLose() => Replay();

    void Replay()
    {
        // The flag is static, so it would carry over into the replayed battle if not cleared here.
        GameManager.revivedInLevel = false;
        GameManager.Instance.Mode.Replay();
    }

    public void ClickNextLevel() => AfterRating(static () => GameManager.Instance.Mode.Next());

    public void ClickUpgrade() => WaitScene.LoadScene("Upgrade");
}
