namespace Vantorix.Game;

public static partial class ResultParts
{
    /// <summary>Not shown after arena matches, because the arena has rewards of its own.</summary>
    public static readonly ResultPart Today = new("UI/ResultToday", 12)
    {
        ShouldShow = static match =>
            match.Gain is { Worth.ChangesPoints: true } && match.Terms.Kind != MatchKind.PVPArena,
    };
}

/// <summary>Progress towards the day's next reward after a match.</summary>
public sealed class DailyRewardResultPanel : Component
{
    public Meter ProgressBar = null!;
    public PrizeTag Prize = null!;

    protected override void Start()
    {
        DailyMatchReward next = DailyMatchRewards.Steps[DailyMatchRewards.NextStep];
        ProgressBar.Show(
            DailyMatchRewards.Points / (float)next.Points,
            $"{Number(DailyMatchRewards.Points)} / {Number(next.Points)}",
            "green"
        );
        Prize.Show(next.Prize, isLocked: !DailyMatchRewards.IsUnlocked(DailyMatchRewards.NextStep));
    }
}
