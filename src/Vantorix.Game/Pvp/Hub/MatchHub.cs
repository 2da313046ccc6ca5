namespace Vantorix.Game;

/// <summary>
/// The hub for matches: lists all competitive modes, and is where the player returns to after a match.
/// </summary>
public sealed class MatchHub : Component
{
    public const string Scene = "EndLessChose";

    const float SecondsBetweenLooks = 0.5f;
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
    internal static bool isFromTalk;

    static MatchHub() => World.OnReset(static () => (ended, shown, isFromTalk) = (null, null, false));

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        foreach (MatchEntry way in MatchEntries.All)
        {
            (string template, Transform shelf) = way.Place switch
            {
                MatchHubSlot.Wide => ("UI/MatchTileWide", wide),
                MatchHubSlot.Tile => ("UI/MatchTile", tiles),
                _ => ("UI/MatchFoot", foot),
            };
            buttons.Add(MatchEntryButton.Create(way, template, shelf));
            // Most other modes open after the first match, so this button pulses until then.
            if (way == MatchEntries.Duel && !MatchGate.HasPlayed)
                buttons[^1].GameObject.Add<Pulse>().grow = 0.012f;
        }
        if (isFromTalk)
            PopupChatSocket.ShowPublic();
        isFromTalk = false;
        GrantWelcomeRewards();
        RequestSeason();
        InvokeRepeating(nameof(WatchSeason), SeasonCheckInterval, SeasonCheckInterval, unscaled: true);
        InvokeRepeating(nameof(Show), 0, SecondsBetweenLooks, unscaled: true);
        if (ItemManager.isShowSurvival)
            MatchEntries.Survival.Go();
        ItemManager.isShowSurvival = false;
    }

    /// <summary>
    /// Grants energy for the first two matches, and the reward for the first match of the day. A player whom a friend
    /// invited before the first visit here gets both in one list.
    /// </summary>
    static void GrantWelcomeRewards()
    {
        const string Key = "FirstEnergyPVP";
        const int Energy = 20;
        RewardList? today = DailyTrack.ClaimFirstMatchTicket();
        if (MGEncryptedData.GetInt(Key) == 0)
        {
            MGEncryptedData.SetInt(Key, 1);
            RewardList first = new RewardList().Grant(TypeRewardAll.ENERGY, Energy, TransactionSource.PvP);
            first.Add(today);
            UIRewardAll.instance.Show(first, Localize("match_first_energy"));
        }
        else if (today != null)
        {
            UIRewardAll.instance.Show(today, Localize("today_first"));
        }
    }

    /// <summary>A season that has ended, but whose result has not been shown yet.</summary>
    static (int Season, int Points)? ended;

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
        ended = null;
        hasShownEnd = false;
        MatchSeasons.RequestUpdate(static (season, points) => ended = hasShownEnd ? null : (season, points));
    }

    /// <summary>Handles a season that ends while this screen is open.</summary>
    void WatchSeason()
    {
        if (MatchSeasons.Current > 0 && !MatchSeasons.IsRunning && ended == null && !hasShownEnd)
            RequestSeason();
    }

    void Show()
    {
        SpecialMatches.Refresh();
        buttons.ForEach(static button => button.Show());
        if (DecodeData.Get(GAMESTATE.PVP_POINT) is var points && points != standing.Points)
            standing.Show(points);
        if (ended is { } over && PopupManager.IsScreenFree && Input.IsIdle)
            ShowEnd(over);
    }

    static void ShowEnd((int Season, int Points) over)
    {
        ended = null;
        shown = over;
        hasShownEnd = true;
        UIPVPSeasonClaim.Instance.Show(over.Season, over.Points);
    }

    public static void OpenSeason()
    {
        if (!MatchSeasons.IsRunning && (ended ?? shown) is { } over && over.Season == MatchSeasons.Current)
            ShowEnd(over);
        else
            UIPVPSeason.Instance.Show();
    }

    public void ClickHome()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WayBack.Go();
    }
}
