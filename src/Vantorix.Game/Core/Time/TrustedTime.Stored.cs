using System.Globalization;

namespace Vantorix.Game;

public partial class TrustedTime
{
    const string UtcDifKey = "UtcDif";
    const string DeviceTimeKey = "UseGoogleTimeInTest";

    static int? _utcDif;

    /// <summary>
    /// Local time minus UTC in seconds. Part of the save file, so it follows the player to another device.
    /// </summary>
    public static int utcDif
    {
        get =>
            _utcDif
            ?? (
                MGEncryptedData.isIniting
                    ? DeviceUtcOffset
                    : (_utcDif = MGEncryptedData.GetInt(UtcDifKey, DeviceUtcOffset)).Value
            );
        set
        {
            _utcDif = value;
            MGEncryptedData.SetInt(UtcDifKey, value);
        }
    }

    static int DeviceUtcOffset => (int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalSeconds;

    /// <summary>Whether the device's clock is used unchecked. Only for developers.</summary>
    public static bool usesDeviceTime
    {
        get => MGDebugHotkey.instance.IsAlive() && !MGEncryptedData.GetBool(DeviceTimeKey);
        set => MGEncryptedData.SetBool(DeviceTimeKey, !value);
    }

    /// <summary>Differences up to Grain are not clock errors. No stored date lies further ahead than Longest.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);
    static readonly TimeSpan Day = TimeSpan.FromDays(1);
    static readonly TimeSpan MaxAhead = TimeSpan.FromDays(400);

    /// <summary>
    /// Stores a date together with the current time, which shows later whether the clock was right when the date was
    /// written.
    /// </summary>
    public void WriteTimeStamp(string key, DateTime time) =>
        MGEncryptedData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{time.ToBinary()} {Now.Ticks}"));

    /// <summary>
    /// Reads a stored date, such as the end of a cooldown or the time of the last gift. If the clock was ahead when the
    /// date was stored, the date is repaired: a cooldown keeps its remaining time, and a past date moves to the
    /// present, or to yesterday if the clock was off by more than a day. The clock may also be behind at present, as on
    /// a machine without a battery until the network sets its date. The original is therefore kept and restored once
    /// the clock is right.
    /// </summary>
    public DateTime ReadTimeStamp(string key, DateTime defaultValue)
    {
        DateTime now = Now;
        string[] words = MGEncryptedData.GetString(key, "0").Split(' ');
        bool wasMended = words.Length >= RepairedFieldCount;
        words = RestoreAfterLeap(key, words, now.Ticks);
        if (!TryRead(words[0], out DateTime time))
            return defaultValue;
        if (words.Length < 2 || !long.TryParse(words[1], CultureInfo.InvariantCulture, out long noted))
            return time - now > MaxAhead ? defaultValue : time;
        TimeSpan ahead = new(noted - now.Ticks);
        if (ahead <= Tolerance)
            return time;
        bool isFar = ahead > Day;
        DateTime mended =
            time.Ticks > noted ? time - ahead
            : isFar ? now - Day
            : now;
        WriteTimeStamp(key, mended);
        if (isFar || wasMended)
        {
            string before = words.Length >= RepairedFieldCount ? $"{words[2]} {words[3]}" : $"{words[0]} {words[1]}";
            MGEncryptedData.SetString(
                key,
                string.Create(CultureInfo.InvariantCulture, $"{MGEncryptedData.GetString(key)} {before} {now.Ticks}")
            );
        }
        return mended;
    }

    /// <summary>
    /// Number of fields in a repaired entry: the date and when it was written, then the same two from before the
    /// repair. An optional fifth field holds the time of the last check.
    /// </summary>
    const int RepairedFieldCount = 4;

    /// <summary>
    /// Restores the original date if time has jumped forward since the last check: the clock had been behind during the
    /// repair. A jump of Longest is enough, because a clock that is off by decades may be corrected in two steps, by
    /// hand and then by the network. If the days have passed one by one, the clock had been ahead before, and the
    /// repair stands.
    /// </summary>
    static string[] RestoreAfterLeap(string key, string[] words, long now)
    {
        if (
            words.Length < RepairedFieldCount
            || !long.TryParse(words[1], CultureInfo.InvariantCulture, out long mended)
            || !long.TryParse(words[3], CultureInfo.InvariantCulture, out long before)
            || !long.TryParse(
                words.ElementAtOrDefault(RepairedFieldCount) ?? words[1],
                CultureInfo.InvariantCulture,
                out long seen
            )
            || now - seen <= Tolerance.Ticks
        )
            return words;
        words =
            now - seen + Tolerance.Ticks >= Math.Min(before - mended, MaxAhead.Ticks) ? words[2..4]
            : now >= before ? words[..2]
            : [.. words[..4], now.ToString(CultureInfo.InvariantCulture)];
        MGEncryptedData.SetString(key, string.Join(' ', words));
        return words;
    }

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
