namespace Vantorix.Engine;

/// <summary>
/// Who slows the world down, by name. A pause wins over all; else the newest request counts,
/// and what ends gives back what was there before.
/// </summary>
public static class TimeScale
{
    static readonly List<(string Owner, float Scale)> Requests = [];

    public static float Current { get; private set; } = 1;

    public static void Request(string owner, float scale)
    {
        int at = Requests.FindIndex(r => r.Owner == owner);
        if (at >= 0)
            Requests[at] = (owner, scale);
        else
            Requests.Add((owner, scale));
        Refresh();
    }

    public static void Release(string owner)
    {
        Requests.RemoveAll(r => r.Owner == owner);
        Refresh();
    }

    public static bool IsHeldBy(string owner) => Requests.Exists(r => r.Owner == owner);

    public static void Clear()
    {
        Requests.Clear();
        Refresh();
    }

    static void Refresh() =>
        Current = Requests.Count == 0 ? 1 : Requests.Exists(r => r.Scale <= 0) ? 0 : Requests[^1].Scale;
}
