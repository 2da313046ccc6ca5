using System.Collections.Concurrent;

namespace Vantorix.Server;

/// <summary>How many of each are inside now, or how much.</summary>
public sealed class Crowd(int most)
{
    readonly ConcurrentDictionary<string, int> inside = [];

    /// <summary>Whoever has entered leaves again, also who was one too many.</summary>
    public bool Enter(string who, int size = 1) => inside.AddOrUpdate(who, size, (_, n) => n + size) <= most;

    public void Leave(string who, int size = 1)
    {
        if (inside.AddOrUpdate(who, 0, (_, n) => n - size) == 0)
            inside.TryRemove(new(who, 0));
    }
}
