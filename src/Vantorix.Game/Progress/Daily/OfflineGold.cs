namespace Vantorix.Game;

/// <summary>Gold earned while the player is away: a fixed amount every five minutes, for a day at most.</summary>
public static class OfflineGold
{
    const double MaxMinutes = 1440;
    const double MinMinutes = 360;
    const float BattlePassFactor = 1.2f;

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Zero if the clock was set back.</summary>
    public static TimeSpan TimeAway
    {
        get
        {
            TimeSpan away = Now - PlayerState.ReadTimestamp(SaveKeys.OfflineGoldStartTime, Now);
            return away > TimeSpan.Zero ? away : TimeSpan.Zero;
        }
    }

    public static double MinutesAway => Math.Min(MaxMinutes, TimeAway.TotalMinutes);

    /// <summary>Whether the player was away long enough to be offered the gold.</summary>
    public static bool IsWorthOffering => TimeAway.TotalMinutes >= MinMinutes;

    static int BaseGoldPerFiveMinutes => Math.Min(12, 6 + ProtectedData.Get(SaveKeys.CampaignLevel) / 30);

    static float BonusFactor => BattlePassManager.GetPassBought() == 1 ? BattlePassFactor : 1;

    /// <summary>Gold for every five minutes.</summary>
    public static float GoldPerFiveMinutes => BaseGoldPerFiveMinutes * BonusFactor;

    public static int EarnedGold => (int)((int)(MinutesAway * BaseGoldPerFiveMinutes / 5) * BonusFactor);

    /// <summary>Starts counting from zero.</summary>
    public static void Restart() => PlayerState.WriteTimestamp(SaveKeys.OfflineGoldStartTime, Now);
}
