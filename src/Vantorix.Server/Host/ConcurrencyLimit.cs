using System.Collections.Concurrent;

namespace Vantorix.Server;

/// <summary>
/// Limits how much each owner, such as a player or a network address, may hold at the same time: connections, requests
/// or bytes.
/// </summary>
public sealed class ConcurrencyLimit(int most)
{
    readonly ConcurrentDictionary<string, int> inside = [];

    /// <summary>
    /// Returns whether there was room. Refused entries count as well, so call <see cref="Leave"/> in either case.
    /// </summary>
    public bool Enter(string who, int size = 1) => inside.AddOrUpdate(who, size, (_, n) => n + size) <= most;

    public void Leave(string who, int size = 1)
    {
        if (inside.AddOrUpdate(who, 0, (_, n) => n - size) == 0)
            inside.TryRemove(new(who, 0));
    }
}
