/*
 * Looks for countdowns that stand still. Begin starts a fresh profile on a chosen day and sets the
 * ends of events five hours ahead; the device clock then follows the unscaled game time plus the
 * offset in ahead. The first test opens each place and tab and compares its clocks two seconds
 * apart, before and after that end. The second leaves a weekly list open over the change of week.
 * Dispose puts back the device clock, which is shared by all tests.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>Looks at every clock on the last day of all events.</summary>
public sealed class RunningClockTests : IDisposable
{
    const int Hours = 5;

    /// <summary>Of the gift boxes.</summary>
    static readonly DateTime LastDay = new(2027, 6, 25, 12, 0, 0, DateTimeKind.Utc);

    readonly Func<DateTime> usualClock = DeviceClock.Device;
    /// <summary>
    /// The device clock reads this at each call, so setting it moves the game through time at once,
    /// without running the frames between.
    /// </summary>
    TimeSpan ahead;

    public void Dispose()
    {
        DeviceClock.Device = usualClock;
        ItemManager.isSpinEvent = false;
        World.Reset();
    }

    void Begin(string scene)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        // Counted from here, the clock begins at noon of the last day however long the game has
        // already run.
        double begun = Time.UnscaledNow;
        ahead = TimeSpan.Zero;
        DeviceClock.Device = () => LastDay + ahead + TimeSpan.FromSeconds(Time.UnscaledNow - begun);
        TimeFromToGoogle.utcDif = 0;
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        TypicalPlayers.Become(60);
        SyncDataUtil.SetNameUser("Pilot");
        // Home tells of what is new, and that is the events.
        foreach (HomeWay way in HomeWays.All)
            UIHomeButton.SetStageShow(way.Introduced, 1);
        ItemManager.countGoHome = 1;
        Scenes.Load(scene);
        TestShip.Run(0.2f);
        // Five hours after noon is 17:00 UTC, given in milliseconds. The spin event below takes
        // the same span as 18,000 seconds.
        long end = new DateTimeOffset(LastDay.AddHours(Hours)).ToUnixTimeMilliseconds();
        GAMESTATE.miniEventInfor?.ForEach(info => info.endTime = end);
        TimeEvent.Take(new EventInfo { id = 1, beginTime = 1, endTime = end, enable = true });
        ItemManager.CheckSpinEvent();
        (ItemManager.isSpinEvent, ItemManager.spinEventSeason, ItemManager.timeSpinEvent) = (true, 1, Hours * 3600);
        SpecialMatches.Hear(new() { enable = true, tillNextMs = Hours * 3_600_000 });
    }

    /// <summary>On every way from home, in each event and offer, behind all tabs: neither before its end nor after it does a clock stand still.</summary>
    [Fact]
    public void A_clock_runs_while_one_looks_at_it()
    {
        List<string> wrong = [];
        // Must come before the table of places, whose entries are read from the ways, events and
        // offers that are open at that moment.
        Begin("EventsHome");
        (string Name, string Scene, Action Open)[] places =
        [
            ("home", "EventsHome", static () => { }),
            .. HomeWays.All.Where(static way => way.Exists && way.IsOpen).Select(static way => (way.Name, "EventsHome", (Action)way.Go)),
            .. EventWay.All.Select(static way => (way.Title, "EventsHome", way.Open)),
            .. OfferBook.Running.Select(static offer => (offer.Text, "EventsHome", offer.Open)),
            ("drawn ships", MatchHub.Scene, static () =>
            {
                UIMatchTable.Open(isFriend: false);
                TestShip.Run(0.2f);
                GameObject.FindAll<OfferCell>().First(static cell => cell.icon.Sprite?.Name == "icons/random-ship").button.Click();
            }),
        ];
        foreach ((string name, string scene, Action open) in places)
        {
            Enter();
            int tabs = Tabs.Length;
            // A place without tabs is still watched once, with no tab clicked.
            for (int tab = 0; tab < Math.Max(1, tabs); tab++)
            {
                // The round before moved the clock past the end, so each further tab needs a new
                // beginning. The first uses the one that counted the tabs.
                if (tab > 0)
                    Enter();
                if (tabs > 0)
                    Tabs[tab].button.Click();
                TestShip.Run(0.2f);
                // A clock that stops when it is covered or paused has to go on afterwards.
                LookAway();
                Watch();
                // Jumps to the very end of the events. The special matches, until now still to
                // come, are reported as running for another five hours.
                ahead = TimeSpan.FromHours(Hours);
                SpecialMatches.Hear(new() { enable = true, ontime = true, tillEndMs = Hours * 3_600_000 });
                TestShip.Run(1.2f);
                Watch();
            }

            void Enter()
            {
                Begin(scene);
                open();
                TestShip.Run(0.8f);
            }

            void Watch()
            {
                // A text such as "04:15:30" counts as a clock, while "2 days 04:15" does not, as
                // it has no seconds that could change within two seconds.
                Dictionary<Text, string> before = Clocks();
                TestShip.Run(2);
                // Compares by text object. A clock that appeared in between has no earlier value
                // and is not reported.
                wrong.AddRange(Clocks().Where(clock => before.GetValueOrDefault(clock.Key) == clock.Value).Select(clock => $"{name}: {PathOf(clock.Key.Transform)}: {clock.Value}"));
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong.Distinct()));
    }

    /// <summary>A question lies over it for a moment, and the player is at another window.</summary>
    static void LookAway()
    {
        DialogConfirm.Instance.Show("?");
        TestShip.Run(0.4f);
        World.SetPaused(true);
        TestShip.Run(0.1f);
        World.SetPaused(false);
        DialogConfirm.Instance.Hide();
        TestShip.Run(0.4f);
    }

    /// <summary>Home and the map go by the same weeks, and begin them first.</summary>
    [Fact]
    public void A_list_of_the_week_that_lies_open_when_it_ends_shows_the_new_one()
    {
        Assert.All(((string Scene, Action Open)[])[("Home", static () => UIOnlineQuest.Instance.Show()), ("ChoseLevel", static () => UIWeeklyQuestInfo.Instance.Show())], page =>
        {
            Begin(page.Scene);
            // The value is thrown away; reading it is what makes the quest week begin before the
            // progress is set.
            _ = OnlineQuestManager.TimeLeft;
            OnlineQuestManager.SetProgress(0, 1000);
            WeekyQuestManager.BeginWeek();
            ItemManager.SetCurrentWeekyQuest(false);
            page.Open();
            TestShip.Run(1);
            string[] before = Words();
            ahead = TimeSpan.FromDays(7);
            TestShip.Run(1);
            // Taken from the list that was left open, then compared with a newly opened one. Being
            // different from before is not enough: it must match the new list in full.
            string[] left = Words();
            PopupManager.Instance.HideAllPopup();
            TestShip.Run(0.5f);
            page.Open();
            TestShip.Run(1);
            Assert.NotEqual(before, left);
            Assert.Equal(Words(), left);
        });

        static string[] Words() => [.. PopupManager.Instance.popupStacks[^1].GetAllInChildren<Text>().Where(static text => text.IsActiveAndEnabled).Select(static text => text.Value)];
    }

    /// <summary>
    /// Searched anew at each use, because entering a place again loads the scene and replaces the
    /// tabs.
    /// </summary>
    static HangarTab[] Tabs => [.. GameObject.FindAll<HangarTab>().Where(static tab => tab.button.IsWithinReach(0))];

    /// <summary>With seconds. How long there was gold to dig is none.</summary>
    static Dictionary<Text, string> Clocks() => GameObject.FindAll<Text>()
        .Where(static text => text.IsActiveAndEnabled && text.Color.A > 0 && Regex.IsMatch(text.Value, @"(?<!\d days? )\b\d\d:\d\d") && text.GetInParent<UIOfflineReward>() == null)
        .ToDictionary(static text => text, static text => text.Value);

    /// <summary>
    /// Builds the path from the root down, such as "/Canvas/Window/Time"; the missing parent of the
    /// root ends the recursion.
    /// </summary>
    static string PathOf(Transform? at) => at == null ? "" : $"{PathOf(at.Parent)}/{at.GameObject.Name}";
}
