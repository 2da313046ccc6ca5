/*
 * Covers daily and weekly quests, gold tasks, achievements, the seven-day event and the places to
 * which tasks lead. The constructor sets the clock to a Monday and prepares the progress, and
 * tests change the day by replacing the clock and, where needed, calling DailyGifts.BeginDay.
 * Several tests restart the profile to see that progress has been stored and is not counted or
 * paid twice.
 */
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

    /// <summary>
    /// Looked up at each use, so that tests do not hold on to a board from before a restart.
    /// </summary>
    static QuestBoard Daily => QuestManager.Instance.Daily;

    [Fact]
    public void Quest_pays_its_points_once_and_the_points_unlock_the_chests()
    {
        for (int quest = 0; quest < Daily.Table.Quests.Count; quest++)
        {
            Assert.False(Daily.TryClaim(quest));
            // An amount that completes any of the daily quests. Claiming is refused before it and
            // works exactly once after it.
            Daily.AddProgress(quest, 35_000);
            Assert.True(Daily.TryClaim(quest));
            Assert.False(Daily.TryClaim(quest));
        }
        Assert.True(Daily.Points >= QuestBoard.PointsByChest[^1]);
        World.RunFrame();
        // Points must survive the restart, since the chests are opened only afterwards.
        TestProfile.Restart();
        // All five chests open once. The sixth attempt goes to chest 0 again and is refused.
        Assert.Equal(
            [true, true, true, true, true, false],
            Enumerable.Range(0, 5).Append(0).Select(Daily.TryOpenChest)
        );
        Assert.False(Daily.HasRedDot);
    }

    [Fact]
    public void Play_time_counts_even_if_the_game_is_closed_outside_the_home_screen()
    {
        // Leaves exactly 60 seconds that have not been credited yet. Quitting has to credit them,
        // which gives one minute after the restart.
        QuestManager.Instance.CreditedSeconds = (int)Time.SecondsSinceLaunch - 60;
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(1, Daily.GetProgress((int)DailyQuest.PlayMinutes));
    }

    [Fact]
    public void Play_time_before_a_restart_in_the_same_window_does_not_count_again()
    {
        // The process claims to have run for 90 seconds already. If that time were counted again,
        // the quest would show a minute.
        Time.LaunchClock = static () => 90;
        TestProfile.Restart();
        SessionRunner.EnsureInstance();
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(0, Daily.GetProgress((int)DailyQuest.PlayMinutes));
    }

    [Fact]
    public void Claimed_task_keeps_its_place_on_top_until_another_one_can_be_claimed()
    {
        TaskList list = Templates.Create("UI/TaskList").Get<TaskList>()!;
        // The first claimable task is on top. Once task 1 is claimed, task 2 replaces it because
        // it can be claimed. Once that is claimed too, nothing claimable is left and task 2 stays,
        // until scrolling to the top sorts the list again and brings up the open task 0.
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
            // The weekly count would otherwise grow from row to row. Starting at 0, it is 3 if the
            // week goes on and 0 if a new one has begun.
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
        // The 1500 are cut to 1000, the next 20 add nothing, and the negative amount is ignored.
        // The total is therefore 1000 + 300 = 1300.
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
        // Setting the clock back by a year must not clear the gold. Only the next day does, and it
        // also makes task 0 claimable again.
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
        // Every achievement in the table needs a target for each step, whatever its number.
        Assert.All(
            AchievementManager.Table.Achievements,
            static a => Assert.Equal(AchievementManager.StepsPerAchievement, a.StepTargets.Length)
        );
        AchievementManager.BossesDefeated = 60;
        const int Bosses = 10;
        // 60 defeated bosses reach three steps, which pay 1, 2 and 3 crystals. The fourth claim
        // returns null, shown here as -1. This explains the 6 crystals below, next to 300 points
        // of battle pass experience.
        Assert.Equal(
            [1, 2, 3, -1],
            Enumerable.Range(0, 4).Select(static _ => AchievementManager.ClaimNextStep(Bosses)?.Amounts[0] ?? -1)
        );
        Assert.Equal((6, 300), (ProtectedData.Get(SaveKeys.Crystals), BattlePassManager.GetExperience()));
        Assert.Null(AchievementManager.ClaimNextStep(1));
        // A stored value of 2 is enough for the achievements 1 and 2, but not for 3.
        SaveData.SetInt("StarBoss4", 2);
        Assert.Equal(
            (true, true, false),
            (AchievementManager.CanClaim(1), AchievementManager.CanClaim(2), AchievementManager.CanClaim(3))
        );
    }

    [Fact]
    public void Seven_day_event_unlocks_day_by_day_and_pays_each_quest_and_chest_once()
    {
        // All quests get their progress in advance, so only the day can still lock them.
        foreach (SevenDaysQuestKind kind in Enum.GetValues<SevenDaysQuestKind>())
            MilestoneRewards.AddQuestProgress(kind, 1000);
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        for (int day = 1; day <= 7; day++)
        {
            DailyGifts.BeginDay(day);
            Assert.Equal(day, MilestoneRewards.GetLatestUnlockedDay());
            // Quests of the next day must be refused although their progress is complete. Day 7
            // has no next day to try.
            Assert.Null(day < 7 ? MilestoneRewards.ClaimQuest(day + 1, 0) : null);
            for (int quest = 0; quest < MilestoneRewards.GetQuests(day).Count; quest++)
            {
                Assert.NotNull(MilestoneRewards.ClaimQuest(day, quest));
                Assert.Null(MilestoneRewards.ClaimQuest(day, quest));
            }
        }
        // The chests come last, after every quest of all seven days has been claimed.
        for (int chest = 0; chest < 8; chest++)
        {
            Assert.Single(MilestoneRewards.ClaimChest(chest)!.Ids);
            Assert.Null(MilestoneRewards.ClaimChest(chest));
        }
    }

    /// <summary>Otherwise, the "Go" button of a task would lead to a locked mode.</summary>
    [Fact]
    public void Endless_mode_tasks_are_locked_until_the_level_set_by_the_server()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Assert.Equal(0, QuestDestinations.GetLockLevel(QuestPlace.Endless));
        // The server's level takes effect at once. At campaign level 15 the mode is now locked
        // until 30, and there is no action that leads to it.
        OperatorSettings.EndlessUnlockLevel = 30;
        Assert.Equal(
            (30, true),
            (
                QuestDestinations.GetLockLevel(QuestPlace.Endless),
                QuestDestinations.FindAction(QuestPlace.Endless) == null
            )
        );
        TaskEntry row = new("", 0, 1, TaskState.Open, [], null);
        // A locked row still reacts to a click, although the row passed in had no action of its
        // own.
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
        // Takes the daily free rewards beforehand, so the task has to lead to a page where
        // something else can still be claimed.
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
        // Unlike the clan task, this one keeps an action when its feature is switched off: it
        // opens the shop in place of the daily rewards.
        QuestDestinations.FindAction(QuestPlace.FreeRewards)!();
        Assert.Equal((false, true), (DailyFreeRewardsPopup.HasInstance, ShopPopup.HasInstance));
    }

    [Fact]
    public void Free_rewards_that_are_claimed_all_at_once_are_counted_one_by_one()
    {
        FreeRewardCard.ClaimAll(DailyFreeRewards.All);
        // A single call claims every kind, but the quest must advance by the number of kinds and
        // not by 1.
        Assert.Equal(
            DailyFreeRewards.KindCount,
            QuestManager.Instance.Daily.GetProgress((int)DailyQuest.TakeFreeReward)
        );
    }
}
