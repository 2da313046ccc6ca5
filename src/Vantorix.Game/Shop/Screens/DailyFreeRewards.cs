namespace Vantorix.Game;

/// <summary>
/// Five free rewards. Each can be claimed twice a day, with a pause after every claim. Larger ones take several claims,
/// which names call videos.
/// </summary>
public static class DailyFreeRewards
{
    public const int ClaimsPerDay = 2;

    const int MinGold = 1000;
    const int GoldStep = 500;

    /// <summary>The goods, and how many claims they take.</summary>
    static readonly (string Goods, int Videos)[] Gifts =
    [
        ("", 1),
        ("TICKET_MINISHIP 1", 2),
        ("RANDOM_EVOLVE_STONE 1", 2),
        ("NORMAL_CHEST 1", 4),
        ("EPIC_CHEST 1", 10),
    ];

    public static int KindCount => Gifts.Length;

    public static int ClaimsNeededFor(int kind) => Gifts[kind].Videos;

    /// <summary>Half of what the player's current campaign level pays.</summary>
    static int GoldAmount =>
        Math.Max(MinGold, 5 * BattleGold.GoldForLevel(ProtectedData.Get(SaveKeys.CampaignLevel), 0, 10))
        / GoldStep
        * GoldStep;

    public static IReadOnlyList<ShopFreeReward> All => [.. Enumerable.Range(0, KindCount).Select(CreateGift)];

    /// <summary>Whether anything can still be claimed today, even if only after a pause.</summary>
    public static bool IsAnyLeft => Enumerable.Range(0, KindCount).Any(HasClaimsLeft);

    public static bool IsAnyReady =>
        Enumerable
            .Range(0, KindCount)
            .Any(static kind =>
                HasClaimsLeft(kind) && ShopFreeRewards.TimeUntil(SaveKeys.FreeTodayCooldownEnd + kind) <= TimeSpan.Zero
            );

    /// <summary>Returns the number of the daily counter. Counter 0 belongs to the shop's free crystals.</summary>
    static int DailyCounterOf(int kind) => kind == 0 ? 6 : kind;

    static int ClaimsLeftOf(int kind) => ClaimsPerDay - PlayerState.GetFreeRewardsOfKind(DailyCounterOf(kind));

    static bool HasClaimsLeft(int kind) => ClaimsLeftOf(kind) > 0;

    static ShopFreeReward CreateGift(int kind)
    {
        (string goods, int videos) = Gifts[kind];
        int cooldownSeconds =
            kind == 0 ? PlayerState.SecondsBetweenFreeGold : PlayerState.SecondsBetweenOtherFreeRewards;
        string cooldownKey = SaveKeys.FreeTodayCooldownEnd + kind;
        return new ShopFreeReward(
            "free_today_" + kind,
            PackGoods.Parse(kind == 0 ? $"GOLD {GoldAmount} CRYSTAL 1" : goods),
            FreeRewardPlace.DailyGoldCrystal + kind,
            () =>
            {
                PlayerState.CountFreeRewardOfKind(DailyCounterOf(kind));
                ShopFreeRewards.StartCooldown(cooldownKey, cooldownSeconds / 60.0);
                PlayerState.CountFreeRewardTowardsPrize(kind);
                bool isPaid = PlayerState.GetFreeRewardsTowardsPrize(kind) >= videos;
                if (isPaid)
                    PlayerState.ResetFreeRewardsTowardsPrize(kind);
                return isPaid;
            }
        )
        {
            TimeUntilReady = () => ShopFreeRewards.TimeUntil(cooldownKey),
            NextClaim = () => videos == 1 ? null : (PlayerState.GetFreeRewardsTowardsPrize(kind) + 1, videos),
            IsLeftToday = () => HasClaimsLeft(kind),
            ClaimsLeftToday = () => ClaimsLeftOf(kind),
        };
    }
}
