namespace Vantorix.Game;

/// <summary>
/// Prizes for the player's total damage to the world boss. They are claimed in order, and start again with each boss.
/// </summary>
static class WorldBossPrizes
{
    /// <summary>A prize, and the total damage that earns it.</summary>
    public sealed record Step(long Damage, Prize Prize);

    const string NextPrizeKey = "CheckClaimAwardBossWorld";

    /// <summary>Stores the id of the boss to which the claimed prizes belong.</summary>
    const string BossKey = "typeBossWorld";

    public static readonly Step[] All =
    [
        new(4_000, new(RewardType.Gold, 1000)),
        new(10_000, new(RewardType.Gold, 2000)),
        new(20_000, new(RewardType.Gold, 3000)),
        new(30_000, new(RewardType.Gold, 5000)),
        new(50_000, new(RewardType.Crystal, 1)),
        new(80_000, new(RewardType.Crystal, 2)),
        new(120_000, new(RewardType.NormalChest, 1)),
        new(170_000, new(RewardType.NormalChest, 2)),
        new(250_000, new(RewardType.EpicChest, 1)),
        new(400_000, new(RewardType.EpicChest, 2)),
    ];

    /// <summary>Number of the next step, from 1.</summary>
    static int NextStepNumber => Math.Max(1, SaveData.GetInt(NextPrizeKey, 1));

    public static int ClaimedCount => NextStepNumber - 1;

    /// <summary>Returns how many prizes can be claimed for this damage.</summary>
    public static int GetClaimableCount(long damage) => All.Skip(ClaimedCount).Count(step => step.Damage <= damage);

    /// <summary>The next prize that can be claimed. Null when all are taken.</summary>
    public static Step? NextStep => All.ElementAtOrDefault(NextStepNumber - 1);

    /// <summary>Damage that has earned the last claimed prize. 0 if there is none.</summary>
    public static long PreviousStepDamage => All.Take(ClaimedCount).LastOrDefault()?.Damage ?? 0;

    /// <summary>
    /// If a new boss has come, starts its prizes, and gives the player all turns back. Unclaimed prizes of the last
    /// boss are paid, and shown on the next screen that can do so.
    /// </summary>
    /// <param name="lastBoss">The boss that the player has fought before; 0 for none.</param>
    /// <param name="lastDamage">The player's total damage to that boss.</param>
    public static void BeginBossIfNew(int boss, int lastBoss, long lastDamage)
    {
        int storedBoss = SaveData.GetInt(BossKey);
        if (storedBoss == boss)
            return;
        if (lastBoss > 0 && storedBoss == lastBoss)
        {
            while (Claim(lastDamage) is { } rewards)
                UnclaimedRewards.Add(rewards);
        }
        SaveData.SetInt(BossKey, boss);
        SaveData.SetInt(NextPrizeKey, 1);
        WorldBossTurns.Refill();
        SaveData.Save();
    }

    /// <summary>Returns null if the next prize has not been earned yet.</summary>
    public static RewardList? Claim(long damage)
    {
        if (NextStep is not { } step || damage < step.Damage)
            return null;
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWorldBossReward(
                SaveData.GetInt(BossKey),
                NextStepNumber,
                rewards.BindingToken
            );
        SaveData.SetInt(NextPrizeKey, NextStepNumber + 1);
        rewards.Grant(step.Prize.Id, step.Prize.Amount, TransactionSource.BossWorld);
        SaveData.Save();
        return rewards;
    }
}
