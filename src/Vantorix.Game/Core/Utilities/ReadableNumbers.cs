namespace Vantorix.Game;

/// <summary>Rounds amounts to numbers that are easy to read.</summary>
public static class ReadableNumbers
{
    /// <summary>Amounts up to each of these numbers are rounded to multiples of its step.</summary>
    static readonly (int UpTo, int Step)[] Steps =
    [
        (1999, 100),
        (19999, 1000),
        (199999, 10000),
        (int.MaxValue, 100000),
    ];

    /// <summary>Rounds toward 0 to a multiple of <paramref name="step"/>.</summary>
    public static int RoundToReadable(int value, int step) => step == 0 ? 0 : value / step * step;

    public static int RoundToReadable(int value) =>
        RoundToReadable(value, Array.Find(Steps, row => value <= row.UpTo).Step);
}
