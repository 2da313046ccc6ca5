namespace Vantorix.Game;

/// <summary>
/// Seeded 48-bit linear congruential generator, the same as in Java, so that a server can reproduce its numbers.
/// </summary>
public sealed class JavaRandom(ulong seed)
{
    const ulong Multiplier = 0x5DEECE66D;
    const ulong Increment = 0xB;
    const ulong Mask = (1UL << 48) - 1;

    static readonly Dictionary<ulong, JavaRandom> generatorBySeed = [];

    ulong seed = (seed ^ Multiplier) & Mask;

    public uint Next(int bits)
    {
        seed = seed * Multiplier + Increment & Mask;
        return (uint)(seed >> 48 - bits);
    }

    /// <summary>Returns a number from 0 to <paramref name="n"/> - 1.</summary>
    public int NextInt(int n)
    {
        if (n < 1)
            throw new ArgumentException("n must be positive");
        if ((n & -n) == n)
            return (int)((long)n * Next(31) >> 31);
        while (true)
        {
            int bits = (int)Next(31);
            int value = bits % n;
            if (unchecked(bits - value + (n - 1)) >= 0)
                return value;
        }
    }

    /// <summary>
    /// Returns the next number, below <paramref name="index"/>, of the generator that is shared by all callers with
    /// this seed.
    /// </summary>
    public static int NextSharedNumber(ulong seed, int index)
    {
        if (!generatorBySeed.TryGetValue(seed, out JavaRandom? random))
            generatorBySeed[seed] = random = new JavaRandom(seed);
        return random.NextInt(index);
    }
}
