namespace Vantorix.Game;

/// <summary>How often the player can fight the world's boss. Turns come back by the clock; who cannot wait pays for the minutes.</summary>
static class WorldBossTurns
{
    const string CountKey = "TotalTurnPlayBossMode", NextKey = "IntervalTime", VideoKey = "TimeAcceptActiveAds";
    const int GoldOfMinute = 1000, MinutesBetweenVideos = 30;

    static DateTime Now => TrustedTime.Instance.Now;

    public static int Most => MostOf(ItemManager.vip);

    public static int MostOf(int vip) => vip >= 11 ? 5 : 3;

    static TimeSpan Wait => TimeSpan.FromMinutes(ItemManager.vip >= 11 ? 15 : 30);

    static int Kept => MGEncryptedData.GetInt(CountKey, Most);

    /// <summary>Until one more has come back. After a clock that was wrong it is never longer than usual.</summary>
    public static TimeSpan Left => ItemManager.ReadTimestamp(NextKey, Now) - Now is var left && left > Wait ? Wait : left;

    /// <summary>Those that have come back since the last look are counted first.</summary>
    public static int Count
    {
        get
        {
            int kept = Kept;
            if (kept >= Most || Left > TimeSpan.Zero)
                return kept;
            int back = Math.Min(Most - kept, 1 + (int)(-Left / Wait));
            Keep(kept + back, Left + back * Wait);
            return kept + back;
        }
    }

    /// <summary>In gold, for a fight without a turn.</summary>
    public static int Price => PriceOf(Left);

    static int PriceOf(TimeSpan left) => GoldOfMinute * Math.Max(1, (int)left.TotalMinutes);

    static void Keep(int count, TimeSpan next)
    {
        MGEncryptedData.SetInt(CountKey, count);
        ItemManager.WriteTimestamp(NextKey, Now + next);
        MGEncryptedData.Save(false);
    }

    /// <summary>Without one it costs gold, and the next one is as far away as ever. Returns the seconds that were paid for, none for a turn.</summary>
    public static int Take()
    {
        if (Count is > 0 and var count)
        {
            Keep(count - 1, count == Most ? Wait : Left);
            return 0;
        }
        int seconds = Math.Max(1, (int)Left.TotalSeconds);
        if (!Wallet.TryPay(PriceOf(TimeSpan.FromSeconds(seconds)), SpendGold.BossWorld))
            return 0;
        Keep(0, Wait);
        return seconds;
    }

    /// <summary>The turn, or the gold that was paid for want of one: then the next one is as near again as it was.</summary>
    public static void GiveBack(int seconds)
    {
        if (seconds == 0)
        {
            MGEncryptedData.SetInt(CountKey, Kept + 1);
            return;
        }
        TimeSpan paidFor = TimeSpan.FromSeconds(seconds);
        Wallet.GiveBack(PriceOf(paidFor));
        ItemManager.WriteTimestamp(NextKey, Now + Left - Wait + paidFor);
    }

    public static bool CanWatch => Count == 0 && ItemManager.ReadTimestamp(VideoKey, Now) - Now is var left && (left <= TimeSpan.Zero || left > TimeSpan.FromMinutes(MinutesBetweenVideos));

    public static void AddByVideo()
    {
        ItemManager.WriteTimestamp(VideoKey, Now.AddMinutes(MinutesBetweenVideos));
        Keep(Count + 1, Left);
    }

    /// <summary>A new boss is met with all of them.</summary>
    public static void Refill() => MGEncryptedData.SetInt(CountKey, Most);
}
