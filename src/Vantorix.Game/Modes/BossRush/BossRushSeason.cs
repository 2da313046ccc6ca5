namespace Vantorix.Game;

/// <summary>
/// The current season of the boss rush and the player's standing in it, as last reported by the server. Times are in
/// milliseconds since 1970.
/// </summary>
public sealed class BossRushSeason
{
    public int Number;
    public int League;
    public int Points;
    public int UnlockedLevel;
    public long StartMilliseconds;
    public long EndMilliseconds;
    public bool HasAwardToClaim;
    public BossRushAward? Award;

    public TimeSpan TimeLeft => TrustedTime.ToDate(EndMilliseconds) - TrustedTime.Instance.UtcNow;
}
