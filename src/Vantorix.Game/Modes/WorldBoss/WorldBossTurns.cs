namespace Vantorix.Game;

/// <summary>
/// The player's attempts against the world boss. They come back over time; players who do not want to wait pay gold for the minutes.
/// </summary>
static class WorldBossTurns
{
    const string CountKey = "TotalTurnPlayBossMode", NextKey = "IntervalTime", VideoKey = "TimeAcceptActiveAds";
    const int GoldOfMinute = 1000, MinutesBetweenVideos = 30;

    static DateTime Now => TrustedTime.Instance.Now;

    public static int Most => MostOf(ItemManager.vip);

    public static int MostOf(int vip) => vip >= 11 ? 5 : 3;

    static TimeSpan Wait => TimeSpan.FromMinutes(ItemManager.vip >= 11 ? 15 : 30);

    static int Kept => MGEncryptedData.GetInt(CountKey, Most);

    /// <summary>Time until the next attempt comes back, never longer than usual, even if the clock was wrong before.</summary>
    public static TimeSpan Left => ItemManager.ReadTimestamp(NextKey, Now) - Now is var left && left > Wait ? Wait : left;

    /// <summary>Includes attempts that have come back since the last call.</summary>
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

    /// <summary>Price in gold for a fight without an attempt.</summary>
    public static int Price => PriceOf(Left);

    static int PriceOf(TimeSpan left) => GoldOfMinute * Math.Max(1, (int)left.TotalMinutes);

    static void Keep(int count, TimeSpan next)
    {
        MGEncryptedData.SetInt(CountKey, count);
        ItemManager.WriteTimestamp(NextKey, Now + next);
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Uses an attempt. Without one, it takes gold, and the wait for the next attempt starts again. Returns the seconds that were paid for, 0 if an
    /// attempt was used, or null if the player has too little gold.
    /// </summary>
    public static int? Take()
    {
        if (Count is > 0 and var count)
        {
            Keep(count - 1, count == Most ? Wait : Left);
            return 0;
        }
        int seconds = Math.Max(1, (int)Left.TotalSeconds);
        if (!Wallet.TryPay(PriceOf(TimeSpan.FromSeconds(seconds)), SpendGold.BossWorld))
            return null;
        Keep(0, Wait);
        return seconds;
    }

    /// <summary>Returns the attempt, or the gold that was paid instead. The next attempt is then as close as before.</summary>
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

    /// <summary>Each new boss starts with all attempts.</summary>
    public static void Refill() => MGEncryptedData.SetInt(CountKey, Most);
}
