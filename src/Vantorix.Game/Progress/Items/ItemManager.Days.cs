namespace Vantorix.Game;

// Days and starts of the game.
public partial class ItemManager
{
    /// <summary>Days on which the game was played.</summary>
    public static int GetDayTotalPlay() => Kept("DayTotalPlay");

    /// <summary>A new day has begun.</summary>
    public static void CountDayTotalPlay()
    {
        int days = GetDayTotalPlay() + 1;
        Keep("DayTotalPlay", days);
        AnalyticsManager.Instance.SetDayTotalPlayProperty(days);
        SetLastDayPlay();
        if (days > 2)
            AddDaySaleNew();
    }
    public static void SetLastDayPlay() => Keep("LastDayPlay", TrustedTime.Instance.Now.DayOfYear);

    static string SessionKey => GAMESTATE.SESSION_ON_DAY + GetDayTotalPlay();

    /// <summary>Starts of the game on this play day.</summary>
    public static int GetSessionOnDay() => Kept(SessionKey);
    public static void CountSessionOnDay() => Keep(SessionKey, GetSessionOnDay() + 1);

    public static int GetSessionPlay() => Coded(GAMESTATE.SESSION_PLAY);
    public static void CountSessionPlay() => Code(GAMESTATE.SESSION_PLAY, GetSessionPlay() + 1);

    public static int GetTimeReceiveCrystal() => Kept("TimeReceiveCrystal");
    public static void SetTimeReceiveCrystal(int value) => Keep("TimeReceiveCrystal", value);
}
