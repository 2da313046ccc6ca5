using System.Collections.Concurrent;

namespace Vantorix.Server;

/// <summary>
/// Limits how much each owner, such as a player or a network address, may hold at the same time: connections, requests
/// or bytes.
/// </summary>
public sealed class ConcurrencyLimit(int max)
{
    readonly ConcurrentDictionary<string, int> usage = [];

    /// <summary>
    /// Returns whether there was room. Refused entries count as well, so call <see cref="Leave"/> in either case.
    /// </summary>
    public bool Enter(string owner, int size = 1) => usage.AddOrUpdate(owner, size, (_, total) => total + size) <= max;

    public void Leave(string owner, int size = 1)
    {
        if (usage.AddOrUpdate(owner, 0, (_, total) => total - size) == 0)
            usage.TryRemove(new(owner, 0));
    }
}
