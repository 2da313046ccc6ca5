using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The device's clock, except that it never runs backwards: setting it back does not bring yesterday's gifts again.
/// Time then continues from the latest moment seen.
/// </summary>
static class DeviceClock
{
    const string LatestKey = "LatestTime";
    const string CorrectionKey = "ClockLag";
    static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    /// <summary>Stored times outside this range are invalid and are discarded.</summary>
    static readonly DateTime MinTime = new(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    static readonly DateTime MaxTime = new(2200, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    static DateTime latestSeenTime;

    /// <summary>
    /// Correction added to the device's clock. Negative if a server has reported that the device is ahead.
    /// </summary>
    static TimeSpan correction;

    /// <summary>Replaced by tests.</summary>
    internal static Func<DateTime> SystemClock = static () => DateTime.UtcNow;

    static DeviceClock() =>
        World.OnReset(static () =>
        {
            latestSeenTime = default;
            correction = default;
        });

    public static DateTime UtcNow
    {
        get
        {
            if (latestSeenTime == default)
                LoadStoredTime();
            DateTime device = SystemClock();
            TimeSpan setBack = latestSeenTime - (device + correction);
            bool isCorrectionOutdated = correction > TimeSpan.Zero || setBack > Tolerance;
            if (device >= latestSeenTime && isCorrectionOutdated)
            {
                // The device's clock has passed the latest moment seen, so it needs no correction.
                correction = TimeSpan.Zero;
            }
            else if (setBack > TimeSpan.Zero)
            {
                // Save the correction at once. Otherwise time would never advance across sessions shorter than a
                // minute.
                correction = latestSeenTime - device;
                StoreTime(latestSeenTime);
            }
            DateTime now = device + correction;
            if (now - latestSeenTime > Tolerance)
                StoreTime(now);
            return now;
        }
    }

    /// <summary>
    /// Sets the clock by a reliable source. This also discards later times from when the device's clock was ahead. The
    /// correction stays in use until the next call.
    /// </summary>
    internal static void Correct(DateTime utc)
    {
        if (latestSeenTime == default)
            LoadStoredTime();
        TimeSpan newCorrection = utc - SystemClock();
        if (newCorrection.Duration() <= Tolerance)
            newCorrection = TimeSpan.Zero;
        bool isTimeKnown = (latestSeenTime - utc).Duration() <= Tolerance;
        if (isTimeKnown && (newCorrection - correction).Duration() <= Tolerance)
            return;
        correction = newCorrection;
        StoreTime(utc);
    }

    static void LoadStoredTime()
    {
        latestSeenTime = new DateTime(Math.Clamp(ReadTicks(LatestKey), 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
        correction = new TimeSpan(ReadTicks(CorrectionKey));
        bool isTimeValid = latestSeenTime >= MinTime && latestSeenTime <= MaxTime;
        bool isCorrectionValid = correction >= MinTime - MaxTime && correction <= MaxTime - MinTime;
        if (isTimeValid && isCorrectionValid)
            return;
        latestSeenTime = default;
        correction = default;
    }

    static void StoreTime(DateTime now)
    {
        latestSeenTime = now;
        SavedValues.SetString(LatestKey, now.Ticks.ToString(CultureInfo.InvariantCulture));
        SavedValues.SetString(CorrectionKey, correction.Ticks.ToString(CultureInfo.InvariantCulture));
    }

    static long ReadTicks(string key) =>
        long.TryParse(SavedValues.GetString(key), CultureInfo.InvariantCulture, out long ticks) ? ticks : 0;
}
