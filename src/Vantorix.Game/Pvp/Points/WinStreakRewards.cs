namespace Vantorix.Game;

/// <summary>
/// Rewards for win streaks: eight steps, each of which needs one more win and more combat power than the last.
/// </summary>
public static class WinStreakRewards
{
    /// <param name="Wins">Consecutive wins needed.</param>
    /// <param name="Power">Combat power needed.</param>
    public sealed record Step(int Wins, int Power, Prize Prize);

    public static readonly Step[] Steps =
    [
        new(Wins: 2, Power: 0, new(RewardType.Gold, 1000)),
        new(Wins: 3, Power: 80_000, new(RewardType.Crystal, 1)),
        new(Wins: 4, Power: 150_000, new(RewardType.Gold, 3000)),
        new(Wins: 5, Power: 250_000, new(RewardType.Crystal, 2)),
        new(Wins: 6, Power: 400_000, new(RewardType.Gold, 5000)),
        new(Wins: 7, Power: 600_000, new(RewardType.Crystal, 3)),
        new(Wins: 8, Power: 900_000, new(RewardType.Gold, 10_000)),
        new(Wins: 9, Power: 1_300_000, new(RewardType.Crystal, 4)),
    ];

    /// <summary>The next unclaimed step; null if all are claimed.</summary>
    public static Step? NextStep => Steps.ElementAtOrDefault(MatchRecords.GetWinStreakRewardStep());

    /// <summary>Grants and returns all rewards that the current streak has earned.</summary>
    public static Prize[] Claim(string matchId)
    {
        List<Prize> claimed = [];
        while (
            NextStep is { } step && MatchRecords.GetWinStreak() >= step.Wins && PlayerSession.CombatPower >= step.Power
        )
        {
            int stepIndex = MatchRecords.GetWinStreakRewardStep();
            MatchRecords.SetWinStreakRewardClaimed(stepIndex, true);
            MatchRecords.AdvanceWinStreakRewardStep();
            Rewards.Grant(step.Prize.Id, step.Prize.Amount, TransactionSource.WinStreak, matchId);
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.LogWinStreakReward(stepIndex, matchId);
            claimed.Add(step.Prize);
        }
        return [.. claimed];
    }
}
