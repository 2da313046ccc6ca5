namespace Vantorix.Game;

/// <summary>The campaign's map: a road of levels through eight regions of space, climbed from below.</summary>
[Priority(-10)]
public partial class UIChooseLevel : Component
{
    const int LevelWithoutWayBack = 2, LevelOfScrolling = 5;

    static UIChooseLevel? live;

    public static UIChooseLevel? instance => live.IsAlive() ? live : null;

    /// <summary>Level N lies at N - 1.</summary>
    public readonly List<LevelItem> listLevel = [];

    public ScrollRect scroll = null!;

    /// <summary>Holds the level buttons.</summary>
    public UIRect level = null!;

    /// <summary>Hovers over the level that comes next.</summary>
    public UIRect fxSelectLV = null!;

    public MenuSky? sky;
    public GameObject? btnBack;

    public int maxLevel => listLevel.Count;

    /// <summary>The highest level that is open.</summary>
    public int passlevel { get; private set; }

    /// <summary>The level that wears the mark; another screen may have sent the player back to one.</summary>
    public int levelInFocus { get; private set; }

    protected override void Wake()
    {
        live = this;
        passlevel = DecodeData.Get(GAMESTATE.LEVEL);
        Log.Info("passlevel:" + passlevel);
        if (!ItemManager.isBackSelectLV && CampaignEnd.IsReached && CampaignEnd.NextStarAfter(Math.Max(0, GAMESTATE.recordlevelPlay - 1)) is > 0 and var lacking)
            (ItemManager.isBackSelectLV, ItemManager.levelShowRecommend) = (true, lacking);
        levelInFocus = ItemManager.isBackSelectLV ? ItemManager.levelShowRecommend : Math.Max(1, DecodeData.Get(GAMESTATE.LEVEL, 1));
        btnBack?.SetActive(passlevel > LevelWithoutWayBack);
        ForgetStarsAhead();
        BuildRoad();
    }

    protected override void Start()
    {
        // A newcomer begins here, not at home.
        PaidEntry.GiveBack();
        KorvoAnalyticManager.Instance.ComeToMenu();
        ItemManager.CheckSkinUsePvP(false);
        SoundManager.Instance.PlayMenuMusicBg();
        scroll.OnScrolled.Add(ListenerMethod);
        FocusMap();
        PlaceShip();
        ShowFriends();
        WaitScene.HideLoading();
        OpenTabs();
        if (groupCampaign.ActiveSelf)
            StartRoutine(WaitShowNextLv());
    }

    /// <summary>Only what has been passed keeps its stars: the next level and all after it start without.</summary>
    void ForgetStarsAhead()
    {
        for (int ahead = Math.Max(1, passlevel); ahead <= GameNumbers.MAX_LEVEL; ahead++)
        {
            if (ahead != GameNumbers.MAX_LEVEL || ahead > passlevel)
                SetStars(ahead, 0);
        }
    }

    static void SetStars(int level, int stars)
    {
        if (DecodeData.Get(GAMESTATE.PASS_CAMPAIGN + level, 1) != stars)
            DecodeData.Set(GAMESTATE.PASS_CAMPAIGN + level, stars);
    }

    public static int StarsOf(int level) => DecodeData.Get(GAMESTATE.PASS_CAMPAIGN + level, 1);

    public void ClickHome()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WaitScene.LoadScene("Home");
    }
}
