namespace Vantorix.Server;

/// <summary>What a made-up pilot will do for a player, and when: answer him with one of the lines for that occasion, or without one follow him.</summary>
public sealed record Deed(string Who, DateTime At, string Says = "");

/// <summary>The made-up pilots around a player. It outlives the server, so that whoever was away finds done what was due.</summary>
public sealed class Circle
{
    public List<Deed> due = [];

    /// <summary>How many lines he has heard for each occasion.</summary>
    public Dictionary<string, int> heard = [];

    /// <summary>Those who have written to him.</summary>
    public HashSet<string> known = [];

    public int letters;

    /// <summary>In the world channel.</summary>
    public bool isWelcomed;

    /// <summary>When somebody finds him whom he does not know yet.</summary>
    public DateTime nextGuest;

    public DateTime FindNext() => due.Count == 0 ? nextGuest : new DateTime(Math.Min(nextGuest.Ticks, due.Min(static deed => deed.At.Ticks)), DateTimeKind.Utc);

    public int Count(string occasion) => heard[occasion] = heard.GetValueOrDefault(occasion) + 1;
}
