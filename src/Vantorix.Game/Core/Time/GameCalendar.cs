using System.Globalization;

namespace Vantorix.Game;

/// <summary>Numbers days, weeks and months, and detects when a new one begins, even if the clock was wrong.</summary>
public static class GameCalendar
{
    public const int SecondsPerWeek = 7 * 86400;
    const string ClockBackKey = "ClockBack";

    /// <summary>Damaged save files can contain larger numbers, for which there are no dates.</summary>
    const int MaxWeek = 400_000;

    public static int Today => GetDayNumber(TrustedTime.Instance.Now);

    public static DateTime NextMidnight => TrustedTime.Instance.Now.Date.AddDays(1);

    public static int GetDayNumber(DateTime date) => (int)(date.Date.Ticks / TimeSpan.TicksPerDay);

    /// <summary>
    /// Returns the day number for dates stored as a year and a day of the year. 0 if the year is invalid.
    /// </summary>
    public static int GetDayNumber(int year, int dayOfYear) =>
        year is > 0 and < 9999 ? GetDayNumber(new DateTime(year, 1, 1).AddDays(Math.Clamp(dayOfYear, 0, 366) - 1)) : 0;

    /// <summary>The number of the current week. Weeks begin on Sunday.</summary>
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
    /// Returns whether a new period has begun since the last call. The caller must then store <paramref
    /// name="current"/>.
    /// <para>
    /// If the clock shows an earlier period than the stored one, one of them is wrong, so nothing begins yet. Example:
    /// the stored day is 100, but today is 90. If tomorrow is 91, the clock runs normally and 100 was wrong, so day 91
    /// begins. If tomorrow is 100 again, 90 was wrong, and nothing begins until 101.
    /// </para>
    /// </summary>
    /// <param name="name">Tells apart what the periods are for, such as daily gifts.</param>
    /// <param name="last">The number of the last period that the caller has stored.</param>
    public static bool DetectNewPeriod(string name, int last, int current)
    {
        string earlierPeriodKey = ClockBackKey + name;
        // The latest period before the stored one that the clock has shown: 90 in the example. Usually 0.
        int latestEarlierPeriod = ProtectedData.Get(earlierPeriodKey);
        bool wasStoredPeriodWrong = latestEarlierPeriod > 0 && current > latestEarlierPeriod;
        bool hasStarted = current > last || (current < last && wasStoredPeriodWrong);
        bool isUncertain = current < last && !hasStarted;
        int newLatest = isUncertain ? Math.Max(latestEarlierPeriod, current) : 0;
        if (newLatest != latestEarlierPeriod)
            ProtectedData.Set(earlierPeriodKey, newLatest);
        return hasStarted;
    }

    /// <summary>
    /// Returns the number of the week in its year, from 1. Only for rotations that begin anew each year.
    /// </summary>
    public static int GetWeekOfYear(DateTime date) =>
        CultureInfo.InvariantCulture.Calendar.GetWeekOfYear(date, CalendarWeekRule.FirstDay, DayOfWeek.Sunday);
}
