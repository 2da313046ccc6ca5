namespace Vantorix.Engine;

/// <summary>Reports each mistake in the data only once. The rest of the file still loads.</summary>
public static class DataErrors
{
    static readonly HashSet<string> Reported = [];

    public static IReadOnlyCollection<string> All => Reported;

    public static void Add(string line)
    {
        if (Reported.Add(line))
            Log.Error(line);
    }

    internal static void Clear() => Reported.Clear();
}
