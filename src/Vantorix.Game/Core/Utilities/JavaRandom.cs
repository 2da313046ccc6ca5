namespace Vantorix.Game;

/// <summary>
/// Seeded 48-bit linear congruential generator, the same as in Java, so that a server can reproduce its numbers.
/// </summary>
public sealed class JavaRandom(ulong seed)
{
    const ulong Multiplier = 0x5DEECE66D;
    const ulong Increment = 0xB;
    const int StateBits = 48;
    const ulong Mask = (1UL << StateBits) - 1;

    static readonly Dictionary<ulong, JavaRandom> generatorBySeed = [];

    ulong seed = (seed ^ Multiplier) & Mask;

    public uint Next(int bits)
    {
        seed = (seed * Multiplier + Increment) & Mask;
        return (uint)(seed >> (StateBits - bits));
    }

    /// <summary>Returns a number from 0 to <paramref name="n"/> - 1.</summary>
    public int NextInt(int n)
    {
        if (n < 1)
            throw new ArgumentException("n must be positive");
        bool isPowerOfTwo = (n & -n) == n;
        if (isPowerOfTwo)
            return (int)(((long)n * Next(31)) >> 31);
        while (true)
        {
            int bits = (int)Next(31);
            int value = bits % n;
            // The largest numbers do not fill a whole group of n. They would make small results more likely.
            bool isInWholeGroup = unchecked(bits - value + (n - 1)) >= 0;
            if (isInWholeGroup)
                return value;
        }
    }

    /// <summary>
    /// Returns the next number, below <paramref name="limit"/>, of the generator that is shared by all callers with
    /// this seed.
    /// </summary>
    public static int NextSharedNumber(ulong seed, int limit)
    {
        if (!generatorBySeed.TryGetValue(seed, out JavaRandom? random))
            generatorBySeed[seed] = random = new JavaRandom(seed);
        return random.NextInt(limit);
    }
}
