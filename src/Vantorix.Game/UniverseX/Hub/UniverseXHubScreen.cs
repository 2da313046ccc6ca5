namespace Vantorix.Game;

/// <summary>Hub of the roguelite mode, with tabs for the map, the ship and the talents.</summary>
public sealed class UniverseXHubScreen : Component
{
    public const int ChapterTab = 0;
    public const int ShipTab = 1;
    public const int TalentTab = 2;

    static readonly string[] TitleKeys = ["universe_x_tab_map", "universe_x_tab_ship", "universe_x_tab_talents"];

    public HangarTab[] Tabs = [];
    public GameObject[] Pages = [];
    public Text TitleText = null!;
    public GameObject HelpRedDot = null!;
    public UniverseXShopPanel ShopPanel = null!;
    public UniverseXHelpPanel HelpPanel = null!;
    public UniverseXRewardPanel RewardPanel = null!;

    int currentTab = -1;

    static UniverseXManager Mode => UniverseXManager.Instance;

    protected override void Wake() => Mode.PrepareHub();

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            int tab = i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => SelectTab(tab));
        }
        OpenTab(Mode.TabToOpen);
        Mode.TabToOpen = ChapterTab;
        SoundManager.Instance.PlayMenuMusic();
        UnclaimedRewards.ShowRecorded();
        UniverseXManager.AnnounceNewSeason();
    }

    protected override void Update()
    {
        // If the season ends while the hub is open, reload the hub, which starts the next season. Until then, players
        // could buy talents that this takes away again.
        if (UniverseXSeason.IsOver && !LoadingOverlay.IsLoadingScene && PopupManager.Instance.OpenPopups.Count == 0)
        {
            LoadingOverlay.LoadScene(Scenes.ActiveName);
            return;
        }
        // If a new day has begun, this refills the energy and the shop's daily offers.
        HomeScreen.BeginDayInBackground();
        Tabs[ChapterTab].RedDot.SetActive(Mode.HasClaimableRewards);
        if (currentTab == ShipTab)
            UniverseXTalentTree.HasNewWeapon = false;
        Tabs[ShipTab].RedDot.SetActive(UniverseXTalentTree.HasNewWeapon);
        HelpRedDot.SetActive(UniverseXHelpPanel.HasGift(currentTab));
    }

    public void OpenTab(int tab)
    {
        currentTab = tab;
        Tabs[TalentTab].RedDot.SetActive(tab != TalentTab && UniverseXTalentTree.HasTalentWorthLearning);
        TitleText.Key = TitleKeys[tab];
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].SetOpen(i == tab);
            Pages[i].SetActive(i == tab);
        }
    }

    void SelectTab(int tab)
    {
        if (tab == currentTab)
            return;
        SoundManager.PlayClick();
        OpenTab(tab);
    }

    public void ClickShop()
    {
        SoundManager.PlayClick();
        ShopPanel.Show();
    }

    public void ClickHelp()
    {
        SoundManager.PlayClick();
        HelpPanel.Show(currentTab);
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        MapModeList.GoBack();
    }
}
