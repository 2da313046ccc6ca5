namespace Vantorix.Game;

/// <summary>The running season of the boss rush, and the player in it, as the server last told. Times in milliseconds since 1970.</summary>
public sealed class RaidLeagueData
{
    public int season, league, point, lvBoss;
    public long timeBegin, timeEnd;
    public bool claimable;
    public BossRushAward? seasonReward;

    public TimeSpan Left => TrustedTime.DateOf(timeEnd) - TrustedTime.Instance.UtcNow;
}

public partial class GAMESTATE
{
    public static RaidLeagueData raidLeague = new();
}
