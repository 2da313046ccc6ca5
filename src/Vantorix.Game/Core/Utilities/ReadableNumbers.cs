namespace Vantorix.Game;

/// <summary>Rounds amounts to numbers that are easy to read.</summary>
public static class ReadableNumbers
{
    static readonly (int UpTo, int Step)[] Steps =
    [
        (1999, 100),
        (19999, 1000),
        (199999, 10000),
        (int.MaxValue, 100000),
    ];

    /// <summary>Rounds toward 0 to a multiple of <paramref name="target"/>.</summary>
    public static int RoundToReadable(int value, int target) => target == 0 ? 0 : value / target * target;

    public static int RoundToReadable(int value) =>
        RoundToReadable(value, Array.Find(Steps, s => value <= s.UpTo).Step);
}
