namespace Vantorix.Protocol;

/// <summary>Leagues of players with about as many match points. Each comprises several levels.</summary>
public enum MatchLeague
{
    None,
    Bronze,
    Silver,
    Gold,
    Platinum,
    Diamond,
}

/// <summary>
/// Players win and lose match points in matches. With enough of them they reach the next level, and with every third
/// level the next league.
/// </summary>
public static class MatchPointLevels
{
    static readonly int[] PointsByLevel =
    [
        0,
        50,
        100,
        200,
        400,
        800,
        1500,
        2500,
        4000,
        6000,
        8500,
        11500,
        15000,
        19000,
        24000,
        30000,
    ];

    public const int LevelsPerLeague = 3;

    /// <summary>Returns the level for that many points, 0 to 15.</summary>
    public static int GetLevel(int points) => FindLevel(PointsByLevel, points);

    /// <summary>Returns the level for that many points in any table of levels.</summary>
    /// <param name="pointsByLevel">Points at which each level begins. Everybody has the first one.</param>
    public static int FindLevel(int[] pointsByLevel, int points) =>
        pointsByLevel.Skip(1).Count(neededPoints => points >= neededPoints);

    /// <summary>Returns the points needed for a level, or for the highest one if there is no such level.</summary>
    public static int GetRequiredPoints(int level) => PointsByLevel[Math.Clamp(level, 0, PointsByLevel.Length - 1)];

    /// <summary>Returns the league for that many points. Players at level 0 are in the first one, too.</summary>
    public static MatchLeague GetLeague(int points)
    {
        int level = Math.Max(1, GetLevel(points));
        int higherLeagues = (level - 1) / LevelsPerLeague;
        return MatchLeague.Bronze + higherLeagues;
    }

    /// <summary>
    /// Returns the points at which the present level and the next one begin. Both are the same at the highest level.
    /// </summary>
    public static (int From, int To) GetPointRange(int points)
    {
        int level = GetLevel(points);
        return (GetRequiredPoints(level), GetRequiredPoints(level + 1));
    }
}
