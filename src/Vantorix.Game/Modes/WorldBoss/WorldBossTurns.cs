namespace Vantorix.Game;

/// <summary>
/// The player's turns at the world boss. Each fight uses up one of them, and used turns come back one after the other.
/// Players who have none left can pay gold for each minute of the wait.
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

    /// <summary>The number of turns when they were last stored. Others may have come back since then.</summary>
    static int StoredCount => SaveData.GetInt(CountKey, MaxCount);

    /// <summary>
    /// The rest of the wait for the next turn, never longer than usual, even if the clock was wrong before. Below zero
    /// if the wait is over, but <see cref="AddReturnedTurns"/> has not run since.
    /// </summary>
    static TimeSpan WaitLeft
    {
        get
        {
            TimeSpan left = PlayerValues.ReadTimestamp(NextTurnKey, Now) - Now;
            return left > RefillTime ? RefillTime : left;
        }
    }

    /// <summary>The turns that the player has now.</summary>
    public static int Count
    {
        get
        {
            AddReturnedTurns();
            return StoredCount;
        }
    }

    /// <summary>The time until the next turn comes back, if any is missing.</summary>
    public static TimeSpan TimeToNextTurn
    {
        get
        {
            AddReturnedTurns();
            return WaitLeft;
        }
    }

    /// <summary>
    /// Stores the turns that have come back since they were last stored, and begins the wait for the next one.
    /// </summary>
    static void AddReturnedTurns()
    {
        int missing = MaxCount - StoredCount;
        if (missing <= 0 || WaitLeft > TimeSpan.Zero)
            return;
        // One turn came back when the wait was over, and one more for each full wait since then.
        TimeSpan overdue = -WaitLeft;
        int returned = Math.Min(missing, 1 + (int)(overdue / RefillTime));
        Store(StoredCount + returned, returned * RefillTime - overdue);
    }

    /// <summary>Price in gold for a fight without a turn, which is that of the rest of the wait.</summary>
    public static int PriceWithoutTurn => GetWaitPrice(TimeToNextTurn);

    static int GetWaitPrice(TimeSpan wait) => GoldPerMinute * Math.Max(1, (int)wait.TotalMinutes);

    static void Store(int count, TimeSpan timeToNext)
    {
        SaveData.SetInt(CountKey, count);
        PlayerValues.WriteTimestamp(NextTurnKey, Now + timeToNext);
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
            Store(count - 1, count == MaxCount ? RefillTime : WaitLeft);
            return 0;
        }
        int seconds = Math.Max(1, (int)WaitLeft.TotalSeconds);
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
        // The payment has started a new wait. Go on with the old one instead, as if it had never been interrupted.
        TimeSpan sincePayment = RefillTime - WaitLeft;
        PlayerValues.WriteTimestamp(NextTurnKey, Now + paidWait - sincePayment);
    }

    /// <summary>Whether the free turn is offered, which is only for players who have none left.</summary>
    public static bool CanTakeFreeTurn
    {
        get
        {
            if (Count != 0)
                return false;
            TimeSpan left = PlayerValues.ReadTimestamp(NextFreeTurnKey, Now) - Now;
            // If the wait is longer than usual, the clock was wrong when it began.
            return left <= TimeSpan.Zero || left > TimeSpan.FromMinutes(MinutesBetweenFreeTurns);
        }
    }

    public static void AddFreeTurn()
    {
        PlayerValues.WriteTimestamp(NextFreeTurnKey, Now.AddMinutes(MinutesBetweenFreeTurns));
        Store(Count + 1, WaitLeft);
    }

    /// <summary>Each new boss starts with all turns.</summary>
    public static void Refill() => SaveData.SetInt(CountKey, MaxCount);
}
