namespace Vantorix.Game;

/// <summary>
/// Price of the next survival race. Some races a day are free, then each costs one crystal more. A video or gold can
/// replace the first prices.
/// </summary>
public sealed class SurvivalJoinCost
{
    const int FirstDayTurns = 3;
    const int GoldPerCrystal = 4000;
    const string FlownKey = "survivalMatchCount";
    const string WonKey = "wonSurvival";
    const string DaysKey = "returnDaySurvival";
    const string NextDayKey = "survivalDay2";
    const string LastRaceKey = "survivalLastRace";

    /// <summary>
    /// Key of a watched video. Its value is <see cref="UnusedVideo"/> until a race uses the video, and then the id of
    /// that race, in case it is called off.
    /// </summary>
    const string Video = "survivalVideo";
    const string UnusedVideo = "waits";

    readonly int freeTurns;

    public static int FlownToday => MGEncryptedData.GetInt(FlownKey);
    public static int WonToday => MGEncryptedData.GetInt(WonKey);

    static DateTime Now => TrustedTime.Instance.Now;

    public SurvivalJoinCost()
    {
        if (IsDayOver)
            BeginDay();
        freeTurns = FreeTurnsOn(MGEncryptedData.GetInt(DaysKey));
    }

    static int FreeTurnsOn(int day) =>
        (day <= 0 ? FirstDayTurns : ItemManager.free_turn_survival)
        + FreeTurnsOfVip(ItemManager.vip)
        + (ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription) ? FreeTurnsOfSubscription : 0);

    /// <summary>Number of free races tomorrow. After the first day there are fewer.</summary>
    public static int FreeTurnsOfNextDay => FreeTurnsOn(MGEncryptedData.GetInt(DaysKey) + 1);

    public const int FreeTurnsOfSubscription = 1;

    /// <summary>Returns the additional free races a day for a VIP level.</summary>
    public static int FreeTurnsOfVip(int vip) => vip >= 5 ? 1 : 0;

    public int FreeTurnsLeft => Math.Max(0, freeTurns - FlownToday);

    /// <summary>Returns the price in crystals; 0 for a free race.</summary>
    public int GetBetAmount() => IsVideoWatched ? 0 : Math.Max(0, FlownToday - freeTurns + 1);

    static bool IsVideoWatched => MGEncryptedData.GetString(Video) == UnusedVideo;

    /// <summary>
    /// Makes the next race free, whenever it starts, so that leaving the waiting room does not waste the video.
    /// </summary>
    public static void WatchVideo() => MGEncryptedData.SetString(Video, UnusedVideo);

    /// <summary>Returns the gold that can be paid instead; 0 if only crystals are accepted.</summary>
    public int GetSecondChoiceBet() => GetBetAmount() is 2 or 3 ? GoldPerCrystal * (GetBetAmount() - 1) : 0;

    public bool IsSecondChoiceWatchVideo() => GetBetAmount() == 1;

    /// <summary>Returns when the next free races become available.</summary>
    public static DateTime GetRemainFreeTurnTime() => ItemManager.ReadTimestamp(NextDayKey, DateTime.MinValue);

    public static bool IsDayOver => GetRemainFreeTurnTime() <= Now;

    /// <summary>
    /// Ends the last day for players who have stopped racing, so that they get their prizes. Those who never raced keep
    /// their first day.
    /// </summary>
    internal static void EndDay()
    {
        if (IsDayOver && GetRemainFreeTurnTime() != DateTime.MinValue)
            BeginDay();
    }

    static void BeginDay()
    {
        SurvivalAwards.PayUnclaimed();
        MGEncryptedData.SetInt(DaysKey, MGEncryptedData.GetInt(DaysKey, -1) + 1);
        MGEncryptedData.SetInt(WonKey, 0);
        MGEncryptedData.SetInt(FlownKey, 0);
        ItemManager.WriteTimestamp(NextDayKey, ItemManager.NextMidnight());
        ItemManager.SetCrystalDropSurvival(0);
        SurvivalAwards.BeginDay();
        SurvivalPVPPointCalculator.Reset();
    }

    /// <summary>Counts a race. Call it when the race starts, not when the player enters the waiting room.</summary>
    public static void IncreaseMatchCount(string raceId)
    {
        // The day may have changed since the player entered.
        SurvivalJoinCost cost = new();
        if (IsVideoWatched && cost.FreeTurnsLeft == 0)
            MGEncryptedData.SetString(Video, raceId);
        MGEncryptedData.SetInt(FlownKey, FlownToday + 1);
        MGEncryptedData.SetString(LastRaceKey, raceId);
    }

    public static void CountVictory() => MGEncryptedData.SetInt(WonKey, WonToday + 1);

    /// <summary>Undoes the count of a race that was called off, and makes its video available again.</summary>
    public static void RefundRace(string raceId)
    {
        if (MGEncryptedData.GetString(LastRaceKey) != raceId)
            return;
        MGEncryptedData.SetString(LastRaceKey, "");
        if (MGEncryptedData.GetString(Video) == raceId)
            WatchVideo();
        MGEncryptedData.SetInt(FlownKey, Math.Max(0, FlownToday - 1));
    }
}
