namespace Vantorix.Game;

/// <summary>Hub of the roguelite mode, with tabs for the map, the ship and the talents.</summary>
public sealed class UIUniverseX : Component
{
    public const int Map = 0;
    public const int Upgrade = 1;
    public const int Talent = 2;

    static readonly string[] Titles = ["unix_tab_map", "unix_tab_ship", "unix_tab_talents"];

    public HangarTab[] tabs = [];
    public GameObject[] pages = [];
    public Text title = null!;
    public GameObject helpNotice = null!;
    public UIWatchAds shop = null!;
    public UIUniverseXHelp help = null!;
    public UIUniverseXRewardPopup reward = null!;

    int current = -1;

    static UniverseXManager Mode => UniverseXManager.Instance;

    protected override void Wake() => Mode.OpenHub();

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            int tab = i;
            tabs[i].button.OnClick.Set(() => TabButtonClick(tab));
        }
        CurrentTab = Mode.OpenTab;
        Mode.OpenTab = Map;
        SoundManager.Instance.PlayMenuMusicBg();
        UnclaimedRewards.ShowRecorded();
        UniverseXManager.AnnounceNewSeason();
    }

    protected override void Update()
    {
        // If the season ends while the hub is open, reload it. Anything learned or bought before that would be lost
        // with the old season.
        if (UniverseXManager.IsSeasonOver && !WaitScene.isLoading && PopupManager.Instance.popupStacks.Count == 0)
        {
            WaitScene.LoadScene(Scenes.Active);
            return;
        }
        // Start a new day here, too, because it refills the energy and the shop's daily offers.
        HomeController.StartDayInBackground();
        tabs[Map].notice.SetActive(Mode.HasRewards);
        UniverseXTalent.HasNewWeapon &= current != Upgrade;
        tabs[Upgrade].notice.SetActive(UniverseXTalent.HasNewWeapon);
        helpNotice.SetActive(UIUniverseXHelp.HasGift(current));
    }

    public int CurrentTab
    {
        get => current;
        set
        {
            current = value;
            tabs[Talent].notice.SetActive(value != Talent && UniverseXTalent.CanLearn);
            title.Key = Titles[value];
            for (int i = 0; i < tabs.Length; i++)
            {
                tabs[i].Show(i == value);
                pages[i].SetActive(i == value);
            }
        }
    }

    void TabButtonClick(int tab)
    {
        if (tab == current)
            return;
        SoundManager.PlayClick();
        CurrentTab = tab;
    }

    public void ClickShop()
    {
        SoundManager.PlayClick();
        shop.Show();
    }

    public void ClickHelp()
    {
        SoundManager.PlayClick();
        help.Show(current);
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        MapModes.GoBack();
    }
}
