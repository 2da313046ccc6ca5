namespace Vantorix.Server;

/// <summary>
/// Knows who is online and who is in a battle, and sends messages to players. A player may be online on several
/// devices, and goes offline with the last of them.
/// </summary>
sealed class Presence
{
    readonly Dictionary<string, List<LiveConnection>> connections = [];
    readonly HashSet<LiveConnection> gamesInBattle = [];

    public bool IsOnline(string id) => connections.ContainsKey(id);

    public bool IsOnline(LiveConnection connection) => GetConnections(connection.PlayerId).Contains(connection);

    public IReadOnlyList<LiveConnection> GetConnections(string id) => connections.GetValueOrDefault(id) ?? [];

    public bool IsInBattle(string id) => gamesInBattle.Count > 0 && GetConnections(id).Any(gamesInBattle.Contains);

    /// <summary>Sends a message to all devices of a player. Returns false if he is offline.</summary>
    public bool SendTo(string id, object message)
    {
        foreach (LiveConnection connection in GetConnections(id))
            connection.SendJson(message);
        return IsOnline(id);
    }

    /// <summary>
    /// Records whether a battle is going on in this game. Returns whether this changes what other players see.
    /// </summary>
    public bool SetInBattle(LiveConnection connection, bool isInBattle)
    {
        bool wasInBattle = IsInBattle(connection.PlayerId);
        if (isInBattle)
            gamesInBattle.Add(connection);
        else
            gamesInBattle.Remove(connection);
        return IsInBattle(connection.PlayerId) != wasInBattle;
    }

    /// <summary>Adds a connection. Returns whether its player was offline before.</summary>
    public bool Connect(LiveConnection connection)
    {
        if (IsOnline(connection))
            return false;
        if (connections.TryGetValue(connection.PlayerId, out List<LiveConnection>? ownConnections))
        {
            ownConnections.Add(connection);
            return false;
        }
        connections[connection.PlayerId] = [connection];
        return true;
    }

    /// <summary>Removes a connection. Returns whether this takes its player offline.</summary>
    public bool Disconnect(LiveConnection connection)
    {
        gamesInBattle.Remove(connection);
        if (
            !connections.TryGetValue(connection.PlayerId, out List<LiveConnection>? ownConnections)
            || !ownConnections.Remove(connection)
        )
            return false;
        if (ownConnections.Count > 0)
            return false;
        connections.Remove(connection.PlayerId);
        return true;
    }
}
