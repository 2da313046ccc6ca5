namespace Vantorix.Server;

/// <summary>
/// A place where games stay connected and both sides speak when they like: friends, chat, matches. Derive from it; nothing
/// has to be registered. All three calls come in turns, like requests, so state needs no lock. Messages are texts.
/// </summary>
public abstract class LiveDoor
{
    public abstract string Path { get; }

    public virtual void Came(Visitor visitor) { }

    public abstract void Heard(Visitor visitor, string text);

    /// <summary>Comes once for each visitor, whatever ended the connection.</summary>
    public virtual void Left(Visitor visitor) { }
}
