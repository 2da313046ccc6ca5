using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// An endpoint to which games stay connected, and where both sides can send messages at any time. Derive from the
/// generic version below.
/// </summary>
public abstract class LiveDoor
{
    public abstract string Path { get; }

    public virtual void OnConnected(LiveConnection visitor) { }

    /// <summary>Called once for each visitor, however the connection ended.</summary>
    public virtual void OnDisconnected(LiveConnection visitor) { }

    /// <summary>
    /// Parses a message and returns the work to be done in a turn; null if there is nothing to do. Parsing needs no
    /// turn, and so keeps nobody waiting.
    /// </summary>
    /// <exception cref="JsonException">The text is not a valid message.</exception>
    internal abstract Action? ParseMessage(LiveConnection visitor, string text);
}

/// <summary>
/// Base class of endpoints such as friends, chat and matches, which are found without registration. All calls run in
/// turns, like requests, so state needs no lock. Each text message holds one <typeparamref name="TMessage"/> as JSON.
/// </summary>
public abstract class LiveDoor<TMessage> : LiveDoor
    where TMessage : class
{
    public abstract void OnReceived(LiveConnection visitor, TMessage message);

    internal sealed override Action? ParseMessage(LiveConnection visitor, string text) =>
        JsonSerializer.Deserialize<TMessage>(text) is { } message ? () => OnReceived(visitor, message) : null;
}
