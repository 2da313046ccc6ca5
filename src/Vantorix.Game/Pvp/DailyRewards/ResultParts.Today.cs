namespace Vantorix.Game;

public static partial class ResultParts
{
    /// <summary>
    /// The progress towards the day's next reward. It is not shown after arena matches, because the arena has rewards
    /// of its own.
    /// </summary>
    public static readonly ResultPart DailyReward = new("UI/DailyRewardResultPanel", order: 12)
    {
        ShouldShow = static match =>
            match.Gain is { PointsAtStake.ChangesPoints: true } && match.Terms.Kind != MatchKind.Arena,
    };
}

/// <summary>Shows how many match points the player has won today, and how many the next reward needs.</summary>
public sealed class DailyRewardResultPanel : Component
{
    public Meter ProgressBar = null!;
    public PrizeTag Prize = null!;

    protected override void Start()
    {
        DailyMatchReward next = DailyMatchRewards.Steps[DailyMatchRewards.NextStep];
        ProgressBar.Show(
            DailyMatchRewards.PointsToday / (float)next.Points,
            $"{FormatNumber(DailyMatchRewards.PointsToday)} / {FormatNumber(next.Points)}",
            "green"
        );
        Prize.Show(next.Prize, isLocked: !DailyMatchRewards.IsUnlocked(DailyMatchRewards.NextStep));
    }
}
