/*
 * Keeps play counters in PlayerValues. The number of days played is part of the key for the day's
 * sessions, so CountDayPlayed must run before CountSessionToday for a start to count towards the
 * new day.
 */
namespace Vantorix.Game;

/// <summary>Counts the days on which the game was played, and its starts, which are called sessions.</summary>
public static class PlayHistory
{
    public static int GetDaysPlayed() => PlayerValues.GetPlain(SaveKeys.DaysPlayed);

    public static void CountDayPlayed()
    {
        int days = GetDaysPlayed() + 1;
        PlayerValues.SetPlain(SaveKeys.DaysPlayed, days);
        AnalyticsManager.Instance.PlayerProperties.SetPlayedDays(days);
        StoreLastDayPlayed();
        // The third day counted is the first to advance the sale day.
        if (days > 2)
            OfferCounters.AdvanceSaleDay();
    }

    /// <summary>
    /// Stores 1 to 366 without the year, so the same date next year can give an equal number.
    /// </summary>
    public static void StoreLastDayPlayed() => PlayerValues.SetPlain("LastDayPlay", TrustedTime.Instance.Now.DayOfYear);

    static string SessionKey => SaveKeys.SessionsOnDay + GetDaysPlayed();

    /// <summary>Returns how often the game was started today.</summary>
    public static int GetSessionsToday() => PlayerValues.GetPlain(SessionKey);

    public static void CountSessionToday() => PlayerValues.SetPlain(SessionKey, GetSessionsToday() + 1);

    public static int GetTotalSessions() => PlayerValues.GetProtected(SaveKeys.TotalSessions);

    public static void CountSessionInTotal() =>
        PlayerValues.SetProtected(SaveKeys.TotalSessions, GetTotalSessions() + 1);

    /// <summary>
    /// The key has no day number, unlike SessionKey, so CountDayPlayed leaves this value unchanged.
    /// </summary>
    public static int GetCrystalBonusesToday() => PlayerValues.GetPlain(SaveKeys.CrystalBonusesToday);

    public static void SetCrystalBonusesToday(int value) => PlayerValues.SetPlain(SaveKeys.CrystalBonusesToday, value);
}
