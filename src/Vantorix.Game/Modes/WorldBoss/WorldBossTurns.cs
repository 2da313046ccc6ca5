namespace Vantorix.Game;

/// <summary>
/// The player's turns at the world boss. Used turns come back one after the other. Players who do not want to wait for
/// the next one pay gold for each minute.
/// </summary>
static class WorldBossTurns
{
    const string CountKey = "TotalTurnPlayBossMode";
    const string NextTurnKey = "IntervalTime";
    const string NextFreeTurnKey = "TimeAcceptActiveAds";
    const int GoldPerMinute = 1000;
    const int MinutesBetweenFreeTurns = 30;

    /// <summary>The VIP level that brings more turns, and each of them sooner.</summary>
    const int VipLevelForMore = 11;

    static DateTime Now => TrustedTime.Instance.Now;

    public static int MaxCount => GetMaxCount(VipStatus.Level);

    public static int GetMaxCount(int vip) => vip >= VipLevelForMore ? 5 : 3;

    /// <summary>The time until one turn comes back.</summary>
    static TimeSpan RefillTime => TimeSpan.FromMinutes(VipStatus.Level >= VipLevelForMore ? 15 : 30);

    /// <summary>Without the turns that have come back since the value was stored.</summary>
    static int StoredCount => SaveData.GetInt(CountKey, MaxCount);

    /// <summary>
    /// Time until the next turn comes back, never longer than usual, even if the clock was wrong before. Below zero
    /// if the turn is back, but not yet in <see cref="StoredCount"/>.
    /// </summary>
    public static TimeSpan TimeToNextTurn
    {
        get
        {
            TimeSpan left = Counters.ReadTimestamp(NextTurnKey, Now) - Now;
            return left > RefillTime ? RefillTime : left;
        }
    }

    /// <summary>The turns that the player has now. Stores those that have come back since the last call.</summary>
    public static int Count
    {
        get
        {
            int stored = StoredCount;
            if (stored >= MaxCount || TimeToNextTurn > TimeSpan.Zero)
                return stored;
            TimeSpan overdue = -TimeToNextTurn;
            int regained = Math.Min(MaxCount - stored, 1 + (int)(overdue / RefillTime));
            Store(stored + regained, regained * RefillTime - overdue);
            return stored + regained;
        }
    }

    /// <summary>Price in gold for a fight without a turn.</summary>
    public static int PriceWithoutTurn => GetWaitPrice(TimeToNextTurn);

    static int GetWaitPrice(TimeSpan left) => GoldPerMinute * Math.Max(1, (int)left.TotalMinutes);

    static void Store(int count, TimeSpan timeToNext)
    {
        SaveData.SetInt(CountKey, count);
        Counters.WriteTimestamp(NextTurnKey, Now + timeToNext);
        SaveData.Save();
    }

    /// <summary>
    /// Uses a turn. A player who has none pays for the rest of the wait instead, and the next wait begins.
    /// </summary>
    /// <returns>
    /// The seconds of the wait that the player has paid for, which are 0 if there was a turn. Null if the player has
    /// too little gold.
    /// </returns>
    public static int? UseOrBuyTurn()
    {
        int count = Count;
        if (count > 0)
        {
            // If no turn was missing, the wait for the next one begins now.
            Store(count - 1, count == MaxCount ? RefillTime : TimeToNextTurn);
            return 0;
        }
        int seconds = Math.Max(1, (int)TimeToNextTurn.TotalSeconds);
        if (!Wallet.TryPay(GetWaitPrice(TimeSpan.FromSeconds(seconds)), GoldUse.BossWorld))
            return null;
        Store(0, RefillTime);
        return seconds;
    }

    /// <summary>
    /// Gives back the turn, or the gold that was paid instead. The next turn is then as close as before.
    /// </summary>
    /// <param name="paidSeconds">The result of <see cref="UseOrBuyTurn"/>.</param>
    public static void Refund(int paidSeconds)
    {
        bool wasTurnUsed = paidSeconds == 0;
        if (wasTurnUsed)
        {
            SaveData.SetInt(CountKey, StoredCount + 1);
            return;
        }
        TimeSpan paidWait = TimeSpan.FromSeconds(paidSeconds);
        Wallet.RefundGold(GetWaitPrice(paidWait));
        // The payment has started a new wait. Put the rest of the old one in its place.
        Counters.WriteTimestamp(NextTurnKey, Now + TimeToNextTurn - RefillTime + paidWait);
    }

    /// <summary>Whether the free turn is offered, which is only for players who have none left.</summary>
    public static bool CanTakeFreeTurn
    {
        get
        {
            if (Count != 0)
                return false;
            TimeSpan left = Counters.ReadTimestamp(NextFreeTurnKey, Now) - Now;
            // If the wait is longer than usual, the clock was wrong when it began.
            return left <= TimeSpan.Zero || left > TimeSpan.FromMinutes(MinutesBetweenFreeTurns);
        }
    }

    public static void AddFreeTurn()
    {
        Counters.WriteTimestamp(NextFreeTurnKey, Now.AddMinutes(MinutesBetweenFreeTurns));
        Store(Count + 1, TimeToNextTurn);
    }

    /// <summary>Each new boss starts with all turns.</summary>
    public static void Refill() => SaveData.SetInt(CountKey, MaxCount);
}
