namespace Vantorix.Game;

/// <summary>The campaign map: a road of levels through eight regions of space, from bottom to top.</summary>
[Priority(-10)]
public partial class UIChooseLevel : Component
{
    const int LastLevelWithoutBack = 2;
    const int FirstScrollingLevel = 5;

    static UIChooseLevel? live;

    public static UIChooseLevel? instance => live.IsAlive() ? live : null;

    /// <summary>Level N is at index N - 1.</summary>
    public readonly List<LevelItem> listLevel = [];

    public ScrollRect scroll = null!;

    /// <summary>The parent of the level buttons.</summary>
    public UIRect level = null!;

    /// <summary>The ship that hovers over the next level.</summary>
    public UIRect fxSelectLV = null!;

    public MenuSky? sky;
    public GameObject? btnBack;

    public int maxLevel => listLevel.Count;

    /// <summary>The highest open level.</summary>
    public int passlevel { get; private set; }

    /// <summary>The highlighted level: usually the next one, unless another screen asks for a certain one.</summary>
    public int levelInFocus { get; private set; }

    protected override void Wake()
    {
        live = this;
        passlevel = DecodeData.Get(SaveKeys.LEVEL);
        Log.Info("passlevel:" + passlevel);
        if (!ItemManager.isBackSelectLV && CampaignEnd.IsReached)
            RecommendMissingStar();
        levelInFocus = ItemManager.isBackSelectLV
            ? ItemManager.levelShowRecommend
            : Math.Max(1, DecodeData.Get(SaveKeys.LEVEL, 1));
        btnBack?.SetActive(passlevel > LastLevelWithoutBack);
        ClearStarsAhead();
        BuildRoad();
    }

    /// <summary>Focuses the map on a level that still lacks stars, if there is one.</summary>
    static void RecommendMissingStar()
    {
        int level = CampaignEnd.NextLevelWithMissingStarsAfter(Math.Max(0, GAMESTATE.recordlevelPlay - 1));
        if (level == 0)
            return;
        ItemManager.isBackSelectLV = true;
        ItemManager.levelShowRecommend = level;
    }

    protected override void Start()
    {
        // New players start on this screen, not on the home screen, so fees of interrupted battles are refunded here
        // too.
        PaidEntry.Refund();
        KorvoAnalyticManager.Instance.StartSessionInMenu();
        ItemManager.CheckSkinUsePvP(false);
        SoundManager.Instance.PlayMenuMusicBg();
        scroll.OnScrolled.Add(ListenerMethod);
        FocusMap();
        PlaceShip();
        ShowFriends();
        WaitScene.HideLoading();
        InitTabs();
        if (groupCampaign.ActiveSelf)
            StartRoutine(WaitShowNextLv());
    }

    /// <summary>
    /// Clears the stars of all levels that are not won yet, because a missing value reads as one star.
    /// </summary>
    void ClearStarsAhead()
    {
        for (int number = Math.Max(1, passlevel); number <= GameNumbers.MAX_LEVEL; number++)
        {
            // No level follows the last one, so it may have been won although it is the highest open one.
            bool mayBeWon = number == GameNumbers.MAX_LEVEL && number <= passlevel;
            if (!mayBeWon)
                SetStars(number, 0);
        }
    }

    static void SetStars(int level, int stars)
    {
        if (DecodeData.Get(SaveKeys.PASS_CAMPAIGN + level, 1) != stars)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + level, stars);
    }

    public static int StarsOf(int level) => DecodeData.Get(SaveKeys.PASS_CAMPAIGN + level, 1);

    public void ClickHome()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene("Home");
    }
}
