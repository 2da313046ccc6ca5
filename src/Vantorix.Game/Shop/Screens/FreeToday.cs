namespace Vantorix.Game;

/// <summary>
/// Five free rewards. Each can be claimed twice a day, with a pause after every claim. Larger ones take several claims,
/// which names call videos.
/// </summary>
public static class FreeToday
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

    public static int ClaimsNeeded(int kind) => Gifts[kind].Videos;

    /// <summary>Half of what the player's current campaign level pays.</summary>
    static int Gold =>
        Math.Max(MinGold, 5 * EndGameGoldManager.LevelToGoldReward(DecodeData.Get(SaveKeys.LEVEL), 0, 10))
        / GoldStep
        * GoldStep;

    public static IReadOnlyList<ShopGift> All => [.. Enumerable.Range(0, KindCount).Select(CreateGift)];

    /// <summary>Whether anything can still be claimed today, even if only after a pause.</summary>
    public static bool IsAnyLeft => Enumerable.Range(0, KindCount).Any(IsLeft);

    public static bool HasNews =>
        Enumerable
            .Range(0, KindCount)
            .Any(static kind =>
                IsLeft(kind) && ShopGifts.TimeUntil(SaveKeys.NEW_VIDEO_RECORD_CD + kind) <= TimeSpan.Zero
            );

    /// <summary>Returns the number of the daily counter. Counter 0 belongs to the shop's free crystals.</summary>
    static int CounterOf(int kind) => kind == 0 ? 6 : kind;

    static int ClaimsLeftOf(int kind) => ClaimsPerDay - ItemManager.GetVideoRemainToday(CounterOf(kind));

    static bool IsLeft(int kind) => ClaimsLeftOf(kind) > 0;

    static ShopGift CreateGift(int kind)
    {
        (string goods, int videos) = Gifts[kind];
        int cooldownSeconds = kind == 0 ? ItemManager.cooldown_FreeGold_Video : ItemManager.cooldown_First_VideoBonus;
        string cooldownKey = SaveKeys.NEW_VIDEO_RECORD_CD + kind;
        return new ShopGift(
            "free_today_" + kind,
            PackGoods.Parse(kind == 0 ? $"GOLD {Gold} CRYSTAL 1" : goods),
            PlacementName.DailyGoldCrystal + kind,
            () =>
            {
                ItemManager.AddVideoRemainToday(CounterOf(kind));
                ShopGifts.StartCooldown(cooldownKey, cooldownSeconds / 60.0);
                ItemManager.AddVideoRecordWatched(kind);
                bool isPaid = ItemManager.GetVideoRecordWatched(kind) >= videos;
                if (isPaid)
                    ItemManager.ResetVideoRecordWatched(kind);
                return isPaid;
            }
        )
        {
            Wait = () => ShopGifts.TimeUntil(cooldownKey),
            Step = () => videos == 1 ? null : (ItemManager.GetVideoRecordWatched(kind) + 1, videos),
            IsLeft = () => IsLeft(kind),
            Left = () => ClaimsLeftOf(kind),
        };
    }
}
