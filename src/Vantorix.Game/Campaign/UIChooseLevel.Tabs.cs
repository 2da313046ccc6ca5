namespace Vantorix.Game;

// The tabs of the map: campaign, endless mode, bosses and all other modes.
public partial class UIChooseLevel
{
    const int GiftOfEndless = 20, LevelOfBosses = 5, GiftOfBosses = 10;
    const string BossVisit = "Boss", EndlessVisit = "Endless";

    static int LevelOfEndless => ItemManager.unlock_endless_level;

    public TutorialMode tutorialMode = null!;
    public Button btnCampaign = null!, btnEndless = null!, btnBoss = null!, btnModes = null!;
    public GameObject groupCampaign = null!, groupEndless = null!, groupBoss = null!, groupModes = null!, lockEndless = null!, lockBoss = null!, lockModes = null!;

    /// <summary>Everything that is shown on the campaign tab only.</summary>
    public GameObject besideRoad = null!;

    void OpenTabs()
    {
        btnCampaign.OnClick.Set(ClickCampaign);
        btnEndless.OnClick.Set(ClickEndless);
        btnBoss.OnClick.Set(ClickBoss);
        btnModes.OnClick.Set(ClickModes);
        lockModes.SetActive(passlevel < MapModes.FirstLevel);
        lockEndless.SetActive(passlevel < LevelOfEndless);
        lockBoss.SetActive(passlevel < LevelOfBosses);
        ShowGroup(groupCampaign);
        NewQuestManager asked = NewQuestManager.instance;
        if (asked.isGoEndless)
            ClickEndless();
        else if (asked.isGoBoss)
            ClickBoss();
        else if (ItemManager.isBackBoss)
            GoBoss();
        else if (UIPlanets.isBack || UIMissions.isBack)
            GoBackToList();
        else if (MapModes.IsBack)
            ShowGroup(groupModes);
        asked.isGoEndless = asked.isGoBoss = ItemManager.isBackBoss = MapModes.IsBack = false;
    }

    void ShowGroup(GameObject chosen)
    {
        foreach ((Button tab, GameObject group) in new[] { (btnCampaign, groupCampaign), (btnEndless, groupEndless), (btnBoss, groupBoss), (btnModes, groupModes) })
        {
            group.SetActive(group == chosen);
            tab.Get<Image>()!.LookLikeTab(group == chosen);
        }
        besideRoad.SetActive(chosen == groupCampaign);
        // Reminders may briefly cover the campaign road, but none of the other tabs.
        Wallet.Instance.AllowReminders(chosen == groupCampaign);
    }

    /// <summary>Opens the map, or scrolls it back to the ship if it is open already.</summary>
    public void ClickCampaign()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        AfterLesson(() =>
        {
            if (groupCampaign.ActiveSelf)
                ReturnToShip();
            else
                ShowGroup(groupCampaign);
        });
    }

    public void ClickEndless()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (passlevel < LevelOfEndless)
            ToastManager.instance.Show(Say(LocalizationKey.msg_require_level, LevelOfEndless));
        else
            AfterLesson(GoEndless);
    }

    /// <summary>Runs <paramref name="go"/>. If a tutorial points at the tab, it ends first.</summary>
    void AfterLesson(Action go)
    {
        if (!ItemManager.isTutorial)
        {
            go();
            return;
        }
        tutorialMode.HideTutorial();
        Invoke(go, 0.5f);
    }

    public void ClickBoss()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (passlevel < LevelOfBosses)
            ToastManager.instance.Show(Say(LocalizationKey.msg_require_level, LevelOfBosses));
        else
            AfterLesson(GoBoss);
    }

    public void ClickModes()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (passlevel < MapModes.FirstLevel)
            ToastManager.instance.Show(Say(LocalizationKey.msg_require_level, MapModes.FirstLevel));
        else
            AfterLesson(() => ShowGroup(groupModes));
    }

    /// <summary>Reopens the list from which the last battle was chosen.</summary>
    void GoBackToList()
    {
        ShowGroup(groupModes);
        if (UIPlanets.isBack)
            UIPlanets.Instance.Show();
        else
            UIMissions.Instance.Show();
    }

    void GoBoss()
    {
        ItemManager.shipRecommend = 0;
        ShowGroup(groupBoss);
        FirstVisit.Welcome(Say(LocalizationKey.btn_boss), BossVisit, GiftOfBosses);
    }

    void GoEndless()
    {
        ItemManager.shipRecommend = 0;
        ShowGroup(groupEndless);
        FirstVisit.Welcome(Say(LocalizationKey.title_endless), EndlessVisit, GiftOfEndless);
    }
}
