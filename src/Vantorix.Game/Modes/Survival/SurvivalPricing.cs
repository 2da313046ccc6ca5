namespace Vantorix.Game;

/// <summary>
/// Price of the next survival race. Some races a day are free, and the further ones cost 1, 2, 3, 4 and more crystals.
/// </summary>
/// <remarks>
/// Instead of 1 crystal, players can take the race as a free reward, which is a gift for pressing a button. Instead of
/// 2 or 3 crystals, they can pay gold.
/// </remarks>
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
    /// Contains <see cref="UnusedFreeReward"/> if the player has taken the next race as a free reward. Once that race
    /// has started, contains its id, because it may still be called off.
    /// </summary>
    const string FreeRewardKey = "survivalVideo";
    const string UnusedFreeReward = "waits";

    readonly int freeRacesToday;

    public static int RacesToday => SaveData.GetInt(RacesTodayKey);
    public static int WinsToday => SaveData.GetInt(WinsTodayKey);

    static DateTime Now => TrustedTime.Instance.Now;

    SurvivalPricing(int freeRacesToday) => this.freeRacesToday = freeRacesToday;

    /// <summary>
    /// Returns today's prices. If the last day is over, this first begins a new one, and pays what the player has not
    /// claimed.
    /// </summary>
    public static SurvivalPricing GetForToday()
    {
        if (IsDayOver)
            BeginDay();
        return new(GetFreeRacesOnDay(SaveData.GetInt(DayNumberKey)));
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
        return crystals is 2 or 3 ? GoldPerCrystal * (crystals - 1) : 0;
    }

    /// <summary>Whether the player can take the race as a free reward instead of paying.</summary>
    public bool CanTakeFreeReward() => GetCrystalPrice() == 1;

    static bool HasUnusedFreeReward => SaveData.GetString(FreeRewardKey) == UnusedFreeReward;

    /// <summary>
    /// Uses the free reward for the next race that starts. Leaving the waiting room does not waste it.
    /// </summary>
    public static void MakeNextRaceFree() => SaveData.SetString(FreeRewardKey, UnusedFreeReward);

    /// <summary>Returns when the next free races become available.</summary>
    public static DateTime GetNextDayStart() => PlayerValues.ReadTimestamp(NextDayKey, DateTime.MinValue);

    public static bool IsDayOver => GetNextDayStart() <= Now;

    /// <summary>
    /// Ends the last day for players who have stopped racing, so that they get their awards. Those who never raced keep
    /// their first day.
    /// </summary>
    internal static void BeginDayIfDue()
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
        PlayerValues.WriteTimestamp(NextDayKey, GameCalendar.NextMidnight);
        SurvivalRecords.CrystalsToday = 0;
        SurvivalAwards.BeginDay();
        SurvivalPointCalculator.ResetReduction();
    }

    /// <summary>Counts a race. Call it when the race starts, not when the player enters the waiting room.</summary>
    public static void CountRace(string raceId)
    {
        // The day may have changed since the player entered.
        SurvivalPricing pricing = GetForToday();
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
