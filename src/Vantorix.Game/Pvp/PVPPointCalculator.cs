namespace Vantorix.Game;

/// <summary>What points in versus matches are worth.</summary>
[Unbuilt("points won and lost in a match; the levels stand")]
public static partial class PVPPointCalculator
{
    static readonly int[] PointDatasOld = [0, 50, 100, 200, 500, 1000, 2000, 4000, 7000, 10000, 15000, 20000, 30000, 50000, 70000, 100000];

    /// <summary>0 to 15.</summary>
    public static int GetLevelPvP(int point) => MatchLevels.Of(point);

    /// <summary>By the scale of past seasons.</summary>
    public static int GetLevelPvPOld(int point) => MatchLevels.LevelOn(PointDatasOld, point);
}
