namespace Vantorix.Protocol;

/// <summary>Clan limits and prices that the game shows and the server enforces.</summary>
public static class ClanRules
{
    /// <summary>Number of common emblems. There are as many golden ones.</summary>
    public const int Emblems = 20;

    public const int LongestName = 18;
    public const int LongestDescription = 80;
    public const int PointsEach = 100;
    public const int PointsOfAid = 20;
    public const int DaysOfPass = 7;

    /// <summary>Clan points that a member needs to become an elder.</summary>
    public const int PointsOfElder = 10_000;

    /// <summary>Gold is paid to a clan in steps of this amount, both as joining fee and as donation.</summary>
    public const int Donation = 10_000;
    public const int MostGold = 100_000;
    public const int MostCrystals = 10;

    /// <summary>Converts gold and crystals paid to a clan into clan gold for its treasury.</summary>
    public static int ToTreasury(int gold, int crystals = 0) => gold / Donation * 10 + crystals * 20;

    /// <summary>Clan points for watching a video after the daily check-in.</summary>
    public const int PointsOfVideo = 200;

    public const int HighestLevelNeeded = 90;
    public const int LevelStep = 10;

    /// <summary>Clan gold that comes with each of the <see cref="Awards"/>.</summary>
    public static readonly int[] GoldOfAwards = [0, 0, 0, 0, 0, 50, 100, 200, 400, 700, 1000, 1500];

    static readonly HashSet<ClanMarket> RankS =
    [
        ClanMarket.Skin13,
        ClanMarket.Skin92,
        ClanMarket.Skin93,
        ClanMarket.Skin102,
        ClanMarket.Skin103,
        ClanMarket.Skin14,
        ClanMarket.Skin112,
        ClanMarket.Skin113,
    ];
    static readonly HashSet<ClanMarket> RankA =
    [
        ClanMarket.Skin42,
        ClanMarket.Skin43,
        ClanMarket.Skin52,
        ClanMarket.Skin53,
        ClanMarket.Skin62,
        ClanMarket.Skin63,
        ClanMarket.Skin72,
        ClanMarket.Skin73,
        ClanMarket.Skin82,
        ClanMarket.Skin83,
        ClanMarket.Skin44,
        ClanMarket.Skin65,
    ];

    /// <summary>Returns the price in clan gold.</summary>
    public static int PriceOf(ClanMarket good) =>
        good is ClanMarket.Gold500 or ClanMarket.Crystal1 ? 20
        : RankS.Contains(good) ? 300
        : RankA.Contains(good) ? 200
        : 100;

    /// <summary>Most points that each <see cref="ClanPointSupply"/> can earn in a week.</summary>
    public static readonly int[] WeeklyPoints = [600, 4400, 0, 1000, 4000, 0, 7 * PointsOfVideo, 300, 3000];

    /// <summary>Clan points needed for each award.</summary>
    public static readonly int[] Awards =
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
}
