using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// An endpoint to which games stay connected, so that both sides can send messages at any time. Friends, chat and
/// matches use such endpoints. To add one, derive from the generic class below.
/// </summary>
public abstract class LiveDoor
{
    public abstract string Path { get; }

    public virtual void OnConnected(LiveConnection connection) { }

    /// <summary>Called once for each connection, however it ended.</summary>
    public virtual void OnDisconnected(LiveConnection connection) { }

    /// <summary>
    /// Parses a message, and returns the work that it asks for, or null if there is none. Only the work needs a turn,
    /// so parsing keeps nobody waiting.
    /// </summary>
    /// <exception cref="JsonException">The text is not a valid message.</exception>
    internal abstract Action? ParseMessage(LiveConnection connection, string text);
}

/// <summary>
/// Base class of all live endpoints. The server finds them by itself. Their methods run in turns, like requests, so
/// their state needs no lock (see <see cref="TurnQueue"/>).
/// </summary>
/// <typeparam name="TMessage">What a game sends. Each message is one such object as JSON.</typeparam>
public abstract class LiveDoor<TMessage> : LiveDoor
    where TMessage : class
{
    public abstract void OnReceived(LiveConnection connection, TMessage message);

    internal sealed override Action? ParseMessage(LiveConnection connection, string text) =>
        JsonSerializer.Deserialize<TMessage>(text) is { } message ? () => OnReceived(connection, message) : null;
}
