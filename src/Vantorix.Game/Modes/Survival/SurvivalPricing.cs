namespace Vantorix.Game;

/// <summary>
/// Price of the next survival race. Some races a day are free, then each costs one crystal more. A free reward can
/// replace the first crystal, and gold the next prices.
/// </summary>
public sealed class SurvivalPricing
{
    public const int SubscriptionFreeRaces = 1;

    const int FreeRacesOnFirstDay = 3;
    const int GoldPerCrystal = 4000;
    const string RacesTodayKey = "survivalMatchCount";
    const string WinsTodayKey = "wonSurvival";
    const string DayNumberKey = "returnDaySurvival";
    const string NextDayKey = "survivalDay2";
    const string LastRaceKey = "survivalLastRace";

    /// <summary>
    /// Stores <see cref="UnusedFreeReward"/> if the player has taken a race as a free reward. When a race has used it,
    /// the value is the id of that race, in case it is called off.
    /// </summary>
    const string FreeRewardKey = "survivalVideo";
    const string UnusedFreeReward = "waits";

    readonly int freeRacesToday;

    public static int RacesToday => SaveData.GetInt(RacesTodayKey);
    public static int WinsToday => SaveData.GetInt(WinsTodayKey);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Calculates today's prices. If a new day has begun, this first pays the prizes of the last one.
    /// </summary>
    public SurvivalPricing()
    {
        if (IsDayOver)
            BeginDay();
        freeRacesToday = GetFreeRacesOnDay(SaveData.GetInt(DayNumberKey));
    }

    public int FreeRacesLeft => Math.Max(0, freeRacesToday - RacesToday);

    /// <summary>Number of free races tomorrow. After the first day there are fewer.</summary>
    public static int FreeRacesTomorrow => GetFreeRacesOnDay(SaveData.GetInt(DayNumberKey) + 1);

    /// <param name="day">0 for the first day on which the player races.</param>
    static int GetFreeRacesOnDay(int day)
    {
        int races = day <= 0 ? FreeRacesOnFirstDay : OperatorSettings.FreeSurvivalTurnsPerDay;
        races += GetVipFreeRaces(VipStatus.Level);
        if (Subscriptions.IsActive(SubscriptionKind.BattleSubscription))
            races += SubscriptionFreeRaces;
        return races;
    }

    /// <summary>Returns the additional free races a day for a VIP level.</summary>
    public static int GetVipFreeRaces(int vip) => vip >= 5 ? 1 : 0;

    /// <summary>Returns the price in crystals; 0 for a free race.</summary>
    public int GetCrystalPrice() => HasUnusedFreeReward ? 0 : Math.Max(0, RacesToday - freeRacesToday + 1);

    /// <summary>Returns the gold that can be paid instead; 0 if only crystals are accepted.</summary>
    public int GetGoldPrice()
    {
        int crystals = GetCrystalPrice();
        // For one crystal, there is a free reward instead.
        return crystals is 2 or 3 ? GoldPerCrystal * (crystals - 1) : 0;
    }

    public bool CanTakeFreeReward() => GetCrystalPrice() == 1;

    static bool HasUnusedFreeReward => SaveData.GetString(FreeRewardKey) == UnusedFreeReward;

    /// <summary>
    /// Makes the next race free, whenever it starts, so that leaving the waiting room does not waste the free reward.
    /// </summary>
    public static void MakeNextRaceFree() => SaveData.SetString(FreeRewardKey, UnusedFreeReward);

    /// <summary>Returns when the next free races become available.</summary>
    public static DateTime GetNextDayStart() => Counters.ReadTimestamp(NextDayKey, DateTime.MinValue);

    public static bool IsDayOver => GetNextDayStart() <= Now;

    /// <summary>
    /// Ends the last day for players who have stopped racing, so that they get their prizes. Those who never raced keep
    /// their first day.
    /// </summary>
    internal static void EndDayIfOver()
    {
        if (IsDayOver && GetNextDayStart() != DateTime.MinValue)
            BeginDay();
    }

    static void BeginDay()
    {
        SurvivalAwards.PayUnclaimed();
        SaveData.SetInt(DayNumberKey, SaveData.GetInt(DayNumberKey, -1) + 1);
        SaveData.SetInt(WinsTodayKey, 0);
        SaveData.SetInt(RacesTodayKey, 0);
        Counters.WriteTimestamp(NextDayKey, SessionStart.GetNextMidnight());
        MatchRecords.SetCrystalsFromSurvivalToday(0);
        SurvivalAwards.BeginDay();
        SurvivalPointCalculator.ResetReduction();
    }

    /// <summary>Counts a race. Call it when the race starts, not when the player enters the waiting room.</summary>
    public static void CountRace(string raceId)
    {
        // The day may have changed since the player entered.
        SurvivalPricing pricing = new();
        if (HasUnusedFreeReward && pricing.FreeRacesLeft == 0)
            SaveData.SetString(FreeRewardKey, raceId);
        SaveData.SetInt(RacesTodayKey, RacesToday + 1);
        SaveData.SetString(LastRaceKey, raceId);
    }

    public static void CountWin() => SaveData.SetInt(WinsTodayKey, WinsToday + 1);

    /// <summary>Undoes the count of a race that was called off, and gives its free reward back.</summary>
    public static void RefundRace(string raceId)
    {
        if (SaveData.GetString(LastRaceKey) != raceId)
            return;
        SaveData.SetString(LastRaceKey, "");
        if (SaveData.GetString(FreeRewardKey) == raceId)
            MakeNextRaceFree();
        SaveData.SetInt(RacesTodayKey, Math.Max(0, RacesToday - 1));
    }
}
