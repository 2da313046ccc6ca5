using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The device's clock, except that it never runs backwards: setting it back does not bring yesterday's gifts again. Time then continues from the
/// latest moment seen.
/// </summary>
static class DeviceClock
{
    const string LatestKey = "LatestTime", LagKey = "ClockLag";
    static readonly TimeSpan Grain = TimeSpan.FromMinutes(1);

    /// <summary>Stored times outside this range are invalid and are discarded.</summary>
    static readonly DateTime First = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc), Last = new(2200, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    static DateTime latest;

    /// <summary>Correction added to the device's clock. Negative if a server has reported that the device is ahead.</summary>
    static TimeSpan lag;

    /// <summary>Replaced by tests.</summary>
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
                // Save the correction at once. Otherwise time would never advance across sessions shorter than a minute.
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
    /// Sets the clock by a reliable source. This also discards later times from when the device's clock was ahead. The correction stays in use until
    /// the next call.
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
