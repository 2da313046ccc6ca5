namespace Vantorix.Game;

/// <summary>The calendar of seasons in the roguelite mode. A season lasts for a calendar month.</summary>
public static class UniverseXSeason
{
    /// <summary>End of the current season in UTC.</summary>
    public static DateTime End
    {
        get
        {
            DateTime now = TrustedTime.Instance.UtcNow;
            return new DateTime(now.Year, now.Month, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(1);
        }
    }

    /// <summary>Number of the current season. It is made of the year and month in which the season ends.</summary>
    internal static int Current => End.Year * 12 + End.Month;

    /// <summary>
    /// Whether the stored progress belongs to an earlier season, because the hub was open when that ended.
    /// </summary>
    internal static bool IsOver => ProtectedData.Get(SaveKeys.UniverseSeason) < Current;

    /// <summary>
    /// Returns the end of a season in the player's local time. If the number is not that of a season, because the
    /// player has not played any, it returns the earliest possible date.
    /// </summary>
    internal static DateTime GetLocalEnd(int season)
    {
        bool isValid = season is > 12 and < 100_000;
        if (!isValid)
            return DateTime.MinValue;
        int year = (season - 1) / 12;
        int month = (season - 1) % 12 + 1;
        TimeSpan utcOffset = TrustedTime.Instance.Now - TrustedTime.Instance.UtcNow;
        return new DateTime(year, month, 1) + utcOffset;
    }
}
