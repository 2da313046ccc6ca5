namespace Vantorix.Game;

// How combat power sorts players for matches against each other. All clients must come to the same codes.
public partial class CombatPowerManager
{
    const float Lowest = 30000, StepAtTop = 10000;
    const int Bands = 5;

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

    /// <summary>The rooms to try, nearest strength first; where two are equally near, chance decides.</summary>
    public int[] GetDevideCPRange(float[]? ranges, int range)
    {
        if (ItemManager.isPvpFullSkill)
            return [0];
        float[] ends = ranges is { Length: > 0 } ? ranges : CombatRange();
        float start = range == 1 ? Lowest : ends[range - 2];
        float step = range > ends.Length ? StepAtTop : (ends[range - 1] - start) / Bands;
        float power = CalculateTotalCP();
        int own = Enumerable.Range(0, Bands - 1).FirstOrDefault(band => power >= start + step * band && power < start + step * (band + 1), Bands - 1);
        return [.. Enumerable.Range(0, Bands).OrderBy(band => Math.Abs(band - own)).ThenBy(static _ => Rng.Value).Select(band => band == 0 ? range - 1 : 10 * range + band)];
    }
}
