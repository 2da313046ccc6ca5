using System.Collections.Concurrent;

namespace Vantorix.Server;

/// <summary>
/// Limits how much each holder, such as a player or a network address, may hold at the same time: connections, requests
/// or bytes.
/// </summary>
public sealed class ConcurrencyLimit(int max)
{
    readonly ConcurrentDictionary<string, int> usage = [];

    /// <summary>
    /// Returns whether there was room. Refused entries count as well, so call <see cref="Leave"/> in either case.
    /// </summary>
    public bool Enter(string holder, int size = 1) =>
        usage.AddOrUpdate(holder, size, (_, total) => total + size) <= max;

    public void Leave(string holder, int size = 1)
    {
        if (usage.AddOrUpdate(holder, 0, (_, total) => total - size) == 0)
            usage.TryRemove(new(holder, 0));
    }
}
