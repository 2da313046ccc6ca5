namespace Vantorix.Game;

/// <summary>Match points for a place. Each award reduces the later ones of the same day.</summary>
public static class SurvivalPointCalculator
{
    /// <summary>Stores by how much the next award is reduced.</summary>
    const string ReductionKey = "delta";

    /// <summary>The share of an award by which it reduces later ones.</summary>
    const float ReductionShare = 0.25f;

    const int MaxWavePoints = 50;
    const int PointsPerWave = 2;

    /// <summary>Worst place for each number of points, among 30 and among 100 players.</summary>
    static readonly (int Of30, int Of100, int Points)[] PointsByWorstPlace =
    [
        (1, 1, 100),
        (3, 6, 50),
        (6, 14, 35),
        (10, 24, 20),
        (15, 39, 15),
        (20, 59, 10),
        (25, 84, 5),
        (int.MaxValue, int.MaxValue, 2),
    ];

    public static int GetPointsForPlace(SurvivalRaceKind kind, int place)
    {
        bool isOf100 = kind == SurvivalRaceKind.Survival100;
        return PointsByWorstPlace.First(row => place <= (isOf100 ? row.Of100 : row.Of30)).Points;
    }

    /// <summary>Returns the points for a race. In the master league, the waves can earn more than the place.</summary>
    public static int AwardPoints(
        SurvivalRaceKind kind,
        int place,
        int wave,
        bool isMasterLeague,
        bool isDoubled = false
    )
    {
        int fullPoints = GetPointsForPlace(kind, place);
        if (isMasterLeague)
            fullPoints = Math.Max(fullPoints, Math.Min(MaxWavePoints, PointsPerWave * wave));
        float reduction = SaveData.GetFloat(ReductionKey);
        int points = Math.Max(0, (int)(fullPoints - reduction));
        // Only the points before the purchased doubling reduce later awards.
        SaveData.SetFloat(ReductionKey, reduction + MathF.Ceiling(points * ReductionShare));
        MatchBoosts.HasDoubleWinPoints = isDoubled || MatchBoosts.AreWinsDoubled;
        return MatchBoosts.HasDoubleWinPoints ? 2 * points : points;
    }

    public static void ResetReduction() => SaveData.SetFloat(ReductionKey, 0);
}
