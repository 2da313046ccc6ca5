namespace Vantorix.Game;

/// <summary>Counts the days on which the game was played, and its starts, which are called sessions.</summary>
public static class PlayHistory
{
    public static int GetDaysPlayed() => Counters.GetPlain(SaveKeys.DaysPlayed);

    public static void CountDayPlayed()
    {
        int days = GetDaysPlayed() + 1;
        Counters.SetPlain(SaveKeys.DaysPlayed, days);
        AnalyticsManager.Instance.PlayerProperties.SetPlayedDays(days);
        StoreLastDayPlayed();
        if (days > 2)
            OfferCounters.AdvanceSaleDay();
    }

    public static void StoreLastDayPlayed() => Counters.SetPlain("LastDayPlay", TrustedTime.Instance.Now.DayOfYear);

    static string SessionKey => SaveKeys.SessionsOnDay + GetDaysPlayed();

    /// <summary>Returns how often the game was started today.</summary>
    public static int GetSessionsToday() => Counters.GetPlain(SessionKey);

    public static void CountSessionToday() => Counters.SetPlain(SessionKey, GetSessionsToday() + 1);

    public static int GetTotalSessions() => Counters.GetProtected(SaveKeys.TotalSessions);

    public static void CountSessionInTotal() => Counters.SetProtected(SaveKeys.TotalSessions, GetTotalSessions() + 1);

    public static int GetCrystalBonusesToday() => Counters.GetPlain(SaveKeys.CrystalBonusesToday);

    public static void SetCrystalBonusesToday(int value) => Counters.SetPlain(SaveKeys.CrystalBonusesToday, value);
}
