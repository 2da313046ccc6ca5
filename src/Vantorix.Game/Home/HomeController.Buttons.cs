namespace Vantorix.Game;

// Where the buttons lead.
public partial class HomeController
{
    const int LevelOfShop = 5, LevelOfCards = 9, LevelOfEvents = 12, LevelOfClans = 21;

    public Button? btnSingleplayer, btnMultiplayer, btnUpgrade, btnDailyTask, btnLeader, btnShop, btnSpin, btnClan, btnCard, btnDailyChallenge,
        btnUniverseX, btnAvatar, btnSetting, btnDailyGift, btnEvent, btnBattlePass;

    /// <summary>Holds the buttons of the lower edge; without any it is hidden.</summary>
    public GameObject? bottomBar;

    /// <summary>A way whose end is not built yet has no button.</summary>
    void BindButtons()
    {
        (Button? Button, bool IsOpen, Action Click)[] ways =
        [
            (btnSingleplayer, true, ClickSingleplayer),
            (btnMultiplayer, Scenes.Exists("EndLessChose"), ClickMultiplayer),
            (btnUpgrade, Scenes.Exists("Upgrade"), ClickUpgrade),
            (btnDailyTask, Scenes.Exists("DailyTask"), ClickDailyTask),
            (btnLeader, Scenes.Exists("NewLeaderBoard"), ClickLeaderboard),
            (btnShop, !Unbuilt.Is<DialogInapp>(), ClickShop),
            (btnSpin, Level >= SpinController.FirstLevel, ClickSpin),
            (btnClan, Scenes.Exists("ClanHome"), ClickClan),
            (btnCard, Scenes.Exists("Card"), ClickCard),
            (btnDailyChallenge, Scenes.Exists("DailyChallenge"), ClickDailyChallenge),
            (btnUniverseX, Scenes.Exists("UniverseXHome"), ClickUniverseX),
            (btnSetting, true, ClickSetting),
            (btnDailyGift, true, ClickDailyGift),
        ];
        foreach ((Button? button, bool isOpen, Action click) in ways)
        {
            if (button == null)
                continue;
            if (!isOpen)
                button.GameObject.SetActive(false);
            button.OnClick.Set(click);
        }
        if (bottomBar != null && !Enumerable.Range(0, bottomBar.Transform.ChildCount).Any(i => bottomBar.Transform.Child(i).GameObject.ActiveSelf))
            bottomBar.SetActive(false);
        leftMenu?.SetMenuRect(0);
        rightMenu?.SetMenuRect(0);
    }

    static int Level => DecodeData.Get(GAMESTATE.LEVEL);

    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    static void Leave(string scene)
    {
        ItemManager.isHome = false;
        Click();
        WaitScene.LoadScene(scene);
    }

    static void ToastPass(int level) => ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue(LocalizationKey.msg_pass_x_lv_campaign_first, level));

    public void ClickSingleplayer() => Leave("ChoseLevel");

    public void ClickMultiplayer()
    {
        Click();
        AfterLesson(GoMulti);
    }

    /// <summary>While the guide points at a button, its press first ends the lesson.</summary>
    void AfterLesson(Action go)
    {
        if (ItemManager.isTutorial)
            Invoke(go, 0.5f);
        else
            go();
    }

    [Unbuilt("the way to the matches: the server is not asked for their settings")]
    public void GoMulti()
    {
        if (Level < GAMESTATE.LEVEL_PVP_UNLOCK)
            ToastPass(GAMESTATE.LEVEL_PVP_UNLOCK);
        else
            Leave("EndLessChose");
    }

    public void ClickUpgrade()
    {
        ItemManager.clickUpgradeHome = Math.Max(1, ItemManager.clickUpgradeHome);
        Leave("Upgrade");
    }

    public void ClickDailyTask()
    {
        if (Level >= LevelOfShop)
            Leave("DailyTask");
    }

    public void ClickDailyChallenge() => Leave("DailyChallenge");

    public void ClickShop()
    {
        if (Level < LevelOfShop)
            return;
        CheckShowAvatar(false);
        Click();
        DialogInapp.Show(1, true, null);
    }

    public void ClickSpin()
    {
        CheckShowAvatar(false);
        Click();
        SpinController.Show();
    }

    public void ClickCard()
    {
        if (Level < LevelOfCards)
            return;
        Click();
        AfterLesson(GoCard);
    }

    public void GoCard()
    {
        ItemManager.cardRecommend = Rng.Range(0, 10);
        Leave("Card");
    }

    public void ClickClan()
    {
        if (Level < LevelOfClans)
            return;
        Click();
        AfterLesson(static () => Leave("ClanHome"));
    }

    public void ClickLeaderboard()
    {
        ItemManager.isLoginFBInvite = false;
        Leave("NewLeaderBoard");
    }

    public void ClickUniverseX()
    {
        ItemManager.isQuestAvaiable = false;
        Leave("UniverseXHome");
    }

    public void ClickSetting()
    {
        Click();
        UISetting.Instance.Show();
    }

    public void ShowGachaNotice() => btnSpin?.Transform.Find("Notice")?.GameObject.SetActive(SpinController.HasNews);
}
