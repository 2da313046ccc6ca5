namespace Vantorix.Protocol;

/// <summary>Numbers that the game shows and the server keeps to.</summary>
public static class ClanRules
{
    public const int Emblems = 20, LongestName = 18, LongestDescription = 80;
    public const int PointsEach = 100, Donation = 10_000, GoldOfDonation = 10, PointsOfAid = 20, DaysOfPass = 7;

    /// <summary>What each <see cref="ClanPointSupply"/> can bring in a week.</summary>
    public static readonly int[] WeeklyPoints = [600, 4400, 0, 1000, 4000, 0, 0, 300, 3000];

    /// <summary>The clan points that earn each award.</summary>
    public static readonly int[] Awards = [1000, 2000, 5000, 10000, 20000, 30000, 40000, 50000, 70000, 90000, 110000, 150000];
}
