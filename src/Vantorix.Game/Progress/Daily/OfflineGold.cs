namespace Vantorix.Game;

/// <summary>Gold earned while the player is away: a fixed amount every five minutes, for a day at most.</summary>
public static class OfflineGold
{
    const double MaxMinutes = 1440;
    const double MinMinutes = 360;
    const float BattlePassFactor = 1.2f;

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Zero if the clock was set back.</summary>
    public static TimeSpan Away
    {
        get
        {
            TimeSpan away = Now - ItemManager.ReadTimestamp(SaveKeys.TIME_OFFLINE_GOLD, Now);
            return away > TimeSpan.Zero ? away : TimeSpan.Zero;
        }
    }

    public static double Minutes => Math.Min(MaxMinutes, Away.TotalMinutes);

    /// <summary>Whether the player was away long enough to be offered the gold.</summary>
    public static bool IsDue => Away.TotalMinutes >= MinMinutes;

    static int BaseRate => Math.Min(12, 6 + DecodeData.Get(SaveKeys.LEVEL) / 30);

    static float Factor => BattlePassManager.GetBattlePassBought() == 1 ? BattlePassFactor : 1;

    /// <summary>Gold for every five minutes.</summary>
    public static float Rate => BaseRate * Factor;

    public static int Amount => (int)((int)(Minutes * BaseRate / 5) * Factor);

    /// <summary>Starts counting from zero.</summary>
    public static void Restart() => ItemManager.WriteTimestamp(SaveKeys.TIME_OFFLINE_GOLD, Now);
}
