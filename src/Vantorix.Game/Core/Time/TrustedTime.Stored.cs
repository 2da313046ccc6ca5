using System.Globalization;

namespace Vantorix.Game;

public partial class TrustedTime
{
    const string UtcOffsetKey = "UtcDif";
    const string DeviceTimeKey = "UseGoogleTimeInTest";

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
        get => DevPanel.Instance.IsAlive() && !SaveData.GetBool(DeviceTimeKey);
        set => SaveData.SetBool(DeviceTimeKey, !value);
    }

    /// <summary>Differences up to this one are not clock errors.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);
    static readonly TimeSpan OneDay = TimeSpan.FromDays(1);

    /// <summary>No stored date is further in the future than this.</summary>
    static readonly TimeSpan MaxAhead = TimeSpan.FromDays(400);

    /// <summary>
    /// Stores a date together with the current time, which shows later whether the clock was right when the date was
    /// written.
    /// </summary>
    public void WriteTimestamp(string key, DateTime time) =>
        SaveData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{time.ToBinary()} {Now.Ticks}"));

    /// <summary>
    /// Reads a stored date, such as the end of a cooldown or the time of the last gift. If the clock was ahead when the
    /// date was stored, the date is repaired: a cooldown keeps its remaining time, and a past date moves to the
    /// present, or to yesterday if the clock was off by more than a day. The clock may also be behind at present, as on
    /// a machine without a battery until the network sets its date. The original is therefore kept and restored once
    /// the clock is right.
    /// </summary>
    public DateTime ReadTimestamp(string key, DateTime defaultValue)
    {
        DateTime now = Now;
        string[] fields = SaveData.GetString(key, "0").Split(' ');
        bool wasRepaired = fields.Length >= RepairedFieldCount;
        fields = RestoreAfterLeap(key, fields, now.Ticks);
        if (!TryRead(fields[0], out DateTime time))
            return defaultValue;
        if (fields.Length < 2 || !TryReadTicks(fields[1], out long writtenAt))
            return time - now > MaxAhead ? defaultValue : time;
        TimeSpan clockError = new(writtenAt - now.Ticks);
        if (clockError <= Tolerance)
            return time;
        bool isFar = clockError > OneDay;
        bool wasInFuture = time.Ticks > writtenAt;
        DateTime repaired = isFar ? now - OneDay : now;
        if (wasInFuture)
            repaired = time - clockError;
        WriteTimestamp(key, repaired);
        if (isFar || wasRepaired)
        {
            int originalIndex = fields.Length >= RepairedFieldCount ? 2 : 0;
            string original = $"{fields[originalIndex]} {fields[originalIndex + 1]}";
            string entry = $"{SaveData.GetString(key)} {original}";
            SaveData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{entry} {now.Ticks}"));
        }
        return repaired;
    }

    /// <summary>
    /// Number of fields in a repaired entry: the date and when it was written, then the same two from before the
    /// repair. An optional fifth field holds the time of the last check.
    /// </summary>
    const int RepairedFieldCount = 4;

    /// <summary>
    /// Restores the original date if time has jumped forward since the last check: the clock had been behind during the
    /// repair. A jump by <see cref="MaxAhead"/> is enough, because a clock that is off by decades may be corrected in
    /// two steps, by hand and then by the network. If the days have passed one by one, the clock had been ahead before,
    /// and the repair stands.
    /// </summary>
    static string[] RestoreAfterLeap(string key, string[] fields, long now)
    {
        if (
            fields.Length < RepairedFieldCount
            || !TryReadTicks(fields[1], out long repairedAt)
            || !TryReadTicks(fields[3], out long originallyWrittenAt)
            || !TryReadTicks(fields.ElementAtOrDefault(RepairedFieldCount) ?? fields[1], out long lastCheck)
        )
            return fields;
        long sinceLastCheck = now - lastCheck;
        if (sinceLastCheck <= Tolerance.Ticks)
            return fields;
        long clockError = originallyWrittenAt - repairedAt;
        if (sinceLastCheck + Tolerance.Ticks >= Math.Min(clockError, MaxAhead.Ticks))
            fields = fields[2..4];
        else if (now >= originallyWrittenAt)
            fields = fields[..2];
        else
            fields = [.. fields[..4], now.ToString(CultureInfo.InvariantCulture)];
        SaveData.SetString(key, string.Join(' ', fields));
        return fields;
    }

    static bool TryReadTicks(string text, out long ticks) =>
        long.TryParse(text, CultureInfo.InvariantCulture, out ticks);

    static bool TryRead(string text, out DateTime time)
    {
        time = default;
        if (!long.TryParse(text, CultureInfo.InvariantCulture, out long binary) || binary == 0)
            return false;
        try
        {
            time = DateTime.FromBinary(binary);
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }
}
