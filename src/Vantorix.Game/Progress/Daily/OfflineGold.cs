namespace Vantorix.Game;

/// <summary>Gold that comes in while the player is away: so much every five minutes, for a day at most.</summary>
public static class OfflineGold
{
    const double MostMinutes = 1440, LeastMinutes = 360;
    const float BattlePassFactor = 1.2f;

    static DateTime Now => TimeFromToGoogle.Instance.Now;

    /// <summary>A clock that was set back gives nothing.</summary>
    public static TimeSpan Away => Now - ItemManager.ReadTimestamp(GAMESTATE.TIME_OFFLINE_GOLD, Now) is var away && away > TimeSpan.Zero ? away : TimeSpan.Zero;

    public static double Minutes => Math.Min(MostMinutes, Away.TotalMinutes);

    /// <summary>Worth a visit.</summary>
    public static bool IsDue => Away.TotalMinutes >= LeastMinutes;

    /// <summary>Every five minutes.</summary>
    public static int Rate => Math.Min(12, 6 + DecodeData.Get(GAMESTATE.LEVEL) / 30);

    public static int Amount
    {
        get
        {
            int gold = (int)(Minutes * Rate / 5);
            return BattlePassManager.GetBattlePassBuyed() == 1 ? (int)(gold * BattlePassFactor) : gold;
        }
    }

    /// <summary>The clock begins anew.</summary>
    public static void Restart() => ItemManager.WriteTimestamp(GAMESTATE.TIME_OFFLINE_GOLD, Now);
}
