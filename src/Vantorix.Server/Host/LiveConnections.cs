namespace Vantorix.Server;

/// <summary>
/// All live connections that are open. A game is only authenticated when it connects, so its connections must be closed
/// when its login no longer stands for the player. Use this class within a turn.
/// </summary>
public sealed class LiveConnections
{
    readonly HashSet<LiveConnection> connections = [];

    public void Add(LiveConnection connection) => connections.Add(connection);

    public void Remove(LiveConnection connection) => connections.Remove(connection);

    /// <summary>Whether the game may still send messages in the player's name.</summary>
    public bool IsOpen(LiveConnection connection) => connections.Contains(connection);

    /// <summary>Disconnects all games of a player. They can connect again if their login is still valid.</summary>
    public void CloseAll(string playerId)
    {
        foreach (LiveConnection connection in connections.Where(open => open.PlayerId == playerId).ToArray())
        {
            connections.Remove(connection);
            connection.Close();
        }
    }
}
