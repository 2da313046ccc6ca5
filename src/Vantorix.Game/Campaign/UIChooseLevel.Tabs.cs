namespace Vantorix.Game;

// The tabs of the map: campaign, endless mode, bosses and all other modes.
public partial class UIChooseLevel
{
    const int EndlessGiftEnergy = 20;
    const int BossUnlockLevel = 5;
    const int BossGiftEnergy = 10;
    const string BossVisit = "Boss";
    const string EndlessVisit = "Endless";

    static int EndlessUnlockLevel => ItemManager.unlock_endless_level;

    public TutorialMode tutorialMode = null!;
    public Button btnCampaign = null!;
    public Button btnEndless = null!;
    public Button btnBoss = null!;
    public Button btnModes = null!;
    public GameObject groupCampaign = null!;
    public GameObject groupEndless = null!;
    public GameObject groupBoss = null!;
    public GameObject groupModes = null!;
    public GameObject lockEndless = null!;
    public GameObject lockBoss = null!;
    public GameObject lockModes = null!;

    /// <summary>Everything that is shown on the campaign tab only.</summary>
    public GameObject campaignObjects = null!;

    void InitTabs()
    {
        btnCampaign.OnClick.Set(ClickCampaign);
        btnEndless.OnClick.Set(ClickEndless);
        btnBoss.OnClick.Set(ClickBoss);
        btnModes.OnClick.Set(ClickModes);
        lockModes.SetActive(passlevel < MapModes.FirstLevel);
        lockEndless.SetActive(passlevel < EndlessUnlockLevel);
        lockBoss.SetActive(passlevel < BossUnlockLevel);
        ShowGroup(groupCampaign);
        NewQuestManager quests = NewQuestManager.instance;
        if (quests.isGoEndless)
            ClickEndless();
        else if (quests.isGoBoss)
            ClickBoss();
        else if (ItemManager.isBackBoss)
            GoBoss();
        else if (UIPlanets.shouldReopen || UIMissions.shouldReopen)
            GoBackToList();
        else if (MapModes.ShouldReopen)
            ShowGroup(groupModes);
        quests.isGoEndless = false;
        quests.isGoBoss = false;
        ItemManager.isBackBoss = false;
        MapModes.ShouldReopen = false;
    }

    void ShowGroup(GameObject chosen)
    {
        (Button Tab, GameObject Group)[] groups =
        [
            (btnCampaign, groupCampaign),
            (btnEndless, groupEndless),
            (btnBoss, groupBoss),
            (btnModes, groupModes),
        ];
        foreach ((Button tab, GameObject group) in groups)
        {
            group.SetActive(group == chosen);
            tab.Get<Image>()!.SetTabSprite(group == chosen);
        }
        campaignObjects.SetActive(chosen == groupCampaign);
        // Reminders may briefly cover the campaign road, but none of the other tabs.
        Wallet.Instance.AllowReminders(chosen == groupCampaign);
    }

    /// <summary>Opens the map, or scrolls it back to the ship if it is open already.</summary>
    public void ClickCampaign()
    {
        SoundManager.PlayClick();
        EndTutorialThen(() =>
        {
            if (groupCampaign.ActiveSelf)
                ReturnToShip();
            else
                ShowGroup(groupCampaign);
        });
    }

    public void ClickEndless()
    {
        SoundManager.PlayClick();
        if (passlevel < EndlessUnlockLevel)
            ToastManager.instance.Show(Localize(LocalizationKey.msg_require_level, EndlessUnlockLevel));
        else
            EndTutorialThen(GoEndless);
    }

    /// <summary>Opens a tab. If a tutorial points at it, the tutorial is closed first.</summary>
    void EndTutorialThen(Action openTab)
    {
        if (!ItemManager.isTutorial)
        {
            openTab();
            return;
        }
        tutorialMode.HideTutorial();
        Invoke(openTab, 0.5f);
    }

    public void ClickBoss()
    {
        SoundManager.PlayClick();
        if (passlevel < BossUnlockLevel)
            ToastManager.instance.Show(Localize(LocalizationKey.msg_require_level, BossUnlockLevel));
        else
            EndTutorialThen(GoBoss);
    }

    public void ClickModes()
    {
        SoundManager.PlayClick();
        if (passlevel < MapModes.FirstLevel)
            ToastManager.instance.Show(Localize(LocalizationKey.msg_require_level, MapModes.FirstLevel));
        else
            EndTutorialThen(() => ShowGroup(groupModes));
    }

    /// <summary>Reopens the list from which the last battle was chosen.</summary>
    void GoBackToList()
    {
        ShowGroup(groupModes);
        if (UIPlanets.shouldReopen)
            UIPlanets.Instance.Show();
        else
            UIMissions.Instance.Show();
    }

    void GoBoss()
    {
        ItemManager.shipRecommend = 0;
        ShowGroup(groupBoss);
        FirstVisit.GrantEnergy(Localize(LocalizationKey.btn_boss), BossVisit, BossGiftEnergy);
    }

    void GoEndless()
    {
        ItemManager.shipRecommend = 0;
        ShowGroup(groupEndless);
        FirstVisit.GrantEnergy(Localize(LocalizationKey.title_endless), EndlessVisit, EndlessGiftEnergy);
    }
}
