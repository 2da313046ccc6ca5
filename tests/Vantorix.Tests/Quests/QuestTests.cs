namespace Vantorix.Tests;

public class QuestTests : IDisposable
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);
    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;

    public QuestTests()
    {
        TestProfile.CreatePlayer();
        SetClock(Monday);
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        ItemManager.StartSession();
        DecodeData.Set(SaveKeys.LEVEL, 31);
    }

    public void Dispose() => DeviceClock.SystemClock = usualClock;

    static void SetClock(DateTime now) => DeviceClock.SystemClock = () => now;

    static QuestBoard Daily => NewQuestManager.instance.Daily;

    [Fact]
    public void Quest_pays_its_points_once_and_the_points_unlock_the_chests()
    {
        for (int quest = 0; quest < Daily.Table.listQuest.Count; quest++)
        {
            Assert.False(Daily.TryClaim(quest));
            Daily.AddProgress(quest, 35_000);
            Assert.True(Daily.TryClaim(quest));
            Assert.False(Daily.TryClaim(quest));
        }
        Assert.True(Daily.Points >= QuestBoard.pointStage[^1]);
        World.Tick();
        TestProfile.Restart();
        Assert.Equal([true, true, true, true, true, false], Enumerable.Range(0, 5).Append(0).Select(Daily.TryOpen));
        Assert.False(Daily.HasNotice);
    }

    [Fact]
    public void Play_time_counts_even_if_the_game_is_closed_outside_the_home_screen()
    {
        NewQuestManager.instance.saveTime = (int)Time.RealSinceStart - 60;
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(1, Daily.GetProgress(NewQuestManager.PlayMinutes));
    }

    [Fact]
    public void Claimed_task_keeps_its_place_on_top_until_another_one_can_be_claimed()
    {
        TaskList list = Templates.Create("UI/TaskList").Get<TaskList>()!;
        TaskState[] states = [TaskState.Open, TaskState.Reached, TaskState.Reached];
        string First()
        {
            list.Fill(
                states.Select(static (state, i) => new TaskEntry($"task {i}", 0, 1, state, [], static () => { }))
            );
            return list.content.Transform.Child(0).GameObject.Get<TaskRow>()!.title.Value;
        }
        Assert.Equal("task 1", First());
        states[1] = TaskState.Done;
        Assert.Equal("task 2", First());
        states[2] = TaskState.Done;
        Assert.Equal("task 2", First());
        list.ScrollToTop();
        Assert.Equal("task 0", First());
    }

    [Fact]
    public void New_day_and_new_week_begin_only_once_whatever_the_clock_does()
    {
        NewQuestManager quests = NewQuestManager.instance;
        (DateTime Now, int Daily, int Weekly)[] claims =
        [
            (Monday, 2, 3),
            (Monday.AddDays(1), 0, 3),
            (Monday.AddDays(6), 0, 0),
            (Monday.AddDays(7), 0, 3),
            (Monday.AddDays(-20), 0, 3),
            (Monday.AddDays(13), 0, 0),
        ];
        foreach ((DateTime now, int daily, int weekly) in claims)
        {
            quests.AddDailyQuestProgress(1, 2);
            DecodeData.Set(SaveKeys.WEEKLY_QUEST_PROGRESS + 1, 0);
            quests.AddWeeklyQuestProgress(1, 3);
            SetClock(now);
            DailyGifts.Claim(3);
            Assert.Equal((daily, weekly), (quests.Daily.GetProgress(1), quests.Weekly.GetProgress(1)));
        }
    }

    [Fact]
    public void Gold_tasks_count_up_to_1000_of_each_kind_and_reset_on_the_next_day()
    {
        DailyTaskManager.UpdateData(1500, 0, 0, -40);
        DailyTaskManager.UpdateData(20, 300, 0, 0);
        Assert.Equal(
            (1000, 300, 1300),
            (DailyTaskManager.GoldOf(0), DailyTaskManager.GoldOf(1), DailyTaskManager.GetAllGoldMake())
        );
        SetClock(Monday.AddYears(-1));
        Assert.Equal(1300, DailyTaskManager.GetAllGoldMake());
        SetClock(Monday.AddDays(1));
        Assert.Equal(0, DailyTaskManager.GetAllGoldMake());
    }

    [Fact]
    public void Achievements_pay_once_for_each_step()
    {
        Assert.Equal(31, AchievementManager.Table.list.Count(static a => a.targets.Length == AchievementManager.Steps));
        AchievementManager.timesKillboss = 60;
        const int Bosses = 10;
        Assert.Equal(
            [1, 2, 3, -1],
            Enumerable.Range(0, 4).Select(static _ => AchievementManager.Claim(Bosses)?.Amounts[0] ?? -1)
        );
        Assert.Equal((6, 300), (DecodeData.Get(SaveKeys.CRYSTAl), BattlePassManager.GetBattlePassEXP()));
        Assert.Null(AchievementManager.Claim(1));
        MGEncryptedData.SetInt("StarBoss4", 2);
        Assert.Equal(
            (true, true, false),
            (AchievementManager.CanClaim(1), AchievementManager.CanClaim(2), AchievementManager.CanClaim(3))
        );
    }

    [Fact]
    public void Battle_pass_season_has_its_own_points_and_purchase_and_claims()
    {
        Assert.Equal(30, BattlePassManager.Levels.Count);
        BattlePassManager.AddBattlePassEXP(3999);
        Assert.Equal(
            (2, 1999, 0),
            (BattlePassManager.GetBattlePassLevel(), BattlePassManager.GetExpCurrent(), BattlePassManager.CostOfSkip)
        );
        Assert.Null(BattlePassManager.Claim(2, isPaid: false));
        Assert.Null(BattlePassManager.Claim(1, isPaid: true));
        BattlePassManager.Activate();
        Assert.Equal(
            [true, true, false, false],
            new[]
            {
                BattlePassManager.Claim(1, true),
                BattlePassManager.Claim(1, false),
                BattlePassManager.Claim(1, true),
                BattlePassManager.Claim(0, true),
            }.Select(static r => r != null)
        );
        BattlePassManager.AddBattlePassEXP(1_000_000);
        Assert.Equal(30, BattlePassManager.GetBattlePassLevel());
        SetClock(Monday.AddMonths(1));
        Assert.Equal(
            (1, 0, false),
            (
                BattlePassManager.GetBattlePassLevel(),
                BattlePassManager.GetBattlePassBought(),
                BattlePassManager.IsClaimed(1, false)
            )
        );
    }

    [Fact]
    public void Mission_track_counts_each_boss_once_a_week()
    {
        const int Bosses = (int)TypeBattleQuest.BOSS_QUEST;
        TimeSpan week = OnlineQuestManager.TimeLeft;
        foreach (int boss in new[] { 1, 2, 2, 46 })
            OnlineQuestManager.CountBoss(boss);
        Assert.Equal(
            (2, 3, true),
            (
                OnlineQuestManager.GetProgress(Bosses),
                OnlineQuestManager.GetBossCanPlay(),
                OnlineQuestManager.IsNotiQuestDone()
            )
        );
        // The next week must begin even if the player never opens the mission track.
        SetClock(Monday + week);
        OnlineQuestManager.CountBoss(2);
        Assert.Equal(
            (week, 1, 1),
            (OnlineQuestManager.TimeLeft, OnlineQuestManager.GetProgress(Bosses), OnlineQuestManager.GetBossCanPlay())
        );
    }

    [Fact]
    public void Boss_missions_ask_new_players_only_for_bosses_that_they_can_have_met()
    {
        int asked = OnlineQuestManager
            .QuestOf((int)TypeBattleQuest.BOSS_QUEST, OnlineQuestManager.QuestsEach - 1)
            .require;
        Assert.InRange(asked, 1, (OnlineQuestManager.FirstLevel - 1) / BossRecord.LevelsPerBoss);
    }

    [Fact]
    public void Seven_day_event_unlocks_day_by_day_and_pays_each_quest_and_chest_once()
    {
        foreach (NewbieQuest kind in Enum.GetValues<NewbieQuest>())
            NewbieEventManager.CompleteQuest(kind, 1000);
        DecodeData.Set(SaveKeys.LEVEL, 30);
        for (int day = 0; day < 7; day++)
        {
            DailyGifts.Claim(day + 1);
            Assert.Equal(day, NewbieEventManager.GetDayTime());
            Assert.Null(day < 6 ? NewbieEventManager.ClaimNewbieQuest(day + 1, 0) : null);
            for (int quest = 0; quest < NewbieEventManager.SevenDays.days[day].quests.Count; quest++)
            {
                Assert.NotNull(NewbieEventManager.ClaimNewbieQuest(day, quest));
                Assert.Null(NewbieEventManager.ClaimNewbieQuest(day, quest));
            }
        }
        for (int chest = 0; chest < 8; chest++)
        {
            Assert.Single(NewbieEventManager.ClaimNewbieChest(chest)!.Ids);
            Assert.Null(NewbieEventManager.ClaimNewbieChest(chest));
        }
    }

    /// <summary>
    /// Collects the items for a step and claims it. Returns the minutes until the next step, or null if the claim
    /// failed.
    /// </summary>
    static double? CompleteHuntStep()
    {
        for (int item = 0; item < WeeklyQuestManager.Current.target; item++)
        {
            Assert.Null(WeeklyQuestManager.Claim());
            WeeklyQuestManager.Collect();
        }
        return WeeklyQuestManager.Claim() == null ? null : WeeklyQuestManager.Cooldown.TotalMinutes;
    }

    [Theory]
    [InlineData(TimeEvent.FirstLevel - 1, false)]
    [InlineData(TimeEvent.FirstLevel, true)]
    public void Hunt_pays_event_coins_only_to_players_who_can_spend_them(int level, bool hasCoins)
    {
        DecodeData.Set(SaveKeys.LEVEL, level);
        long now = new DateTimeOffset(Monday).ToUnixTimeMilliseconds();
        TimeEvent.StoreInfo(
            new()
            {
                id = 1,
                beginTime = now - 1000,
                endTime = now + 86_400_000,
                enable = true,
            }
        );
        ItemManager.UpdateTimeWeeklyQuest();
        int gold = WeeklyQuestManager.PrizesOf(1)[1].Amount;
        ItemManager.AddItemWeeklyQuest(WeeklyQuestManager.Current.target);
        RewardList rewards = WeeklyQuestManager.Claim()!;
        Assert.Equal(hasCoins, rewards.Ids.Contains((int)TypeRewardAll.COIN_EVENT));
        Assert.Equal(!hasCoins, rewards.Amounts[rewards.Ids.IndexOf((int)TypeRewardAll.GOLD)] > gold);
    }

    [Fact]
    public void Small_steps_of_the_hunt_may_pay_double_if_the_server_settings_allow_it()
    {
        Rng.Seed(7);
        ItemManager.rate_Weeky_X2Reward = 100;
        try
        {
            ItemManager.UpdateTimeWeeklyQuest();
            int[] times =
            [
                .. Enumerable
                    .Range(1, 9)
                    .Select(static step =>
                    {
                        SetClock(DeviceClock.SystemClock() + WeeklyQuestManager.Cooldown);
                        ItemManager.AddItemWeeklyQuest(WeeklyQuestManager.Current.target);
                        return WeeklyQuestManager.Claim()!.Amounts[0] / WeeklyQuestManager.PrizesOf(step)[0].Amount;
                    }),
            ];
            Assert.Equal([1, 2], times[..6].Distinct().Order());
            Assert.Equal([1, 1, 1], times[6..]);
        }
        finally
        {
            ItemManager.rate_Weeky_X2Reward = 0;
        }
    }

    [Fact]
    public void Hunt_makes_fast_players_wait_between_steps_and_restarts_each_week()
    {
        ItemManager.UpdateTimeWeeklyQuest();
        Assert.Equal([0.0, 10], new[] { CompleteHuntStep(), CompleteHuntStep() });
        Assert.False(WeeklyQuestManager.DropsIn(GamePlayMode.Campaign));
        SetClock(Monday.AddMinutes(45));
        Assert.Equal((3, 0.0), (WeeklyQuestManager.StepNumber, WeeklyQuestManager.Cooldown.TotalMinutes));
        for (int step = 3; step <= 12; step++)
        {
            CompleteHuntStep();
            SetClock(DeviceClock.SystemClock() + (step < 12 ? WeeklyQuestManager.Cooldown : TimeSpan.Zero));
        }
        Assert.Equal(
            (1, Monday.AddDays(7)),
            (WeeklyQuestManager.StepNumber, DeviceClock.SystemClock() + WeeklyQuestManager.Cooldown)
        );
        Assert.Equal(26, ItemManager.GetTicketMiniship());
        SetClock(Monday.AddDays(7));
        ItemManager.UpdateTimeWeeklyQuest();
        Assert.Equal(
            (1, 2, true),
            (WeeklyQuestManager.StepNumber, ItemManager.GetCurrentWeek(), WeeklyQuestManager.IsHunting)
        );
    }

    [Theory]
    [InlineData("UI/HuntPanel", false)]
    [InlineData("UI/HuntCell", true)]
    public void Hunt_that_has_begun_shows_its_title_among_the_boosters_and_its_end_elsewhere(
        string template,
        bool isNamed
    )
    {
        HuntPanel panel = Templates.Create(template).Get<HuntPanel>()!;
        World.Tick();
        WeeklyQuestManager.Collect();
        World.Tick();
        Assert.Equal(isNamed ? Localizer.Localize("hunt_title") : WeeklyQuestManager.EndText, panel.line.Value);
    }

    /// <summary>Claimed by the player in the same week, or paid automatically when the next one begins.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void Hunt_step_that_existed_only_during_an_event_is_still_paid_once_after_the_event(int daysLater)
    {
        const int Late = 14;
        MiniEvents.StoreEvents([
            new()
            {
                id = 1,
                type = (int)MiniEvent.DRONE_FORCE,
                enable = true,
                endTime = new DateTimeOffset(Monday.AddDays(3)).ToUnixTimeMilliseconds(),
            },
        ]);
        WeeklyQuestManager.BeginWeek();
        while (WeeklyQuestManager.StepNumber < Late)
            ItemManager.AddCurrentWeeklyQuest();
        ItemManager.AddItemWeeklyQuest(WeeklyQuestManager.Current.target);
        SetClock(Monday.AddDays(daysLater));
        for (int look = 0; look < 2; look++)
        {
            WeeklyQuestManager.BeginWeek();
            WeeklyQuestManager.Claim();
        }
        Assert.Equal(WeeklyQuestManager.PrizesOf(Late)[0].Amount, ItemManager.GetTicketMiniship());
    }

    [Fact]
    public void Hunt_items_drop_on_the_planets_only_while_the_drone_event_runs()
    {
        MiniEvents.StoreEvents([
            new()
            {
                id = 1,
                type = (int)MiniEvent.DRONE_FORCE,
                enable = true,
                endTime = new DateTimeOffset(Monday.AddDays(3)).ToUnixTimeMilliseconds(),
            },
        ]);
        Assert.True(WeeklyQuestManager.DropsIn(GamePlayMode.Terra));
        SetClock(Monday.AddDays(3));
        Assert.False(WeeklyQuestManager.DropsIn(GamePlayMode.Terra));
    }

    [Fact]
    public void Missions_pay_their_free_reward_at_once_and_the_other_one_with_the_pass()
    {
        const int Endless = (int)TypeBattleQuest.ENDLESS_QUEST;
        _ = OnlineQuestManager.TimeLeft;
        OnlineQuestManager.AddProgress(Endless, 25);
        Assert.Equal(
            [1, 2, 0],
            new[] { 0, 1, 1 }.Select(static quest => OnlineQuestManager.Claim(Endless, quest)?.Ids.Count ?? 0)
        );
        OnlineQuestManager.SetBattlePassBought(1);
        Assert.Equal(
            [1, 2, 0],
            new[] { 0, 1, 1 }.Select(static quest => OnlineQuestManager.Claim(Endless, quest)?.Ids.Count ?? 0)
        );
        OnlineQuestManager.AddProgress(Endless, 100);
        // Both rewards are of the same kind, so they form a single entry.
        Assert.Equal(12, OnlineQuestManager.Claim(Endless, 2)!.Amounts.Single());
        Assert.Null(OnlineQuestManager.ClaimGift(0));
    }

    /// <summary>Players who buy the pass must be able to reach its last gift.</summary>
    [Fact]
    public void Completing_all_missions_unlocks_every_gift()
    {
        _ = OnlineQuestManager.TimeLeft;
        OnlineQuestManager.SetBattlePassBought(1);
        for (int kind = 0; kind < OnlineQuestManager.Kinds; kind++)
        {
            OnlineQuestManager.AddProgress(kind, 1000);
            for (int quest = 0; quest < OnlineQuestManager.QuestsEach; quest++)
                Assert.NotNull(OnlineQuestManager.Claim(kind, quest));
        }
        Assert.All(
            Enumerable.Range(0, OnlineQuestManager.CompletionGifts.Length),
            static gift => Assert.True(OnlineQuestManager.CanClaimGift(gift))
        );
    }

    /// <summary>Otherwise, the "Go" button of a task would lead to a locked mode.</summary>
    [Fact]
    public void Endless_mode_tasks_are_locked_until_the_level_set_by_the_server()
    {
        DecodeData.Set(SaveKeys.LEVEL, 15);
        Assert.Equal(0, QuestDestinations.LockLevelOf(GoSceneQuest.Endless));
        ItemManager.unlock_endless_level = 30;
        Assert.Equal(
            (30, true),
            (QuestDestinations.LockLevelOf(GoSceneQuest.Endless), QuestDestinations.To(GoSceneQuest.Endless) == null)
        );
        TaskEntry row = new("", 0, 1, TaskState.Open, [], null);
        Assert.Equal(
            (TaskState.Locked, true),
            (
                QuestDestinations.Lock(row, GoSceneQuest.Endless).State,
                QuestDestinations.Lock(row, GoSceneQuest.Endless).Press != null
            )
        );
        Assert.Equal(TaskState.Open, QuestDestinations.Lock(row, GoSceneQuest.Boss).State);
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(12, false)]
    [InlineData(12, true)]
    public void Task_for_free_rewards_leads_to_some_that_are_available_from_the_first_day_on(int level, bool mustWait)
    {
        DecodeData.Set(SaveKeys.LEVEL, level);
        if (mustWait)
            ShopVideo.ClaimAll(FreeToday.All);
        QuestDestinations.To(GoSceneQuest.WatchVideoItem)!();
        World.Tick();
        Assert.Contains(GameObject.FindAll<ShopVideo>(), static gift => gift.btnWatch.Interactable);
    }

    /// <summary>
    /// The home screen has no button for a feature that is switched off, so tasks must not lead there, either.
    /// </summary>
    [Fact]
    public void Tasks_do_not_lead_to_features_that_the_server_has_switched_off()
    {
        try
        {
            GAMESTATE.isClan = false;
            ItemManager.on_off_free_today = 0;
            Assert.Null(QuestDestinations.To(GoSceneQuest.Clan));
            QuestDestinations.To(GoSceneQuest.WatchVideoItem)!();
            Assert.Equal((false, true), (UIVideoRecord.hasInstance, DialogShop.hasInstance));
        }
        finally
        {
            GAMESTATE.isClan = true;
            ItemManager.on_off_free_today = 1;
        }
    }

    [Fact]
    public void Free_rewards_that_are_claimed_all_at_once_are_counted_one_by_one()
    {
        ShopVideo.ClaimAll(FreeToday.All);
        Assert.Equal(FreeToday.KindCount, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.WatchVideo));
    }
}
