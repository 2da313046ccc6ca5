using System.Globalization;

namespace Vantorix.Game;

/// <summary>The device's local time, except that it never runs backwards: a clock set back does not bring yesterday's gifts again.</summary>
static class DeviceClock
{
    const string LatestKey = "LatestTime";
    static readonly TimeSpan Grain = TimeSpan.FromMinutes(1);

    static DateTime noted;

    /// <summary>Tests set another clock.</summary>
    internal static Func<DateTime> Device = static () => DateTime.UtcNow;

    static DeviceClock() => World.OnReset(static () => noted = default);

    public static DateTime Now
    {
        get
        {
            DateTime device = Device();
            if (noted == default && long.TryParse(Prefs.GetString(LatestKey), CultureInfo.InvariantCulture, out long ticks) && ticks > 0)
                noted = new DateTime(ticks, DateTimeKind.Utc);
            if (device < noted)
                return noted.ToLocalTime();
            if (device - noted > Grain)
            {
                noted = device;
                Prefs.SetString(LatestKey, device.Ticks.ToString(CultureInfo.InvariantCulture));
            }
            return device.ToLocalTime();
        }
    }
}
