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

    // The fields of a stored date, separated by spaces. Very old dates have only the first one.
    const int DateField = 0;
    const int WrittenAtField = 1;

    // The first two fields from before a repair.
    const int OriginalDateField = 2;
    const int OriginalWrittenAtField = 3;

    /// <summary>When a repaired date was last checked. Missing until the first check.</summary>
    const int LastCheckField = 4;

    /// <summary>The least number of fields of a repaired date.</summary>
    const int RepairedFieldCount = 4;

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
        if (!TryRead(fields[DateField], out DateTime time))
            return defaultValue;
        if (fields.Length <= WrittenAtField || !TryReadTicks(fields[WrittenAtField], out long writtenAt))
            return time - now > MaxAhead ? defaultValue : time;
        TimeSpan clockError = new(writtenAt - now.Ticks);
        if (clockError <= Tolerance)
            return time;
        bool isFarOff = clockError > OneDay;
        bool wasInFuture = time.Ticks > writtenAt;
        DateTime repaired;
        if (wasInFuture)
            repaired = time - clockError;
        else
            repaired = isFarOff ? now - OneDay : now;
        WriteTimestamp(key, repaired);
        if (isFarOff || wasRepaired)
            AppendOriginal(key, fields, now.Ticks);
        return repaired;
    }

    /// <summary>Adds the date from before the first repair to the stored one.</summary>
    static void AppendOriginal(string key, string[] fields, long now)
    {
        bool hasOriginal = fields.Length >= RepairedFieldCount;
        string date = fields[hasOriginal ? OriginalDateField : DateField];
        string writtenAt = fields[hasOriginal ? OriginalWrittenAtField : WrittenAtField];
        string repaired = SaveData.GetString(key);
        SaveData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{repaired} {date} {writtenAt} {now}"));
    }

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
            || !TryReadTicks(fields[WrittenAtField], out long repairedAt)
            || !TryReadTicks(fields[OriginalWrittenAtField], out long originallyWrittenAt)
            || !TryReadTicks(fields.ElementAtOrDefault(LastCheckField) ?? fields[WrittenAtField], out long lastCheck)
        )
            return fields;
        long sinceLastCheck = now - lastCheck;
        if (sinceLastCheck <= Tolerance.Ticks)
            return fields;
        long clockError = originallyWrittenAt - repairedAt;
        bool hasLeapt = sinceLastCheck + Tolerance.Ticks >= Math.Min(clockError, MaxAhead.Ticks);
        if (hasLeapt)
            fields = [fields[OriginalDateField], fields[OriginalWrittenAtField]];
        else if (now >= originallyWrittenAt)
            fields = [fields[DateField], fields[WrittenAtField]];
        else
            fields = [.. fields.Take(RepairedFieldCount), now.ToString(CultureInfo.InvariantCulture)];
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
