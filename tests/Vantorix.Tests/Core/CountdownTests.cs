/*
 * Opens event, offer and match screens in a simulated game and checks that the time they show
 * agrees with the game's clock. Begin sets up a player and events with a known end, on a clock
 * that reads the field ahead, so a test jumps forward by assigning that field after Begin. Clocks
 * picks out the countdown texts, which the first test compares before and after a short run. Other
 * tests compare two time formats, walk through a year, and check that an open weekly list moves on
 * to the new week.
 */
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
        // The function reads ahead on each call, so a later assignment moves the clock at once.
        // With 3 unscaled seconds it is 12:00:03, and with ahead at 5 hours it is 17:00:03, just
        // past the end set below.
        TestProfile.Begin(() => LastDay + ahead + TimeSpan.FromSeconds(Time.UnscaledNow));
        TypicalPlayers.SetUpPlayer(60);
        ProgressStore.SetPlayerName("Pilot");
        // Mark all features as announced, so that the home screen announces the events.
        foreach (HomeEntry entry in HomeEntries.All)
            NewFeatureAnnouncement.SetLevelAnnounced(entry.AnnounceLevel, true);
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
        // Set after StartOrEnd, so that the result of that call cannot overwrite these values.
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
        HashSet<string> found = [];
        // The list below is built at once from what is unlocked or running, so the player and the
        // events have to be set up before it.
        Begin("EventsHome");
        (string Name, string Scene, Action Open)[] places =
        [
            ("home", "EventsHome", static () => { }),
            .. HomeEntries
                .All.Where(static entry => entry.IsUnlocked)
                .Select(static entry => (entry.Name, "EventsHome", (Action)entry.Open)),
            .. EventListEntry.All.Select(static entry => (entry.TitleKey, "EventsHome", entry.Open)),
            .. OfferCatalog.Running.Select(static offer => (offer.TextKey, "EventsHome", offer.Open)),
            ("drawn ships", MatchHub.Scene, OpenRandomShipOffer),
        ];
        foreach ((string name, string scene, Action open) in places)
        {
            Enter();
            int tabs = Tabs.Length;
            // A page without tabs is still watched once. Later tabs need Enter again, because the
            // round before has moved ahead by five hours and Begin sets it back to zero.
            for (int tab = 0; tab < Math.Max(1, tabs); tab++)
            {
                if (tab > 0)
                    Enter();
                if (tabs > 0)
                    Tabs[tab].Button.Click();
                Run(0.2f);
                LoseFocusBriefly();
                Watch();
                // The events' end at 17:00 has now passed, while the random ship opens and gets a
                // new countdown of five hours until it closes. The second Watch therefore sees the
                // screens after the first countdowns have run out.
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
                found.UnionWith(before.Keys.Select(static clock => clock.Transform.GetPath()));
                Run(2);
                // A countdown is wrong if the same text object shows the same value after the run.
                // One that appeared in the meantime has no earlier value and passes, and one that
                // vanished is not looked at.
                wrong.AddRange(
                    Clocks()
                        .Where(clock => before.GetValueOrDefault(clock.Key) == clock.Value)
                        .Select(clock => $"{name}: {clock.Key.Transform.GetPath()}: {clock.Value}")
                );
            }
        }
        // Without this, the test would also pass if it had found no countdown anywhere.
        Assert.NotEmpty(found);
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
        Assert.All(
            (Func<TimeSpan, string>[])[EventTime.FormatTimeLeft, OfferPopup.FormatTimeLeft],
            format =>
            {
                string text = format(TimeSpan.FromHours(hours));
                // Only the first number in the text counts. For 30 hours it has to be 30 in a text
                // with a colon, but 30 / 24 = 1 in a text without one, which starts with the days.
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
        // The function captures the variable and not its value, so each assignment to now below
        // moves the game's clock.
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
            // Goes from noon to 23:59:59, then two seconds on to 00:00:01 of the next day, and at
            // last to noon of that day, so each round advances by exactly one day.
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
                // Zero is taken as having no countdown and is skipped. A negative time is kept, so
                // that its end before now is reported below.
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
                // Here ends still holds the countdowns of the previous check, so a missing one has
                // stopped before its announced end.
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
                // The dialog stays open while the clock jumps a week, so it has to renew its words
                // itself. The same dialog opened afresh then shows what those words should be.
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

    internal static void OpenRandomShipOffer()
    {
        MatchSetupPopup.Open(withFriends: false);
        Run(0.2f);
        GameObject
            .FindAll<MatchOfferCard>()
            .First(static cell => cell.Icon.Sprite?.Name == "icons/random-ship")
            .Button.Click();
    }

    /// <summary>
    /// Searches the current scene on each use, so the result follows a scene change, and an index
    /// is only valid while the same tabs can be clicked.
    /// </summary>
    static HangarTab[] Tabs => [.. GameObject.FindAll<HangarTab>().Where(static tab => tab.Button.CanBeClicked(0))];

    /// <summary>
    /// Returns the visible countdowns that show seconds. The duration in the offline reward popup is not a countdown.
    /// </summary>
    static Dictionary<Text, string> Clocks() => FindCountdowns(GameObject.FindAll<Text>());

    /// <summary>
    /// The lookbehind skips hours and minutes after a number of days, as these need not change
    /// within seconds: "2 days 05:12" does not match. "2 days 05:12:33" does, at "12:33", and so
    /// does "05:12". Fully transparent texts are left out.
    /// </summary>
    internal static Dictionary<Text, string> FindCountdowns(IEnumerable<Text> texts) =>
        texts
            .Where(static text =>
                text.IsActiveAndEnabled
                && text.Color.A > 0
                && Regex.IsMatch(text.Value, @"(?<!\d days? )\b\d\d:\d\d")
                && text.GetInParent<OfflineGoldPopup>() == null
            )
            .ToDictionary(static text => text, static text => text.Value);
}
