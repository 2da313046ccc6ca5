namespace Vantorix.Game;

/// <summary>
/// The player's attempts against the world boss. They come back over time; players who do not want to wait pay gold for
/// the minutes.
/// </summary>
static class WorldBossTurns
{
    const string CountKey = "TotalTurnPlayBossMode";
    const string NextKey = "IntervalTime";
    const string VideoKey = "TimeAcceptActiveAds";
    const int GoldPerMinute = 1000;
    const int MinutesBetweenVideos = 30;

    static DateTime Now => TrustedTime.Instance.Now;

    public static int MaxTurns => MaxTurnsOfVip(ItemManager.vip);

    public static int MaxTurnsOfVip(int vip) => vip >= 11 ? 5 : 3;

    static TimeSpan RefillTime => TimeSpan.FromMinutes(ItemManager.vip >= 11 ? 15 : 30);

    static int StoredCount => MGEncryptedData.GetInt(CountKey, MaxTurns);

    /// <summary>
    /// Time until the next attempt comes back, never longer than usual, even if the clock was wrong before.
    /// </summary>
    public static TimeSpan TimeToNextTurn
    {
        get
        {
            TimeSpan left = ItemManager.ReadTimestamp(NextKey, Now) - Now;
            return left > RefillTime ? RefillTime : left;
        }
    }

    /// <summary>Includes attempts that have come back since the last call.</summary>
    public static int Count
    {
        get
        {
            int stored = StoredCount;
            if (stored >= MaxTurns || TimeToNextTurn > TimeSpan.Zero)
                return stored;
            int regained = Math.Min(MaxTurns - stored, 1 + (int)(-TimeToNextTurn / RefillTime));
            Store(stored + regained, TimeToNextTurn + regained * RefillTime);
            return stored + regained;
        }
    }

    /// <summary>Price in gold for a fight without an attempt.</summary>
    public static int Price => PriceOf(TimeToNextTurn);

    static int PriceOf(TimeSpan left) => GoldPerMinute * Math.Max(1, (int)left.TotalMinutes);

    static void Store(int count, TimeSpan next)
    {
        MGEncryptedData.SetInt(CountKey, count);
        ItemManager.WriteTimestamp(NextKey, Now + next);
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Uses an attempt. Without one, it takes gold, and the wait for the next attempt starts again. Returns the seconds
    /// that were paid for, 0 if an attempt was used, or null if the player has too little gold.
    /// </summary>
    public static int? UseTurn()
    {
        if (Count is > 0 and var count)
        {
            Store(count - 1, count == MaxTurns ? RefillTime : TimeToNextTurn);
            return 0;
        }
        int seconds = Math.Max(1, (int)TimeToNextTurn.TotalSeconds);
        if (!Wallet.TryPay(PriceOf(TimeSpan.FromSeconds(seconds)), SpendGold.BossWorld))
            return null;
        Store(0, RefillTime);
        return seconds;
    }

    /// <summary>
    /// Returns the attempt, or the gold that was paid instead. The next attempt is then as close as before.
    /// </summary>
    public static void Refund(int seconds)
    {
        if (seconds == 0)
        {
            MGEncryptedData.SetInt(CountKey, StoredCount + 1);
            return;
        }
        TimeSpan paidFor = TimeSpan.FromSeconds(seconds);
        Wallet.RefundGold(PriceOf(paidFor));
        ItemManager.WriteTimestamp(NextKey, Now + TimeToNextTurn - RefillTime + paidFor);
    }

    public static bool CanWatchVideo
    {
        get
        {
            if (Count != 0)
                return false;
            TimeSpan left = ItemManager.ReadTimestamp(VideoKey, Now) - Now;
            // If the wait is longer than usual, the clock was wrong when it began.
            return left <= TimeSpan.Zero || left > TimeSpan.FromMinutes(MinutesBetweenVideos);
        }
    }

    public static void AddVideoTurn()
    {
        ItemManager.WriteTimestamp(VideoKey, Now.AddMinutes(MinutesBetweenVideos));
        Store(Count + 1, TimeToNextTurn);
    }

    /// <summary>Each new boss starts with all attempts.</summary>
    public static void Refill() => MGEncryptedData.SetInt(CountKey, MaxTurns);
}
