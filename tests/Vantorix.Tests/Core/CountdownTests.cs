using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>Checks every countdown on the last day of all events.</summary>
public sealed class CountdownTests : GameTest
{
    const int HoursLeft = 5;

    /// <summary>Last day of the gift box event.</summary>
    static readonly DateTime LastDay = new(2027, 6, 25, 12, 0, 0, DateTimeKind.Utc);

    TimeSpan ahead;

    void Begin(string scene)
    {
        ahead = TimeSpan.Zero;
        TestProfile.Begin(() => LastDay + ahead + TimeSpan.FromSeconds(Time.UnscaledNow));
        TypicalPlayers.SetUpPlayer(60);
        ProgressStore.SetPlayerName("Pilot");
        // Mark all features as announced, so that the home screen announces the events.
        foreach (HomeEntry way in HomeEntries.All)
            NewFeatureAnnouncement.SetLevelAnnounced(way.AnnounceLevel, true);
        SessionNotices.HomeVisitCount = 1;
        Scenes.Load(scene);
        Run(0.2f);
        long end = new DateTimeOffset(LastDay.AddHours(HoursLeft)).ToUnixTimeMilliseconds();
        EventRuns.MiniEventList?.ForEach(info => info.EndTime = end);
        BigEvent.StoreInfo(
            new EventInfo
            {
                Id = 1,
                StartTime = 1,
                EndTime = end,
                IsEnabled = true,
            }
        );
        WheelEvent.StartOrEnd();
        WheelEvent.IsRunning = true;
        WheelEvent.Season = 1;
        WheelEvent.SecondsLeft = HoursLeft * 3600;
        SpecialMatchSchedule.ApplyRandomShipTimes(
            new() { IsEnabled = true, MillisecondsUntilOpening = HoursLeft * 3_600_000 }
        );
    }

    /// <summary>
    /// Covers every tab of the screens reached from home, the events and the offers, before and after the countdowns
    /// end.
    /// </summary>
    [Fact]
    public void Visible_countdowns_keep_running()
    {
        List<string> wrong = [];
        Begin("EventsHome");
        (string Name, string Scene, Action Open)[] places =
        [
            ("home", "EventsHome", static () => { }),
            .. HomeEntries
                .All.Where(static way => way.IsUnlocked)
                .Select(static way => (way.Name, "EventsHome", (Action)way.Open)),
            .. EventListEntry.All.Select(static way => (way.TitleKey, "EventsHome", way.Open)),
            .. OfferCatalog.Running.Select(static offer => (offer.TextKey, "EventsHome", offer.Open)),
            ("drawn ships", MatchHub.Scene, OpenRandomShipOffer),
        ];
        foreach ((string name, string scene, Action open) in places)
        {
            Enter();
            int tabs = Tabs.Length;
            for (int tab = 0; tab < Math.Max(1, tabs); tab++)
            {
                if (tab > 0)
                    Enter();
                if (tabs > 0)
                    Tabs[tab].Button.Click();
                Run(0.2f);
                LoseFocusBriefly();
                Watch();
                ahead = TimeSpan.FromHours(HoursLeft);
                SpecialMatchSchedule.ApplyRandomShipTimes(
                    new()
                    {
                        IsEnabled = true,
                        IsOpen = true,
                        MillisecondsUntilClosing = HoursLeft * 3_600_000,
                    }
                );
                Run(1.2f);
                Watch();
            }

            void Enter()
            {
                Begin(scene);
                open();
                Run(0.8f);
            }

            void Watch()
            {
                Dictionary<Text, string> before = Clocks();
                Run(2);
                wrong.AddRange(
                    Clocks()
                        .Where(clock => before.GetValueOrDefault(clock.Key) == clock.Value)
                        .Select(clock => $"{name}: {clock.Key.Transform.GetPath()}: {clock.Value}")
                );
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong.Distinct()));
    }

    /// <summary>Covers the screen with a dialog for a moment while the player switches to another window.</summary>
    static void LoseFocusBriefly()
    {
        ConfirmPopup.Instance.Show("?");
        Run(0.4f);
        World.SetInBackground(true);
        Run(0.1f);
        World.SetInBackground(false);
        ConfirmPopup.Instance.Hide();
        Run(0.4f);
    }

