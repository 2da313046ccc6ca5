namespace Vantorix.Protocol;

/// <summary>Clan limits and prices that the game shows and the server enforces.</summary>
public static class ClanRules
{
    /// <summary>Number of common emblems. There are as many golden ones.</summary>
    public const int CommonEmblemCount = 20;

    public const int MaxNameLength = 18;
    public const int MaxDescriptionLength = 80;

    /// <summary>Highest campaign level that a clan can require from new members.</summary>
    public const int MaxRequiredLevel = 90;
    public const int RequiredLevelStep = 10;

    /// <summary>Duration of the clan pass.</summary>
    public const int PassDays = 7;

    /// <summary>Clan points that a member needs to become an elder.</summary>
    public const int ElderPoints = 10_000;

    /// <summary>Gold is paid to a clan in steps of this amount, both as joining fee and as donation.</summary>
    public const int DonationStep = 10_000;
    public const int MaxDonatedGold = 100_000;
    public const int MaxDonatedCrystals = 10;

    const int TreasuryGoldPerStep = 10;
    const int TreasuryGoldPerCrystal = 20;

    /// <summary>
    /// Returns how much clan gold the treasury gets when a player pays gold and crystals, as a donation or to join.
    /// </summary>
    public static int ConvertToTreasuryGold(int gold, int crystals = 0) =>
        gold / DonationStep * TreasuryGoldPerStep + crystals * TreasuryGoldPerCrystal;

    /// <summary>Clan points for the daily check-in, and the same for the daily donation.</summary>
    public const int PointsPerDailyAction = 100;

    /// <summary>Clan points for giving an item to another member.</summary>
    public const int PointsForAid = 20;

    /// <summary>Clan points for the free reward after the daily check-in.</summary>
    public const int PointsForFreeReward = 200;

    /// <summary>Most points that each <see cref="ClanPointSource"/> can earn in a week.</summary>
    public static readonly int[] MaxWeeklyPointsBySource =
    [
        600, // DailyQuest
        4400, // WeeklyHunt
        0, // Tournament
        1000, // PvP
        4000, // BossWorld
        0, // Event
        7 * PointsForFreeReward, // FreeRewardAfterCheckIn
        300, // PvPFriends
        3000, // WeeklyQuest
    ];

    /// <summary>Clan points that a member needs for each award.</summary>
    public static readonly int[] PointsByAward =
    [
        1000,
        2000,
        5000,
        10000,
        20000,
        30000,
        40000,
        50000,
        70000,
        90000,
        110000,
        150000,
    ];

    /// <summary>Clan gold that comes with each of the <see cref="PointsByAward"/>.</summary>
    public static readonly int[] ClanGoldByAward = [0, 0, 0, 0, 0, 50, 100, 200, 400, 700, 1000, 1500];

    /// <summary>The market sells these skins at the highest price.</summary>
    static readonly HashSet<ClanMarketItem> MostExpensiveSkins =
    [
        ClanMarketItem.Skin13,
        ClanMarketItem.Skin92,
        ClanMarketItem.Skin93,
        ClanMarketItem.Skin102,
        ClanMarketItem.Skin103,
        ClanMarketItem.Skin14,
        ClanMarketItem.Skin112,
        ClanMarketItem.Skin113,
    ];
    static readonly HashSet<ClanMarketItem> ExpensiveSkins =
    [
        ClanMarketItem.Skin42,
        ClanMarketItem.Skin43,
        ClanMarketItem.Skin52,
        ClanMarketItem.Skin53,
        ClanMarketItem.Skin62,
        ClanMarketItem.Skin63,
        ClanMarketItem.Skin72,
        ClanMarketItem.Skin73,
        ClanMarketItem.Skin82,
        ClanMarketItem.Skin83,
        ClanMarketItem.Skin44,
        ClanMarketItem.Skin65,
    ];

    /// <summary>Returns the price in clan gold.</summary>
    public static int GetPrice(ClanMarketItem item) =>
        item switch
        {
            ClanMarketItem.Gold5000 or ClanMarketItem.Crystal1 => 20,
            _ when MostExpensiveSkins.Contains(item) => 300,
            _ when ExpensiveSkins.Contains(item) => 200,
            _ => 100,
        };
}
