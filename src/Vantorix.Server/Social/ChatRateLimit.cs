namespace Vantorix.Server;

/// <summary>Limits how fast players can send chat messages, even if a game was manipulated.</summary>
sealed class ChatRateLimit
{
    /// <summary>In seconds. Messages that were sent at the permitted pace can arrive closer together.</summary>
    const int Tolerance = 1;
    const int CleanupThreshold = 1000;
    const int MaxChannelLength = 64;

    readonly Dictionary<(string Player, string Channel), ChatLimiter> limiters = [];

    /// <summary>Number of limiters above which those that are no longer needed are removed.</summary>
    int cleanupAt = CleanupThreshold;

    public bool Allow(string player, string channel)
    {
        // Limit the length, because each name is kept in memory for a while.
        if (channel.Length > MaxChannelLength)
            return false;
        double now = Environment.TickCount64 / 1000.0;
        if (limiters.Count >= cleanupAt)
            CleanUp(now);
        if (!limiters.TryGetValue((player, channel), out ChatLimiter? limiter))
        {
            limiter = new();
            limiters[(player, channel)] = limiter;
        }
        if (limiter.SecondsToWait(now) > Tolerance)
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
