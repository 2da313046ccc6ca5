namespace Vantorix.Game;

/// <summary>
/// Detects the start of a new day, week, month or season. Periods are numbered, and the number of the last one is
/// stored. A smaller number means that the clock was wrong then or is wrong at present, so it starts nothing. If the
/// number grows from there, the stored one was wrong and the new period counts.
/// </summary>
public static class GameCalendar
{
    public const int SecondsPerWeek = 7 * 86400;
    const string ClockBackKey = "ClockBack";

    /// <summary>Damaged save files can contain larger numbers, for which there are no dates.</summary>
    const int MaxWeek = 400_000;

    public static int Today => GetDayNumber(TrustedTime.Instance.Now);

    public static int GetDayNumber(DateTime date) => (int)(date.Date.Ticks / TimeSpan.TicksPerDay);

    /// <summary>
    /// Returns the day number for dates stored as a year and a day of the year. 0 if the year is invalid.
    /// </summary>
    public static int GetDayNumber(int year, int dayOfYear) =>
        year is > 0 and < 9999 ? GetDayNumber(new DateTime(year, 1, 1).AddDays(Math.Clamp(dayOfYear, 0, 366) - 1)) : 0;

    /// <summary>Weeks begin on Sunday.</summary>
    public static int Week => (Today + 1) / 7;

    /// <summary>
    /// Returns whether this much time can be left of a week. A little more is allowed: a clock that is corrected
    /// backwards must not start another week.
    /// </summary>
    public static bool FitsInWeek(TimeSpan left)
    {
        const int LargestCorrectionSeconds = 3600;
        return left.TotalSeconds is > 0 and <= SecondsPerWeek + LargestCorrectionSeconds;
    }

    public static DateTime GetEndOfWeek(int week) =>
        new((7L * Math.Clamp(week, 0, MaxWeek) + 6) * TimeSpan.TicksPerDay);

    public static int Month
    {
        get
        {
            DateTime now = TrustedTime.Instance.Now;
            return now.Year * 12 + now.Month - 1;
        }
    }

    /// <summary>
    /// Returns whether a new period has begun. The caller must then store <paramref name="current"/>.
    /// </summary>
    /// <param name="name">Tells apart what the periods are for, such as daily gifts.</param>
    /// <param name="last">The number of the last period that the caller has stored.</param>
    public static bool HasNewPeriodStarted(string name, int last, int current)
    {
        // The latest period since the clock went back to one before the last. 0 if it has not gone back.
        int latestSinceSetback = ProtectedData.Get(ClockBackKey + name);
        bool hasGrownSince = latestSinceSetback > 0 && current > latestSinceSetback;
        bool hasStarted = current > last || (current < last && hasGrownSince);
        bool isClockBack = current < last && !hasStarted;
        int newLatest = isClockBack ? Math.Max(latestSinceSetback, current) : 0;
        if (newLatest != latestSinceSetback)
            ProtectedData.Set(ClockBackKey + name, newLatest);
        return hasStarted;
    }
}
