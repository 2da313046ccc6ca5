using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// What a wave still waits for. Everything that must be gone before it ends enters once and leaves once, whatever way it goes;
/// entering or leaving again changes nothing.
/// </summary>
public static class WaveCount
{
    static readonly HashSet<Component> Members = [];

    static WaveCount() => World.OnSceneEnd(Clear);

    /// <summary>How many still hold the wave.</summary>
    public static int Count => Members.Count;

    /// <summary>The last one left.</summary>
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
