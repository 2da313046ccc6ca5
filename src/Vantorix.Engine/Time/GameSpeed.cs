namespace Vantorix.Engine;

/// <summary>
/// Requests to slow down or pause the game, by name. A pause takes precedence; otherwise the newest request applies.
/// Once it is released, the one before applies again.
/// </summary>
public static class GameSpeed
{
    /// <summary>From the oldest to the newest.</summary>
    static readonly List<(string Owner, float Speed)> Requests = [];

    /// <summary>1 is normal, and 0 a pause.</summary>
    public static float Current { get; private set; } = 1;

    public static void Request(string owner, float speed)
    {
        int index = Requests.FindIndex(r => r.Owner == owner);
        if (index >= 0)
            Requests[index] = (owner, speed);
        else
            Requests.Add((owner, speed));
        Refresh();
    }

    public static void Release(string owner)
    {
        Requests.RemoveAll(r => r.Owner == owner);
        Refresh();
    }

    public static bool IsRequestedBy(string owner) => Requests.Exists(r => r.Owner == owner);

    public static void Clear()
    {
        Requests.Clear();
        Refresh();
    }

    static void Refresh()
    {
        bool isPaused = Requests.Exists(r => r.Speed <= 0);
        if (isPaused)
            Current = 0;
        else
            Current = Requests.Count > 0 ? Requests[^1].Speed : 1;
    }
}
