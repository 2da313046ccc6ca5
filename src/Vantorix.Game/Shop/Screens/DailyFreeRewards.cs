namespace Vantorix.Game;

/// <summary>
/// Five free rewards. Each can be claimed twice a day, with a pause after every claim. The larger ones are only granted
/// after several claims.
/// </summary>
public static class DailyFreeRewards
{
    public const int ClaimsPerDay = 2;

    /// <summary>The kind with gold, whose amount depends on the player's level, and a crystal.</summary>
    const int GoldKind = 0;

    /// <param name="NeededClaims">How often the player has to claim the goods before they are granted.</param>
    /// <param name="Counter">
    /// The number of the counter for today's claims. Counter 0 belongs to the free crystals in the shop.
    /// </param>
    sealed record Kind(string Goods, int NeededClaims, int Counter);

    /// <summary>The goods of the first kind are computed.</summary>
    static readonly Kind[] Kinds =
    [
        new("", NeededClaims: 1, Counter: 6),
        new("TICKET_MINISHIP 1", NeededClaims: 2, Counter: 1),
        new("RANDOM_EVOLVE_STONE 1", NeededClaims: 2, Counter: 2),
        new("NORMAL_CHEST 1", NeededClaims: 4, Counter: 3),
        new("EPIC_CHEST 1", NeededClaims: 10, Counter: 4),
    ];

    public static int KindCount => Kinds.Length;

    public static int GetNeededClaims(int kind) => Kinds[kind].NeededClaims;

    public static IReadOnlyList<ShopFreeReward> All => [.. Enumerable.Range(0, KindCount).Select(CreateReward)];

    /// <summary>Whether anything can still be claimed today, even if only after a pause.</summary>
    public static bool IsAnyLeft => Enumerable.Range(0, KindCount).Any(HasClaimsLeft);

    public static bool IsAnyReady =>
        Enumerable
            .Range(0, KindCount)
            .Any(static kind =>
                HasClaimsLeft(kind)
                && ShopFreeRewards.GetTimeUntil(SaveKeys.DailyFreeRewardCooldownEnd + kind) <= TimeSpan.Zero
            );

    static int GetClaimsLeft(int kind) => ClaimsPerDay - FreeRewardCounters.GetTakenTodayByKind(Kinds[kind].Counter);

    static bool HasClaimsLeft(int kind) => GetClaimsLeft(kind) > 0;

    static ShopFreeReward CreateReward(int kind)
    {
        // The places of these rewards follow one another.
        FreeRewardPlace place = FreeRewardPlace.DailyGoldCrystal + kind;
        int neededClaims = GetNeededClaims(kind);
        string goods = kind == GoldKind ? $"GOLD {PurchasePopup.FreeGoldAmount} CRYSTAL 1" : Kinds[kind].Goods;
        return new ShopFreeReward("free_today_" + kind, PackContents.Parse(goods), place, () => MakeClaim(kind))
        {
            TimeUntilReady = () => ShopFreeRewards.GetTimeUntil(SaveKeys.DailyFreeRewardCooldownEnd + kind),
            NextClaim = () =>
                neededClaims == 1 ? null : (FreeRewardCounters.GetClaimsTowardsPrize(kind) + 1, neededClaims),
            IsLeftToday = () => HasClaimsLeft(kind),
            ClaimsLeftToday = () => GetClaimsLeft(kind),
        };
    }

    /// <summary>
    /// Counts a claim, and starts the pause before the next one. Returns whether the goods have to be granted now.
    /// </summary>
    static bool MakeClaim(int kind)
    {
        int cooldownSeconds =
            kind == GoldKind
                ? OperatorSettings.SecondsBetweenFreeGold
                : OperatorSettings.SecondsBetweenOtherFreeRewards;
        FreeRewardCounters.CountTakenTodayByKind(Kinds[kind].Counter);
        ShopFreeRewards.StartCooldown(SaveKeys.DailyFreeRewardCooldownEnd + kind, cooldownSeconds / 60.0);
        FreeRewardCounters.CountClaimTowardsPrize(kind);
        if (FreeRewardCounters.GetClaimsTowardsPrize(kind) < GetNeededClaims(kind))
            return false;
        FreeRewardCounters.ResetClaimsTowardsPrize(kind);
        return true;
    }
}
