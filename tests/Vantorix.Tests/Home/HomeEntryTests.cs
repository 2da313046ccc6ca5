/*
 * Checks which entry buttons the home screen shows for a given save: room in each area, precedence
 * of entries with news, stable positions, countdowns, and the way back out of a mode. The helpers
 * of HomeTest prepare the profile and the clock before the scene is loaded. Tests then change
 * missions, claims or seen marks and, where buttons are compared again, call RefreshEntries first.
 * HasRedDot and Urgency are checked beside visibility, because an entry without news may still
 * have to keep its place.
 */
namespace Vantorix.Tests;

public sealed class HomeEntryTests : HomeTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(12)]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(180)]
    public void Every_available_entry_is_visible_or_listed_and_no_area_has_too_many_buttons(int level)
    {
        BeginAt(level);
        HomeScreen home = OpenHome();
        // Comparing the two flags with != demands exactly one of them: an entry that is both
        // listed as hidden and visible fails, and so does one that is neither. An entry without
        // any button fails too, with a null dereference.
        foreach (HomeEntry entry in HomeEntries.All.Where(static entry => entry.IsUnlocked && entry.IsNeeded()))
            Assert.True(home.HiddenEntries.Contains(entry) != home.FindButton(entry)!.GameObject.IsActive, entry.Name);
        // Entries with a red dot are left out of the count, so they may exceed the limit of their
        // area. An area without a counted button forms no group and passes.
        Assert.All(
            HomeEntries
                .All.Where(entry => home.FindButton(entry) is { GameObject.IsActive: true } && !entry.HasRedDot)
                .GroupBy(static entry => entry.Place),
            static place => Assert.True(place.Count() <= HomeEntries.GetMaxButtons(place.Key), place.Key.ToString())
        );
        // Entries that are introduced much later are not shown yet.
        Assert.DoesNotContain(
            HomeEntries.All,
            entry =>
                entry.IsUnlocked
                && entry.AnnounceLevel > level + 10
                && home.FindButton(entry) is { GameObject.IsActive: true }
        );
    }

    [Theory]
    [InlineData("Tournament", true)]
    [InlineData("Tournament", false)]
    [InlineData("Challenge", true)]
    [InlineData("Universe", true)]
    public void Back_key_in_the_scene_of_a_mode_returns_to_the_screen_from_which_it_was_opened(
        string name,
        bool isOnMap
    )
    {
        BeginAt(60);
        Scenes.Load(isOnMap ? "CampaignMap" : "Home");
        Run(1);
        HomeEntry entry = HomeEntries.All.Single(entry => entry.Name == name);
        entry.Open();
        Run(1);
        Assert.Equal(entry.Scene, Scenes.ActiveName);
        // Popups are closed first, so that the key is tested on the scene itself and not on a
        // popup lying over it.
        PopupManager.Instance.HideAllPopups();
        Run(1);
        SceneBackKey.Instance.HandleKey();
        Run(1);
        Assert.Equal(isOnMap ? "CampaignMap" : "Home", Scenes.ActiveName);
        // Without a map instance the comparison of null with true gives false, which is what a
        // start from Home expects. From the map, the page of modes must be open again, not just
        // the map scene.
        Assert.Equal(isOnMap, CampaignMap.Instance?.ModesPage.IsActiveSelf == true);
    }

    [Fact]
    public void Side_buttons_keep_their_positions_when_one_of_them_is_replaced()
    {
        BeginOnAUsualDay(60);
        HomeScreen home = OpenHome();
        // Reads the live children on each call and skips inactive ones, so an index in the result
        // is the visible position at the side.
        HomeEntry[] Side() =>
            [
                .. home.LeftEntries!.Children.Where(static button => button.GameObject.IsActive)
                    .Select(static button => button.GameObject.Get<HomeEntryButton>()!.Entry),
            ];
        foreach (HomeEntry entry in HomeEntries.All)
            entry.MarkSeen();
        MissionTrack.CountBoss(1);
        MissionTrack.CountBoss(2);
        home.RefreshEntries();
        HomeEntry[] before = Side();
        // The remainder goes round all kinds in turn, so each is claimed ClaimsPerDay times. With
        // 3 kinds and 2 claims per day the indices would be 0, 1, 2, 0, 1, 2.
        for (int taken = 0; taken < DailyFreeRewards.KindCount * DailyFreeRewards.ClaimsPerDay; taken++)
            DailyFreeRewards.All[taken % DailyFreeRewards.KindCount].MakeClaim();
        home.RefreshEntries();
        HomeEntry[] after = Side();
        // Proves that a button really left the side; otherwise the comparison of positions could
        // pass because nothing had changed.
        Assert.Equal((true, false), (before.Contains(HomeEntries.Free), after.Contains(HomeEntries.Free)));
        // Only entries present both times are compared. The one that fills the gap must therefore
        // take the free slot without shifting its neighbours.
        Assert.All(
            before.Intersect(after),
            stays => Assert.Equal(Array.IndexOf(before, stays), Array.IndexOf(after, stays))
        );
    }

    [Fact]
    public void Button_of_a_claimed_reward_disappears_even_if_the_pointer_keeps_moving()
    {
        BeginOnAUsualDay(60);
        // Collecting started a day ago, and this is written before the scene loads, so the button
        // has something to offer from the start.
        PlayerValues.WriteTimestamp(SaveKeys.OfflineGoldStartTime, TrustedTime.Instance.Now.AddDays(-1));
        // RunWithMovingPointer only moves this scripted hand, so the game sees the movement only
        // once the hand is its input source.
        Input.Source = hand;
        Scenes.Load("Home");
        RunWithMovingPointer(0.1f);
        bool IsThere() => HomeScreen.Instance.FindButton(HomeEntries.IdleGold)!.GameObject.IsActive;
        Assert.True(IsThere());
        OfflineGoldPopup.Instance.Show();
        RunWithMovingPointer(0.5f);
        OfflineGoldPopup.Instance.ClickClaimDouble();
        RunWithMovingPointer(1.2f);
        RewardPopup.Instance.GoBack();
        RewardPopup.Instance.GoBack();
        // Six frames at 60 per second, with the pointer moved in each of them, so the button has
        // to vanish without any pause in the input.
        RunWithMovingPointer(0.1f);
        Assert.Equal((false, false), (RewardPopup.Instance.IsOpen, IsThere()));
    }

    [Fact]
    public void Last_pressed_home_button_stays_visible_until_another_one_in_its_area_is_pressed()
    {
        BeginOnAUsualDay(60);
        HomeScreen home = OpenHome();
        Assert.True(MissionTrack.RenewAndGetTimeLeft() > TimeSpan.Zero);
        MissionTrack.CountBoss(1);
        MissionTrack.CountBoss(2);
        (bool, bool) Press(HomeEntry? entry)
        {
            // Null presses nothing and only refreshes, which shows the state before the first
            // press or after reopening the screen.
            if (entry != null)
                home.FindButton(entry)!.Get<Button>()!.Click();
            home.RefreshEntries();
            return (
                home.FindButton(HomeEntries.Missions)!.GameObject.IsActive,
                home.FindButton(HomeEntries.Free)!.GameObject.IsActive
            );
        }
        // The presses run in array order and build on each other. Missions stays after its own
        // press and after OffersNow, and only the press on Spin lets Free take its place.
        Assert.Equal(
            [(true, false), (true, false), (true, false), (false, true)],
            new[] { null, HomeEntries.Missions, HomeEntries.OffersNow, HomeEntries.Spin }.Select(Press)
        );
        // The choice must outlast a reload of the scene: Spin was pressed last, so Missions does
        // not come back.
        home = OpenHome();
        Assert.Equal((false, true), Press(null));
    }

    [Fact]
    public void Button_for_free_rewards_gives_way_to_others_with_news_but_stays_until_all_are_claimed()
    {
        BeginAt(60);
        HomeScreen home = OpenHome();
        // Free rewards return every day and must not hide what comes only once a week.
        Assert.True(MissionTrack.RenewAndGetTimeLeft() > TimeSpan.Zero);
        MissionTrack.CountBoss(1);
        MissionTrack.CountBoss(2);
        HomeEntries.Spin.MarkSeen();
        home.RefreshEntries();
        // Both entries have news here, so the visible Missions button shows that its news outranks
        // that of Free.
        Assert.Equal(
            (true, true, true),
            (
                HomeEntries.Free.HasRedDot,
                HomeEntries.Missions.HasRedDot,
                home.FindButton(HomeEntries.Missions)!.GameObject.IsActive
            )
        );
        foreach (HomeEntry entry in HomeEntries.All)
            entry.MarkSeen();
        home.RefreshEntries();
        // With all news seen, Free has no dot but keeps its button, because claims are still left.
        Assert.Equal(
            (false, true),
            (HomeEntries.Free.HasRedDot, home.FindButton(HomeEntries.Free)!.GameObject.IsActive)
        );
        for (int taken = 0; taken < DailyFreeRewards.KindCount * DailyFreeRewards.ClaimsPerDay; taken++)
            DailyFreeRewards.All[taken % DailyFreeRewards.KindCount].MakeClaim();
        home.RefreshEntries();
        Assert.False(home.FindButton(HomeEntries.Free)!.GameObject.IsActive);
    }

    [Fact]
    public void Free_rewards_come_first_in_the_list_of_entries_that_do_not_fit_on_the_home_screen()
    {
        // In the week in which spent crystals are counted, the home screen has no room for this button.
        DeviceClock.SystemClock = static () => new(2027, 1, 25, 12, 0, 0, DateTimeKind.Utc);
        // BeginOnAUsualDay would replace the date set above, so the plain BeginAt is needed here.
        BeginAt(60);
        OpenHome();
        // Without its red dot, Free can only come first in the list by its own rank and not
        // because of news.
        HomeEntries.Free.MarkSeen();
        GameObject.FindFirst<HomeScreen>()!.RefreshEntries();
        MoreEntriesPopup.Instance.Show();
        World.RunFrame();
        Assert.Equal(
            (false, HomeEntries.Free),
            (
                HomeEntries.Free.HasRedDot,
                MoreEntriesPopup.Instance.EntryContainer.Children[0].GameObject.Get<HomeEntryButton>()!.Entry
            )
        );
    }

    [Fact]
    public void Countdowns_keep_running_in_the_list_of_entries_that_do_not_fit_on_the_home_screen()
    {
        DateTime now = new(2026, 12, 30, 11, 0, 0, DateTimeKind.Utc);
        // The lambda captures the variable and not its value, so assigning a later time to it
        // below moves the game clock.
        DeviceClock.SystemClock = () => now;
        BeginAt(60);
        (ServerAnnouncements.IsWorldBossOpen, WorldBossStatus.Boss) = (
            true,
            new() { NextBossTime = new DateTimeOffset(now.AddHours(3)).ToUnixTimeMilliseconds() }
        );
        OpenHome();
        MoreEntriesPopup.Instance.Show();
        World.RunFrame();
        HomeEntryButton boss = MoreEntriesPopup
            .Instance.EntryContainer.Children.Select(static child => child.GameObject.Get<HomeEntryButton>()!)
            .First(static button => button.Entry == HomeEntries.WorldBoss);
        string left = boss.NoteText!.Value;
        // The clock jumps five seconds, then the game runs for one, so the open list has time to
        // write a new text by itself.
        now = now.AddSeconds(5);
        Run(1);
        Assert.NotEqual(left, boss.NoteText.Value);
    }

    [Fact]
    public void Unclaimed_prizes_of_the_seven_day_event_keep_priority_over_offers_after_a_visit()
    {
        BeginAt(25);
        MilestoneRewards.AddQuestProgress(MilestoneRewards.GetQuests(day: 1)[0].Kind, 99);
        HomeEntries.SevenDays.MarkSeen();
        HomeEntries.OffersNow.MarkSeen();
        // The visit has cleared the red dot, so the urgency of 1 must come from the unclaimed
        // prize, while the visited offers drop to 0.
        Assert.Equal(
            (false, 1, 0),
            (HomeEntries.SevenDays.HasRedDot, HomeEntries.SevenDays.Urgency, HomeEntries.OffersNow.Urgency)
        );
    }
}
