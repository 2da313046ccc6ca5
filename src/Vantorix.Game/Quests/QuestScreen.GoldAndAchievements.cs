/*
 * Fills two tabs of the quest screen. Gold tasks share one prize bar, while each achievement pays
 * its crystals step by step from its own entry. Entries are built from the current state of
 * DailyGoldTasks and AchievementManager. Both claim methods stop on null, otherwise save, show the
 * rewards and call Refresh, so that the new state appears.
 */
namespace Vantorix.Game;

// Shows the gold tasks and the achievements.
public sealed partial class QuestScreen
{
    /// <summary>Text and place of each <see cref="GoldTask"/>.</summary>
    static readonly (string TextKey, QuestPlace Place)[] GoldTaskKinds =
    [
        ("quests_gold_campaign", QuestPlace.Campaign),
        ("quests_gold_endless", QuestPlace.Endless),
        ("quests_gold_bosses", QuestPlace.Boss),
        ("quests_gold_matches", QuestPlace.Pvp),
    ];

    void ShowGoldTasks()
    {
        ChestBar.PointIcon.Sprite = Sprite.Load("icons/gold-pile");
        ChestBar.Show(
            DailyGoldTasks.GetTotalGold(),
            [.. DailyGoldTasks.Prizes.Select(CreateGoldStage)],
            ClaimGoldPrize
        );
        TaskList.ShowTasks(Enum.GetValues<GoldTask>().Select(CreateGoldTaskEntry));
    }

    /// <summary>
    /// Each stage needs one more full kind's worth of gold than the last: the prize at index 2 sits
    /// at 3 times MaxGoldPerKind.
    /// </summary>
    static Stage CreateGoldStage(Prize prize, int index) =>
        new(
            DailyGoldTasks.MaxGoldPerKind * (index + 1),
            prize,
            DailyGoldTasks.IsClaimed(index),
            DailyGoldTasks.CanClaim(index)
        );

    /// <summary>
    /// The task's number is the index into GoldTaskKinds, so that array must keep the order of the
    /// enum and have a row for each value.
    /// </summary>
    TaskEntry CreateGoldTaskEntry(GoldTask task)
    {
        (string textKey, QuestPlace place) = GoldTaskKinds[(int)task];
        int gold = DailyGoldTasks.GetGold(task);
        bool isComplete = gold >= DailyGoldTasks.MaxGoldPerKind;
        TaskEntry entry = new(
            GetGoalText(textKey, DailyGoldTasks.MaxGoldPerKind),
            gold,
            DailyGoldTasks.MaxGoldPerKind,
            // A complete task looks like a claimed one, because only the bar above the tasks has rewards to claim.
            isComplete ? TaskState.Claimed : TaskState.Open,
            Prizes: [],
            CreateGoAction(QuestDestinations.FindAction(place))
        );
        // Locking changes open entries only, so a complete task keeps its claimed look.
        return QuestDestinations.LockIfNeeded(entry, place);
    }

    void ClaimGoldPrize(int index)
    {
        if (DailyGoldTasks.Claim(index) is not { } rewards)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    void ShowAchievements() =>
        TaskList.ShowTasks(
            Enumerable.Range(0, AchievementManager.Table.Achievements.Count).Select(CreateAchievementEntry)
        );

    TaskEntry CreateAchievementEntry(int index)
    {
        Achievement achievement = AchievementManager.Table.Achievements[index];
        (int progress, int target) = AchievementManager.GetProgress(index);
        bool isComplete = AchievementManager.IsComplete(index);
        int claimedSteps = AchievementManager.GetClaimedSteps(index);
        // Once all steps are claimed, the count is one past the last step index. With 3 steps,
        // counts 0, 1, 2 and 3 would show steps 0, 1, 2 and 2.
        int shownStep = Math.Min(claimedSteps, AchievementManager.StepsPerAchievement - 1);
        TaskState state = AchievementManager.CanClaim(index) ? TaskState.Claimable : TaskState.Open;
        // Completion overrides the state chosen above, which also leaves the entry without a prize
        // and a button action.
        if (isComplete)
            state = TaskState.Claimed;
        return new TaskEntry(
            GetGoalText(achievement.GetStepTitleKey(shownStep), AchievementManager.GetTarget(index)),
            progress,
            target,
            state,
            isComplete ? [] : [new Prize(RewardType.Crystal, AchievementManager.GetNextStepCrystals(index))],
            state == TaskState.Claimable ? () => ClaimAchievementStep(index) : null
        )
        {
            LitStarCount = claimedSteps,
        };
    }

    void ClaimAchievementStep(int achievement)
    {
        // Takes one step per click; if the next one is claimable too, Refresh offers it again.
        if (AchievementManager.ClaimNextStep(achievement) is not { } rewards)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
