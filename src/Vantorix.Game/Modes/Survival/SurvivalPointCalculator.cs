namespace Vantorix.Game;

/// <summary>Match points for a place. Each award reduces the later ones of the same day.</summary>
public static class SurvivalPointCalculator
{
    const string DampingKey = "delta";
    const float DampingShare = 0.25f;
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

    public static int PointsForPlace(SurvivalRaceType kind, int place) =>
        PointsByWorstPlace
            .First(award => place <= (kind == SurvivalRaceType.Survival100 ? award.Of100 : award.Of30))
            .Points;

    /// <summary>Returns the points for a race. In the master league, the waves can earn more than the place.</summary>
    public static int AwardPoints(SurvivalRaceType kind, int place, int wave, bool isMaster, bool isDoubled = false)
    {
        int raw = PointsForPlace(kind, place);
        if (isMaster)
            raw = Math.Max(raw, Math.Min(MaxWavePoints, PointsPerWave * wave));
        float damping = SaveData.GetFloat(DampingKey);
        int award = Math.Max(0, (int)(raw - damping));
        // Only the points before the purchased doubling reduce later awards.
        SaveData.SetFloat(DampingKey, damping + MathF.Ceiling(award * DampingShare));
        PlayerState.HasDoubleWinPoints = isDoubled || PlayerState.GetActivePvpBooster(true) == 1;
        return PlayerState.HasDoubleWinPoints ? 2 * award : award;
    }

    public static void ResetDamping() => SaveData.SetFloat(DampingKey, 0);
}
