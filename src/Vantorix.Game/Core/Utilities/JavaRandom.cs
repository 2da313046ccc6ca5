namespace Vantorix.Game;

/// <summary>A seeded generator whose numbers a server can draw again: the published 48-bit linear congruential one.</summary>
public sealed class JavaRandom(ulong seed)
{
    const ulong Multiplier = 0x5DEECE66D, Increment = 0xB, Mask = (1UL << 48) - 1;

    static readonly Dictionary<ulong, JavaRandom> rnds = [];

    ulong seed = (seed ^ Multiplier) & Mask;

    public uint Next(int bits)
    {
        seed = seed * Multiplier + Increment & Mask;
        return (uint)(seed >> 48 - bits);
    }

    /// <summary>From 0 up, n left out.</summary>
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

    /// <summary>The next number of the sequence that belongs to the seed.</summary>
    public static int SeededRndAt(ulong seed, int index)
    {
        if (!rnds.TryGetValue(seed, out JavaRandom? random))
            rnds[seed] = random = new JavaRandom(seed);
        return random.NextInt(index);
    }
}
