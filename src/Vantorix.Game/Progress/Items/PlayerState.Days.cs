/*
 * Counts days and sessions in the save file. The session counter for a day has the number of days
 * played in its key, so CountDayPlayed switches to another counter without a reset. On a new day
 * it must therefore run before CountSessionToday, or the session is added to the previous day.
 */
namespace Vantorix.Game;

// Counts the days played and the starts of the game.
public partial class PlayerState
{
    public static int GetDaysPlayed() => GetStored(SaveKeys.DaysPlayed);

    public static void CountDayPlayed()
    {
        int days = GetDaysPlayed() + 1;
        SetStored(SaveKeys.DaysPlayed, days);
        AnalyticsManager.Instance.SetPlayedDaysProperty(days);
        StoreLastDayPlayed();
        // Sale days advance from the third day played onwards.
        if (days > 2)
            AdvanceSaleDay();
    }

    public static void StoreLastDayPlayed() => SetStored("LastDayPlay", TrustedTime.Instance.Now.DayOfYear);

    static string SessionKey => SaveKeys.SessionsOnDay + GetDaysPlayed();

    /// <summary>Returns how often the game was started today.</summary>
    public static int GetSessionsToday() => GetStored(SessionKey);

    public static void CountSessionToday() => SetStored(SessionKey, GetSessionsToday() + 1);

    public static int GetTotalSessions() => GetProtected(SaveKeys.SessionNumber);

    public static void CountSessionInTotal() => SetProtected(SaveKeys.SessionNumber, GetTotalSessions() + 1);

    public static int GetCrystalBonusesToday() => GetStored(SaveKeys.CrystalBonusesToday);

    public static void SetCrystalBonusesToday(int value) => SetStored(SaveKeys.CrystalBonusesToday, value);
}
