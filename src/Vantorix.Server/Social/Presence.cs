namespace Vantorix.Server;

/// <summary>
/// Tracks who is online. A player may be online on several devices, and goes offline with the last of them.
/// </summary>
sealed class Presence
{
    readonly Dictionary<string, List<Visitor>> lines = [];
    readonly HashSet<Visitor> fighting = [];

    public bool Has(string id) => lines.ContainsKey(id);

    public bool Has(Visitor visitor) => On(visitor.Id).Contains(visitor);

    public IReadOnlyList<Visitor> On(string id) => lines.GetValueOrDefault(id) ?? [];

    public bool IsFighting(string id) => fighting.Count > 0 && On(id).Any(fighting.Contains);

    /// <summary>Returns whether this changes the status that others see.</summary>
    public bool SetFighting(Visitor visitor, bool isFighting)
    {
        bool before = IsFighting(visitor.Id);
        if (isFighting)
            fighting.Add(visitor);
        else
            fighting.Remove(visitor);
        return IsFighting(visitor.Id) != before;
    }

    /// <summary>Returns whether the player was offline before.</summary>
    public bool Enter(Visitor visitor)
    {
        if (Has(visitor))
            return false;
        if (lines.TryGetValue(visitor.Id, out List<Visitor>? others))
        {
            others.Add(visitor);
            return false;
        }
        lines[visitor.Id] = [visitor];
        return true;
    }

    /// <summary>Returns whether the player is offline afterwards.</summary>
    public bool Leave(Visitor visitor)
    {
        fighting.Remove(visitor);
        if (!lines.TryGetValue(visitor.Id, out List<Visitor>? devices) || !devices.Remove(visitor))
            return false;
        if (devices.Count > 0)
            return false;
        lines.Remove(visitor.Id);
        return true;
    }
}
