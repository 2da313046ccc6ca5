namespace Vantorix.Game;

/// <summary>
/// When does something begin anew? Days, weeks, months and seasons are numbers that only grow, and the last one is noted. An earlier
/// number is the doing of a clock, now or then. It begins nothing; but when the time goes on from there, the clock was wrong then.
/// </summary>
public static class DayMark
{
    const string BackKey = "ClockBack";

    public static int Today => DayOf(TrustedTime.Instance.Now);

    public static int DayOf(DateTime date) => (int)(date.Date.Ticks / TimeSpan.TicksPerDay);

    /// <summary>For marks that know their year and the day in it.</summary>
    public static int DayOf(int year, int dayOfYear) => year is > 0 and < 9999 ? DayOf(new DateTime(year, 1, 1).AddDays(Math.Clamp(dayOfYear, 0, 366) - 1)) : 0;

    /// <summary>They begin on Sundays.</summary>
    public static int Week => (Today + 1) / 7;

    public static DateTime EndOfWeek(int week) => new((7L * Math.Clamp(week, 0, 400_000) + 6) * TimeSpan.TicksPerDay);

    public static int Month => TrustedTime.Instance.Now is var now ? now.Year * 12 + now.Month - 1 : 0;

    /// <summary>Whoever hears "true" notes the present number.</summary>
    public static bool HasTurned(string name, int last, int present)
    {
        int back = DecodeData.Get(BackKey + name);
        bool hasTurned = present > last || present < last && back > 0 && present > back;
        int next = hasTurned || present == last ? 0 : Math.Max(back, present);
        if (next != back)
            DecodeData.Set(BackKey + name, next);
        return hasTurned;
    }
}
