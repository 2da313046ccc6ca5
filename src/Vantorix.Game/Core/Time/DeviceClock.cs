using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The device's time, except that it never runs backwards: a clock set back does not bring yesterday's gifts again.
/// Time then goes on from the latest moment that was seen, by as much as the device lags behind it.
/// </summary>
static class DeviceClock
{
    const string LatestKey = "LatestTime", LagKey = "ClockLag";
    static readonly TimeSpan Grain = TimeSpan.FromMinutes(1);

    /// <summary>What lies outside was never a clock's honest word.</summary>
    static readonly DateTime First = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc), Last = new(2200, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    static DateTime latest;

    /// <summary>How far the device is behind; less than nothing where a server has said that it is ahead.</summary>
    static TimeSpan lag;

    /// <summary>Tests set another clock.</summary>
    internal static Func<DateTime> Device = static () => DateTime.UtcNow;

    static DeviceClock() => World.OnReset(static () => (latest, lag) = (default, default));

    public static DateTime UtcNow
    {
        get
        {
            if (latest == default)
                Remember();
            DateTime device = Device();
            TimeSpan back = latest - (device + lag);
            if (device >= latest && (lag > TimeSpan.Zero || back > Grain))
                lag = TimeSpan.Zero;
            else if (back > TimeSpan.Zero)
            {
                // At once: from visits of less than a minute time would never go on.
                lag = latest - device;
                Note(latest);
            }
            DateTime now = device + lag;
            if (now - latest > Grain)
                Note(now);
            return now;
        }
    }

    /// <summary>
    /// Somebody who knows has told the time: what a clock that ran ahead has shown before counts no more, and one that is wrong goes on from
    /// there until he is heard again.
    /// </summary>
    internal static void Correct(DateTime utc)
    {
        if (latest == default)
            Remember();
        TimeSpan behind = utc - Device();
        if (behind.Duration() <= Grain)
            behind = TimeSpan.Zero;
        if ((latest - utc).Duration() <= Grain && (behind - lag).Duration() <= Grain)
            return;
        lag = behind;
        Note(utc);
    }

    static void Remember()
    {
        latest = new DateTime(Math.Clamp(Stored(LatestKey), 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
        lag = new TimeSpan(Stored(LagKey));
        if (latest < First || latest > Last || lag < First - Last || lag > Last - First)
            (latest, lag) = (default, default);
    }

    static void Note(DateTime now)
    {
        latest = now;
        Prefs.SetString(LatestKey, now.Ticks.ToString(CultureInfo.InvariantCulture));
        Prefs.SetString(LagKey, lag.Ticks.ToString(CultureInfo.InvariantCulture));
    }

    static long Stored(string key) => long.TryParse(Prefs.GetString(key), CultureInfo.InvariantCulture, out long ticks) ? ticks : 0;
}
