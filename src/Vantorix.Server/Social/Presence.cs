namespace Vantorix.Server;

/// <summary>
/// Tracks who is online. A player may be online on several devices, and goes offline with the last of them.
/// </summary>
sealed class Presence
{
    readonly Dictionary<string, List<LiveConnection>> connections = [];
    readonly HashSet<LiveConnection> fighting = [];

    public bool IsOnline(string id) => connections.ContainsKey(id);

    public bool IsOnline(LiveConnection visitor) => ConnectionsOf(visitor.PlayerId).Contains(visitor);

    public IReadOnlyList<LiveConnection> ConnectionsOf(string id) => connections.GetValueOrDefault(id) ?? [];

    public bool IsFighting(string id) => fighting.Count > 0 && ConnectionsOf(id).Any(fighting.Contains);

    /// <summary>Returns whether this changes the status that others see.</summary>
    public bool SetFighting(LiveConnection visitor, bool isFighting)
    {
        bool before = IsFighting(visitor.PlayerId);
        if (isFighting)
            fighting.Add(visitor);
        else
            fighting.Remove(visitor);
        return IsFighting(visitor.PlayerId) != before;
    }

    /// <summary>Returns whether the player was offline before.</summary>
    public bool Enter(LiveConnection visitor)
    {
        if (IsOnline(visitor))
            return false;
        if (connections.TryGetValue(visitor.PlayerId, out List<LiveConnection>? others))
        {
            others.Add(visitor);
            return false;
        }
        connections[visitor.PlayerId] = [visitor];
        return true;
    }

    /// <summary>Returns whether the player is offline afterwards.</summary>
    public bool Leave(LiveConnection visitor)
    {
        fighting.Remove(visitor);
        if (!connections.TryGetValue(visitor.PlayerId, out List<LiveConnection>? devices) || !devices.Remove(visitor))
            return false;
        if (devices.Count > 0)
            return false;
        connections.Remove(visitor.PlayerId);
        return true;
    }
}
