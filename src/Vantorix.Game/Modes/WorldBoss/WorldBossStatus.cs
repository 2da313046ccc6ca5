namespace Vantorix.Game;

/// <summary>The world boss as the server last described it, and the player's part in the fight.</summary>
public static class WorldBossStatus
{
    /// <summary>Null until the server has described the boss.</summary>
    public static WorldBoss? Boss;

    /// <summary>The player's total damage to <see cref="Boss"/>.</summary>
    public static long OwnDamage;

    /// <summary>Whether the boss can be fought now.</summary>
    public static bool IsActive => Boss is { CurrentHealth: > 0 } boss && GetTimeUntil(boss.EndTime) > TimeSpan.Zero;

    /// <summary>Whether the home screen should know the boss, but does not yet.</summary>
    public static bool IsUnknown =>
        HomeEntries.WorldBoss.IsUnlocked && ServerAnnouncements.IsWorldBossOpen && Boss == null;

    /// <summary>Whether the next boss has come, but the server has not described it yet.</summary>
    public static bool IsNextBossDue => Boss is { } boss && GetTimeUntil(boss.NextBossTime) <= TimeSpan.Zero;

    /// <summary>The time left to fight the boss, or until the next one comes. Null if the boss is unknown.</summary>
    public static string? TimeLeft =>
        Boss is { } boss ? EventTime.FormatTimeLeft(GetTimeUntil(IsActive ? boss.EndTime : boss.NextBossTime)) : null;

    /// <param name="time">Milliseconds since 1970.</param>
    static TimeSpan GetTimeUntil(long time) => TrustedTime.ToDate(time) - TrustedTime.Instance.UtcNow;
}
