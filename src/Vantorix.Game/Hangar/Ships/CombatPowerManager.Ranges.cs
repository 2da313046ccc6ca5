namespace Vantorix.Game;

// Sorts players into ranges of combat power for matches against each other. All clients must calculate the same ranges.
public partial class CombatPowerManager
{
    public static float[] CombatRange() => [200000, 550000, 1100000, 1800000];

    /// <summary>Returns the lowest combat power of a range.</summary>
    public static int StartOf(int range) => range <= 1 ? 0 : (int)CombatRange()[range - 2];

    /// <summary>Returns the range, from 1.</summary>
    public int GetPvPRangeByCombat(int power, float[]? ranges)
    {
        float[] limits = ranges is { Length: > 0 } ? ranges : CombatRange();
        int range = Array.FindIndex(limits, limit => limit > power);
        return (range < 0 ? limits.Length : range) + 1;
    }

    public int GetPvPRangeByCombat(float[]? ranges) => GetPvPRangeByCombat(CalculateTotalCP(), ranges);
}
