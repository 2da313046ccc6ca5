/*
 * Stores each boss rush amount as an integer in DecodeData, where the getters read it and the
 * adders change it. Turns start at a fixed allowance and return to it in ResetBossRushTurns, while
 * the shop renewals count up from 0 and return to 0. Coins and orbs carry over, as that reset
 * leaves them alone.
 */
namespace Vantorix.Game;

// The boss rush's turns, coins and orbs.
public static partial class NewbieEventManager
{
    const int FreeTurns = 2, CrystalTurns = 10, VideoTurns = 2;

    /// <summary>
    /// The start must equal the default of the matching getter, because it stands in for a count
    /// that was not stored yet. Adding 1 free turn to such a count gives 2 + 1 = 3; with a start of
    /// 0 it would give 1.
    /// </summary>
    static void Add(string key, int value, int start = 0) => DecodeData.Set(key, DecodeData.Get(key, start).AddSaturated(value));

    public static int GetRemainRenewRushShop(int type) => DecodeData.Get(GAMESTATE.REMAIN_RENEW_RAID_SHOP + type);
    public static void AddRemainRenewRushShop(int type) => Add(GAMESTATE.REMAIN_RENEW_RAID_SHOP + type, 1);
    public static int GetBossRushFreeTurn() => DecodeData.Get(GAMESTATE.BOSS_RUSH_FREE_TURN, FreeTurns);
    public static void AddBossRushFreeTurn(int value) => Add(GAMESTATE.BOSS_RUSH_FREE_TURN, value, FreeTurns);
    public static int GetBossRushCrystalTurn() => DecodeData.Get(GAMESTATE.BOSS_RUSH_CRYSTAL_TURN, CrystalTurns);
    public static void AddBossRushCrystalTurn(int value) => Add(GAMESTATE.BOSS_RUSH_CRYSTAL_TURN, value, CrystalTurns);
    public static int GetBossRushVideoTurn() => DecodeData.Get(GAMESTATE.BOSS_RUSH_VIDEO_TURN, VideoTurns);
    public static void AddBossRushVideoTurn(int value) => Add(GAMESTATE.BOSS_RUSH_VIDEO_TURN, value, VideoTurns);

    /// <summary>As a new day brings them, and a new season.</summary>
    public static void ResetBossRushTurns()
    {
        DecodeData.Set(GAMESTATE.BOSS_RUSH_FREE_TURN, FreeTurns);
        DecodeData.Set(GAMESTATE.BOSS_RUSH_CRYSTAL_TURN, CrystalTurns);
        DecodeData.Set(GAMESTATE.BOSS_RUSH_VIDEO_TURN, VideoTurns);
        foreach (int type in new[] { RushShop.ByCrystals, RushShop.ByVideo })
            DecodeData.Set(GAMESTATE.REMAIN_RENEW_RAID_SHOP + type, 0);
    }

    public static int GetBossRushCoin() => DecodeData.Get(GAMESTATE.BOSS_RUSH_COIN);
    public static void AddBossRushCoin(int value, string? bindingToken, TransactionSource source) => Add(GAMESTATE.BOSS_RUSH_COIN, value);
    public static int GetOverloadBall() => DecodeData.Get(GAMESTATE.OVERLOAD_BALL);

    public static void AddOverloadBall(int value, string? bindingToken, TransactionSource source)
    {
        // Must come before the report, whose total from GetOverloadBall has to include the new
        // value.
        Add(GAMESTATE.OVERLOAD_BALL, value);
        if (value != 0 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnHextechAddItem(value, GetOverloadBall(), source, bindingToken, TypeRewardAll.OVERLOAD_BALL);
    }
}
