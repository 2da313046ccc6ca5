namespace Vantorix.Game;

/// <summary>
/// The hub for matches: lists all competitive modes, and is where the player returns to after a match.
/// </summary>
public sealed class MatchHub : Component
{
    public const string Scene = "EndLessChose";

    const float RefreshInterval = 0.5f;
    const float SeasonCheckInterval = 4;

    public Transform wide = null!;
    public Transform tiles = null!;
    public Transform foot = null!;
    public MatchStanding standing = null!;

    readonly List<MatchEntryButton> buttons = [];

    /// <summary>
    /// Whether the last match was arranged in the public chat. The chat then opens again, so that the player can find
    /// the next opponent there.
    /// </summary>
    internal static bool isFromChat;

    static MatchHub() =>
        World.OnReset(static () =>
        {
            endedSeason = null;
            shown = null;
            isFromChat = false;
        });

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        foreach (MatchEntry entry in MatchEntries.All)
        {
            (string template, Transform parent) = entry.Place switch
            {
                MatchHubSlot.Wide => ("UI/MatchTileWide", wide),
                MatchHubSlot.Tile => ("UI/MatchTile", tiles),
                _ => ("UI/MatchFoot", foot),
            };
            buttons.Add(MatchEntryButton.Create(entry, template, parent));
            // Most other modes open after the first match, so this button pulses until then.
            if (entry == MatchEntries.Duel && !MatchGate.HasPlayed)
                buttons[^1].GameObject.Add<Pulse>().grow = 0.012f;
        }
        if (isFromChat)
            PopupChatSocket.ShowPublic();
        isFromChat = false;
        GrantWelcomeRewards();
        RequestSeason();
        InvokeRepeating(nameof(WatchSeason), SeasonCheckInterval, SeasonCheckInterval, unscaled: true);
        InvokeRepeating(nameof(Show), 0, RefreshInterval, unscaled: true);
        if (ItemManager.isShowSurvival)
            MatchEntries.Survival.Go();
        ItemManager.isShowSurvival = false;
    }

    internal const string WelcomeKey = "FirstEnergyPVP";

    /// <summary>
    /// Grants energy for the first two matches, and the reward for the first match of the day. A player whom a friend
    /// invited before the first visit here gets both in one list.
    /// </summary>
    static void GrantWelcomeRewards()
    {
        const int Energy = 20;
        RewardList? firstOfDay = DailyTrack.ClaimFirstMatchTicket();
        if (MGEncryptedData.GetInt(WelcomeKey) == 0)
        {
            MGEncryptedData.SetInt(WelcomeKey, 1);
            RewardList welcome = new RewardList().Grant(TypeRewardAll.ENERGY, Energy, TransactionSource.PvP);
            welcome.Add(firstOfDay);
            UIRewardAll.instance.Show(welcome, Localize("match_first_energy"));
        }
        else if (firstOfDay != null)
        {
            UIRewardAll.instance.Show(firstOfDay, Localize("today_first"));
        }
    }

    /// <summary>A season that has ended, but whose result has not been shown yet.</summary>
    static (int Season, int Points)? endedSeason;

    /// <summary>
    /// The last season whose result was shown. If it was closed without claiming the rewards, they remain available on
    /// the season's page.
    /// </summary>
    static (int Season, int Points)? shown;

    /// <summary>Whether the result was shown during this visit, so that it does not open again.</summary>
    static bool hasShownEnd;

    /// <summary>
    /// Asks the server for the season. The earlier answer is dropped, because its rewards may have been claimed in the
    /// meantime.
    /// </summary>
    public static void RequestSeason()
    {
        endedSeason = null;
        hasShownEnd = false;
        MatchSeasons.RequestUpdate(static (season, points) => endedSeason = hasShownEnd ? null : (season, points));
    }

    /// <summary>Handles a season that ends while this screen is open.</summary>
    void WatchSeason()
    {
        if (MatchSeasons.Current > 0 && !MatchSeasons.IsRunning && endedSeason == null && !hasShownEnd)
            RequestSeason();
    }

    void Show()
    {
        SpecialMatches.Refresh();
        buttons.ForEach(static button => button.Show());
        int points = DecodeData.Get(SaveKeys.PVP_POINT);
        if (points != standing.Points)
            standing.Show(points);
        if (endedSeason is { } season && PopupManager.IsScreenFree && Input.IsIdle)
            ShowEnd(season);
    }

    static void ShowEnd((int Season, int Points) result)
    {
        endedSeason = null;
        shown = result;
        hasShownEnd = true;
        UIPVPSeasonClaim.Instance.Show(result.Season, result.Points);
    }

    /// <summary>Opens the result of a season that has just ended, or else the page of the current one.</summary>
    public static void OpenSeason()
    {
        if (!MatchSeasons.IsRunning && (endedSeason ?? shown) is { } result && result.Season == MatchSeasons.Current)
            ShowEnd(result);
        else
            UIPVPSeason.Instance.Show();
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        SceneHistory.GoBack();
    }
}
