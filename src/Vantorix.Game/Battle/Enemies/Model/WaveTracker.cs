namespace Vantorix.Game;

/// <summary>
/// Tracks everything that must be gone before a wave ends. Entering or leaving a second time has no effect.
/// </summary>
public static class WaveTracker
{
    static readonly HashSet<Component> Members = [];

    static WaveTracker() => World.OnSceneEnd(Clear);

    /// <summary>Number of members that keep the wave from ending.</summary>
    public static int Count => Members.Count;

    /// <summary>Raised when the last member leaves.</summary>
    public static event Action? Emptied;

    public static bool Has(Component member) => Members.Contains(member);

    public static void Enter(Component member) => Members.Add(member);

    public static void Leave(Component member)
    {
        if (Members.Remove(member) && Members.Count == 0)
            Emptied?.Invoke();
    }

    public static void Clear() => Members.Clear();
}
