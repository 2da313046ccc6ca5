namespace Vantorix.Protocol;

/// <summary>
/// Limits how often a player can write in one chat. Games follow these limits themselves, and the server enforces them.
/// </summary>
public sealed class ChatLimiter
{
    static readonly (int Lines, double Seconds)[] Limits = [(1, 5), (6, 60), (21, 600)];

    readonly List<double> messageTimes = [];

    /// <summary>Returns the whole seconds until the next message is allowed; 0 for now.</summary>
    public int SecondsToWait(double now) =>
        Math.Max(
            0,
            Limits.Max(limit =>
                messageTimes.Count < limit.Lines
                    ? 0
                    : (int)Math.Ceiling(messageTimes[^limit.Lines] + limit.Seconds - now)
            )
        );

    public void RecordMessage(double now)
    {
        messageTimes.Add(now);
        if (messageTimes.Count > Limits[^1].Lines)
            messageTimes.RemoveAt(0);
    }

    public bool HasNoRecentMessages(double now) =>
        messageTimes.Count == 0 || now - messageTimes[^1] > Limits[^1].Seconds;
}
