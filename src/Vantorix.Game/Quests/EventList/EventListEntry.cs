namespace Vantorix.Game;

/// <summary>An event in the list of running events. To add one, add an entry to <see cref="All"/>.</summary>
/// <param name="Title">Text key of the name.</param>
/// <param name="TimeLeft">Returns the time until the event ends; zero if it does not end.</param>
/// <param name="ProgressText">Returns what the player has reached so far.</param>
public sealed record EventListEntry(
    string Title,
    string Picture,
    Func<bool> IsRunning,
    Func<TimeSpan> TimeLeft,
    Func<string> ProgressText,
    Action Open
)
{
    const string StartAnnouncedKey = "EventTold";
    const string EndAnnouncedKey = "EventEndTold";

    /// <summary>Whether there is something to claim or to buy, so that the entry gets a red dot.</summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>
    /// Whether the player has claimed everything, so that the end of the event need not be announced.
    /// </summary>
    public Func<bool> HasClaimedEverything { get; init; } = static () => false;

    /// <summary>The campaign level that unlocks the event.</summary>
    public int UnlockLevel { get; init; } = GameNumbers.EventUnlockLevel;

    /// <summary>
    /// Returns a text that is different for each run of the event. It is empty for permanent events, which are never
    /// announced.
    /// </summary>
    public Func<string> RunId { get; init; } = static () => "";

    /// <summary>Text key of the description.</summary>
    public string DescriptionKey
    {
        get => field ?? Title + "_about";
        init;
    }

    /// <summary>Returns a text that replaces the description, or null.</summary>
    public Func<string?> CustomDescription { private get; init; } = static () => null;

    public string Description => CustomDescription() ?? Localize(DescriptionKey);

    /// <summary>
    /// Returns a text that replaces the countdown "Ends in …", or null. Needed where there is more to say or the end is
    /// unknown.
    /// </summary>
    public Func<string?>? CustomCountdown { private get; init; }

    /// <summary>Number of the season; 0 if it is unknown or the event has no seasons.</summary>
    public Func<int> SeasonNumber { private get; init; } = static () => 0;

    static EventListEntry Of(
        MiniEvent kind,
        string title,
        string picture,
        Func<string> progressText,
        Action open,
        Func<bool> hasNews,
        Func<bool> hasClaimedEverything
    ) =>
        new(
            title,
            picture,
            () => MiniEvents.FindRunning(kind) != null,
            () => MiniEvents.GetTimeLeft(kind),
            progressText,
            open
        )
        {
            HasNews = hasNews,
            HasClaimedEverything = hasClaimedEverything,
            RunId = () => EventRuns.GetMiniEventName(kind),
        };

    static EventListEntry Of(SpendingGoals goals, string title, string picture, Action open) =>
        new(
            title,
            picture,
            () => goals.IsRunning,
            () => goals.TimeLeft,
            () => $"{goals.Goals.Count(goal => goals.SpentAmount >= goal.SpentAmount)}/{goals.Goals.Count}",
            open
        )
        {
            HasNews = () => goals.HasUnclaimedReward,
            HasClaimedEverything = () => goals.HasClaimedEverything,
            RunId = () => goals.RunId,
        };

    public static readonly EventListEntry[] All =
    [
        new(
            "event_title",
            "icons/festival",
            IsRunning: static () => BigEvent.Status != BigEventStatus.None,
            TimeLeft: static () =>
                BigEvent.Status == BigEventStatus.Running ? BigEvent.TimeUntilStatusChange : TimeSpan.Zero,
            ProgressText: static () => $"{EventProgress.CompletedLevels}/{EventProgress.LevelCount}",
            Open: EventScreen.Enter
        )
        {
            UnlockLevel = BigEvent.UnlockLevel,
            RunId = static () =>
                BigEvent.Status switch
                {
                    BigEventStatus.Upcoming => BigEvent.RunName + "soon",
                    BigEventStatus.Running => BigEvent.RunName,
                    BigEventStatus.Over when EventLeaderboard.Award == AwardState.Unclaimed => BigEvent.RunName
                        + "award",
                    _ => "",
                },
            CustomDescription = static () =>
                BigEvent.Status == BigEventStatus.Over ? Localize("event_place", EventLeaderboard.Rank) : null,
            CustomCountdown = static () => BigEvent.CountdownText,
            HasNews = static () =>
                BigEvent.HasCoinsLeft
                || (BigEvent.Status == BigEventStatus.Over && EventLeaderboard.Award == AwardState.Unclaimed),
        },
        new(
            "gift_boxes",
            "icons/gift-box",
            IsRunning: static () => GiftBoxes.IsRunning,
            TimeLeft: static () => GiftBoxes.TimeLeft,
            ProgressText: static () => "x" + FormatNumber(EventCounters.GetGiftBoxes()),
            Open: static () => GiftBoxesPopup.Instance.Show()
        )
        {
            UnlockLevel = GiftBoxes.UnlockLevel,
            RunId = static () => $"{TrustedTime.Instance.Now.Year}",
            HasNews = static () => GiftBoxes.HasNews,
        },
        Of(
            MiniEvent.BossHunter,
            "event_bosses",
            "icons/boss-medal",
            progressText: static () => FormatNumber(MiniEventExchange.Bosses.GatheredItems),
            open: static () => BossEventPopup.Instance.Show(),
            hasNews: static () => MiniEventExchange.Bosses.HasNews,
            hasClaimedEverything: static () => MiniEventExchange.Bosses.IsEveryOfferSoldOut
        ),
        Of(
            MiniEvent.InfinityStone,
            "event_stones",
            "icons/random-stone",
            progressText: static () => $"{StoneEvent.CompleteKindCount}/{StoneEvent.KindCount}",
            open: static () => StoneEventPopup.Instance.Show(),
            hasNews: static () => StoneEvent.HasNews,
            hasClaimedEverything: static () => StoneEvent.HasClaimedEverything
        ),
        Of(
            MiniEvent.DroneForce,
            "event_drones",
            "pickups/quest-drone",
            progressText: static () => FormatNumber(MiniEventExchange.Drones.GatheredItems),
            open: static () => DroneEventPopup.Instance.Show(),
            hasNews: static () => MiniEventExchange.Drones.HasNews,
            hasClaimedEverything: static () => MiniEventExchange.Drones.IsEveryOfferSoldOut
        ),
        Of(
            MiniEvent.MatchChampion,
            "champion_title",
            "icons/pvp-coin",
            progressText: static () => FormatNumber(MatchEvent.Coins),
            open: static () => MatchEventPopup.Instance.Show(),
            hasNews: static () => MatchEvent.HasNews,
            hasClaimedEverything: static () => false
        ) with
        {
            DescriptionKey = "champion_about",
            CustomCountdown = static () =>
                MatchEvent.HasCoinsToSpend
                    ? Localize(
                        "event_spend_in",
                        EventTime.FormatTimeLeft(MiniEvents.GetTimeLeft(MiniEvent.MatchChampion))
                    )
                    : null,
        },
        Of(
            MiniEvent.ConsumeEnergy,
            "event_energy",
            "icons/energy",
            progressText: static () => FormatNumber(MilestoneRewards.SpentEnergy),
            open: static () => EnergyEventPopup.Instance.Show(),
            hasNews: static () => MilestoneRewards.HasUnclaimedEnergyReward,
            hasClaimedEverything: static () => MilestoneRewards.HasClaimedFreeEnergyRewards
        ),
        Of(SpendingGoals.Anniversary, "anniversary", "icons/trophy", static () => AnniversaryPopup.Instance.Show()),
        Of(
            SpendingGoals.CrystalWeek,
            "crystal_week",
            "icons/crystal-pile",
            static () => CrystalWeekPopup.Instance.Show()
        ),
        new(
            "spin_event_title",
            "icons/ticket-spin",
            IsRunning: static () => WheelEvent.IsRunning,
            TimeLeft: static () => TimeSpan.FromSeconds(WheelEvent.SecondsLeft),
            ProgressText: static () => "x" + FormatNumber(WheelEvent.Tickets),
            Open: HomeEntries.Spin.Open
        )
        {
            UnlockLevel = HomeEntries.Spin.UnlockLevel,
            RunId = static () => WheelEvent.GetSeasonKey(""),
            HasNews = static () => WheelEvent.HasUnclaimedTicket,
            DescriptionKey = "spin_event_about",
        },
        new(
            "home_universe",
            "icons/universe",
            IsRunning: static () => true,
            TimeLeft: static () => UniverseXSeason.End - TrustedTime.Instance.UtcNow,
            ProgressText: static () => $"{UniverseXWallet.Energy}/{UniverseXWallet.MaxEnergy}",
            Open: HomeEntries.Universe.Open
        )
        {
            UnlockLevel = HomeEntries.Universe.UnlockLevel,
            HasNews = static () => UniverseXManager.Instance.HasClaimableRewards,
        },
        new(
            "rush_title",
            "icons/boss-rush-point",
            IsRunning: static () => true,
            TimeLeft: static () => ServerAnnouncements.BossRushSeason.TimeLeft,
            ProgressText: static () => Localize("rush_reached", BossRushState.GetUnlockedLevel()),
            Open: BossRushScreens.OpenLobby
        )
        {
            UnlockLevel = HomeEntries.BossRush.UnlockLevel,
            SeasonNumber = static () => ServerAnnouncements.BossRushSeason.Number,
            CustomCountdown = static () => ServerAnnouncements.BossRushSeason.TimeLeft > TimeSpan.Zero ? null : "",
        },
        new(
            "world_boss",
            "icons/world-boss",
            IsRunning: HomeEntries.WorldBoss.IsNeeded,
            TimeLeft: static () => TimeSpan.Zero,
            ProgressText: static () => $"{WorldBossTurns.Count}/{WorldBossTurns.MaxCount}",
            Open: HomeEntries.WorldBoss.Open
        )
        {
            UnlockLevel = HomeEntries.WorldBoss.UnlockLevel,
            CustomCountdown = HomeEntries.GetWorldBossTimeText,
        },
        new(
            "campaign_pass",
            "icons/pass",
            IsRunning: static () => true,
            TimeLeft: static () => TimeSpan.Zero,
            ProgressText: static () => "",
            Open: static () => CampaignPassPopup.Instance.Show()
        )
        {
            HasNews = static () => MilestoneRewards.HasUnclaimedCampaignReward,
        },
    ];

    public bool IsUnlocked => HomeEntries.HighestOpenLevel >= UnlockLevel;

    /// <summary>Text with the time until the event ends or begins.</summary>
    public string CountdownText
    {
        get
        {
            if (!IsRunning())
                return Localize("event_over");
            if (CustomCountdown?.Invoke() is { } text)
                return text;
            TimeSpan left = TimeLeft();
            return left > TimeSpan.Zero
                ? SeasonPrefix + Localize("txt_end_in", EventTime.FormatTimeLeft(left))
                : Localize("event_always");
        }
    }

    string SeasonPrefix
    {
        get
        {
            int season = SeasonNumber();
            return season > 0 ? Localize("rush_season", season) + " · " : "";
        }
    }

    /// <summary>
    /// Returns whether to announce this run. Nothing is announced before the event list itself has been introduced.
    /// </summary>
    bool IsUnannounced(string keyPrefix)
    {
        bool isListIntroduced = HomeEntries.HighestOpenLevel >= HomeEntries.Events.AnnounceLevel;
        if (!isListIntroduced || !IsRunning() || !IsUnlocked)
            return false;
        string runId = RunId();
        return runId != "" && SaveData.GetString(keyPrefix + Title) != runId;
    }

    /// <summary>Whether to announce that the event has begun or is about to.</summary>
    public bool ShouldAnnounceStart => IsUnannounced(StartAnnouncedKey);

    /// <summary>Whether to announce that the event ends within a day.</summary>
    public bool ShouldAnnounceEnd
    {
        get
        {
            TimeSpan left = TimeLeft();
            bool isLastDay = left > TimeSpan.Zero && left < TimeSpan.FromDays(1);
            return isLastDay && IsUnannounced(EndAnnouncedKey) && !HasClaimedEverything();
        }
    }

    /// <summary>Marks the event as announced. On its last day this covers both its beginning and its end.</summary>
    public void MarkAnnounced()
    {
        if (ShouldAnnounceEnd)
            SaveData.SetString(EndAnnouncedKey + Title, RunId());
        if (ShouldAnnounceStart)
            SaveData.SetString(StartAnnouncedKey + Title, RunId());
    }

    /// <summary>
    /// Returns the text on the home screen button: a new event, or else the time left of the one that ends first.
    /// </summary>
    public static string GetHomeButtonText()
    {
        EventListEntry[] runningEvents =
        [
            .. All.Where(static entry => entry.IsRunning() && entry.IsUnlocked && entry.RunId() != ""),
        ];
        if (Array.Exists(runningEvents, static entry => entry.ShouldAnnounceStart))
            return Localize("home_new");
        TimeSpan shortestTimeLeft = runningEvents
            .Select(static entry => entry.TimeLeft())
            .Where(static left => left > TimeSpan.Zero)
            .DefaultIfEmpty()
            .Min();
        return shortestTimeLeft > TimeSpan.Zero ? EventTime.FormatTimeLeft(shortestTimeLeft) : "";
    }

    public bool HasRedDot => IsRunning() && IsUnlocked && HasNews();
}
