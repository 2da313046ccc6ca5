using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// Random numbers and choices for game events. They use <see cref="GameRandom"/>, so a seed can reproduce them.
/// </summary>
public static class RandomChoice
{
    /// <summary>Returns a random index, weighted by <paramref name="chances"/>.</summary>
    public static int PickWeightedIndex(float[] chances)
    {
        // Add up in the same way as FindIndexAtRunningTotal: a rounding difference would leave the highest draws
        // without a result.
        float sum = 0;
        foreach (float chance in chances)
            sum += chance;
        // A draw of 0 would return the first index even if it has no chance.
        const float LowestRoll = 0.001f;
        return FindIndexAtRunningTotal(GameRandom.Range(LowestRoll, sum), chances);
    }

    /// <summary>Returns the first index at which the running total reaches the value, or -1.</summary>
    public static int FindIndexAtRunningTotal(float value, float[] chances)
    {
        float sum = 0;
        for (int i = 0; i < chances.Length; i++)
        {
            sum += chances[i];
            if (sum >= value)
                return i;
        }
        return -1;
    }

    public static int PickIndex(int count) => GameRandom.Range(0, count);

    /// <summary>Returns distinct indexes in random order.</summary>
    public static int[] PickDistinctIndices(int count, int pickedCount)
    {
        List<int> remaining = [.. Enumerable.Range(0, count)];
        int[] picked = new int[Math.Min(count, pickedCount)];
        for (int i = 0; i < picked.Length; i++)
        {
            int position = GameRandom.Range(0, remaining.Count);
            picked[i] = remaining[position];
            remaining.RemoveAt(position);
        }
        return picked;
    }

    /// <param name="range">An array of the lowest and the highest number, both included.</param>
    public static int PickInt(JsonNode range) => GameRandom.Range(range[0].ToInt(), range[1].ToInt() + 1);

    /// <param name="range">An array of the lowest and the highest number.</param>
    public static float PickFloat(JsonNode range) => GameRandom.Range(range[0].ToFloat(), range[1].ToFloat());

    public static float PickWithEitherSign(float absMin, float absMax)
    {
        absMin = MathF.Abs(absMin);
        absMax = MathF.Abs(absMax);
        return GameRandom.Fraction > 0.5f ? GameRandom.Range(absMin, absMax) : GameRandom.Range(-absMax, -absMin);
    }
}
