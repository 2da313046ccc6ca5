namespace Vantorix.Engine;

/// <summary>Reports each mistake in the data only once. The rest of the file still loads.</summary>
public static class DataErrors
{
    static readonly HashSet<string> Said = [];

    public static IReadOnlyCollection<string> All => Said;

    public static void Add(string line)
    {
        if (Said.Add(line))
            Log.Error(line);
    }

    internal static void Forget() => Said.Clear();
}
