namespace Vantorix.Server;

/// <summary>
/// Something that a simulated player will do for a player at a given time: send him a line for this occasion or,
/// without an occasion, follow him.
/// </summary>
public sealed record PlannedAction(string Who, DateTime At, string Says = "");

/// <summary>
/// The simulated players around a player. This is stored, so that whatever was due while the player or the server was
/// away still happens.
/// </summary>
public sealed class Circle
{
    public List<PlannedAction> due = [];

    /// <summary>Number of lines that he has received for each occasion.</summary>
    public Dictionary<string, int> heard = [];

    /// <summary>Simulated players who have written to him.</summary>
    public HashSet<string> known = [];

    /// <summary>Number of messages that he has written to simulated players.</summary>
    public int letters;

    /// <summary>Whether he has been welcomed in the world channel.</summary>
    public bool isWelcomed;

    /// <summary>When the next simulated player who does not know him yet will follow him.</summary>
    public DateTime nextGuest;

    public DateTime NextActionTime() =>
        due.Count == 0
            ? nextGuest
            : new DateTime(Math.Min(nextGuest.Ticks, due.Min(static action => action.At.Ticks)), DateTimeKind.Utc);

    /// <summary>Counts a line that he receives, and returns how many there have been for this occasion.</summary>
    public int Count(string occasion)
    {
        int count = heard.GetValueOrDefault(occasion) + 1;
        heard[occasion] = count;
        return count;
    }
}
