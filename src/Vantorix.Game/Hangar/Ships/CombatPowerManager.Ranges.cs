namespace Vantorix.Game;

// How combat power sorts players for matches against each other. All clients must come to the same codes.
public partial class CombatPowerManager
{
    public static float[] CombatRange() => [200000, 550000, 1100000, 1800000];

    /// <summary>The least power of a range.</summary>
    public static int StartOf(int range) => range <= 1 ? 0 : (int)CombatRange()[range - 2];

    /// <summary>From 1.</summary>
    public int GetPvPRangeByCombat(int power, float[]? ranges)
    {
        float[] ends = ranges is { Length: > 0 } ? ranges : CombatRange();
        int range = Array.FindIndex(ends, end => end > power);
        return (range < 0 ? ends.Length : range) + 1;
    }

    public int GetPvPRangeByCombat(float[]? ranges) => GetPvPRangeByCombat(CalculateTotalCP(), ranges);
}
