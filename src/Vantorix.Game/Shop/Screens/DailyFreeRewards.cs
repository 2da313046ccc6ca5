namespace Vantorix.Game;

/// <summary>
/// Five free rewards. Each can be claimed twice a day, with a pause after every claim. The larger ones are only granted
/// after several claims.
/// </summary>
public static class DailyFreeRewards
{
    public const int ClaimsPerDay = 2;

    /// <summary>The first reward: gold, which depends on the player's level, and a crystal.</summary>
    const int GoldKind = 0;

    /// <summary>
    /// The number of the counter for <see cref="GoldKind"/>. The other kinds use the counter with their own number, but
    /// counter 0 belongs to the shop's free crystals.
    /// </summary>
    const int GoldCounter = 6;

    /// <summary>By kind: the goods, and how many claims they take. The first goods are computed.</summary>
    static readonly (string Goods, int Claims)[] Gifts =
    [
        ("", Claims: 1),
        ("TICKET_MINISHIP 1", Claims: 2),
        ("RANDOM_EVOLVE_STONE 1", Claims: 2),
        ("NORMAL_CHEST 1", Claims: 4),
        ("EPIC_CHEST 1", Claims: 10),
    ];

    public static int KindCount => Gifts.Length;

    public static int GetNeededClaims(int kind) => Gifts[kind].Claims;

    public static IReadOnlyList<ShopFreeReward> All => [.. Enumerable.Range(0, KindCount).Select(CreateGift)];

    /// <summary>Whether anything can still be claimed today, even if only after a pause.</summary>
    public static bool IsAnyLeft => Enumerable.Range(0, KindCount).Any(HasClaimsLeft);

    public static bool IsAnyReady =>
        Enumerable
            .Range(0, KindCount)
            .Any(static kind =>
                HasClaimsLeft(kind)
                && ShopFreeRewards.GetTimeUntil(SaveKeys.DailyFreeRewardCooldownEnd + kind) <= TimeSpan.Zero
            );

    static int GetDailyCounter(int kind) => kind == GoldKind ? GoldCounter : kind;

    static int GetClaimsLeft(int kind) => ClaimsPerDay - FreeRewardCounters.GetTakenByKind(GetDailyCounter(kind));

    static bool HasClaimsLeft(int kind) => GetClaimsLeft(kind) > 0;

    static ShopFreeReward CreateGift(int kind)
    {
        // The places of these rewards follow one another.
        FreeRewardPlace place = FreeRewardPlace.DailyGoldCrystal + kind;
        (string goods, int neededClaims) = Gifts[kind];
        bool isGold = kind == GoldKind;
        int cooldownSeconds = isGold
            ? OperatorSettings.SecondsBetweenFreeGold
            : OperatorSettings.SecondsBetweenOtherFreeRewards;
        string cooldownKey = SaveKeys.DailyFreeRewardCooldownEnd + kind;
        return new ShopFreeReward(
            "free_today_" + kind,
            PackContents.Parse(isGold ? $"GOLD {PurchasePopup.FreeGoldAmount} CRYSTAL 1" : goods),
            place,
            CountClaim
        )
        {
            TimeUntilReady = () => ShopFreeRewards.GetTimeUntil(cooldownKey),
            NextClaim = () => neededClaims == 1 ? null : (FreeRewardCounters.GetPrizeProgress(kind) + 1, neededClaims),
            IsLeftToday = () => HasClaimsLeft(kind),
            ClaimsLeftToday = () => GetClaimsLeft(kind),
        };

        bool CountClaim()
        {
            FreeRewardCounters.CountTakenByKind(GetDailyCounter(kind));
            ShopFreeRewards.StartCooldown(cooldownKey, cooldownSeconds / 60.0);
            FreeRewardCounters.AdvancePrizeProgress(kind);
            bool isGranted = FreeRewardCounters.GetPrizeProgress(kind) >= neededClaims;
            if (isGranted)
                FreeRewardCounters.ResetPrizeProgress(kind);
            return isGranted;
        }
    }
}
