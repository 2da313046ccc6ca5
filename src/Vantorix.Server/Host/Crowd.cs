using System.Collections.Concurrent;

namespace Vantorix.Server;

/// <summary>How many of each are inside now.</summary>
public sealed class Crowd(int most)
{
    readonly ConcurrentDictionary<string, int> inside = [];

    /// <summary>Whoever has entered leaves again, also who was one too many.</summary>
    public bool Enter(string who) => inside.AddOrUpdate(who, 1, static (_, n) => n + 1) <= most;

    public void Leave(string who)
    {
        if (inside.AddOrUpdate(who, 0, static (_, n) => n - 1) == 0)
            inside.TryRemove(new(who, 0));
    }
}
