namespace Vantorix.Game;

/// <summary>Prizes for damage to the world boss, in order. They start again with each boss.</summary>
static class WorldBossPrizes
{
    public sealed record Step(long Damage, Prize Prize);

    const string TakenKey = "CheckClaimAwardBossWorld";
    const string BossKey = "typeBossWorld";

    public static readonly Step[] All =
    [
        new(4_000, new(TypeRewardAll.GOLD, 1000)),
        new(10_000, new(TypeRewardAll.GOLD, 2000)),
        new(20_000, new(TypeRewardAll.GOLD, 3000)),
        new(30_000, new(TypeRewardAll.GOLD, 5000)),
        new(50_000, new(TypeRewardAll.CRYSTAL, 1)),
        new(80_000, new(TypeRewardAll.CRYSTAL, 2)),
        new(120_000, new(TypeRewardAll.NORMAL_CHEST, 1)),
        new(170_000, new(TypeRewardAll.NORMAL_CHEST, 2)),
        new(250_000, new(TypeRewardAll.EPIC_CHEST, 1)),
        new(400_000, new(TypeRewardAll.EPIC_CHEST, 2)),
    ];

    /// <summary>Number of the next prize, from 1.</summary>
    static int NextNumber => Math.Max(1, MGEncryptedData.GetInt(TakenKey, 1));

    public static int TakenCount => NextNumber - 1;

    /// <summary>Returns how many prizes can be claimed for this damage.</summary>
    public static int Waiting(long damage) => All.Skip(TakenCount).Count(step => step.Damage <= damage);

    /// <summary>Null when all are taken.</summary>
    public static Step? Next => All.ElementAtOrDefault(NextNumber - 1);

    public static long PreviousDamage => NextNumber > 1 ? All[Math.Min(NextNumber, All.Length) - 2].Damage : 0;

    /// <summary>
    /// Starts the prizes of a new boss. Unclaimed prizes of the last one are paid, and shown on the next screen that
    /// can do so.
    /// </summary>
    public static void StartBoss(int boss, int last, long damage)
    {
        if (MGEncryptedData.GetInt(BossKey) == boss)
            return;
        while (last > 0 && MGEncryptedData.GetInt(BossKey) == last && Claim(damage) is { } earned)
            UnclaimedRewards.Add(earned);
        MGEncryptedData.SetInt(BossKey, boss);
        MGEncryptedData.SetInt(TakenKey, 1);
        WorldBossTurns.Refill();
        MGEncryptedData.Save(false);
    }

    /// <summary>Returns null if the next prize has not been earned yet.</summary>
    public static RewardList? Claim(long damage)
    {
        if (Next is not { } step || damage < step.Damage)
            return null;
        RewardList rewards = new();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimAwardBossWorld(
                MGEncryptedData.GetInt(BossKey),
                NextNumber,
                rewards.BindingToken
            );
        MGEncryptedData.SetInt(TakenKey, NextNumber + 1);
        rewards.Grant(step.Prize.Id, step.Prize.Amount, TransactionSource.BossWorld);
        MGEncryptedData.Save(false);
        return rewards;
    }
}
