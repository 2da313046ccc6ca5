using System.Collections;
using System.Numerics;

namespace Vantorix.Tests;

public sealed class HomeEntryTests : GameTest
{
    /// <summary>Starts on a day without a holiday event, whose button would take a slot at the side.</summary>
    static void BeginOnAUsualDay(int level)
    {
        DeviceClock.SystemClock = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        BeginAt(level);
    }

    static void BeginAt(int level)
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(12)]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(180)]
    public void Every_available_entry_is_visible_or_listed_and_no_area_has_too_many_buttons(int level)
    {
        BeginAt(level);
        Scenes.Load("Home");
        RunFrames(2);
        HomeScreen home = GameObject.FindFirst<HomeScreen>()!;
        foreach (HomeEntry way in HomeEntries.All.Where(static way => way.IsUnlocked && way.IsNeeded()))
            Assert.True(home.HiddenEntries.Contains(way) != home.FindButton(way)!.GameObject.IsActive, way.Name);
        Assert.All(
            HomeEntries
                .All.Where(way => home.FindButton(way) is { GameObject.IsActive: true } && !way.HasRedDot)
                .GroupBy(static way => way.Place),
            static place => Assert.True(place.Count() <= HomeEntries.GetMaxButtons(place.Key), place.Key.ToString())
        );
        // Entries that are introduced much later are not shown yet.
        Assert.DoesNotContain(
            HomeEntries.All,
            way =>
                way.IsUnlocked
                && way.AnnounceLevel > level + 10
                && home.FindButton(way) is { GameObject.IsActive: true }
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
        HomeEntry way = HomeEntries.All.Single(way => way.Name == name);
        way.Open();
        Run(1);
        Assert.Equal(way.Scene, Scenes.ActiveName);
        PopupManager.Instance.HideAllPopups();
        Run(1);
        SceneBackKey.Instance.HandleKey();
        Run(1);
        Assert.Equal(isOnMap ? "CampaignMap" : "Home", Scenes.ActiveName);
        Assert.Equal(isOnMap, CampaignMap.Instance?.ModesPage.IsActiveSelf == true);
    }

    [Fact]
    public void Side_buttons_keep_their_positions_when_one_of_them_is_replaced()
    {
        BeginOnAUsualDay(60);
        Scenes.Load("Home");
        RunFrames(2);
        HomeScreen home = GameObject.FindFirst<HomeScreen>()!;
        HomeEntry[] Side() =>
            [
                .. home.LeftEntries!.Children.Where(static button => button.GameObject.IsActive)
                    .Select(static button => button.GameObject.Get<HomeEntryButton>()!.Entry),
            ];
        foreach (HomeEntry way in HomeEntries.All)
            way.MarkSeen();
        MissionTrack.CountBoss(1);
        MissionTrack.CountBoss(2);
        home.RefreshEntries();
        HomeEntry[] before = Side();
        for (int taken = 0; taken < DailyFreeRewards.KindCount * DailyFreeRewards.ClaimsPerDay; taken++)
            DailyFreeRewards.All[taken % DailyFreeRewards.KindCount].MakeClaim();
        home.RefreshEntries();
        HomeEntry[] after = Side();
        Assert.Equal((true, false), (before.Contains(HomeEntries.Free), after.Contains(HomeEntries.Free)));
        Assert.All(
            before.Intersect(after),
            stays => Assert.Equal(Array.IndexOf(before, stays), Array.IndexOf(after, stays))
        );
    }

    [Fact]
    public void Button_of_a_claimed_reward_disappears_even_if_the_pointer_keeps_moving()
    {
        BeginOnAUsualDay(60);
        PlayerValues.WriteTimestamp(SaveKeys.OfflineGoldStartTime, TrustedTime.Instance.Now.AddDays(-1));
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
        RunWithMovingPointer(0.1f);
        Assert.Equal((false, false), (RewardPopup.Instance.IsOpen, IsThere()));
    }

    readonly ScriptedInput hand = new();

    /// <summary>Runs the game while the pointer keeps moving.</summary>
    void RunWithMovingPointer(float seconds)
    {
        for (int frame = 0; frame < seconds * 60; frame++)
        {
            hand.Move(new(frame % 200, 300));
            World.RunFrame();
        }
    }

    /// <summary>After half a second, the map is still scrolling.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(3, true)]
    [InlineData(0.5f, true)]
    public void Loadout_of_the_next_level_opens_once_the_pointer_rests_unless_the_player_scrolls_the_map(
        float after,
        bool looksElsewhere
    )
    {
        BeginAt(12);
        LastBattle.HasPassedLevel = true;
        Input.Source = hand;
        Scenes.Load("CampaignMap");
        RunWithMovingPointer(after);
        Assert.False(LoadoutPopup.HasInstance);
        if (looksElsewhere)
            hand.TurnWheel(new(0, 1));
        Run(2);
        Assert.Equal(!looksElsewhere, LoadoutPopup.HasInstance);
    }

    [Theory]
    [InlineData(3, 15)]
    [InlineData(60, 170)]
    [InlineData(60, 1)]
    public void Campaign_tab_scrolls_the_open_map_back_to_the_player_s_level(int level, int looksAt)
    {
        BeginAt(level);
        Scenes.Load("CampaignMap");
        Run(3);
        CampaignMap map = CampaignMap.Instance!;
        map.ScrollInstantlyTo(looksAt);
        Assert.False(map.LevelButtons[level - 1].GameObject.IsActiveSelf);
        map.CampaignTabButton.Click();
        Run(2);
        Assert.InRange(map.LevelButtons[level - 1].Button.GetTapPoint().Y, 400, 800);
    }

    [Fact]
    public void While_the_map_scrolls_a_tap_still_hits_the_intended_level_and_a_drag_takes_over()
    {
        CampaignMap Travelling()
        {
            NextScreen.ShouldScrollToLevel = true;
            Scenes.Load("CampaignMap");
            Run(1);
            return CampaignMap.Instance!;
        }
        BeginAt(20);
        Input.Source = hand;
        CampaignMap map = Travelling();
        LevelButton meant = map.LevelButtons.MinBy(static level => Math.Abs(level.Button.GetTapPoint().Y - 640))!;
        hand.Drag(meant.Button.GetTapPoint(), meant.Button.GetTapPoint(), 0.2f);
        hand.RunSteps();
        Assert.Equal((true, meant.Level), (LoadoutPopup.HasInstance, CurrentBattle.Level));
        LoadoutPopup.Instance.Hide();
        Run(1);

        map = Travelling();
        float before = map.LevelButtons[0].Button.GetTapPoint().Y;
        hand.Drag(new(600, 800), new(600, 700), 1.5f);
        hand.RunSteps();
        Assert.Equal(-100, map.LevelButtons[0].Button.GetTapPoint().Y - before, 15f);
    }

    [Fact]
    public void Tap_on_a_list_row_is_ignored_right_after_the_row_has_changed_to_another_player()
    {
        BeginAt(60);
        Input.Source = hand;
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1));
        ChatPopup.Show(ChatTab.Friends);
        Run(1);
        FriendsChatPage page = GameObject.FindFirst<FriendsChatPage>()!;
        Vector2 write = page.Rows.Transform.GetChild(0).GameObject.Get<ListRow>()!.FirstButton.GetTapPoint();
        // Bob has just come online, which moves him above Ann.
        SocialData.FollowedPlayers.Add(new("bob", "Bob", 1, IsOnline: true));
        page.Refresh();
        List<string?> written = [];
        for (int press = 0; press < 2; press++)
        {
            hand.Click(write);
            Run(1);
            written.Add(ChatPopup.Instance.PrivatePage.Partner?.Id);
        }
        Assert.Equal([null, "bob"], written);
    }

    [Fact]
    public void Answering_a_follower_leaves_the_next_ones_in_their_rows()
    {
        BeginAt(60);
        Input.Source = hand;
        SocialData.FollowRequests.AddRange([new("ann", "Ann", 1), new("bob", "Bob", 1), new("carl", "Carl", 1)]);
        ChatPopup.Show(ChatTab.Friends);
        Run(1);
        FriendsChatPage page = GameObject.FindFirst<FriendsChatPage>()!;
        Vector2[] refuse =
        [
            .. Enumerable
                .Range(0, 2)
                .Select(row => page.Rows.Transform.GetChild(row).GameObject.Get<ListRow>()!.SecondButton.GetTapPoint()),
        ];
        foreach (Vector2 place in refuse)
        {
            hand.Click(place);
            Run(0.5f);
        }
        Assert.Equal("carl", Assert.Single(SocialData.FollowRequests).Id);
        ChatPopup.Instance.OpenTab(ChatTab.Search);
        ChatPopup.Instance.OpenTab(ChatTab.Friends);
        Assert.Equal("Carl", page.Rows.Transform.GetChild(0).GameObject.Get<ListRow>()!.NameText.Value);
    }

    [Fact]
    public void Last_pressed_home_button_stays_visible_until_another_one_in_its_area_is_pressed()
    {
        BeginOnAUsualDay(60);
        Scenes.Load("Home");
        RunFrames(2);
        HomeScreen home = GameObject.FindFirst<HomeScreen>()!;
        Assert.True(MissionTrack.RenewAndGetTimeLeft() > TimeSpan.Zero);
        MissionTrack.CountBoss(1);
        MissionTrack.CountBoss(2);
        (bool, bool) Press(HomeEntry? way)
        {
            if (way != null)
                home.FindButton(way)!.Get<Button>()!.Click();
            home.RefreshEntries();
            return (
                home.FindButton(HomeEntries.Missions)!.GameObject.IsActive,
                home.FindButton(HomeEntries.Free)!.GameObject.IsActive
            );
        }
        Assert.Equal(
            [(true, false), (true, false), (true, false), (false, true)],
            new[] { null, HomeEntries.Missions, HomeEntries.OffersNow, HomeEntries.Spin }.Select(Press)
        );
        Scenes.Load("Home");
        RunFrames(2);
        home = GameObject.FindFirst<HomeScreen>()!;
        Assert.Equal((false, true), Press(null));
    }

    [Theory]
    [InlineData(23, "", "")]
    [InlineData(30, "", "mode_introduction_bosses")]
    [InlineData(40, "Boss", "mode_introduction_endless")]
    [InlineData(40, "Boss Endless", "")]
    public void Map_introduces_each_unvisited_mode_only_once(int level, string been, string told)
    {
        BeginAt(level);
        ProtectedData.Set(
            SaveKeys.HighestBossLevelSeen,
            (level - 1) / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss
        );
        foreach (string mode in been.Split(' '))
            SaveData.SetInt("FirstEnergy" + mode, 1);
        Assert.Equal((told == "" ? "" : Localizer.Localize(told), ""), (Guide(), Guide()));

        static string Guide()
        {
            Scenes.Load("CampaignMap");
            Run(3);
            ModeIntroduction guide = CampaignMap.Instance!.ModeIntroduction;
            return guide.Overlay.IsActiveSelf ? guide.SpeechText.Value : "";
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Loadout_of_the_next_level_opens_after_a_guide_unless_the_player_follows_it(bool follows)
    {
        BeginAt(30);
        LastBattle.HasPassedLevel = true;
        Scenes.Load("CampaignMap");
        Run(3);
        CampaignMap map = CampaignMap.Instance!;
        Assert.Equal((true, false), (OpenScreens.IsModeIntroductionRunning, LoadoutPopup.HasInstance));
        if (follows)
            map.BossTabButton.Click();
        else
            map.ModeIntroduction.EndIntroduction();
        Run(4);
        Assert.Equal((follows, !follows), (map.BossPage.IsActiveSelf, LoadoutPopup.HasInstance));
    }

    [Fact]
    public void Guide_does_not_appear_below_an_open_popup_and_no_other_hint_appears_while_it_is_shown()
    {
        BeginAt(30);
        Scenes.Load("CampaignMap");
        Run(0.5f);
        CampaignMap.Instance!.LevelButtons[29].ClickLevel();
        Run(3);
        Assert.Equal((true, false), (LoadoutPopup.HasInstance, OpenScreens.IsModeIntroductionRunning));
        LoadoutPopup.Instance.Hide();
        Run(1);
        Scenes.Load("CampaignMap");
        Run(2);
        Assert.True(OpenScreens.IsModeIntroductionRunning);
        for (int tenth = 0; tenth < 40; tenth++)
        {
            Run(0.1f);
            Assert.False(TopBar.Instance.FreeRewardNotice!.IsActiveSelf);
        }
    }

    [Fact]
    public void Reminder_of_free_rewards_appears_three_times_a_day_and_again_on_the_next_day()
    {
        BeginOnAUsualDay(30);
        OpenScreens.IsModeIntroductionRunning = false;
        bool IsShownOnNextVisit()
        {
            // The pauses between two reminders are over.
            SaveData.SetFloat(SaveKeys.LastReminderTime, 0);
            SaveData.SetFloat(SaveKeys.DailyFreeRewardReminderTime, 0);
            Scenes.Load("CampaignMap");
            Run(1);
            CampaignMap.Instance!.ModeIntroduction.EndIntroduction();
            Run(3);
            return TopBar.Instance.FreeRewardNotice!.IsActiveSelf;
        }
        // Something else may be shown on the first visit.
        Assert.Equal(3, Enumerable.Range(0, 6).Count(_ => IsShownOnNextVisit()));
        DailyGifts.BeginDay(2);
        Assert.True(IsShownOnNextVisit());
    }

    [Fact]
    public void Button_for_free_rewards_gives_way_to_others_with_news_but_stays_until_all_are_claimed()
    {
        BeginAt(60);
        Scenes.Load("Home");
        RunFrames(2);
        HomeScreen home = GameObject.FindFirst<HomeScreen>()!;
        // Free rewards return every day and must not hide what comes only once a week.
        Assert.True(MissionTrack.RenewAndGetTimeLeft() > TimeSpan.Zero);
        MissionTrack.CountBoss(1);
        MissionTrack.CountBoss(2);
        HomeEntries.Spin.MarkSeen();
        home.RefreshEntries();
        Assert.Equal(
            (true, true, true),
            (
                HomeEntries.Free.HasRedDot,
                HomeEntries.Missions.HasRedDot,
                home.FindButton(HomeEntries.Missions)!.GameObject.IsActive
            )
        );
        foreach (HomeEntry way in HomeEntries.All)
            way.MarkSeen();
        home.RefreshEntries();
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
        BeginAt(60);
        Scenes.Load("Home");
        RunFrames(2);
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
        DeviceClock.SystemClock = () => now;
        BeginAt(60);
        (ServerAnnouncements.IsWorldBossOpen, WorldBossStatus.Boss) = (
            true,
            new() { NextBossTime = new DateTimeOffset(now.AddHours(3)).ToUnixTimeMilliseconds() }
        );
        Scenes.Load("Home");
        RunFrames(2);
        MoreEntriesPopup.Instance.Show();
        World.RunFrame();
        HomeEntryButton boss = MoreEntriesPopup
            .Instance.EntryContainer.Children.Select(static child => child.GameObject.Get<HomeEntryButton>()!)
            .First(static button => button.Entry == HomeEntries.WorldBoss);
        string left = boss.NoteText!.Value;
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
        Assert.Equal(
            (false, 1, 0),
            (HomeEntries.SevenDays.HasRedDot, HomeEntries.SevenDays.Urgency, HomeEntries.OffersNow.Urgency)
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_feature_is_announced_to_a_player_who_was_sent_home_for_the_wheel(bool isSent)
    {
        BeginAt(9);
        SessionNotices.HomeVisitCount = 1;
        NextScreen.ShouldOpenWheel = isSent;
        Assert.Equal(!isSent, ShowsAnnouncement());
    }

    /// <summary>The announcement appears only once, so it must wait until the player can read it.</summary>
    [Fact]
    public void Announcement_on_the_home_screen_stays_while_the_game_is_paused_or_a_popup_covers_it()
    {
        BeginAt(9);
        SessionNotices.HomeVisitCount = 1;
        Assert.True(ShowsAnnouncement());
        NewFeatureAnnouncement told = GameObject.FindFirst<NewFeatureAnnouncement>()!;
        World.SetInBackground(true);
        Run(20);
        World.SetInBackground(false);
        ConfirmPopup.Instance.Show("?");
        Run(10);
        Assert.True(told.IsShown);
        ConfirmPopup.Instance.Hide();
        Run(1);
        Assert.True(told.IsShown);
        Run(10);
        Assert.False(told.IsShown);
    }

    [Fact]
    public void Escape_closes_the_announcement_but_not_right_after_a_scene_change_or_below_a_popup()
    {
        BeginAt(9);
        SessionNotices.HomeVisitCount = 1;
        Assert.True(ShowsAnnouncement());
        bool IsShownAfterEscape()
        {
            SceneBackKey.Instance.HandleKey();
            Run(1.5f);
            return GameObject.FindFirst<NewFeatureAnnouncement>()!.IsShown;
        }
        Assert.True(IsShownAfterEscape());
        ConfirmPopup.Instance.Show("?");
        Assert.Equal((true, false), (IsShownAfterEscape(), ConfirmPopup.HasInstance));
        Assert.False(IsShownAfterEscape());
    }

    [Fact]
    public void Only_one_new_event_is_announced_per_day_and_the_one_that_ends_first_comes_first()
    {
        BeginOnAUsualDay(60);
        foreach (HomeEntry way in HomeEntries.All)
            NewFeatureAnnouncement.SetLevelAnnounced(way.AnnounceLevel, true);
        static long In(int days) => new DateTimeOffset(TrustedTime.Instance.Now.AddDays(days)).ToUnixTimeMilliseconds();
        MiniEvents.StoreEvents([
            .. new[] { (MiniEvent.Matches, 12), (MiniEvent.Energy, 2) }.Select(one => new MiniEventInfo
            {
                RunNumber = 1,
                Kind = (int)one.Item1,
                IsEnabled = true,
                EndTime = In(one.Item2),
            }),
        ]);
        SessionNotices.HomeVisitCount = 1;
        Assert.True(ShowsAnnouncement());
        Assert.Equal("event_energy", GameObject.FindFirst<NewFeatureAnnouncement>()!.FeatureNameText!.Key);
        Assert.False(ShowsAnnouncement());
    }

    static bool ShowsAnnouncement()
    {
        Scenes.Load("Home");
        RunFrames(2);
        return GameObject.FindFirst<NewFeatureAnnouncement>()!.IsShown;
    }

    [Fact]
    public void Mode_that_was_never_tried_is_recommended_only_once_and_at_most_one_mode_per_day()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Versus.AnnounceLevel);
        Assert.Null(ModeInvitationPopup.FindUntriedMode());
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Versus.AnnounceLevel + 6);
        Assert.Same(HomeEntries.Versus, ModeInvitationPopup.FindUntriedMode());
        ModeInvitationPopup.MarkKnown(HomeEntries.Versus);
        Assert.NotSame(HomeEntries.Versus, ModeInvitationPopup.FindUntriedMode());
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        ModeInvitationPopup.Instance.Show(ModeInvitationPopup.FindUntriedMode()!);
        Assert.Null(ModeInvitationPopup.FindUntriedMode());
        TrustedTime.FollowServerClock(
            new DateTimeOffset(TrustedTime.Instance.UtcNow.AddDays(1)).ToUnixTimeMilliseconds(),
            1
        );
        Assert.NotNull(ModeInvitationPopup.FindUntriedMode());
        // The server is not reachable, and these modes are empty without it.
        while (ModeInvitationPopup.FindUntriedMode() is { } mode)
        {
            Assert.DoesNotContain(mode, (HomeEntry[])[HomeEntries.Clan, HomeEntries.Tournament]);
            ModeInvitationPopup.MarkKnown(mode);
        }
    }

    [Fact]
    public void Evaluating_the_entries_in_advance_does_not_change_what_counts_as_seen()
    {
        BeginAt(9);
        SeenNews.MarkSeen(HomeEntries.DailyGift.Name, 1);
        HomeScreen.GiftDay = 0;
        for (IEnumerator ahead = HomeEntries.WarmUp(); ahead.MoveNext(); ) { }
        Assert.False(SeenNews.UpdateRedDot(HomeEntries.DailyGift.Name, 1));
    }

    [Fact]
    public void Red_dot_of_a_visited_place_returns_only_when_something_is_added_there()
    {
        int waiting = 2;
        bool Calls() => SeenNews.UpdateRedDot("Place", waiting);
        Assert.True(Calls());
        SeenNews.MarkSeen("Place", waiting);
        Assert.False(Calls());
        waiting = 3;
        Assert.True(Calls());
        waiting = 0;
        Assert.False(Calls());
        waiting = 1;
        Assert.True(Calls());
        SeenNews.MarkSeen("Place", waiting);
        Assert.False(Calls());
        SaveData.SetPlayerId("who has signed in since");
        Assert.True(Calls());
    }

    [Fact]
    public void New_reward_causes_a_red_dot_even_if_older_ones_are_still_unclaimed()
    {
        BeginAt(60);
        (HomeEntry Way, Action<int> Earn)[] places =
        [
            (
                HomeEntries.SevenDays,
                static step =>
                    MilestoneRewards.AddQuestProgress(
                        step == 0 ? SevenDaysQuestKind.LogIn : SevenDaysQuestKind.FlyCampaign,
                        9
                    )
            ),
            (HomeEntries.Missions, static step => MissionTrack.AddProgress((MissionTrackKind)step, 1000)),
            (
                HomeEntries.Events,
                static step =>
                {
                    if (step == 0)
                        UniverseXManager.Instance.SetHighestWave(UniverseXWaves.WaveCount, chapterNumber: 1);
                    else
                        ProtectedData.Set(SaveKeys.ClearedCampaignTabBought + 0, 1);
                }
            ),
            (
                HomeEntries.Universe,
                static step => UniverseXManager.Instance.SetHighestWave(UniverseXWaves.WaveCount, step + 1)
            ),
        ];
        foreach ((HomeEntry way, Action<int> earn) in places)
        {
            earn(0);
            way.MarkSeen();
            Assert.False(way.HasRedDot, way.Name);
            earn(1);
            Assert.True(way.HasRedDot, way.Name);
        }
    }

    /// <summary>After a start, there seems to be no mail until the server has answered.</summary>
    [Fact]
    public void Mail_that_the_player_has_seen_causes_no_red_dot_after_a_restart()
    {
        using TestServer server = new();
        void Begin()
        {
            World.Reset();
            SaveData.OpenWithoutBoot();
            server.Connect();
        }
        void Hear()
        {
            MailAndClanNews.Request();
            TestServer.RunUntil(static () => UnreadMail.Count > 0);
        }
        Begin();
        server.RunInTurn<Vantorix.Server.MailService>(static post =>
            post.Deliver(ProgressSync.GetPlayerId(), new() { Title = "Hello" })
        );
        Hear();
        Assert.True(HomeEntries.Mail.HasRedDot);
        HomeEntries.Mail.MarkSeen();
        Begin();
        Assert.False(HomeEntries.Mail.HasRedDot);
        Hear();
        Assert.False(HomeEntries.Mail.HasRedDot);
    }

    [Fact]
    public void Unread_mail_keeps_its_priority_after_a_visit_and_new_mail_causes_a_red_dot()
    {
        BeginAt(25);
        UnreadMail.SetCounts(0, 1);
        HomeEntries.Mail.MarkSeen();
        Assert.Equal((false, 1), (HomeEntries.Mail.HasRedDot, HomeEntries.Mail.Urgency));
        UnreadMail.SetCounts(1, 1);
        Assert.True(HomeEntries.Mail.HasRedDot);
    }

    /// <summary>
    /// Whatever is added later on the same day is new, even if it is less than what the player found there.
    /// </summary>
    [Fact]
    public void New_rewards_cause_a_red_dot_after_the_game_was_closed_in_the_scene_where_all_were_taken()
    {
        BeginAt(60);
        Scenes.Load(HomeEntries.Clan.Scene);
        World.RunFrame();
        SeenNews.MarkSeen(HomeEntries.Clan.Name, 3);
        World.Quit();
        Assert.True(SeenNews.UpdateRedDot(HomeEntries.Clan.Name, 1));
    }

    /// <summary>
    /// The hangar opens at a ship that can be upgraded or bought, not at a better one without news. The red dot after a
    /// battle leads there, too.
    /// </summary>
    [Theory]
    [InlineData(1, 5_000, 2)]
    [InlineData(0, 50_000, 4)]
    public void Hangar_opens_at_the_ship_for_which_it_has_a_red_dot(int ownsFourth, int gold, int shown)
    {
        BeginAt(12);
        ProtectedData.Set(Ships.GetOwnedKey(4), ownsFourth);
        ProtectedData.Set(SaveKeys.Gold, gold);
        FavouriteShip.Choose(2);
        Assert.Equal(shown, HangarNews.TargetAfterBattle.Ship);
        HomeEntries.Hangar.Open();
        Run(2);
        Assert.Equal(("Hangar", shown), (Scenes.ActiveName, HangarScreen.Instance!.SelectedShip));
    }

    /// <summary>This also works if the red dot of the hangar is for another ship.</summary>
    [Fact]
    public void Tapping_the_ship_on_the_home_screen_opens_the_hangar_at_that_ship()
    {
        BeginAt(12);
        FavouriteShip.Choose(2);
        ProtectedData.Set(SaveKeys.Gold, 50_000);
        Assert.NotEqual(2, HangarNews.Target.Ship);
        Scenes.Load("Home");
        World.RunFrame();
        GameObject.FindFirst<HomeScreen>()!.ShipButton!.Clicked.Raise();
        Run(2);
        Assert.Equal(("Hangar", 2), (Scenes.ActiveName, HangarScreen.Instance!.SelectedShip));
    }

    /// <summary>
    /// Once the player's ship is fully upgraded, the red dot points to other ways to become stronger.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Hangar_has_a_red_dot_for_skin_upgrades_of_the_favourite_ship_and_for_drone_upgrades(bool isDrone)
    {
        BeginAt(30);
        FavouriteShip.Choose(2);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 2, GameNumbers.MaxShipPowerLevelBeforePromotion);
        ProtectedData.Set(SaveKeys.ShipLimitLevel + 2, GameNumbers.MaxShipLimitLevel);
        ProtectedData.Set(SaveKeys.ShipSkinOwned + "21", 1);
        PlayerHangar.SetDroneOwned(1);
        ProtectedData.Set(SaveKeys.Gold, 4_000);
        // Pieces could also pay for the drone, but most players save them for a ship.
        ProtectedData.Set(SaveKeys.ShipPieces, 5);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        if (isDrone)
            ItemStock.AddDroneTickets(2, false, null, TransactionSource.None);
        else
            StoneStock.Add(2, 1, null, TransactionSource.None);
        Assert.True(HomeEntries.Hangar.HasRedDot);
        HomeEntries.Hangar.Open();
        Run(2);
        Assert.Equal(
            (isDrone, isDrone ? 1 : 2),
            (
                HangarDetailsPanel.Instance!.ShowsDrones,
                isDrone ? HangarDetailsPanel.Instance.DronesPage.SelectedDrone : HangarScreen.Instance!.SelectedShip
            )
        );
        Assert.False(HomeEntries.Hangar.HasRedDot);
    }

    /// <summary>Ranks cost the same stones as skins and evolution, so those are already complete.</summary>
    [Fact]
    public void Hangar_has_a_red_dot_for_an_expert_rank_of_the_favourite_ship_until_it_is_bought()
    {
        const int Own = 3;
        BeginAt(30);
        FavouriteShip.Choose(Own);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + Own, GameNumbers.MaxShipPowerLevelBeforePromotion);
        ProtectedData.Set(SaveKeys.ShipLimitLevel + Own, GameNumbers.MaxShipLimitLevel);
        PlayerHangar.SetEvolveStage(Own, 2);
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{Own}1", 1);
        PlayerHangar.SetSkinLevel(Own, 1, Skins.GetMaxLevel(Own, 1));
        Inventory.AddBattleExperience(Own, Inventory.ExperienceByExpertRank[1]);
        StoneStock.Add(Own, 10, null, TransactionSource.None);
        ProtectedData.Set(SaveKeys.Gold, 20_000);
        while (HangarNews.NewShip is > 0 and var ship)
            HangarNews.MarkShipSeen(ship);
        Assert.Equal((true, (Own, 0)), (HomeEntries.Hangar.HasRedDot, HangarNews.Target));
        ProtectedData.Set(SaveKeys.ShipExpertRank + Own, GameNumbers.MaxExpertRank);
        Assert.False(HomeEntries.Hangar.HasRedDot);
    }

    /// <summary>The player cannot enter the arena again before claiming it.</summary>
    [Fact]
    public void Unclaimed_reward_of_a_finished_arena_run_causes_a_red_dot_on_the_home_screen()
    {
        BeginAt(30);
        MatchRecords.MarkPlayed();
        ArenaRun.StartWithState(wins: 3, hearts: 1);
        HomeEntries.Versus.MarkSeen();
        Assert.False(HomeEntries.Versus.HasRedDot);
        ArenaRun.StartWithState(wins: 3, hearts: 0);
        Assert.True(HomeEntries.Versus.HasRedDot);
        Assert.NotNull(ArenaRun.EndAndClaim());
        Assert.False(HomeEntries.Versus.HasRedDot);
    }

    /// <summary>The next power level costs more stones than the player gets here.</summary>
    [Fact]
    public void Hangar_has_a_red_dot_for_a_higher_weapon_limit_of_the_favourite_ship_until_it_is_bought()
    {
        BeginAt(12);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 2, 9);
        ProtectedData.Set(SaveKeys.Gold, 15_000);
        FavouriteShip.Choose(2);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        StoneStock.Add(2, 1, null, TransactionSource.None);
        Assert.True(HomeEntries.Hangar.HasRedDot);
        HomeEntries.Hangar.Open();
        Run(2);
        ShipUpgradeCard weapon = GameObject.FindAll<ShipUpgradeCard>().First(static card => card.IsForLimit);
        Assert.Equal(2, weapon.Ship);
        weapon.ClickUpgrade();
        Assert.Equal((1, 0), (Ships.GetLimitLevel(2), HomeEntries.Hangar.NewsCount()));
    }

    /// <summary>
    /// There is no red dot before drones are introduced, nor again the next day. Seeing the drone while it was too
    /// expensive does not count.
    /// </summary>
    [Fact]
    public void Hangar_has_a_red_dot_once_for_an_affordable_drone_and_opens_at_it()
    {
        BeginAt(16);
        HangarNews.MarkDroneSeen(1);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        ProtectedData.Set(SaveKeys.ShipPieces, 10);
        Assert.True(HomeEntries.Hangar.HasRedDot);
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        ProtectedData.Set(SaveKeys.CampaignLevel, 16);
        HomeEntries.Hangar.Open();
        Run(2);
        Assert.Equal(
            (true, 1),
            (HangarDetailsPanel.Instance!.ShowsDrones, HangarDetailsPanel.Instance.DronesPage.SelectedDrone)
        );
        TrustedTime.FollowServerClock(
            new DateTimeOffset(TrustedTime.Instance.UtcNow.AddDays(1)).ToUnixTimeMilliseconds(),
            1
        );
        Assert.False(HomeEntries.Hangar.HasRedDot);
    }

    [Fact]
    public void Talents_have_a_red_dot_while_player_level_and_gold_allow_an_upgrade()
    {
        BeginAt(20);
        ProtectedData.Set(SaveKeys.Gold, 0);
        Assert.False(HomeEntries.Talents.HasRedDot);
        ProtectedData.Set(SaveKeys.Gold, 1_000_000);
        Assert.True(HomeEntries.Talents.HasRedDot);
        while (TalentLevels.CountTrainedLevels() < Inventory.GetProfileLevel())
            TalentScreen.AddTalentLevel(TalentId.SuperTime, "token");
        Assert.False(HomeEntries.Talents.HasRedDot);
    }

    [Fact]
    public void Offers_have_a_red_dot_for_a_gift_after_a_purchase_but_not_for_the_daily_free_pack()
    {
        BeginAt(20);
        Assert.Equal((true, false), (ZorvaneShop.HasFreePack, HomeEntries.OffersNow.HasRedDot));
        TestStore.Buy("crystal3");
        Assert.True(HomeEntries.OffersNow.HasRedDot);
        HomeEntries.OffersNow.MarkSeen();
        Assert.False(HomeEntries.OffersNow.HasRedDot);
    }

    [Fact]
    public void Reward_for_creating_an_account_has_a_red_dot_only_until_the_player_has_seen_it()
    {
        BeginAt(12);
        Assert.True(HomeEntries.SignIn.HasRedDot);
        HomeEntries.SignIn.Open();
        TrustedTime.FollowServerClock(
            new DateTimeOffset(TrustedTime.Instance.UtcNow.AddDays(1)).ToUnixTimeMilliseconds(),
            1
        );
        Assert.False(HomeEntries.SignIn.HasRedDot);
    }

    [Fact]
    public void Red_dot_of_the_hangar_disappears_after_a_visit()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        ProtectedData.Set(Ships.GetOwnedKey(1), 1);
        ProtectedData.Set(SaveKeys.Gold, 5000);
        Assert.True(HomeEntries.Hangar.HasRedDot);
        foreach (string scene in new[] { "Hangar", "Home" })
        {
            Scenes.Load(scene);
            RunFrames(2);
        }
        Assert.False(HomeEntries.Hangar.HasRedDot);
    }

    [Fact]
    public void Best_ship_hovers_on_the_home_screen_and_all_others_join_the_fleet_around_the_dock()
    {
        BeginAt(12);
        static void Own(int ship) => ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
        Own(4);
        Scenes.Load("Home");
        Run(0.1f);
        static string Fleet() =>
            string.Join(
                ' ',
                GameObject.FindFirst<HomeFleet>()!.Transform.Children.Select(static ship => ship.GameObject.Name)
            );
        string before = Fleet();
        foreach (int ship in new[] { 5, 7, 6 })
        {
            ConfirmPopup.Instance.Show("");
            Run(1);
            Own(ship);
            PopupManager.Instance.HideAllPopups();
            // The ships must never overlap, not even for one frame.
            for (int frame = 0; frame < 60; frame++)
            {
                World.RunFrame();
                Assert.Distinct(
                    GameObject.FindFirst<HomeFleet>()!.Transform.Children.Select(static ship => ship.LocalPosition)
                );
            }
        }
        Assert.Equal(before + " Ship4 Ship5 Ship6", Fleet());
        Assert.Single(GameObject.FindFirst<HomeShip>()!.Transform.Children);
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(5, "wings/wing-05")]
    public void Wings_won_in_a_popup_appear_on_the_ship_of_the_home_screen(int wings, string seen)
    {
        BeginAt(12);
        Scenes.Load("Home");
        Run(0.1f);
        ConfirmPopup.Instance.Show("");
        Run(1);
        EquippedLooks.SetWing(wings);
        PopupManager.Instance.HideAllPopups();
        Run(1);
        Assert.Equal(
            seen,
            GameObject.FindFirst<HomeShip>()!.Transform.Find("Wings")?.GameObject.Get<SpriteRenderer>()!.Sprite!.Name
                ?? ""
        );
    }
}
