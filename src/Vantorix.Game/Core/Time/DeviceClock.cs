using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The device's clock, except that it never runs backwards: setting it back does not bring yesterday's gifts again.
/// Time then continues from the latest moment seen. Example: if somebody sets the clock from 12:00 to 10:00, the
/// correction is two hours, and time goes on from 12:00. As soon as the clock is right again, the correction ends.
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

    /// <summary>Added to the device's clock. Negative if a server has reported that the device is ahead.</summary>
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
            AdjustCorrection(device);
            DateTime now = device + correction;
            if (now - latestSeenTime > Tolerance)
                StoreTime(now);
            return now;
        }
    }

    /// <summary>Adjusts the correction if the device's clock has been changed.</summary>
    static void AdjustCorrection(DateTime device)
    {
        // How far time would run backwards with the present correction.
        TimeSpan setBack = latestSeenTime - (device + correction);
        bool isCorrectionOutdated = correction > TimeSpan.Zero || setBack > Tolerance;
        if (device >= latestSeenTime && isCorrectionOutdated)
        {
            // The device's clock is no longer behind the latest moment seen, so it needs no correction.
            correction = TimeSpan.Zero;
        }
        else if (setBack > TimeSpan.Zero)
        {
            // Save the correction at once. Otherwise time would never advance across sessions shorter than a minute.
            correction = latestSeenTime - device;
            StoreTime(latestSeenTime);
        }
    }

    /// <summary>
    /// Sets the clock by a reliable source. This also discards later times from when the device's clock was ahead.
    /// </summary>
    internal static void Correct(DateTime utc)
    {
        if (latestSeenTime == default)
            LoadStoredTime();
        TimeSpan newCorrection = utc - SystemClock();
        if (newCorrection.Duration() <= Tolerance)
            newCorrection = TimeSpan.Zero;
        bool isLatestTimeRight = (latestSeenTime - utc).Duration() <= Tolerance;
        bool isCorrectionRight = (newCorrection - correction).Duration() <= Tolerance;
        if (isLatestTimeRight && isCorrectionRight)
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
