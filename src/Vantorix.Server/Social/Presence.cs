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
    public bool SetFighting(Visitor visitor, bool isSo)
    {
        bool before = IsFighting(visitor.Id);
        if (isSo)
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
            others.Add(visitor);
        else
            lines[visitor.Id] = [visitor];
        return others == null;
    }

    /// <summary>Returns whether the player is offline afterwards.</summary>
    public bool Leave(Visitor visitor)
    {
        fighting.Remove(visitor);
        return lines.TryGetValue(visitor.Id, out List<Visitor>? own)
            && own.Remove(visitor)
            && own.Count == 0
            && lines.Remove(visitor.Id);
    }
}
