namespace Vantorix.Game;

// The boss rush's turns, coins and orbs. 0 begins anew; anything else is added.
public static partial class NewbieEventManager
{
    static void Add(string key, int value, int start = 0) => DecodeData.Set(key, value == 0 ? start : DecodeData.Get(key, start).AddSaturated(value));

    public static int GetRemainRenewRushShop(int type) => DecodeData.Get(GAMESTATE.REMAIN_RENEW_RAID_SHOP + type);
    public static void SetRemainRenewRushShop(int type, int value) => Add(GAMESTATE.REMAIN_RENEW_RAID_SHOP + type, value);
    public static int GetBossRushFreeTurn() => DecodeData.Get(GAMESTATE.BOSS_RUSH_FREE_TURN, 2);
    public static void SetBossRushFreeTurn(int value) => Add(GAMESTATE.BOSS_RUSH_FREE_TURN, value, 2);
    public static int GetBossRushCrystalTurn() => DecodeData.Get(GAMESTATE.BOSS_RUSH_CRYSTAL_TURN, 10);
    public static void SetBossRushCrystalTurn(int value) => Add(GAMESTATE.BOSS_RUSH_CRYSTAL_TURN, value, 10);
    public static int GetBossRushVideoTurn() => DecodeData.Get(GAMESTATE.BOSS_RUSH_VIDEO_TURN, 2);
    public static void SetBossRushVideoTurn(int value) => Add(GAMESTATE.BOSS_RUSH_VIDEO_TURN, value, 2);
    public static int GetBossRushCoin() => DecodeData.Get(GAMESTATE.BOSS_RUSH_COIN);
    public static void SetBossRushCoin(int value, string? bindingToken, TransactionSource source) => Add(GAMESTATE.BOSS_RUSH_COIN, value);
    public static int GetOverloadBall() => DecodeData.Get(GAMESTATE.OVERLOAD_BALL);

    public static void SetOverloadBall(int value, string? bindingToken, TransactionSource source)
    {
        Add(GAMESTATE.OVERLOAD_BALL, value);
        if (value != 0 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnHextechAddItem(value, GetOverloadBall(), source, bindingToken, TypeRewardAll.OVERLOAD_BALL);
    }
}
