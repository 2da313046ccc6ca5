namespace Vantorix.Game;

/// <summary>
/// The current season of the boss rush and the player's standing in it, as last reported by the server. Times are in
/// milliseconds since 1970.
/// </summary>
public sealed class RaidLeagueData
{
    public int season;
    public int league;
    public int point;
    public int lvBoss;
    public long timeBegin;
    public long timeEnd;
    public bool claimable;
    public BossRushAward? seasonReward;

    public TimeSpan Left => TrustedTime.DateOf(timeEnd) - TrustedTime.Instance.UtcNow;
}

public partial class GAMESTATE
{
    public static RaidLeagueData raidLeague = new();
}
