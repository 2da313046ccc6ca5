using System.Text.Json.Nodes;

namespace Vantorix.Game;

// Game events use Rng, which a seed can reproduce. Tokens have a generator of their own, so that they do not disturb
// that sequence.
public partial class MGUtils
{
    static readonly Random _rnd = new();

    /// <summary>Returns a token that links all changes caused by one player action.</summary>
    public static string NewId_FromRandomLong() => _rnd.Next().ToString("x");

    /// <summary>Returns a random index, weighted by <paramref name="chances"/>.</summary>
    public static int RollChance(float[] chances)
    {
        // Add up in the same way as FindChance: a rounding difference would leave the highest draws without a result.
        float sum = 0;
        foreach (float chance in chances)
            sum += chance;
        return FindChance(Rng.Range(0.001f, sum), chances);
    }

    /// <summary>Returns the first index at which the running total reaches the value, or -1.</summary>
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

    /// <summary>Returns distinct indexes in random order.</summary>
    public static int[] GetRandomIndexes(int totalLength, int randomLength)
    {
        List<int> remaining = [.. Enumerable.Range(0, totalLength)];
        int[] drawn = new int[Math.Min(totalLength, randomLength)];
        for (int i = 0; i < drawn.Length; i++)
        {
            int position = Rng.Range(0, remaining.Count);
            drawn[i] = remaining[position];
            remaining.RemoveAt(position);
        }
        return drawn;
    }

    /// <summary>Returns a random integer between the two elements, both included.</summary>
    public static int Random2_JsonIntArray(JsonNode range) => Rng.Range(range[0].ToInt(), range[1].ToInt() + 1);

    public static float Random2_JsonFloatArray(JsonNode range) => Rng.Range(range[0].ToFloat(), range[1].ToFloat());

    public static float GetRandomPosOrNeg(float absMin, float absMax)
    {
        absMin = MathF.Abs(absMin);
        absMax = MathF.Abs(absMax);
        return Rng.Value > 0.5f ? Rng.Range(absMin, absMax) : Rng.Range(-absMax, -absMin);
    }
}
