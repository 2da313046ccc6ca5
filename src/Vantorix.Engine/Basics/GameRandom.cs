namespace Vantorix.Engine;

/// <summary>The game's shared random generator, so that the same seed repeats a run.</summary>
public static class GameRandom
{
    static Random source = new();

    public static void Seed(int seed) => source = new Random(seed);

    /// <summary>A new random number from 0 to 1.</summary>
    public static float Fraction => source.NextSingle();

    public static int Range(int from, int toExclusive) => toExclusive <= from ? from : source.Next(from, toExclusive);

    public static float Range(float from, float to) => from + (to - from) * source.NextSingle();

    /// <param name="range">The lowest and the highest value.</param>
    public static float Range(float[] range) => Range(range[0], range[1]);

    public static bool RollChance(float percent) => source.NextSingle() * 100 < percent;

    public static T Pick<T>(IReadOnlyList<T> from) => from[source.Next(from.Count)];

    public static void Shuffle<T>(IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = Range(0, i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
