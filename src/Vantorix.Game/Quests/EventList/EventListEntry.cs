namespace Vantorix.Game;

/// <summary>An event in the list of running events. To add one, add an entry to <see cref="All"/>.</summary>
public sealed record EventListEntry(
    string Title,
    string Picture,
    Func<bool> IsRunning,
    Func<TimeSpan> Left,
    Func<string> Standing,
    Action Open
)
{
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>
    /// Whether the player has claimed everything, so that the end of the event need not be announced.
    /// </summary>
    public Func<bool> IsDone { get; init; } = static () => false;

    /// <summary>The campaign level that unlocks the event.</summary>
    public int Level { get; init; } = GameNumbers.LEVEL_EVENT;

    /// <summary>Identifies each run of the event. Empty for permanent events, which are never announced.</summary>
    public Func<string> RunId { get; init; } = static () => "";

    /// <summary>Text key of the description.</summary>
    public string About
    {
        get => field ?? Title + "_about";
        init;
    }

    /// <summary>Returns a text that replaces the description, or null.</summary>
    public Func<string?> CustomDescription { private get; init; } = static () => null;

    public string Description => CustomDescription() ?? Localize(About);

    /// <summary>
    /// Returns a text that replaces the countdown "Ends in …", or null. Needed where there is more to say or the end is
    /// unknown.
    /// </summary>
    public Func<string?>? CustomCountdown { private get; init; }

    /// <summary>Number of the season; 0 if it is unknown or the event has no seasons.</summary>
    public Func<int> Season { private get; init; } = static () => 0;

    static EventListEntry Of(
        MiniEvent kind,
        string title,
        string picture,
        Func<string> standing,
        Action open,
        Func<bool> hasNews,
        Func<bool> isDone
    ) =>
        new(title, picture, () => MiniEvents.Find(kind) != null, () => MiniEvents.LeftOf(kind), standing, open)
        {
            HasNews = hasNews,
            IsDone = isDone,
            RunId = () => GAMESTATE.NameOf(kind),
        };

    static EventListEntry Of(SpendingGoals goals, string title, string picture, Action open) =>
        new(
            title,
            picture,
            () => goals.IsRunning,
            () => goals.Left,
            () => $"{goals.Goals.Count(goal => goals.Total >= goal.at)}/{goals.Goals.Count}",
            open
        )
        {
            HasNews = () => goals.HasClaim,
            IsDone = () => goals.IsDone,
            RunId = () => goals.RunId,
        };

    public static readonly EventListEntry[] All =
    [
        new(
            "event_title",
            "icons/festival",
            static () => TimeEvent.status != TimeEvent.None,
            static () => TimeEvent.status == TimeEvent.Running ? TimeEvent.Left : TimeSpan.Zero,
            static () => $"{EventProgress.CompletedLevels}/{EventProgress.Levels}",
            EventScreen.Enter
        )
        {
            Level = TimeEvent.FirstLevel,
            RunId = static () =>
                TimeEvent.status switch
                {
                    TimeEvent.Upcoming => TimeEvent.Name + "soon",
                    TimeEvent.Running => TimeEvent.Name,
                    TimeEvent.Over when EventBoard.Award == AwardState.Waits => TimeEvent.Name + "award",
                    _ => "",
                },
            CustomDescription = static () =>
                TimeEvent.status == TimeEvent.Over ? Localize("event_place", EventBoard.Rank) : null,
            CustomCountdown = static () => TimeEvent.CountdownText,
            HasNews = static () =>
                TimeEvent.HasCoinsLeft || (TimeEvent.status == TimeEvent.Over && EventBoard.Award == AwardState.Waits),
        },
        new(
            "gift_boxes",
            "icons/gift-box",
            static () => GiftBoxes.IsRunning,
            static () => GiftBoxes.Left,
            static () => "x" + Number(ItemManager.GetTotalEasterEgg()),
            static () => UIEasterHoliday.Instance.Show()
        )
        {
            Level = GiftBoxes.FirstLevel,
            RunId = static () => $"{TrustedTime.Instance.Now.Year}",
            HasNews = static () => GiftBoxes.HasNews,
        },
        Of(
            MiniEvent.BOSS_HUNTER,
            "event_bosses",
            "icons/boss-medal",
            static () => Number(MiniExchange.Bosses.Gathered),
            static () => UIEventBoss.Instance.Show(),
            static () => MiniExchange.Bosses.HasNews,
            static () => MiniExchange.Bosses.IsDone
        ),
        Of(
            MiniEvent.INFINITY_STONE,
            "event_stones",
            "icons/random-stone",
            static () => $"{StoneEvent.CompleteKinds}/{StoneEvent.Kinds}",
            static () => UIEventStone.Instance.Show(),
            static () => StoneEvent.HasNews,
            static () => StoneEvent.IsDone
        ),
        Of(
            MiniEvent.DRONE_FORCE,
            "event_drones",
            "pickups/quest-drone",
            static () => Number(MiniExchange.Drones.Gathered),
            static () => UIEventDrone.Instance.Show(),
            static () => MiniExchange.Drones.HasNews,
            static () => MiniExchange.Drones.IsDone
        ),
        Of(
            MiniEvent.PVP_CHAMPION,
            "champion_title",
            "icons/pvp-coin",
            static () => Number(MatchEvent.Coins),
            static () => UIEventPVP.Instance.Show(),
            static () => MatchEvent.HasNews,
            static () => false
        ) with
        {
            About = "champion_about",
            CustomCountdown = static () =>
                MatchEvent.HasCoinsToSpend
                    ? Localize("event_spend_in", EventTime.Text(MiniEvents.LeftOf(MiniEvent.PVP_CHAMPION)))
                    : null,
        },
        Of(
            MiniEvent.CONSUME_ENERGY,
            "event_energy",
            "icons/energy",
            static () => Number(NewbieEventManager.TotalSpendEnergy),
            static () => UIConsumeEnergy.Instance.Show(),
            static () => NewbieEventManager.HasEnergyClaim,
            static () => NewbieEventManager.IsEnergyDone
        ),
        Of(
            SpendingGoals.Anniversary,
            "anniversary",
            "icons/trophy",
            static () => UIAnniversaryPurchases.Instance.Show()
        ),
        Of(SpendingGoals.Crystals, "crystal_week", "icons/crystal-pile", static () => UIVNTXGifts.Instance.Show()),
        new(
            "spin_event_title",
            "icons/ticket-spin",
            static () => ItemManager.isSpinEvent,
            static () => TimeSpan.FromSeconds(ItemManager.timeSpinEvent),
            static () => "x" + Number(ItemManager.GetNumSpinEvent()),
            HomeEntries.Spin.Go
        )
        {
            Level = HomeEntries.Spin.Level,
            RunId = static () => ItemManager.SpinSeasonKey(""),
            HasNews = static () => SpinEvent.HasUnclaimedTicket,
            About = "spin_event_about",
        },
        new(
            "home_universe",
            "icons/universe",
            static () => true,
            static () => UniverseXManager.EndOfSeason - TrustedTime.Instance.UtcNow,
            static () => $"{UniverseXManager.XEnergy}/{UniverseXManager.MaxEnergy}",
            HomeEntries.Universe.Go
        )
        {
            Level = HomeEntries.Universe.Level,
            HasNews = static () => UniverseXManager.Instance.HasRewards,
        },
        new(
            "rush_title",
            "icons/boss-rush-point",
            static () => true,
            static () => GAMESTATE.raidLeague.Left,
            static () => Localize("rush_reached", RushState.GetBossRushLevel()),
            BossRushScreens.OpenLobby
        )
        {
            Level = HomeEntries.BossRush.Level,
            Season = static () => GAMESTATE.raidLeague.season,
            CustomCountdown = static () => GAMESTATE.raidLeague.Left > TimeSpan.Zero ? null : "",
        },
        new(
            "world_boss",
            "icons/world-boss",
            HomeEntries.WorldBoss.IsNeeded,
            static () => TimeSpan.Zero,
            static () => $"{WorldBossTurns.Count}/{WorldBossTurns.MaxTurns}",
            HomeEntries.WorldBoss.Go
        )
        {
            Level = HomeEntries.WorldBoss.Level,
            CustomCountdown = HomeEntries.WorldBossTimeText,
        },
        new(
            "campaign_pass",
            "icons/pass",
            static () => true,
            static () => TimeSpan.Zero,
            static () => "",
            static () => UIClearedCampaign.Instance.Show()
        )
        {
            HasNews = static () => NewbieEventManager.HasClearedClaims,
        },
    ];

    public bool IsOpen => HomeEntries.Level >= Level;

    /// <summary>Text with the time until the event ends or begins.</summary>
    public string Time
    {
        get
        {
            if (!IsRunning())
                return Localize("event_over");
            if (CustomCountdown?.Invoke() is { } text)
                return text;
            TimeSpan left = Left();
            return left > TimeSpan.Zero
                ? SeasonPrefix + Localize("txt_end_in", EventTime.Text(left))
                : Localize("event_always");
        }
    }

    string SeasonPrefix => Season() is > 0 and var season ? Localize("rush_season", season) + " · " : "";

    const string StartAnnouncedKey = "EventTold";
    const string EndAnnouncedKey = "EventEndTold";

    /// <summary>
    /// Returns whether to announce this run. Nothing is announced before the event list itself has been introduced.
    /// </summary>
    bool IsUnannounced(string keyPrefix) =>
        HomeEntries.Level >= HomeEntries.Events.AnnounceLevel
        && IsRunning()
        && IsOpen
        && RunId() is { Length: > 0 } run
        && MGEncryptedData.GetString(keyPrefix + Title) != run;

    /// <summary>Whether to announce that the event has begun or is about to.</summary>
    public bool IsNew => IsUnannounced(StartAnnouncedKey);

    /// <summary>Whether to announce that the event ends within a day.</summary>
    public bool IsEnding
    {
        get
        {
            TimeSpan left = Left();
            bool isLastDay = left > TimeSpan.Zero && left < TimeSpan.FromDays(1);
            return isLastDay && IsUnannounced(EndAnnouncedKey) && !IsDone();
        }
    }

    /// <summary>Marks the event as announced. On its last day this covers both its beginning and its end.</summary>
    public void MarkAnnounced()
    {
        if (IsEnding)
            MGEncryptedData.SetString(EndAnnouncedKey + Title, RunId());
        if (IsNew)
            MGEncryptedData.SetString(StartAnnouncedKey + Title, RunId());
    }

    /// <summary>
    /// Returns the text on the home screen button: a new event, or else the time left of the one that ends first.
    /// </summary>
    public static string HomeButtonText()
    {
        EventListEntry[] running =
        [
            .. All.Where(static entry => entry.IsRunning() && entry.IsOpen && entry.RunId() != ""),
        ];
        if (Array.Exists(running, static entry => entry.IsNew))
            return Localize("home_new");
        TimeSpan shortest = running
            .Select(static entry => entry.Left())
            .Where(static left => left > TimeSpan.Zero)
            .DefaultIfEmpty()
            .Min();
        return shortest > TimeSpan.Zero ? EventTime.Text(shortest) : "";
    }

    public bool HasRedDot => IsRunning() && IsOpen && HasNews();
}
