namespace Vantorix.Game;

/// <summary>The running season of the boss rush, and the player in it, as the server last told. Times in milliseconds since 1970.</summary>
public sealed class RaidLeagueData
{
    public int season, league, point, lvBoss;
    public long timeBegin, timeEnd;
    public bool claimable;
    public BossRushAward? seasonReward;

    public TimeSpan Left => DateTime.UnixEpoch.AddMilliseconds(timeEnd) - TrustedTime.Instance.UtcNow;
}

public partial class GAMESTATE
{
    public static RaidLeagueData raidLeague = new();
}

// Where the player stands in the boss rush, and whom he takes along.
public static partial class NewbieEventManager
{
    public const int DroneSlots = 2;

    /// <summary>The league as last read, and the player's place in it.</summary>
    public static readonly List<BossRushScore> topRushLeague = [];
    public static int myRushRank;

    public static int GetBossRushLevel() => Math.Clamp(DecodeData.Get(GAMESTATE.BOSS_RUSH_LV, 1), 1, RushLadder.Levels);

    /// <summary>0 before the first visit. One that was only lent makes way for the best of one's own.</summary>
    public static int BossRushShip
    {
        get
        {
            int chosen = DecodeData.Get(GAMESTATE.BOSS_RUSH_SHIP);
            return chosen == 0 || Ships.CanFly(chosen) ? chosen : Math.Max(1, ShipRecommender.GetMaxOwnedShipIndex());
        }
        set => DecodeData.Set(GAMESTATE.BOSS_RUSH_SHIP, value);
    }

    /// <summary>0 for an empty place.</summary>
    public static int GetBossRushDrone(int slot) => DecodeData.Get(GAMESTATE.BOSS_RUSH_DRONE + slot);

    public static void SetBossRushDrone(int slot, int drone) => DecodeData.Set(GAMESTATE.BOSS_RUSH_DRONE + slot, drone);
}
