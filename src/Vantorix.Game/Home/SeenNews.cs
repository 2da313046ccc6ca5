namespace Vantorix.Game;

/// <summary>
/// Limits red dots to what is new. After the player has seen a place, its dot stays off until something is added there
/// or a new day begins.
/// </summary>
public static class SeenNews
{
    const string Key = "SeenNews";

    /// <summary>A saved value is the number of the day times this, plus the number of things that were seen.</summary>
    const int DayFactor = 1000;

    /// <summary>Records that the player has seen the news of a place.</summary>
    public static void MarkSeen(string place, int newsCount)
    {
        if (newsCount != GetSeenCount(place))
            SavedValues.SetInt(GetKey(place), TodayOffset + Math.Min(newsCount, DayFactor - 1));
    }

    /// <summary>
    /// Returns whether a place shows a red dot. Call this regularly. It also notices when something has been taken, so
    /// that the next addition counts as new.
    /// </summary>
    public static bool UpdateRedDot(string place, int newsCount)
    {
        if (newsCount < GetSeenCount(place) && HasServerReportedNews)
            MarkSeen(place, newsCount);
        return newsCount > GetSeenCount(place);
    }

    /// <summary>
    /// Whether the server has reported the news of mail, friends, clan and world boss. Until then, a lower number does
    /// not mean that something was taken.
    /// </summary>
    static bool HasServerReportedNews =>
        !ServerLink.MayAnswer || MailAndClanNews.IsLoaded && !WorldBossStatus.IsUnknown;

    /// <summary>Returns how many things the player has seen at a place and left there, or 0 on a new day.</summary>
    static int GetSeenCount(string place)
    {
        int count = SavedValues.GetInt(GetKey(place)) - TodayOffset;
        bool isFromToday = count is >= 0 and < DayFactor;
        return isFromToday ? count : 0;
    }

    static int TodayOffset => GameCalendar.Today * DayFactor;

    /// <summary>
    /// The key contains the player's id, because another player on this device has not seen the news.
    /// </summary>
    static string GetKey(string place) => Key + CurrentPlayer.LoginId + place;
}
