namespace Vantorix.Server;

/// <summary>
/// A group of requests about one subject. Each public method that takes a <see cref="Call"/> and a request answers that
/// kind of request; nothing else has to be told. Its constructor may ask for the clock, the store, and other groups.
/// </summary>
public abstract class Requests;

/// <summary>Who asks, and where. The id is proven.</summary>
public sealed record Call(string Id, string Device, Origin From)
{
    /// <summary>Only the id is proven at the gate. Whoever could name another's device would draw its player into his own account, or use up what it has once.</summary>
    internal bool IsOnOwnDevice(Store store) => PlayerIds.IsOn(store, Device, Id);
}

/// <summary>The answer is no: the asker gets the status, and the changes of this request are taken back.</summary>
public sealed class Refusal(int status, string? words = null) : Exception
{
    public int Status => status;

    /// <summary>Shown to the player in a dialog, if there are any.</summary>
    public string? Words => words;
}
