namespace Vantorix.Game;

/// <summary>Gold earned while the player is away: a fixed amount every five minutes, for a day at most.</summary>
public static class OfflineGold
{
    /// <summary>Gold is earned for this time at most.</summary>
    const double MaxMinutes = 24 * 60;

    /// <summary>After a shorter absence, the gold is not offered yet.</summary>
    const double MinMinutes = 6 * 60;
    const float BattlePassFactor = 1.2f;

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Time since the gold was last claimed. Zero if the clock was set back.</summary>
    public static TimeSpan TimeAway
    {
        get
        {
            TimeSpan away = Now - PlayerValues.ReadTimestamp(SaveKeys.OfflineGoldStartTime, Now);
            return away > TimeSpan.Zero ? away : TimeSpan.Zero;
        }
    }

    /// <summary>The minutes for which the player gets gold.</summary>
    public static double MinutesAway => Math.Min(MaxMinutes, TimeAway.TotalMinutes);

    /// <summary>Whether the player was away long enough to be offered the gold.</summary>
    public static bool IsWorthOffering => TimeAway.TotalMinutes >= MinMinutes;

    /// <summary>Starts at 6 and rises by 1 with every 30 campaign levels, up to 12.</summary>
    static int BaseGoldPerFiveMinutes => Math.Min(12, 6 + ProtectedData.Get(SaveKeys.CampaignLevel) / 30);

    static float BonusFactor => BattlePassManager.IsPassBought() ? BattlePassFactor : 1;

    /// <summary>Includes the bonus of the battle pass.</summary>
    public static float GoldPerFiveMinutes => BaseGoldPerFiveMinutes * BonusFactor;

    public static int EarnedGold
    {
        get
        {
            int baseGold = (int)(MinutesAway * BaseGoldPerFiveMinutes / 5);
            return (int)(baseGold * BonusFactor);
        }
    }

    /// <summary>Starts counting from zero.</summary>
    public static void Restart() => PlayerValues.WriteTimestamp(SaveKeys.OfflineGoldStartTime, Now);
}
