namespace Vantorix.Game;

/// <summary>
/// The hub for matches: lists all competitive modes, and is where the player returns to after a match. When a season
/// has ended, its result opens here by itself, once in each visit at most.
/// </summary>
public sealed class MatchHub : Component
{
    public const string Scene = "EndLessChose";
    internal const string WelcomeKey = "FirstEnergyPVP";

    const float RefreshInterval = 0.5f;
    const float SeasonCheckInterval = 4;

    public Transform WideTileParent = null!;
    public Transform TileParent = null!;
    public Transform SmallButtonParent = null!;
    public MatchStanding Standing = null!;

    readonly List<MatchEntryButton> buttons = [];

    /// <summary>
    /// Whether the last match was arranged in the public chat. The chat then opens again, so that the player can find
    /// the next opponent there.
    /// </summary>
    internal static bool ShouldOpenChat;

    /// <summary>The result of a season that has ended. It opens as soon as nothing else is on the screen.</summary>
    static (int Season, int Points)? resultToShow;

    /// <summary>
    /// The result that was shown last. Until the next season starts, the player can open it again and claim its
    /// rewards.
    /// </summary>
    static (int Season, int Points)? lastShownResult;

    /// <summary>Whether the result was shown during this visit, so that it does not open again.</summary>
    static bool hasShownResult;

    static MatchHub() =>
        World.OnReset(static () =>
        {
            resultToShow = null;
            lastShownResult = null;
            ShouldOpenChat = false;
        });

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        CreateButtons();
        if (ShouldOpenChat)
            ChatPopup.ShowLastPublicTab();
        ShouldOpenChat = false;
        GrantWelcomeRewards();
        RequestSeason();
        CallRepeatedly(nameof(RequestSeasonIfOver), SeasonCheckInterval, SeasonCheckInterval, unscaled: true);
        CallRepeatedly(nameof(Show), 0, RefreshInterval, unscaled: true);
        if (NextScreen.ShouldOpenSurvival)
            MatchEntries.Survival.OpenIfAllowed();
        NextScreen.ShouldOpenSurvival = false;
    }

    void CreateButtons()
    {
        foreach (MatchEntry entry in MatchEntries.All)
        {
            (string template, Transform parent) = entry.Slot switch
            {
                MatchHubSlot.WideTile => ("UI/MatchTileWide", WideTileParent),
                MatchHubSlot.Tile => ("UI/MatchTile", TileParent),
                _ => ("UI/MatchFoot", SmallButtonParent),
            };
            buttons.Add(MatchEntryButton.Create(entry, template, parent));
            // Most other modes open after the first match, so this button pulses until then.
            if (entry == MatchEntries.Duel && !MatchGate.HasPlayed)
                buttons[^1].GameObject.Add<Pulsing>().MaxScale = 0.012f;
        }
    }

    /// <summary>
    /// Grants energy for the first two matches, and the reward for the first match of the day. A player whom a friend
    /// invited before the first visit here gets both in one list.
    /// </summary>
    static void GrantWelcomeRewards()
    {
        const int Energy = 20;
        RewardList? dailyRewards = DailyMatchRewards.ClaimFirstMatchTicket();
        if (SaveData.GetInt(WelcomeKey) == 0)
        {
            SaveData.SetInt(WelcomeKey, 1);
            RewardList welcomeRewards = new RewardList().Grant(RewardType.Energy, Energy, TransactionSource.PvP);
            welcomeRewards.AppendAll(dailyRewards);
            RewardPopup.Instance.Show(welcomeRewards, Localize("match_first_energy"));
        }
        else if (dailyRewards != null)
        {
            RewardPopup.Instance.Show(dailyRewards, Localize("today_first"));
        }
    }

    /// <summary>
    /// Asks the server for the season. The earlier answer is dropped, because its rewards may have been claimed in the
    /// meantime.
    /// </summary>
    public static void RequestSeason()
    {
        resultToShow = null;
        hasShownResult = false;
        // The player may open the result while the answer is on its way. It need not open again then.
        MatchSeasons.RequestUpdate(static (season, points) => resultToShow = hasShownResult ? null : (season, points));
    }

    /// <summary>Handles a season that ends while this screen is open.</summary>
    void RequestSeasonIfOver()
    {
        if (MatchSeasons.CurrentSeason > 0 && !MatchSeasons.IsRunning && resultToShow == null && !hasShownResult)
            RequestSeason();
    }

    void Show()
    {
        SpecialMatchSchedule.RequestIfOutdated();
        buttons.ForEach(static button => button.Show());
        int points = ProtectedData.Get(SaveKeys.PvpPoints);
        if (points != Standing.ShownPoints)
            Standing.Show(points);
        if (resultToShow is { } season && PopupManager.IsScreenFree && Input.IsIdle)
            ShowSeasonResult(season);
    }

    static void ShowSeasonResult((int Season, int Points) result)
    {
        resultToShow = null;
        lastShownResult = result;
        hasShownResult = true;
        MatchSeasonResultPopup.Instance.Show(result.Season, result.Points);
    }

    /// <summary>Opens the result of a season that has just ended, or else the page of the current one.</summary>
    public static void OpenSeason()
    {
        if (
            !MatchSeasons.IsRunning
            && (resultToShow ?? lastShownResult) is { } result
            && result.Season == MatchSeasons.CurrentSeason
        )
            ShowSeasonResult(result);
        else
            MatchSeasonPopup.Instance.Show();
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}
