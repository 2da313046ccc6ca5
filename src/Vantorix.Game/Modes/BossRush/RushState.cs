namespace Vantorix.Game;

public enum BossRushType
{
    BigBoss = 0,
    MiniBoss = 1,
}

/// <summary>One boss of the boss rush.</summary>
public sealed class BossInfo
{
    public BossRushType typeBoss;
    public int index;

    public string Name =>
        typeBoss == BossRushType.MiniBoss ? NameBossView.listNameNews[index - 1] : BossBook.NameOf(index);

    public Sprite Portrait =>
        typeBoss == BossRushType.MiniBoss ? BossBook.PortraitOfMiniBoss(index) : BossBook.PortraitOf(index);
}

/// <summary>The player's state in the boss rush: level, ship and drones, turns, coins and orbs.</summary>
public static class RushState
{
    public static int bossRushNum = 1;
    public static int bossRushLevel = 1;
    public static bool isBossRushVideo;
    public static BossRushType bossRushType;

    /// <summary>All bosses in order. <see cref="bossHP"/> is their health by level.</summary>
    public static IReadOnlyList<BossInfo> listBossRush => RushBook.Bosses;
    public static IReadOnlyList<int> bossHP => RushBook.Health;

    public const int DroneSlots = 2;

    /// <summary>The league table as last received. <see cref="myRushRank"/> is the player's place in it.</summary>
    public static readonly List<BossRushScore> topRushLeague = [];
    public static int myRushRank;

    public static int GetBossRushLevel() => Math.Clamp(DecodeData.Get(SaveKeys.BOSS_RUSH_LV, 1), 1, RushLadder.Levels);

    /// <summary>
    /// The selected ship, or 0 before the first visit. When a rented ship expires, the player's best one takes its
    /// place.
    /// </summary>
    public static int BossRushShip
    {
        get
        {
            int chosen = DecodeData.Get(SaveKeys.BOSS_RUSH_SHIP);
            return chosen == 0 || Ships.IsAvailable(chosen)
                ? chosen
                : Math.Max(1, ShipRecommender.GetMaxOwnedShipIndex());
        }
        set => DecodeData.Set(SaveKeys.BOSS_RUSH_SHIP, value);
    }

    /// <summary>Returns the drone in a slot, or 0 if the slot is empty.</summary>
    public static int GetBossRushDrone(int slot) => DecodeData.Get(SaveKeys.BOSS_RUSH_DRONE + slot);

    public static void SetBossRushDrone(int slot, int drone) => DecodeData.Set(SaveKeys.BOSS_RUSH_DRONE + slot, drone);

    const int FreeTurns = 2;
    const int CrystalTurns = 10;
    internal const int VideoTurns = 2;

    static void Add(string key, int value, int start = 0) =>
        DecodeData.Set(key, DecodeData.Get(key, start).AddSaturated(value));

    /// <summary>Returns how many shop renewals of a kind were used today, not how many remain.</summary>
    public static int GetRemainRenewRushShop(int type) => DecodeData.Get(SaveKeys.REMAIN_RENEW_RAID_SHOP + type);

    public static void AddRemainRenewRushShop(int type) => Add(SaveKeys.REMAIN_RENEW_RAID_SHOP + type, 1);

    public static int GetBossRushFreeTurn() => DecodeData.Get(SaveKeys.BOSS_RUSH_FREE_TURN, FreeTurns);

    public static void AddBossRushFreeTurn(int value) => Add(SaveKeys.BOSS_RUSH_FREE_TURN, value, FreeTurns);

    public static int GetBossRushCrystalTurn() => DecodeData.Get(SaveKeys.BOSS_RUSH_CRYSTAL_TURN, CrystalTurns);

    public static void AddBossRushCrystalTurn(int value) => Add(SaveKeys.BOSS_RUSH_CRYSTAL_TURN, value, CrystalTurns);

    public static int GetBossRushVideoTurn() => DecodeData.Get(SaveKeys.BOSS_RUSH_VIDEO_TURN, VideoTurns);

    public static void AddBossRushVideoTurn(int value) => Add(SaveKeys.BOSS_RUSH_VIDEO_TURN, value, VideoTurns);

    /// <summary>Restores all turns and shop renewals for a new day or season.</summary>
    public static void ResetBossRushTurns()
    {
        DecodeData.Set(SaveKeys.BOSS_RUSH_FREE_TURN, FreeTurns);
        DecodeData.Set(SaveKeys.BOSS_RUSH_CRYSTAL_TURN, CrystalTurns);
        DecodeData.Set(SaveKeys.BOSS_RUSH_VIDEO_TURN, VideoTurns);
        foreach (int type in new[] { RushShop.ByCrystals, RushShop.ByVideo })
            DecodeData.Set(SaveKeys.REMAIN_RENEW_RAID_SHOP + type, 0);
    }

    public static int GetBossRushCoin() => DecodeData.Get(SaveKeys.BOSS_RUSH_COIN);

    public static void AddBossRushCoin(int value, string? bindingToken, TransactionSource source) =>
        Add(SaveKeys.BOSS_RUSH_COIN, value);

    public static int GetOverloadBall() => DecodeData.Get(SaveKeys.OVERLOAD_BALL);

    public static void AddOverloadBall(int value, string? bindingToken, TransactionSource source)
    {
        Add(SaveKeys.OVERLOAD_BALL, value);
        if (value != 0 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnHextechAddItem(
                value,
                GetOverloadBall(),
                source,
                bindingToken,
                TypeRewardAll.OVERLOAD_BALL
            );
    }
}
