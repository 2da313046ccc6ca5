namespace Vantorix.Engine;

/// <summary>
/// Requests to slow down or pause the game, by name. A pause takes precedence; otherwise the newest request applies.
/// Once it is released, the one before applies again.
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
        Current =
            Requests.Count == 0 ? 1
            : Requests.Exists(r => r.Scale <= 0) ? 0
            : Requests[^1].Scale;
}
