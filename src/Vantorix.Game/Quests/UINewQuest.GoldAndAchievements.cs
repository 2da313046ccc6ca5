/*
 * Fills the shared list and bar for two tabs. Gold tasks show the gold per kind in the list, while
 * their prizes are claimed as stages on the bar. Achievements are claimed from the list itself and
 * leave the bar alone. Both claims save, show the rewards and call Show to redraw.
 */
namespace Vantorix.Game;

// Shows the gold tasks and the achievements.
public sealed partial class UINewQuest
{
    /// <summary>
    /// The position of a row is the kind passed to DailyTaskManager.GoldOf, so reordering the rows
    /// would pair texts and places with the wrong gold. The number of rows also limits the stages
    /// on the bar.
    /// </summary>
    static readonly (string Text, GoSceneQuest Place)[] GoldKinds =
    [
        ("quests_gold_campaign", GoSceneQuest.Campain),
        ("quests_gold_endless", GoSceneQuest.Endless),
        ("quests_gold_bosses", GoSceneQuest.Boss),
        ("quests_gold_matches", GoSceneQuest.PVP),
    ];

    /// <summary>
    /// Stages are evenly spaced over the total of all kinds. If MaxGoldPerKind were 1000, the four
    /// stages would need 1000, 2000, 3000 and 4000, and the last equals all four kinds at their
    /// maximum.
    /// </summary>
    void ShowGold()
    {
        bar.pointIcon.Sprite = Sprite.Load("icons/gold-pile");
        bar.Show(
            DailyTaskManager.GetAllGoldMake(),
            [
                .. DailyTaskManager
                    .Prizes.Take(GoldKinds.Length)
                    .Select(
                        static (prize, i) =>
                            new Stage(
                                DailyTaskManager.MaxGoldPerKind * (i + 1),
                                prize,
                                DailyTaskManager.IsClaimed(i),
                                DailyTaskManager.CanClaim(i)
                            )
                    ),
            ],
            ClaimGold
        );
        list.Fill(Enumerable.Range(0, GoldKinds.Length).Select(GoldEntry));
    }

    TaskEntry GoldEntry(int kind)
    {
        (string text, GoSceneQuest place) = GoldKinds[kind];
        int gold = DailyTaskManager.GoldOf(kind);
        // A gold row is Open or Done but never Reached, and has no prizes, because there is
        // nothing to claim in the list.
        TaskEntry entry = new(
            Goal(text, DailyTaskManager.MaxGoldPerKind),
            gold,
            DailyTaskManager.MaxGoldPerKind,
            gold >= DailyTaskManager.MaxGoldPerKind ? TaskState.Done : TaskState.Open,
            [],
            WithReturnToTab(QuestDestinations.To(place))
        );
        return QuestDestinations.Lock(entry, place);
    }

    void ClaimGold(int tier)
    {
        if (DailyTaskManager.Claim(tier) is not { } rewards)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Show();
    }

    void ShowAchievements() =>
        list.Fill(Enumerable.Range(0, AchievementManager.Table.list.Count).Select(AchievementEntry));

    TaskEntry AchievementEntry(int index)
    {
        Achievement achievement = AchievementManager.Table.list[index];
        (int progress, int target) = AchievementManager.ProgressOf(index);
        bool isDone = AchievementManager.IsComplete(index);
        int steps = AchievementManager.StepsClaimed(index);
        // Steps claimed is also the index of the next title. When all are claimed, the last title
        // stays: with 5 steps, 5 claimed gives index 4.
        string title = achievement.TitleOf(Math.Min(steps, AchievementManager.Steps - 1));
        TaskState state =
            isDone ? TaskState.Done
            : AchievementManager.CanClaim(index) ? TaskState.Reached
            : TaskState.Open;
        return new TaskEntry(
            Goal(title, AchievementManager.TargetOf(index)),
            progress,
            target,
            state,
            isDone ? [] : [new Prize(TypeRewardAll.CRYSTAL, AchievementManager.CrystalsOf(index))],
            state == TaskState.Reached ? () => Claim(index) : null
        )
        {
            Stars = steps,
        };
    }

    void Claim(int achievement)
    {
        // Null means that nothing was claimed, so saving and redrawing are skipped.
        if (AchievementManager.Claim(achievement) is not { } rewards)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Show();
    }
}
