using System.Text.Json.Nodes;

namespace Vantorix.Game;

// Two random sources, never mixed: the game's own, which a seed repeats, and one that only makes tokens.
public partial class MGUtils
{
    static readonly Random _rnd = new();

    /// <summary>A token that ties together all changes of one action of the player.</summary>
    public static string NewId_FromRandomLong() => _rnd.Next().ToString("x");

    /// <summary>Picks an index by weight.</summary>
    public static int RollChance(float[] chances)
    {
        // Added up as FindChance does it, or the highest draws would find nothing.
        float sum = 0;
        foreach (float chance in chances)
            sum += chance;
        return FindChance(Rng.Range(0.001f, sum), chances);
    }

    /// <summary>The first index at which the running sum reaches the value; -1 when none does.</summary>
    public static int FindChance(float val, float[] chances)
    {
        float sum = 0;
        for (int i = 0; i < chances.Length; i++)
        {
            sum += chances[i];
            if (sum >= val)
                return i;
        }
        return -1;
    }

    public static int RollEqualChance(int totalChances) => Rng.Range(0, totalChances);

    /// <summary>Distinct indexes in the order in which they were drawn.</summary>
    public static int[] GetRandomIndexes(int totalLength, int randomLength)
    {
        List<int> left = [.. Enumerable.Range(0, totalLength)];
        int[] drawn = new int[Math.Min(totalLength, randomLength)];
        for (int i = 0; i < drawn.Length; i++)
        {
            int at = Rng.Range(0, left.Count);
            drawn[i] = left[at];
            left.RemoveAt(at);
        }
        return drawn;
    }

    /// <summary>Both ends can come.</summary>
    public static int Random2_JsonIntArray(JsonNode range) => Rng.Range(range[0].ToInt(), range[1].ToInt() + 1);

    public static float Random2_JsonFloatArray(JsonNode range) => Rng.Range(range[0].ToFloat(), range[1].ToFloat());

    public static float GetRandomPosOrNeg(float absMin, float absMax)
    {
        (absMin, absMax) = (MathF.Abs(absMin), MathF.Abs(absMax));
        return Rng.Value > 0.5f ? Rng.Range(absMin, absMax) : Rng.Range(-absMax, -absMin);
    }
}
