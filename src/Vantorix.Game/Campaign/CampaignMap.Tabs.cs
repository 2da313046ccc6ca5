namespace Vantorix.Game;

// The tabs of the map: campaign, endless mode, bosses and all other modes.
public partial class CampaignMap
{
    const int EndlessFirstVisitEnergy = 20;
    const int BossUnlockLevel = 5;
    const int BossFirstVisitEnergy = 10;
    const string BossVisitedKey = "Boss";
    const string EndlessVisitedKey = "Endless";

    static int EndlessUnlockLevel => OperatorSettings.EndlessUnlockLevel;

    public ModeIntroduction ModeIntroduction = null!;
    public Button CampaignTabButton = null!;
    public Button EndlessTabButton = null!;
    public Button BossTabButton = null!;
    public Button ModesTabButton = null!;
    public GameObject CampaignPage = null!;
    public GameObject EndlessPage = null!;
    public GameObject BossPage = null!;
    public GameObject ModesPage = null!;
    public GameObject EndlessLock = null!;
    public GameObject BossLock = null!;
    public GameObject ModesLock = null!;

    /// <summary>Parts outside of <see cref="CampaignPage"/> that only this page needs.</summary>
    public GameObject CampaignOnlyParts = null!;

    void InitTabs()
    {
        CampaignTabButton.Clicked.SetOnlyListener(ClickCampaign);
        EndlessTabButton.Clicked.SetOnlyListener(ClickEndless);
        BossTabButton.Clicked.SetOnlyListener(ClickBoss);
        ModesTabButton.Clicked.SetOnlyListener(ClickModes);
        ModesLock.SetActive(HighestOpenLevel < MapModeList.FirstUnlockLevel);
        EndlessLock.SetActive(HighestOpenLevel < EndlessUnlockLevel);
        BossLock.SetActive(HighestOpenLevel < BossUnlockLevel);
        OpenFirstPage();
    }

    /// <summary>Opens the campaign, unless a quest or the last battle leads to another page.</summary>
    void OpenFirstPage()
    {
        ShowPage(CampaignPage);
        if (NextScreen.ShouldOpenEndless)
            ClickEndless();
        else if (NextScreen.ShouldOpenBosses)
            ClickBoss();
        else if (NextScreen.ShouldReturnToBosses)
            OpenBosses();
        else if (PlanetsPopup.ShouldReopen || MissionsPopup.ShouldReopen)
            ReopenLastPage();
        else if (MapModeList.ShouldReopen)
            ShowPage(ModesPage);
        // Applies only once. The popups reset their own values.
        NextScreen.ShouldOpenEndless = false;
        NextScreen.ShouldOpenBosses = false;
        NextScreen.ShouldReturnToBosses = false;
        MapModeList.ShouldReopen = false;
    }

    void ShowPage(GameObject shownPage)
    {
        (Button Tab, GameObject Page)[] tabs =
        [
            (CampaignTabButton, CampaignPage),
            (EndlessTabButton, EndlessPage),
            (BossTabButton, BossPage),
            (ModesTabButton, ModesPage),
        ];
        foreach ((Button tab, GameObject page) in tabs)
        {
            page.SetActive(page == shownPage);
            tab.Get<Image>()!.SetTabSprite(page == shownPage);
        }
        CampaignOnlyParts.SetActive(shownPage == CampaignPage);
        // Reminders may briefly cover the campaign road, but none of the other tabs.
        TopBar.Instance.SetReminderRoom(shownPage == CampaignPage);
    }

    /// <summary>Opens the map, or scrolls it back to the ship if it is open already.</summary>
    public void ClickCampaign()
    {
        SoundManager.PlayClick();
        EndIntroductionThen(() =>
        {
            if (CampaignPage.IsActiveSelf)
                ReturnToShip();
            else
                ShowPage(CampaignPage);
        });
    }

    public void ClickEndless() => ClickTab(EndlessUnlockLevel, OpenEndless);

    public void ClickBoss() => ClickTab(BossUnlockLevel, OpenBosses);

    public void ClickModes() => ClickTab(MapModeList.FirstUnlockLevel, () => ShowPage(ModesPage));

    /// <summary>Opens a tab, or says which level unlocks it.</summary>
    void ClickTab(int unlockLevel, Action openTab)
    {
        SoundManager.PlayClick();
        if (HighestOpenLevel < unlockLevel)
            ToastManager.Instance.Show(Localize(LocalizationKey.msg_require_level, unlockLevel));
        else
            EndIntroductionThen(openTab);
    }

    /// <summary>Closes the introduction that may point at the clicked tab, and then does what the click asks for.</summary>
    void EndIntroductionThen(Action onClosed)
    {
        const float ClosingSeconds = 0.5f;
        if (!OpenScreens.IsModeIntroductionRunning)
        {
            onClosed();
            return;
        }
        ModeIntroduction.EndIntroduction();
        CallLater(onClosed, ClosingSeconds);
    }

    /// <summary>Reopens the list from which the last battle was chosen.</summary>
    void ReopenLastPage()
    {
        ShowPage(ModesPage);
        if (PlanetsPopup.ShouldReopen)
            PlanetsPopup.Instance.Show();
        else
            MissionsPopup.Instance.Show();
    }

    void OpenBosses()
    {
        NextScreen.ShipInHangar = 0;
        ShowPage(BossPage);
        FirstVisit.GrantEnergyOnce(Localize(LocalizationKey.btn_boss), BossVisitedKey, BossFirstVisitEnergy);
    }

    void OpenEndless()
    {
        NextScreen.ShipInHangar = 0;
        ShowPage(EndlessPage);
        FirstVisit.GrantEnergyOnce(Localize(LocalizationKey.title_endless), EndlessVisitedKey, EndlessFirstVisitEnergy);
    }
}
