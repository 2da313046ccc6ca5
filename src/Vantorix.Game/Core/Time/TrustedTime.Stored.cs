using System.Globalization;

namespace Vantorix.Game;

public partial class TrustedTime
{
    const string UtcDifKey = "UtcDif", DeviceTimeKey = "UseGoogleTimeInTest";

    static int? _utcDif;

    /// <summary>Local time minus UTC in seconds. It follows the player, not the device.</summary>
    public static int utcDif
    {
        get => _utcDif ?? (MGEncryptedData.isIniting ? OffsetOfDevice : (_utcDif = MGEncryptedData.GetInt(UtcDifKey, OffsetOfDevice)).Value);
        set
        {
            _utcDif = value;
            MGEncryptedData.SetInt(UtcDifKey, value);
        }
    }

    static int OffsetOfDevice => (int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalSeconds;

    /// <summary>Developers may go by the device's clock.</summary>
    public static bool usesDeviceTime
    {
        get => MGDebugHotkey.instance.IsAlive() && !MGEncryptedData.GetBool(DeviceTimeKey);
        set => MGEncryptedData.SetBool(DeviceTimeKey, !value);
    }

    /// <summary>A minute is no error of a clock. Nothing that is stored runs for years.</summary>
    static readonly TimeSpan Grain = TimeSpan.FromMinutes(1), Day = TimeSpan.FromDays(1), Longest = TimeSpan.FromDays(400);

    /// <summary>With the moment at which it was noted, by which a later reader knows whether the clock was right then.</summary>
    public void WriteTimeStamp(string key, DateTime time) =>
        MGEncryptedData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{time.ToBinary()} {Now.Ticks}"));

    /// <summary>
    /// Every pause, every end and every "last time" goes by this: when the clock was ahead as it was noted, what had to wait waits as long
    /// from now on, and what was over counts as yesterday's at the latest. So a wrong clock takes nothing, whatever it was wrong by.
    /// It may also be behind now, as in a machine without a battery until the network sets its date: what stood there before comes back then.
    /// </summary>
    public DateTime ReadTimeStamp(string key, DateTime defaultValue)
    {
        DateTime now = Now;
        string[] words = MGEncryptedData.GetString(key, "0").Split(' ');
        bool wasMended = words.Length >= Mended;
        words = AfterLeap(key, words, now.Ticks);
        if (!TryRead(words[0], out DateTime time))
            return defaultValue;
        if (words.Length < 2 || !long.TryParse(words[1], CultureInfo.InvariantCulture, out long noted))
            return time - now > Longest ? defaultValue : time;
        TimeSpan ahead = new(noted - now.Ticks);
        if (ahead <= Grain)
            return time;
        bool isFar = ahead > Day;
        DateTime mended = time.Ticks > noted ? time - ahead : isFar ? now - Day : now;
        WriteTimeStamp(key, mended);
        if (isFar || wasMended)
        {
            string before = words.Length >= Mended ? $"{words[2]} {words[3]}" : $"{words[0]} {words[1]}";
            MGEncryptedData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{MGEncryptedData.GetString(key)} {before} {now.Ticks}"));
        }
        return mended;
    }

    /// <summary>Words of a date that was mended: it, and when that was; both as they stood there before; and when it was last looked at, if it was.</summary>
    const int Mended = 4;

    /// <summary>
    /// A clock that was behind comes back in one leap; from another century perhaps in two, by hand and then by the network. Where the days
    /// have passed one by one it had run ahead, and what was mended holds.
    /// </summary>
    static string[] AfterLeap(string key, string[] words, long now)
    {
        if (words.Length < Mended || !long.TryParse(words[1], CultureInfo.InvariantCulture, out long mended)
            || !long.TryParse(words[3], CultureInfo.InvariantCulture, out long before)
            || !long.TryParse(words.ElementAtOrDefault(Mended) ?? words[1], CultureInfo.InvariantCulture, out long seen) || now - seen <= Grain.Ticks)
            return words;
        words = now - seen + Grain.Ticks >= Math.Min(before - mended, Longest.Ticks) ? words[2..4]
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
