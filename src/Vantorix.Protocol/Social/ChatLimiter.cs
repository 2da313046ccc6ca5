namespace Vantorix.Protocol;

/// <summary>
/// Limits how often a player can write in one chat. Games follow these limits themselves, and the server enforces them.
/// </summary>
public sealed class ChatLimiter
{
    /// <summary>Within so many seconds, only so many messages are allowed. The longest period comes last.</summary>
    static readonly (int MaxMessages, double Seconds)[] Limits = [(1, 5), (6, 60), (21, 600)];

    /// <summary>Times of the latest messages, as many as the longest period allows.</summary>
    readonly List<double> messageTimes = [];

    /// <summary>Returns the whole seconds until the next message is allowed; 0 for now.</summary>
    public int GetSecondsToWait(double now)
    {
        int longestWait = 0;
        foreach ((int maxMessages, double seconds) in Limits)
        {
            if (messageTimes.Count < maxMessages)
                continue;
            double nextAllowed = messageTimes[^maxMessages] + seconds;
            longestWait = Math.Max(longestWait, (int)Math.Ceiling(nextAllowed - now));
        }
        return longestWait;
    }

    public void RecordMessage(double now)
    {
        messageTimes.Add(now);
        if (messageTimes.Count > Limits[^1].MaxMessages)
            messageTimes.RemoveAt(0);
    }

    public bool HasNoRecentMessages(double now) =>
        messageTimes.Count == 0 || now - messageTimes[^1] > Limits[^1].Seconds;
}
