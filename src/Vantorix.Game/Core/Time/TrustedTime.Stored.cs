namespace Vantorix.Game;

// What the save file contains about time: the player's time zone, and all kinds of dates.
public partial class TrustedTime
{
    const string UtcOffsetKey = "UtcDif";

    /// <summary>Contains the opposite of <see cref="UsesDeviceTime"/>.</summary>
    const string UsesTrustedTimeKey = "UseGoogleTimeInTest";

    /// <summary>Differences up to this one are not clock errors.</summary>
    internal static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    static int? storedUtcOffset;

    /// <summary>
    /// Local time minus UTC in seconds. Part of the save file, so it follows the player to another device.
    /// </summary>
    public static int UtcOffsetSeconds
    {
        get
        {
            if (storedUtcOffset == null && SaveData.IsClosed)
                return DeviceUtcOffsetSeconds;
            storedUtcOffset ??= SaveData.GetInt(UtcOffsetKey, DeviceUtcOffsetSeconds);
            return storedUtcOffset.Value;
        }
        set
        {
            storedUtcOffset = value;
            SaveData.SetInt(UtcOffsetKey, value);
        }
    }

    static int DeviceUtcOffsetSeconds => (int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalSeconds;

    /// <summary>Whether the device's clock is used unchecked. Only for developers.</summary>
    public static bool UsesDeviceTime
    {
        get => DevPanel.Instance.Exists() && !SaveData.GetBool(UsesTrustedTimeKey);
        set => SaveData.SetBool(UsesTrustedTimeKey, !value);
    }

    /// <summary>
    /// Stores a date together with the current time, which shows later whether the clock was right when the date was
    /// written.
    /// </summary>
    public void WriteTimestamp(string key, DateTime time) =>
        SaveData.SetString(key, new StoredDate(time.ToBinary(), Now.Ticks).ToString());

    /// <summary>
    /// Reads a stored date, such as the end of a cooldown or the time of the last gift. If the clock was wrong when the
    /// date was written, <see cref="StoredDate"/> repairs it.
    /// </summary>
    public DateTime ReadTimestamp(string key, DateTime defaultValue)
    {
        DateTime now = Now;
        StoredDate stored = StoredDate.Parse(SaveData.GetString(key, "0"));
        StoredDate current = stored.Update(now);
        if (current != stored)
            SaveData.SetString(key, current.ToString());
        return current.GetDate(now) ?? defaultValue;
    }
}
