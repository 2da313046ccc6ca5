namespace Vantorix.Game;

// Counts the days played and the starts of the game.
public partial class ItemManager
{
    /// <summary>Returns the number of days on which the game was played.</summary>
    public static int GetDayTotalPlay() => GetStored(GAMESTATE.COUNT_DAY_PLAYED);

    /// <summary>Counts a new day.</summary>
    public static void CountDayTotalPlay()
    {
        int days = GetDayTotalPlay() + 1;
        SetStored(GAMESTATE.COUNT_DAY_PLAYED, days);
        AnalyticsManager.Instance.SetDayTotalPlayProperty(days);
        SetLastDayPlay();
        if (days > 2)
            AddDaySaleNew();
    }

    public static void SetLastDayPlay() => SetStored("LastDayPlay", TrustedTime.Instance.Now.DayOfYear);

    static string SessionKey => GAMESTATE.SESSION_ON_DAY + GetDayTotalPlay();

    /// <summary>Returns how often the game was started on this day of play.</summary>
    public static int GetSessionOnDay() => GetStored(SessionKey);

    public static void CountSessionOnDay() => SetStored(SessionKey, GetSessionOnDay() + 1);

    public static int GetSessionPlay() => GetEncoded(GAMESTATE.SESSION_PLAY);

    public static void CountSessionPlay() => SetEncoded(GAMESTATE.SESSION_PLAY, GetSessionPlay() + 1);

    public static int GetTimeReceiveCrystal() => GetStored(GAMESTATE.CRYSTAL_BONUS_TODAY);

    public static void SetTimeReceiveCrystal(int value) => SetStored(GAMESTATE.CRYSTAL_BONUS_TODAY, value);
}
