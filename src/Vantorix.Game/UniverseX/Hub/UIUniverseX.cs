namespace Vantorix.Game;

/// <summary>The hub of the roguelite: the map, the ship and the talents, with what the player owns above them.</summary>
public sealed class UIUniverseX : Component
{
    public const int Map = 0, Upgrade = 1, Talent = 2;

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
        EarnedBefore.Tell();
        UniverseXManager.TellOfNewSeason();
    }

    protected override void Update()
    {
        // What is learned or bought in a season that is over would go with it.
        if (UniverseXManager.IsSeasonOver && !WaitScene.isLoading && PopupManager.Instance.popupStacks.Count == 0)
        {
            WaitScene.LoadScene(Scenes.Active);
            return;
        }
        // Its energy and what the shop gives a day are wanted here, not only at home.
        HomeController.BeginDayAway();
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
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        CurrentTab = tab;
    }

    public void ClickShop()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        shop.Show();
    }

    public void ClickHelp()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        help.Show(current);
    }

    public void ClickHome()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        MapModes.GoBack();
    }
}
