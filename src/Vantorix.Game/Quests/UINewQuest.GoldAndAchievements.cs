namespace Vantorix.Game;

// Shows the gold tasks and the achievements.
public sealed partial class UINewQuest
{
    static readonly (string Text, GoSceneQuest Place)[] GoldKinds =
    [
        ("quests_gold_campaign", GoSceneQuest.Campain),
        ("quests_gold_endless", GoSceneQuest.Endless),
        ("quests_gold_bosses", GoSceneQuest.Boss),
        ("quests_gold_matches", GoSceneQuest.PVP),
    ];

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
        list.Fill(
            Enumerable
                .Range(0, GoldKinds.Length)
                .Select(i =>
                    QuestDestinations.Lock(
                        new TaskEntry(
                            Goal(GoldKinds[i].Text, DailyTaskManager.MaxGoldPerKind),
                            DailyTaskManager.GoldOf(i),
                            DailyTaskManager.MaxGoldPerKind,
                            DailyTaskManager.GoldOf(i) >= DailyTaskManager.MaxGoldPerKind
                                ? TaskState.Done
                                : TaskState.Open,
                            [],
                            WithReturnToTab(QuestDestinations.To(GoldKinds[i].Place))
                        ),
                        GoldKinds[i].Place
                    )
                )
        );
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
        list.Fill(
            Enumerable
                .Range(0, AchievementManager.Table.list.Count)
                .Select(i =>
                {
                    Achievement achievement = AchievementManager.Table.list[i];
                    (int progress, int target) = AchievementManager.ProgressOf(i);
                    bool isDone = AchievementManager.IsComplete(i);
                    int steps = AchievementManager.StepsClaimed(i);
                    TaskState state =
                        isDone ? TaskState.Done
                        : AchievementManager.CanClaim(i) ? TaskState.Reached
                        : TaskState.Open;
                    return new TaskEntry(
                        Goal(
                            achievement.TitleOf(Math.Min(steps, AchievementManager.Steps - 1)),
                            AchievementManager.TargetOf(i)
                        ),
                        progress,
                        target,
                        state,
                        isDone ? [] : [new Prize(TypeRewardAll.CRYSTAL, AchievementManager.CrystalsOf(i))],
                        state == TaskState.Reached ? () => Claim(i) : null
                    )
                    {
                        Stars = steps,
                    };
                })
        );

    void Claim(int achievement)
    {
        if (AchievementManager.Claim(achievement) is not { } rewards)
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Show();
    }
}
