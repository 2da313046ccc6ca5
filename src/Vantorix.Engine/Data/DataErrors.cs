namespace Vantorix.Engine;

/// <summary>Each mistake in the data is said once; the rest of its file still loads.</summary>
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
