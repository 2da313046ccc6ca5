namespace Vantorix.Game;

// Sorts players into ranges of combat power for matches against each other. All clients must calculate the same ranges.
public partial class CombatPowerCalculator
{
    public static float[] GetMatchRangeLimits() => [200000, 550000, 1100000, 1800000];

    /// <summary>Returns the lowest combat power of a range.</summary>
    public static int GetLowestPower(int range) => range <= 1 ? 0 : (int)GetMatchRangeLimits()[range - 2];

    /// <summary>
    /// Returns the number of the range, from 1. Uses the usual limits if <paramref name="ranges"/> is null or empty.
    /// </summary>
    public int GetMatchRange(int power, float[]? ranges)
    {
        float[] limits = ranges is { Length: > 0 } ? ranges : GetMatchRangeLimits();
        int range = 1;
        while (range <= limits.Length && limits[range - 1] <= power)
            range++;
        return range;
    }

    /// <summary>Returns the player's own range.</summary>
    public int GetMatchRange(float[]? ranges) => GetMatchRange(CalculateTotal(), ranges);
}
