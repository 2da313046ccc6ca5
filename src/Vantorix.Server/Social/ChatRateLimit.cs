namespace Vantorix.Server;

/// <summary>
/// Limits how fast players can send chat messages. Games follow the same limits themselves, unless they were
/// manipulated.
/// </summary>
sealed class ChatRateLimit
{
    /// <summary>
    /// Seconds by which a message may come too early. Messages can arrive closer together than they were sent.
    /// </summary>
    const int Tolerance = 1;
    const int CleanupThreshold = 1000;
    const int MaxChannelLength = 64;

    readonly Dictionary<(string Player, string Channel), ChatLimiter> limiters = [];

    /// <summary>With so many limiters, those that are no longer needed are removed.</summary>
    int cleanupAt = CleanupThreshold;

    /// <summary>Returns whether a player may send a message to this channel now, and counts it if so.</summary>
    public bool Allow(string playerId, string channel)
    {
        // Limit the length, because each name is kept in memory for a while.
        if (channel.Length > MaxChannelLength)
            return false;
        double now = Machine.Milliseconds / 1000.0;
        if (limiters.Count >= cleanupAt)
            CleanUp(now);
        if (!limiters.TryGetValue((playerId, channel), out ChatLimiter? limiter))
        {
            limiter = new();
            limiters[(playerId, channel)] = limiter;
        }
        if (limiter.GetSecondsToWait(now) > Tolerance)
            return false;
        limiter.RecordMessage(now);
        return true;
    }

    void CleanUp(double now)
    {
        foreach (var (key, _) in limiters.Where(pair => pair.Value.HasNoRecentMessages(now)).ToList())
            limiters.Remove(key);
        cleanupAt = Math.Max(CleanupThreshold, 2 * limiters.Count);
    }
}
