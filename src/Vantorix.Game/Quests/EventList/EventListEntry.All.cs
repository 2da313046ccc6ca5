/*
 * Defines the entries of the event list and their order. An entry stores delegates, so each read
 * of its state asks the event's own class again, while unlock levels are read once, when the entry
 * is built. Events that share a pattern come from CreateForMiniEvent and CreateForSpending, and
 * the others call the constructor directly. Festival must stay above All, because static fields
 * are initialised in textual order and All would otherwise hold null. EventListPopup and
 * GetHomeButtonText both filter All by IsRunning. An entry without a RunId is never announced and
 * does not affect the text on the home button.
 */
namespace Vantorix.Game;

// All events of the list.
public sealed partial record EventListEntry
{
    /// <summary>The big event.</summary>
    public static readonly EventListEntry Festival = new(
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
                BigEventStatus.Over when EventLeaderboard.Award == AwardState.Unclaimed => BigEvent.RunName + "award",
                _ => "",
            },
        CustomDescription = static () =>
            BigEvent.Status == BigEventStatus.Over ? Localize("event_place", EventLeaderboard.Rank) : null,
        CustomCountdown = static () => BigEvent.CountdownText,
        HasNews = static () =>
            BigEvent.HasCoinsLeft
            || (BigEvent.Status == BigEventStatus.Over && EventLeaderboard.Award == AwardState.Unclaimed),
    };

    /// <summary>In the order in which the list shows them.</summary>
    public static readonly EventListEntry[] All =
    [
        Festival,
        new(
            "gift_boxes",
            "icons/gift-box",
            IsRunning: static () => GiftBoxes.IsRunning,
            TimeLeft: static () => GiftBoxes.TimeLeft,
            ProgressText: static () => "x" + FormatNumber(EventCounters.GetGiftBoxes()),
            Open: static () => GiftBoxesPopup.Instance.Show()
        )
        {
            // The year serves as the run: MarkAnnounced saves it under a key that ends in the
            // title key, and next year's number no longer matches, so the event is announced
            // again. This needs a run to lie within one calendar year, as a new year during the
            // event would count as a new run. HasClaimedEverything keeps its default of false
            // here, so the last day is announced even to a player who has nothing left to collect.
            UnlockLevel = GiftBoxes.UnlockLevel,
            RunId = static () => $"{TrustedTime.Instance.Now.Year}",
            HasNews = static () => GiftBoxes.HasNews,
        },
        CreateForMiniEvent(
            MiniEvent.Bosses,
            "event_bosses",
            "icons/boss-medal",
            progressText: static () => FormatNumber(OfferTrack.Bosses.GatheredItems),
            open: static () => BossEventPopup.Instance.Show(),
            hasNews: static () => OfferTrack.Bosses.HasNews,
            hasClaimedEverything: static () => OfferTrack.Bosses.IsEveryOfferSoldOut
        ),
        CreateForMiniEvent(
            MiniEvent.Stones,
            "event_stones",
            "icons/random-stone",
            progressText: static () => $"{StoneEvent.CompleteKindCount}/{StoneEvent.KindCount}",
            open: static () => StoneEventPopup.Instance.Show(),
            hasNews: static () => StoneEvent.HasNews,
            hasClaimedEverything: static () => StoneEvent.HasClaimedEverything
        ),
        CreateForMiniEvent(
            MiniEvent.Drones,
            "event_drones",
            "pickups/quest-drone",
            progressText: static () => FormatNumber(OfferTrack.Drones.GatheredItems),
            open: static () => DroneEventPopup.Instance.Show(),
            hasNews: static () => OfferTrack.Drones.HasNews,
            hasClaimedEverything: static () => OfferTrack.Drones.IsEveryOfferSoldOut
        ),
        CreateForMiniEvent(
            MiniEvent.Matches,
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
                    ? Localize("event_spend_in", EventTime.FormatTimeLeft(MiniEvents.GetTimeLeft(MiniEvent.Matches)))
                    : null,
        },
        CreateForMiniEvent(
            MiniEvent.Energy,
            "event_energy",
            "icons/energy",
            progressText: static () => FormatNumber(MilestoneRewards.SpentEnergy),
            open: static () => EnergyEventPopup.Instance.Show(),
            hasNews: static () => MilestoneRewards.HasUnclaimedEnergyReward,
            hasClaimedEverything: static () => MilestoneRewards.HasClaimedAllFreeEnergyRewards
        ),
        CreateForSpending(
            SpendingGoals.Anniversary,
            "anniversary",
            "icons/trophy",
            static () => AnniversaryPopup.Instance.Show()
        ),
        CreateForSpending(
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
            "boss_rush_title",
            "icons/boss-rush-point",
            IsRunning: static () => true,
            TimeLeft: static () => ServerAnnouncements.BossRushSeason.TimeLeft,
            ProgressText: static () => Localize("boss_rush_reached", BossRushState.GetUnlockedLevel()),
            Open: BossRushScreens.OpenLobby
        )
        {
            // The countdown has two cases. While the season has time left, null lets CountdownText
            // build its usual text, so season 7 gives the season prefix, the separator and then
            // the time left; a season number of 0 drops the prefix. With no time left, the empty
            // string replaces the whole text. Null would not do there, because CountdownText would
            // then claim that the event lasts forever. EventListPopup asks the server for the
            // season in that case, and the row picks up the answer in its next update.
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

    /// <summary>
    /// Builds an entry whose delegates capture the kind and look up its event at each call, so one
    /// entry serves all later runs of that kind. The event's name is the RunId: a run with a new
    /// name is announced again, and an empty name means no announcement. When hasClaimedEverything
    /// returns true, only the notice about the last day is dropped, not the one about the start.
    /// The unlock level stays at the default unless the caller changes it using a with expression,
    /// which copies the entry and keeps the delegates given here.
    /// </summary>
    static EventListEntry CreateForMiniEvent(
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

    /// <summary>
    /// Builds an entry for goals that are reached by spending. The progress text counts the goals
    /// whose amount has been reached, including an exact match: with goals at 100, 300 and 500 and
    /// 300 spent, it shows 2/3. EventRow asks for this text at each update, so the count follows
    /// the spending while the list is open. CurrentRun belongs to the class and not to one set of
    /// goals, so these entries share a RunId. They are still announced separately, because the
    /// saved key also contains the title key.
    /// </summary>
    static EventListEntry CreateForSpending(SpendingGoals goals, string title, string picture, Action open) =>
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
            RunId = static () => SpendingGoals.CurrentRun,
        };
}
