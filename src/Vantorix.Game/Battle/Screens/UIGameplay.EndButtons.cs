namespace Vantorix.Game;

/// <summary>Where the buttons of the results lead.</summary>
public partial class UIGameplay
{
    public Button? btnHomeWin, btnHome, btnReplayWin, btnNext, btnUpgradeWin, btnUpgrade, btnHomeLose, btnReplayLose;

    public bool isClickReplay;

    void BindEndButtons()
    {
        (Button? Button, Action Leads)[] ways =
        [
            (btnHomeWin, ClickHomeWin), (btnHome, ClickHome), (btnReplayWin, ClickReplayWin), (btnNext, ClickNextLevel),
            (btnUpgrade, ClickUpgrade), (btnUpgradeWin, ClickUpgrade), (btnHomeLose, ClickHomeLose), (btnReplayLose, ClickReplayLose),
        ];
        foreach ((Button? button, Action leads) in ways)
        {
            button?.OnClick.Set(() =>
            {
                SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
                uiDoubleGold?.CheckTurnDontWatchVideo();
                leads();
            });
        }
    }

    public void ClickHomeWin()
    {
        if (GameContext.Instance.isTutorial)
        {
            Player.PassFirstToutorial();
            WaitScene.LoadScene("ChoseLevel");
        }
        else if (DialogRateGame.IsTime(GameManager.levelScene))
        {
            DialogRateGame.Instance.Show(LoadHomeOrEvent);
        }
        else
        {
            LoadHomeOrEvent();
        }
        MGEncryptedData.Save(checkLimit: false);
    }

    public void ClickHome() => LoadHomeOrEvent();

    public void ClickHomeLose() => LoadHomeOrEvent();

    public static void LoadHomeOrEvent() => WaitScene.LoadScene(GameManager.Instance.Mode.WayOut);

    public void ClickReplayWin() => Replay();

    public void ClickReplayLose() => Replay();

    void Replay()
    {
        isClickReplay = true;
        GameManager.relifeInlevel = false;
        GameManager.Instance.Mode.Replay();
    }

    public void ClickNextLevel() => GameManager.Instance.Mode.Next();

    public void ClickUpgrade() => WaitScene.LoadScene("Upgrade");
}
