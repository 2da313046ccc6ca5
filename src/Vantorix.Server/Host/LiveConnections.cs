namespace Vantorix.Server;

/// <summary>
/// All live connections that are open. A game is only authenticated when it connects, so its connections must be closed
/// when its login no longer stands for the player. Use this class within a turn.
/// </summary>
public sealed class LiveConnections
{
    readonly Dictionary<LiveConnection, LiveDoor> endpoints = [];

    public void Add(LiveConnection connection, LiveDoor endpoint) => endpoints.Add(connection, endpoint);

    public void Remove(LiveConnection connection) => endpoints.Remove(connection);

    /// <summary>Whether the game may still send messages in the player's name.</summary>
    public bool IsOpen(LiveConnection connection) => endpoints.ContainsKey(connection);

    /// <summary>
    /// Disconnects a game. Its endpoint is notified within this turn, because the player's records may be deleted next.
    /// </summary>
    public void Close(LiveConnection connection)
    {
        if (endpoints.Remove(connection, out LiveDoor? endpoint))
            endpoint.OnDisconnected(connection);
        connection.Close();
    }

    /// <summary>Disconnects all games of a player. They can connect again if their login is still valid.</summary>
    public void CloseAll(string playerId)
    {
        foreach (LiveConnection connection in endpoints.Keys.Where(open => open.PlayerId == playerId).ToArray())
            Close(connection);
    }
}
