namespace Vantorix.Game;

/// <summary>
/// Rewards for win streaks: eight steps, each of which needs one more win and more combat power than the last.
/// </summary>
public static class WinStreak
{
    /// <param name="Wins">Consecutive wins needed.</param>
    /// <param name="Power">Combat power needed.</param>
    public sealed record Step(int Wins, int Power, Prize Prize);

    public static readonly Step[] Steps =
    [
        new(2, 0, new(TypeRewardAll.GOLD, 1000)),
        new(3, 80_000, new(TypeRewardAll.CRYSTAL, 1)),
        new(4, 150_000, new(TypeRewardAll.GOLD, 3000)),
        new(5, 250_000, new(TypeRewardAll.CRYSTAL, 2)),
        new(6, 400_000, new(TypeRewardAll.GOLD, 5000)),
        new(7, 600_000, new(TypeRewardAll.CRYSTAL, 3)),
        new(8, 900_000, new(TypeRewardAll.GOLD, 10_000)),
        new(9, 1_300_000, new(TypeRewardAll.CRYSTAL, 4)),
    ];

    /// <summary>The next unclaimed step; null if all are claimed.</summary>
    public static Step? Next => Steps.ElementAtOrDefault(ItemManager.GetCurrentStageStreak());

    /// <summary>Grants and returns all rewards that the current streak has earned.</summary>
    public static Prize[] Claim(string match)
    {
        List<Prize> claimed = [];
        while (Next is { } step && ItemManager.GetWinStreak() >= step.Wins && ItemManager.combatPower >= step.Power)
        {
            int stage = ItemManager.GetCurrentStageStreak();
            ItemManager.SetClaimWinStreak(stage, 1);
            ItemManager.AddCurrentStageStreak();
            Rewards.Grant(step.Prize.Id, step.Prize.Amount, TransactionSource.WinStreak, match);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnClaimWinStreak(stage, match);
            claimed.Add(step.Prize);
        }
        return [.. claimed];
    }
}
