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
        else
        {
            LoadHomeOrEvent();
        }
        MGEncryptedData.Save(checkLimit: false);
    }

    public void ClickHome()
    {
        ClearCacheItem();
        LoadHomeOrEvent();
    }

    public void ClickHomeLose()
    {
        ClearCacheItem();
        LoadHomeOrEvent();
    }

    public static void LoadHomeOrEvent() => WaitScene.LoadScene(GameManager.Instance.Mode.WayOut);

    public void ClickReplayWin()
    {
        isClickReplay = true;
        Replay();
    }

    public void ClickReplayLose()
    {
        isClickReplay = true;
        ItemManager.activeBoom = ItemManager.activeInvi = false;
        ItemManager.maxTimeFuel = 0;
        Replay();
    }

    /// <summary>The loadout leads into the battle; other modes begin at once.</summary>
    static void Replay()
    {
        GameManager.relifeInlevel = false;
        if (GameManager.Instance.GetGameMode() is GamePlayMode.Campaign or GamePlayMode.Endless)
            UICustomItem.Instance.Show(GameManager.Instance.endless);
        else if (GameManager.Instance.bossCampaign)
            BossRecord.Fight(GameManager.levelScene / BossRecord.LevelsEach, GameManager.difficultLevelBoss);
        else
            WaitScene.LoadScene(Scenes.Active);
    }

    public void ClickNextLevel()
    {
        if (GameManager.Instance is { endless: true } or { bossCampaign: true })
        {
            UIChooseLevel.isGoEndless = GameManager.Instance.endless;
            ItemManager.isBackBoss = GameManager.Instance.bossCampaign;
            WaitScene.LoadScene("ChoseLevel");
            return;
        }
        GameManager.difficultLevelCampaign = 0;
        if (GameManager.levelScene >= SyncDataUtil.MAX_LEVEL)
        {
            ClearCacheItem();
            Scenes.Load("Home");
            return;
        }
        GameManager.levelScene++;
        WaitScene.LoadScene("ChoseLevel");
    }

    public void ClickUpgrade() => WaitScene.LoadScene("Upgrade");

    public static void ClearCacheItem()
    {
        ItemManager.isPause = ItemManager.activeBoom = ItemManager.activeInvi = ItemManager.life = false;
        ItemManager.powerUp = ItemManager.superPower = ItemManager.isReplayPvP = false;
        ItemManager.maxTimeFuel = 0;
    }
}
