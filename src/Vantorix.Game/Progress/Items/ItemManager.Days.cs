namespace Vantorix.Game;

// Counts the days played and the starts of the game.
public partial class ItemManager
{
    /// <summary>Returns the number of days on which the game was played.</summary>
    public static int GetDayTotalPlay() => GetStored(SaveKeys.COUNT_DAY_PLAYED);

    /// <summary>Counts a new day.</summary>
    public static void CountDayTotalPlay()
    {
        int days = GetDayTotalPlay() + 1;
        SetStored(SaveKeys.COUNT_DAY_PLAYED, days);
        AnalyticsManager.Instance.SetDayTotalPlayProperty(days);
        SetLastDayPlay();
        if (days > 2)
            AddDaySaleNew();
    }

    public static void SetLastDayPlay() => SetStored("LastDayPlay", TrustedTime.Instance.Now.DayOfYear);

    static string SessionKey => SaveKeys.SESSION_ON_DAY + GetDayTotalPlay();

    /// <summary>Returns how often the game was started on this day of play.</summary>
    public static int GetSessionOnDay() => GetStored(SessionKey);

    public static void CountSessionOnDay() => SetStored(SessionKey, GetSessionOnDay() + 1);

    public static int GetSessionPlay() => GetEncoded(SaveKeys.SESSION_PLAY);

    public static void CountSessionPlay() => SetEncoded(SaveKeys.SESSION_PLAY, GetSessionPlay() + 1);

    public static int GetTimeReceiveCrystal() => GetStored(SaveKeys.CRYSTAL_BONUS_TODAY);

    public static void SetTimeReceiveCrystal(int value) => SetStored(SaveKeys.CRYSTAL_BONUS_TODAY, value);
}