    /// <summary>Days are only left out if the hours include them.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(24)]
    [InlineData(30)]
    [InlineData(71)]
    [InlineData(200)]
    public void Time_left_is_the_same_in_every_format(int hours)
    {
        Begin("Home");
        Assert.All(
            (Func<TimeSpan, string>[])[EventTime.FormatTimeLeft, OfferPopup.FormatTimeLeft],
            format =>
            {
                string text = format(TimeSpan.FromHours(hours));
                int number = int.Parse(Regex.Match(text, @"\d+").Value, CultureInfo.InvariantCulture);
                Assert.Equal(text.Contains(':', StringComparison.Ordinal) ? hours : hours / 24, number);
            }
        );
    }

    /// <summary>Checks them at noon, and just before and after midnight.</summary>
    [Fact]
    public void Offers_and_events_run_until_their_countdown_ends_on_each_day_of_a_year()
    {
        DateTime now = new(2027, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        DateTime lastDay = now.AddYears(1);
        TestProfile.Begin(() => now);
        TypicalPlayers.SetUpPlayer(60);
        ServerAnnouncements.BossRushSeason = new()
        {
            EndMilliseconds = new DateTimeOffset(lastDay.AddDays(1)).ToUnixTimeMilliseconds(),
        };
        HashSet<string> wrong = [];
        Dictionary<string, DateTime> ends = [];
        while (now < lastDay)
        {
            CheckCountdowns();
            now = now.Date.AddDays(1).AddSeconds(-1);
            CheckCountdowns();
            now = now.AddSeconds(2);
            CheckCountdowns();
            now = now.Date.AddHours(12);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void CheckCountdowns()
        {
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            Dictionary<string, DateTime> running = [];
            foreach (ListedOffer offer in OfferCatalog.Running)
            {
                if (offer.GetEndTime() is { } end)
                    running[offer.TextKey] = end;
            }
            foreach (EventListEntry entry in EventListEntry.All.Where(static entry => entry.IsRunning()))
            {
                if (entry.TimeLeft() is var left && left != TimeSpan.Zero)
                    running[entry.TitleKey] = now + left;
            }
            foreach ((string name, DateTime end) in running)
            {
                if (end <= now)
                    wrong.Add($"{name} runs on {now:u}, but its countdown has ended");
            }
            foreach ((string name, DateTime end) in ends)
            {
                if (end > now && !running.ContainsKey(name))
                    wrong.Add($"{name} does not run on {now:u}, but its countdown went on until {end:u}");
            }
            ends = running;
        }
    }

    /// <summary>The home screen and the map use the same weeks as these lists, and start a new one first.</summary>
    [Fact]
    public void Open_list_of_weekly_quests_shows_the_new_week_when_the_old_one_ends()
    {
        Assert.All(
            ((string Scene, Action Open)[])
                [
                    ("Home", static () => MissionTrackPopup.Instance.Show()),
                    ("CampaignMap", static () => WeeklyHuntPopup.Instance.Show()),
                ],
            page =>
            {
                Begin(page.Scene);
                MissionTrack.RenewAndGetTimeLeft();
                MissionTrack.AddProgress(0, 1000);
                WeeklyHunt.BeginWeekIfDue();
                HuntProgress.AdvanceStep();
                page.Open();
                Run(1);
                string[] before = Words();
                ahead = TimeSpan.FromDays(7);
                Run(1);
                string[] left = Words();
                PopupManager.Instance.HideAllPopups();
                Run(0.5f);
                page.Open();
                Run(1);
                Assert.NotEqual(before, left);
                Assert.Equal(Words(), left);
            }
        );

        static string[] Words() =>
            [
                .. PopupManager
                    .Instance.OpenPopups[^1]
                    .GetAllInChildren<Text>()
                    .Where(static text => text.IsActiveAndEnabled)
                    .Select(static text => text.Value),
            ];
    }

    const int RentedShipNumber = 9;

    /// <summary>Screens with a countdown, either of the server or of something that the player has started.</summary>
    static readonly (string Name, string Scene, Action? Open, Action<UnlockedGame>? Begin)[] CountdownScreens =
    [
        ("clan", "Clan", null, null),
        ("clan market", "Clan", static () => GameObject.FindFirst<ClanScreen>()!.ClickMarket(), null),
        (War, "Clan", static () => ClanBattlePopup.Instance.Open(), null),
        ("tour", ClanTourScreen.SceneName, null, null),
        ("clan's boss", "ClanBoss", null, null),
        ("world's boss", "WorldBoss", null, null),
        (
            "turn against him",
            "WorldBoss",
            null,
            static game =>
            {
                game.AdvanceClock(TimeSpan.FromHours(13));
                game.ResumeClock();
                // The first visit to a boss refills all attempts, so use one after it.
                UnlockedGame.Enter("WorldBoss");
                WorldBossTurns.UseOrBuyTurn();
            }
        ),
        // No other event begins or ends on the day when the world boss arrives.
        (
            "events",
            "Home",
            static () => EventListPopup.Instance.Show(),
            static game =>
            {
                game.AdvanceClock(TimeSpan.FromDays(4));
                game.ResumeClock();
            }
        ),
        ("matches", MatchHub.Scene, null, null),
        ("drawn ships", MatchHub.Scene, OpenRandomShipOffer, null),
        ("races", MatchHub.Scene, SurvivalEntryPopup.RequestAndShow, null),
        ("season", MatchHub.Scene, static () => MatchSeasonPopup.Instance.Show(), null),
        ("today's matches", MatchHub.Scene, static () => MatchTodayPopup.Instance.Show(), null),
        (
            "double wins",
            MatchHub.Scene,
            static () => MatchBoostPopup.Instance.Show(),
            static _ => TestStore.Buy("pvpwins")
        ),
        (
            "arena",
            ArenaScreen.Scene,
            null,
            static _ =>
            {
                ArenaRun.StartWithState(ArenaRules.MaxWins - 1, 1);
                ArenaRun.ApplyResult(MatchOutcome.Won);
                ArenaRun.EndAndClaim();
            }
        ),
        ("tournament", "Tournament", null, null),
        ("boss rush", "Home", BossRushScreens.OpenLobby, null),
        (
            "league of the boss rush",
            "Home",
            static () =>
            {
                BossRushScreens.OpenLobby();
                TestServer.Run(3);
                BossRushScreens.ShowLeague();
            },
            null
        ),
        (
            "lent ship",
            "Hangar",
            static () => HangarScreen.Instance!.Select(RentedShipNumber),
            static _ =>
            {
                ProtectedData.Set(Ships.GetOwnedKey(RentedShipNumber), 0);
                Assert.True(RentedShip.TryRent(RentedShipNumber, forDay: false));
            }
        ),
        (
            "sale for a ship",
            "Hangar",
            static () => HangarScreen.Instance!.Select(3),
            static _ => FlashSales.StartStoneSale(3)
        ),
        (
            "tired pilot",
            "Home",
            static () => PilotDetailsPopup.Instance.Show(1),
            static _ =>
            {
                PilotManager.SetOwned(1, true, PilotSource.None, null);
                PilotManager.AddEnergy(1, -10, 0);
            }
        ),
        (
            "resting boss",
            "CampaignMap",
            static () => CampaignMap.Instance!.BossTabButton.Click(),
            static _ =>
                BossRecord.RecordWin(ProtectedData.Get(SaveKeys.HighestBossLevelSeen) / BossRecord.LevelsPerBoss, 1)
        ),
        (
            "free gold",
            "Home",
            static () => ShopPopup.Show(ShopContents.Tab.Gold),
            static _ => ShopFreeRewards.GoldReward.MakeClaim()
        ),
        (
            "energy",
            "CampaignMap",
            static () => CampaignMap.Instance!.ModeIntroduction.EndIntroduction(),
            static _ => PlayerEnergy.ChangeAmount(-60)
        ),
    ];

    const string War = "battle of clans";

    /// <summary>
    /// Runs on the last day of a week and of a month. A screen left open must show the same as one opened after the
    /// countdown.
    /// </summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Open_screen_shows_the_new_state_when_its_countdown_has_ended()
    {
        const float Patience = 12;
        List<string> wrong = [];
        foreach ((string name, string scene, Action? open, Action<UnlockedGame>? begin) in CountdownScreens)
        {
            using UnlockedGame game = new(new DateTime(2027, 2, 28, 12, 10, 0, DateTimeKind.Utc), isAtWar: name == War);
            begin?.Invoke(game);
            // Open it twice, because the first visit may show an introduction.
            Enter();
            Enter();
            HashSet<string> met = [];
            while (Next() is { } clock)
            {
                string told = $"{name}: {clock.Value}";
                GameObject page = UnlockedGame.Page;
                game.AdvanceClock(LeftOn(clock) + TimeSpan.FromSeconds(1));
                TestServer.Run(Patience);
                // The screen may close when its event is over.
                string[]? left = UnlockedGame.Page == page ? Read() : null;
                Enter();
                string[] fresh = Read();
                game.ResumeClock();
                if (
                    left != null
                    && (
                        !left.SequenceEqual(fresh)
                        || Array.Exists(left, static text => Regex.IsMatch(text, @"\b00:00:00"))
                    )
                )
                    wrong.Add(
                        $"{told}: {string.Join(" | ", left.Except(fresh))} -> {string.Join(" | ", fresh.Except(left))}"
                    );
            }
            if (met.Count == 0)
                wrong.Add($"{name}: no countdown is running");

            void Enter() => UnlockedGame.Enter(scene, open);

            // Returns a running countdown that has not been tested yet.
            Text? Next()
            {
                Dictionary<Text, string> before = ClocksAmong(UnlockedGame.Page.GetAllInChildren<Text>());
                TestServer.Run(2.1f);
                Dictionary<Text, string> now = ClocksAmong(UnlockedGame.Page.GetAllInChildren<Text>());
                wrong.AddRange(
                    now.Where(clock =>
                            before.GetValueOrDefault(clock.Key) == clock.Value
                            && Regex.IsMatch(clock.Value, @"\d\d:\d\d:\d\d")
                        )
                        .Select(clock => $"{name}: the countdown {clock.Value} does not move")
                );
                return now.Keys.FirstOrDefault(clock =>
                    before.GetValueOrDefault(clock, now[clock]) != now[clock] && met.Add(clock.Transform.GetPath())
                );
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        static TimeSpan LeftOn(Text clock) =>
            TimeSpan.FromSeconds(
                Regex
                    .Match(clock.Value, @"\d+(:\d\d)+")
                    .Value.Split(':')
                    .Aggregate(0, static (sum, part) => 60 * sum + int.Parse(part, CultureInfo.InvariantCulture))
            );

        static string[] Read() =>
            [
                .. UnlockedGame
                    .Page.GetAllInChildren<UIGraphic>()
                    .Where(static shown =>
                        shown.IsActiveAndEnabled && shown.Color.A > 0 && shown.GetInParent<TopBar>() == null
                    )
                    .Select(static shown =>
                        shown is Text text ? text.Value
                        : shown is Image { Sprite: { } sprite } ? sprite.Name
                        : ""
                    ),
            ];
    }

    static void OpenRandomShipOffer()
    {
        MatchSetupPopup.Open(withFriends: false);
        Run(0.2f);
        GameObject
            .FindAll<MatchOfferCard>()
            .First(static cell => cell.Icon.Sprite?.Name == "icons/random-ship")
            .Button.Click();
    }

    static HangarTab[] Tabs => [.. GameObject.FindAll<HangarTab>().Where(static tab => tab.Button.CanBeClicked(0))];

    /// <summary>
    /// Returns the visible countdowns that show seconds. The duration in the offline reward popup is not a countdown.
    /// </summary>
    static Dictionary<Text, string> Clocks() => ClocksAmong(GameObject.FindAll<Text>());

    static Dictionary<Text, string> ClocksAmong(IEnumerable<Text> texts) =>
        texts
            .Where(static text =>
                text.IsActiveAndEnabled
                && text.Color.A > 0
                && Regex.IsMatch(text.Value, @"(?<!\d days? )\b\d\d:\d\d")
                && text.GetInParent<OfflineGoldPopup>() == null
            )
            .ToDictionary(static text => text, static text => text.Value);
}
