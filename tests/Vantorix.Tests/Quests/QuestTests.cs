namespace Vantorix.Tests;

public class QuestTests : GameTest
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public QuestTests()
    {
        SetClock(Monday);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
    }

    static void SetClock(DateTime now) => DeviceClock.SystemClock = () => now;

    static QuestBoard Daily => QuestManager.Instance.Daily;

    [Fact]
    public void Quest_pays_its_points_once_and_the_points_unlock_the_chests()
    {
        for (int quest = 0; quest < Daily.Table.Quests.Count; quest++)
        {
            Assert.False(Daily.TryClaim(quest));
            Daily.AddProgress(quest, 35_000);
            Assert.True(Daily.TryClaim(quest));
            Assert.False(Daily.TryClaim(quest));
        }
        Assert.True(Daily.Points >= QuestBoard.PointsByChest[^1]);
        World.RunFrame();
        TestProfile.Restart();
        Assert.Equal(
            [true, true, true, true, true, false],
            Enumerable.Range(0, 5).Append(0).Select(Daily.TryOpenChest)
        );
        Assert.False(Daily.HasRedDot);
    }

    [Fact]
    public void Play_time_counts_even_if_the_game_is_closed_outside_the_home_screen()
    {
        QuestManager.Instance.CreditedSeconds = (int)Time.SecondsSinceLaunch - 60;
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(1, Daily.GetProgress((int)DailyQuest.PlayMinutes));
    }

    [Fact]
    public void Play_time_before_a_restart_in_the_same_window_does_not_count_again()
    {
        SpinWait.SpinUntil(static () => Time.SecondsSinceLaunch >= 1);
        int secondsBefore = (int)Time.SecondsSinceLaunch;
        TestProfile.Restart();
        SessionRunner.EnsureInstance();
        Assert.True(QuestManager.Instance.CreditedSeconds >= secondsBefore);
    }

    [Fact]
    public void Claimed_task_keeps_its_place_on_top_until_another_one_can_be_claimed()
    {
        TaskList list = Templates.Create("UI/TaskList").Get<TaskList>()!;
        TaskState[] states = [TaskState.Open, TaskState.Claimable, TaskState.Claimable];
        string First()
        {
            list.ShowTasks(
                states.Select(static (state, i) => new TaskEntry($"task {i}", 0, 1, state, [], static () => { }))
            );
            return list.Content.Transform.GetChild(0).GameObject.Get<TaskRow>()!.TitleText.Value;
        }
        Assert.Equal("task 1", First());
        states[1] = TaskState.Claimed;
        Assert.Equal("task 2", First());
        states[2] = TaskState.Claimed;
        Assert.Equal("task 2", First());
        list.ScrollToTop();
        Assert.Equal("task 0", First());
    }

    [Fact]
    public void New_day_and_new_week_begin_only_once_whatever_the_clock_does()
    {
        QuestManager quests = QuestManager.Instance;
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
            quests.AddDailyQuestProgress(DailyQuest.FlyCampaign, 2);
            ProtectedData.Set(SaveKeys.WeeklyQuestProgress + 1, 0);
            quests.AddWeeklyQuestProgress(WeeklyQuest.ShootEnemies, 3);
            SetClock(now);
            DailyGifts.BeginDay(3);
            Assert.Equal((daily, weekly), (quests.Daily.GetProgress(1), quests.Weekly.GetProgress(1)));
        }
    }

    [Fact]
    public void Gold_tasks_count_up_to_1000_of_each_kind_and_reset_on_the_next_day()
    {
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, 1500);
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, 20);
        DailyGoldTasks.AddBattleGold(GoldTask.Endless, 300);
        DailyGoldTasks.AddBattleGold(GoldTask.Matches, -40);
        Assert.Equal(
            (1000, 300, 1300),
            (
                DailyGoldTasks.GetGold(GoldTask.Campaign),
                DailyGoldTasks.GetGold(GoldTask.Endless),
                DailyGoldTasks.GetTotalGold()
            )
        );
        Assert.Equal((true, false), (DailyGoldTasks.Claim(0) != null, DailyGoldTasks.CanClaim(0)));
        SetClock(Monday.AddYears(-1));
        Assert.Equal(1300, DailyGoldTasks.GetTotalGold());
        SetClock(Monday.AddDays(1));
        Assert.Equal(0, DailyGoldTasks.GetTotalGold());
        DailyGoldTasks.AddBattleGold(GoldTask.Endless, 1000);
        Assert.True(DailyGoldTasks.CanClaim(0));
    }

    [Fact]
    public void Achievements_pay_once_for_each_step()
    {
        Assert.All(
            AchievementManager.Table.Achievements,
            static a => Assert.Equal(AchievementManager.StepsPerAchievement, a.StepTargets.Length)
        );
        AchievementManager.BossesDefeated = 60;
        const int Bosses = 10;
        Assert.Equal(
            [1, 2, 3, -1],
            Enumerable.Range(0, 4).Select(static _ => AchievementManager.ClaimNextStep(Bosses)?.Amounts[0] ?? -1)
        );
        Assert.Equal((6, 300), (ProtectedData.Get(SaveKeys.Crystals), BattlePassManager.GetExperience()));
        Assert.Null(AchievementManager.ClaimNextStep(1));
        SaveData.SetInt("StarBoss4", 2);
        Assert.Equal(
            (true, true, false),
            (AchievementManager.CanClaim(1), AchievementManager.CanClaim(2), AchievementManager.CanClaim(3))
        );
    }

    [Fact]
    public void Battle_pass_season_has_its_own_points_and_purchase_and_claims()
    {
        Assert.Equal(30, BattlePassManager.Levels.Count);
        BattlePassManager.AddExperience(3999);
        Assert.Equal(
            (2, 1999, 0),
            (BattlePassManager.GetLevel(), BattlePassManager.GetExperienceInLevel(), BattlePassManager.SkipCrystals)
        );
        Assert.Null(BattlePassManager.Claim(3, isPassReward: false));
        Assert.Null(BattlePassManager.Claim(2, isPassReward: true));
        BattlePassManager.ActivateBoughtPass();
        Assert.Equal(
            [true, true, false, false],
            new[]
            {
                BattlePassManager.Claim(2, true),
                BattlePassManager.Claim(2, false),
                BattlePassManager.Claim(2, true),
                BattlePassManager.Claim(1, true),
            }.Select(static r => r != null)
        );
        BattlePassManager.AddExperience(1_000_000);
        Assert.Equal(30, BattlePassManager.GetLevel());
        SetClock(Monday.AddMonths(1));
        Assert.Equal(
            (1, false, false),
            (BattlePassManager.GetLevel(), BattlePassManager.IsPassBought(), BattlePassManager.IsClaimed(2, false))
        );
    }

    [Fact]
    public void Both_rewards_of_a_battle_pass_level_have_a_button_of_their_own()
    {
        BattlePassManager.ActivateBoughtPass();
        BattlePassManager.AddExperience(2000);
        BattlePassPopup.Instance.Show();
        Run(0.1f);
        BattlePassRow second = GameObject.FindAll<BattlePassRow>()[1];
        second.FreeCell.Button.Click();
        Assert.Equal((true, false), (BattlePassManager.IsClaimed(2, false), BattlePassManager.IsClaimed(2, true)));
        second.PassCell.Button.Click();
        Assert.True(BattlePassManager.IsClaimed(2, true));
    }

    [Fact]
    public void Mission_track_counts_each_boss_once_a_week()
    {
        const MissionTrackKind Bosses = MissionTrackKind.Boss;
        TimeSpan week = MissionTrack.RenewAndGetTimeLeft();
        foreach (int boss in new[] { 1, 2, 2, GameNumbers.BossCount + 1 })
            MissionTrack.CountBoss(boss);
        Assert.Equal(
            (2, 3, true),
            (MissionTrack.GetProgress(Bosses), MissionTrack.FindUncountedBoss(), MissionTrack.HasClaimable())
        );
        // The next week must begin even if the player never opens the mission track.
        SetClock(Monday + week);
        MissionTrack.CountBoss(2);
        Assert.Equal(
            (week, 1, 1),
            (MissionTrack.RenewAndGetTimeLeft(), MissionTrack.GetProgress(Bosses), MissionTrack.FindUncountedBoss())
        );
    }

    [Fact]
    public void Boss_missions_ask_new_players_only_for_bosses_that_they_can_have_met()
    {
        int asked = MissionTrack.GetQuest(MissionTrackKind.Boss, MissionTrack.QuestsPerKind - 1).Target;
        Assert.InRange(asked, 1, (MissionTrack.MinPlayerLevel - 1) / BossRecord.LevelsPerBoss);
    }

    [Fact]
    public void Seven_day_event_unlocks_day_by_day_and_pays_each_quest_and_chest_once()
    {
        foreach (SevenDaysQuestKind kind in Enum.GetValues<SevenDaysQuestKind>())
            MilestoneRewards.AddQuestProgress(kind, 1000);
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        for (int day = 1; day <= 7; day++)
        {
            DailyGifts.BeginDay(day);
            Assert.Equal(day, MilestoneRewards.GetLatestUnlockedDay());
            Assert.Null(day < 7 ? MilestoneRewards.ClaimQuest(day + 1, 0) : null);
            for (int quest = 0; quest < MilestoneRewards.GetQuests(day).Count; quest++)
            {
                Assert.NotNull(MilestoneRewards.ClaimQuest(day, quest));
                Assert.Null(MilestoneRewards.ClaimQuest(day, quest));
            }
        }
        for (int chest = 0; chest < 8; chest++)
        {
            Assert.Single(MilestoneRewards.ClaimChest(chest)!.Ids);
            Assert.Null(MilestoneRewards.ClaimChest(chest));
        }
    }

    /// <summary>
    /// Collects the items for a step and claims it. Returns the minutes until the next step, or null if the claim
    /// failed.
    /// </summary>
    static double? CompleteHuntStep()
    {
        for (int item = 0; item < WeeklyHunt.CurrentStep.TargetItems; item++)
        {
            Assert.Null(WeeklyHunt.Claim());
            WeeklyHunt.CountCollectedItem();
        }
        return WeeklyHunt.Claim() == null ? null : WeeklyHunt.TimeUntilStepUnlocks.TotalMinutes;
    }

    [Theory]
    [InlineData(BigEvent.UnlockLevel - 1, false)]
    [InlineData(BigEvent.UnlockLevel, true)]
    public void Hunt_pays_event_coins_only_to_players_who_can_spend_them(int level, bool hasCoins)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        long now = new DateTimeOffset(Monday).ToUnixTimeMilliseconds();
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                StartTime = now - 1000,
                EndTime = now + 86_400_000,
                IsEnabled = true,
            }
        );
        HuntProgress.RenewIfDue();
        int gold = WeeklyHunt.GetPrizes(1)[1].Amount;
        HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
        RewardList rewards = WeeklyHunt.Claim()!;
        Assert.Equal(hasCoins, rewards.Ids.Contains((int)RewardType.EventCoin));
        Assert.Equal(!hasCoins, rewards.Amounts[rewards.Ids.IndexOf((int)RewardType.Gold)] > gold);
    }

    [Fact]
    public void Small_steps_of_the_hunt_may_pay_double_if_the_server_settings_allow_it()
    {
        GameRandom.Seed(7);
        OperatorSettings.DoubledHuntPercent = 100;
        HuntProgress.RenewIfDue();
        int[] times =
        [
            .. Enumerable
                .Range(1, 9)
                .Select(static step =>
                {
                    SetClock(DeviceClock.SystemClock() + WeeklyHunt.TimeUntilStepUnlocks);
                    HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
                    return WeeklyHunt.Claim()!.Amounts[0] / WeeklyHunt.GetPrizes(step)[0].Amount;
                }),
        ];
        Assert.Equal([1, 2], times[..6].Distinct().Order());
        Assert.Equal([1, 1, 1], times[6..]);
    }

    [Fact]
    public void Hunt_makes_fast_players_wait_between_steps_and_restarts_each_week()
    {
        HuntProgress.RenewIfDue();
        Assert.Equal([0.0, 10], new[] { CompleteHuntStep(), CompleteHuntStep() });
        Assert.False(WeeklyHunt.DropsNowIn(BattleMode.Campaign));
        SetClock(Monday.AddMinutes(45));
        Assert.Equal((3, 0.0), (WeeklyHunt.StepNumber, WeeklyHunt.TimeUntilStepUnlocks.TotalMinutes));
        for (int step = 3; step <= 12; step++)
        {
            CompleteHuntStep();
            SetClock(DeviceClock.SystemClock() + (step < 12 ? WeeklyHunt.TimeUntilStepUnlocks : TimeSpan.Zero));
        }
        Assert.Equal(
            (1, Monday.AddDays(7)),
            (WeeklyHunt.StepNumber, DeviceClock.SystemClock() + WeeklyHunt.TimeUntilStepUnlocks)
        );
        Assert.Equal(26, ItemStock.GetDroneTickets());
        SetClock(Monday.AddDays(7));
        HuntProgress.RenewIfDue();
        Assert.Equal((1, 2, true), (WeeklyHunt.StepNumber, HuntProgress.ItemKind, WeeklyHunt.IsHunting));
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
        World.RunFrame();
        WeeklyHunt.CountCollectedItem();
        World.RunFrame();
        Assert.Equal(isNamed ? Localizer.Localize("hunt_title") : WeeklyHunt.RestartTimeText, panel.ProgressText.Value);
    }

    /// <summary>Claimed by the player in the same week, or paid automatically when the next one begins.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void Hunt_step_that_existed_only_during_an_event_is_still_paid_once_after_the_event(int daysLater)
    {
        const int Late = 14;
        TestEvents.Start(days: 3, MiniEvent.Drones);
        WeeklyHunt.BeginWeekIfDue();
        while (WeeklyHunt.StepNumber < Late)
            HuntProgress.AdvanceStep();
        HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
        SetClock(Monday.AddDays(daysLater));
        for (int look = 0; look < 2; look++)
        {
            WeeklyHunt.BeginWeekIfDue();
            WeeklyHunt.Claim();
        }
        Assert.Equal(WeeklyHunt.GetPrizes(Late)[0].Amount, ItemStock.GetDroneTickets());
    }

    [Fact]
    public void Hunt_items_drop_on_the_planets_only_while_the_drone_event_runs()
    {
        TestEvents.Start(days: 3, MiniEvent.Drones);
        Assert.True(WeeklyHunt.DropsNowIn(BattleMode.All.First(static mode => mode.Id == BattleModeId.Terra)));
        SetClock(Monday.AddDays(3));
        Assert.False(WeeklyHunt.DropsNowIn(BattleMode.All.First(static mode => mode.Id == BattleModeId.Terra)));
    }

    [Fact]
    public void Missions_pay_their_free_reward_at_once_and_the_other_one_with_the_pass()
    {
        const MissionTrackKind Endless = MissionTrackKind.Endless;
        MissionTrack.RenewAndGetTimeLeft();
        MissionTrack.AddProgress(Endless, 25);
        Assert.Equal(
            [1, 2, 0],
            new[] { 0, 1, 1 }.Select(static quest => MissionTrack.Claim(Endless, quest)?.Ids.Count ?? 0)
        );
        MissionTrack.SetPassBought(true);
        Assert.Equal(
            [1, 2, 0],
            new[] { 0, 1, 1 }.Select(static quest => MissionTrack.Claim(Endless, quest)?.Ids.Count ?? 0)
        );
        MissionTrack.AddProgress(Endless, 100);
        // Both rewards are of the same kind, so they form a single entry.
        Assert.Equal(12, MissionTrack.Claim(Endless, 2)!.Amounts.Single());
        Assert.Null(MissionTrackGift.All[0].Claim());
    }

    /// <summary>Players who buy the pass must be able to reach its last gift.</summary>
    [Fact]
    public void Completing_all_missions_unlocks_every_gift()
    {
        MissionTrack.RenewAndGetTimeLeft();
        MissionTrack.SetPassBought(true);
        foreach (MissionTrackKind kind in MissionTrack.Kinds)
        {
            MissionTrack.AddProgress(kind, 1000);
            for (int quest = 0; quest < MissionTrack.QuestsPerKind; quest++)
                Assert.NotNull(MissionTrack.Claim(kind, quest));
        }
        Assert.All(MissionTrackGift.All, static gift => Assert.True(gift.CanClaim));
    }

    /// <summary>Otherwise, the "Go" button of a task would lead to a locked mode.</summary>
    [Fact]
    public void Endless_mode_tasks_are_locked_until_the_level_set_by_the_server()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Assert.Equal(0, QuestDestinations.GetLockLevel(QuestPlace.Endless));
        OperatorSettings.EndlessUnlockLevel = 30;
        Assert.Equal(
            (30, true),
            (
                QuestDestinations.GetLockLevel(QuestPlace.Endless),
                QuestDestinations.FindAction(QuestPlace.Endless) == null
            )
        );
        TaskEntry row = new("", 0, 1, TaskState.Open, [], null);
        Assert.Equal(
            (TaskState.Locked, true),
            (
                QuestDestinations.LockIfNeeded(row, QuestPlace.Endless).State,
                QuestDestinations.LockIfNeeded(row, QuestPlace.Endless).OnClick != null
            )
        );
        Assert.Equal(TaskState.Open, QuestDestinations.LockIfNeeded(row, QuestPlace.Boss).State);
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(12, false)]
    [InlineData(12, true)]
    public void Task_for_free_rewards_leads_to_some_that_are_available_from_the_first_day_on(int level, bool mustWait)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        if (mustWait)
            FreeRewardCard.ClaimAll(DailyFreeRewards.All);
        QuestDestinations.FindAction(QuestPlace.FreeRewards)!();
        World.RunFrame();
        Assert.Contains(GameObject.FindAll<FreeRewardCard>(), static gift => gift.ClaimButton.Interactable);
    }

    /// <summary>
    /// The home screen has no button for a feature that is switched off, so tasks must not lead there, either.
    /// </summary>
    [Fact]
    public void Tasks_do_not_lead_to_features_that_the_server_has_switched_off()
    {
        ServerAnnouncements.HasClans = false;
        OperatorSettings.DailyFreeRewardsSwitch = 0;
        Assert.Null(QuestDestinations.FindAction(QuestPlace.Clan));
        QuestDestinations.FindAction(QuestPlace.FreeRewards)!();
        Assert.Equal((false, true), (DailyFreeRewardsPopup.HasInstance, ShopPopup.HasInstance));
    }

    [Fact]
    public void Free_rewards_that_are_claimed_all_at_once_are_counted_one_by_one()
    {
        FreeRewardCard.ClaimAll(DailyFreeRewards.All);
        Assert.Equal(
            DailyFreeRewards.KindCount,
            QuestManager.Instance.Daily.GetProgress((int)DailyQuest.TakeFreeReward)
        );
    }
}
