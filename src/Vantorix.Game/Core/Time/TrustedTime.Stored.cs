using System.Globalization;

namespace Vantorix.Game;

// Dates in the save file. They stay right even if the clock was wrong when they were stored.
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
        get => DevPanel.Instance.Exists() && !SaveData.GetBool(DeviceTimeKey);
        set => SaveData.SetBool(DeviceTimeKey, !value);
    }

    /// <summary>Differences up to this one are not clock errors.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);
    static readonly TimeSpan OneDay = TimeSpan.FromDays(1);

    /// <summary>No stored date is further in the future than this.</summary>
    static readonly TimeSpan MaxAhead = TimeSpan.FromDays(400);

    /// <summary>
    /// A date as it is stored: numbers separated by spaces. All but the first can be missing.
    /// </summary>
    /// <param name="Date">The date itself, in the binary form of <see cref="DateTime"/>.</param>
    /// <param name="WrittenAt">When it was written, in ticks. Missing in very old dates.</param>
    /// <param name="OriginalDate">The date from before the first repair.</param>
    /// <param name="OriginalWrittenAt">When the original date was written.</param>
    /// <param name="LastCheck">When a repaired date was last checked. Missing until the first check.</param>
    readonly record struct StoredDate(
        string Date,
        string? WrittenAt,
        string? OriginalDate = null,
        string? OriginalWrittenAt = null,
        string? LastCheck = null
    )
    {
        public bool IsRepaired => OriginalWrittenAt != null;

        public static StoredDate Parse(string text)
        {
            string[] fields = text.Split(' ');
            return new(
                fields[0],
                fields.ElementAtOrDefault(1),
                fields.ElementAtOrDefault(2),
                fields.ElementAtOrDefault(3),
                fields.ElementAtOrDefault(4)
            );
        }

        public override string ToString()
        {
            string?[] fields = [Date, WrittenAt, OriginalDate, OriginalWrittenAt, LastCheck];
            return string.Join(' ', fields.Where(static field => field != null));
        }
    }

    /// <summary>
    /// Stores a date together with the current time, which shows later whether the clock was right when the date was
    /// written.
    /// </summary>
    public void WriteTimestamp(string key, DateTime time) =>
        SaveData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{time.ToBinary()} {Now.Ticks}"));

    /// <summary>
    /// Reads a stored date, such as the end of a cooldown or the time of the last gift. If the date was written at a
    /// time that is still to come, the clock was probably ahead then, and the date is repaired.
    /// </summary>
    /// <remarks>
    /// The clock may also have been right then and be behind now, as on a machine without a battery until the network
    /// sets its date. The original date is therefore kept, and restored once the clock is right.
    /// </remarks>
    public DateTime ReadTimestamp(string key, DateTime defaultValue)
    {
        DateTime now = Now;
        StoredDate stored = StoredDate.Parse(SaveData.GetString(key, "0"));
        bool wasRepaired = stored.IsRepaired;
        stored = RestoreAfterLeap(key, stored, now.Ticks);
        if (!TryRead(stored.Date, out DateTime time))
            return defaultValue;
        if (!TryReadTicks(stored.WrittenAt, out long writtenAt))
            return time - now > MaxAhead ? defaultValue : time;
        TimeSpan clockError = new(writtenAt - now.Ticks);
        if (clockError <= Tolerance)
            return time;
        bool isFarOff = clockError > OneDay;
        bool wasInFuture = time.Ticks > writtenAt;
        DateTime repaired;
        // A cooldown keeps its remaining time. A past date moves to the present, or to yesterday if it was far off.
        if (wasInFuture)
            repaired = time - clockError;
        else
            repaired = isFarOff ? now - OneDay : now;
        WriteTimestamp(key, repaired);
        if (isFarOff || wasRepaired)
            AppendOriginal(key, stored, now.Ticks);
        return repaired;
    }

    /// <summary>Adds the date from before the first repair to the stored one.</summary>
    static void AppendOriginal(string key, StoredDate beforeRepair, long now)
    {
        string date = beforeRepair.IsRepaired ? beforeRepair.OriginalDate! : beforeRepair.Date;
        string? writtenAt = beforeRepair.IsRepaired ? beforeRepair.OriginalWrittenAt : beforeRepair.WrittenAt;
        string repaired = SaveData.GetString(key);
        SaveData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{repaired} {date} {writtenAt} {now}"));
    }

    /// <summary>
    /// Checks a repaired date again. If time has jumped forward since the last check, the clock was behind during the
    /// repair, so the original date is restored. If the days have passed one by one, the repair was right.
    /// </summary>
    static StoredDate RestoreAfterLeap(string key, StoredDate stored, long now)
    {
        if (
            !stored.IsRepaired
            || !TryReadTicks(stored.WrittenAt, out long repairedAt)
            || !TryReadTicks(stored.OriginalWrittenAt, out long originallyWrittenAt)
            || !TryReadTicks(stored.LastCheck ?? stored.WrittenAt, out long lastCheck)
        )
            return stored;
        long sinceLastCheck = now - lastCheck;
        if (sinceLastCheck <= Tolerance.Ticks)
            return stored;
        long clockError = originallyWrittenAt - repairedAt;
        // A clock that is off by decades may be corrected in two steps, by hand and then by the network. So a jump by
        // MaxAhead is enough.
        bool hasLeapt = sinceLastCheck + Tolerance.Ticks >= Math.Min(clockError, MaxAhead.Ticks);
        bool isRepairRight = now >= originallyWrittenAt;
        if (hasLeapt)
            stored = new(stored.OriginalDate!, stored.OriginalWrittenAt);
        else if (isRepairRight)
            stored = new(stored.Date, stored.WrittenAt);
        else
            stored = stored with { LastCheck = now.ToString(CultureInfo.InvariantCulture) };
        SaveData.SetString(key, stored.ToString());
        return stored;
    }

    static bool TryReadTicks(string? text, out long ticks) =>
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
