using System.Text.Json;

namespace Vantorix.Server;

/// <summary>A place where games stay connected and both sides speak when they like. Derive from the one below.</summary>
public abstract class LiveDoor
{
    public abstract string Path { get; }

    public virtual void Came(Visitor visitor) { }

    /// <summary>Comes once for each visitor, whatever ended the connection.</summary>
    public virtual void Left(Visitor visitor) { }

    /// <summary>Reads a message, which needs no turn, and tells what is to be done in one. None for what means nothing.</summary>
    /// <exception cref="JsonException">It is no such message.</exception>
    internal abstract Action? Read(Visitor visitor, string text);
}

/// <summary>
/// Friends, chat, matches: nothing has to be registered. All calls come in turns, like requests, so state needs no lock.
/// Messages are texts, and hold one of these.
/// </summary>
public abstract class LiveDoor<TMessage> : LiveDoor where TMessage : class
{
    public abstract void Heard(Visitor visitor, TMessage message);

    internal sealed override Action? Read(Visitor visitor, string text) =>
        JsonSerializer.Deserialize<TMessage>(text) is { } message ? () => Heard(visitor, message) : null;
}
