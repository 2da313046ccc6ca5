namespace Vantorix.Game;

/// <summary>What points in versus matches are worth.</summary>
[Unbuilt("points won and lost in a match; the levels stand")]
public static partial class PVPPointCalculator
{
    static readonly int[]
        PointDatas = [0, 50, 100, 200, 400, 800, 1500, 2500, 4000, 6000, 8500, 11500, 15000, 19000, 24000, 30000],
        PointDatasOld = [0, 50, 100, 200, 500, 1000, 2000, 4000, 7000, 10000, 15000, 20000, 30000, 50000, 70000, 100000];

    /// <summary>0 to 15.</summary>
    public static int GetLevelPvP(int point) => LevelOn(PointDatas, point);

    /// <summary>By the scale of past seasons.</summary>
    public static int GetLevelPvPOld(int point) => LevelOn(PointDatasOld, point);

    static int LevelOn(int[] table, int point) => table.Skip(1).Count(start => point >= start);
}
