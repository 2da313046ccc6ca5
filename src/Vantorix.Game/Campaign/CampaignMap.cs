namespace Vantorix.Game;

/// <summary>The campaign map: a road of levels through eight regions of space, from bottom to top.</summary>
[Priority(-10)]
public partial class CampaignMap : Component
{
    /// <summary>Up to this level, there is no button that leads back to the home screen.</summary>
    const int LastLevelWithoutHome = 2;

    /// <summary>Until this level is open, the map stays at its beginning.</summary>
    const int FirstScrollingLevel = 5;

    static CampaignMap? lastInstance;

    public static CampaignMap? Instance => lastInstance.Exists() ? lastInstance : null;

    /// <summary>Begins with level 1.</summary>
    public readonly List<LevelButton> LevelButtons = [];

    public ScrollRect Scroll = null!;

    /// <summary>The parent of the level buttons.</summary>
    public UIRect LevelContainer = null!;

    /// <summary>The ship that hovers over the next level.</summary>
    public UIRect ShipMarker = null!;

    public MenuSky? Sky;
    public GameObject? BackButton;

    public int LevelCount => LevelButtons.Count;

    public int HighestOpenLevel { get; private set; }

    /// <summary>The highlighted level: usually the next one, unless another screen asks for a certain one.</summary>
    public int FocusedLevel { get; private set; }

    protected override void Wake()
    {
        lastInstance = this;
        HighestOpenLevel = ProtectedData.Get(SaveKeys.CampaignLevel);
        Log.Info("Highest open campaign level: " + HighestOpenLevel);
        // Another screen may have asked for a certain level. If none has, the map itself asks for one once the last
        // level is won, because there is no next level then.
        if (!NextScreen.ShouldReturnToLevelMap && CampaignEnd.IsReached)
            AskForLevelWithMissingStar();
        FocusedLevel = NextScreen.ShouldReturnToLevelMap ? NextScreen.LevelOnMap : Math.Max(1, HighestOpenLevel);
        BackButton?.SetActive(HighestOpenLevel > LastLevelWithoutHome);
        ClearStarsAhead();
        BuildRoad();
    }

    static void AskForLevelWithMissingStar()
    {
        int level = CampaignEnd.FindNextLevelWithMissingStars(Math.Max(0, LastBattle.PlayedLevel - 1));
        if (level == 0)
            return;
        NextScreen.ShouldReturnToLevelMap = true;
        NextScreen.LevelOnMap = level;
    }

    protected override void Start()
    {
        // New players start on this screen, not on the home screen, so fees of interrupted battles are refunded here
        // too.
        PaidEntry.Refund();
        PlayerReports.Instance.StartSessionInMenu();
        EquippedLooks.EquipForBattle(isPvp: false);
        SoundManager.Instance.PlayMenuMusic();
        Scroll.Scrolled.Add(UpdateVisibleLevels);
        ScrollToFocus();
        PlaceMarker();
        ShowFriends();
        LoadingOverlay.Close();
        InitTabs();
        if (CampaignPage.IsActiveSelf)
            StartRoutine(OpenNextLevelAfterWin());
    }

    /// <summary>
    /// Sets the stars of all levels that are not won yet to 0, because a level without a stored value counts as won
    /// with one star.
    /// </summary>
    void ClearStarsAhead()
    {
        for (int level = Math.Max(1, HighestOpenLevel); level <= GameNumbers.CampaignLevelCount; level++)
        {
            // No level follows the last one, so it may have been won although it is the highest open one.
            bool mayBeWon = level == GameNumbers.CampaignLevelCount && level <= HighestOpenLevel;
            if (!mayBeWon)
                SetStars(level, 0);
        }
    }

    static void SetStars(int level, int stars)
    {
        if (ProtectedData.Get(SaveKeys.LevelStars + level, 1) != stars)
            ProtectedData.Set(SaveKeys.LevelStars + level, stars);
    }

    /// <summary>
    /// Returns the stars of a level. Without a stored value, it has one, like every level that was won. The levels
    /// ahead have a stored 0.
    /// </summary>
    public static int GetStars(int level) => ProtectedData.Get(SaveKeys.LevelStars + level, 1);

    public void ClickHome()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("Home");
    }
}
