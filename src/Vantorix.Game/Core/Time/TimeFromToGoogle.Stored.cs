using System.Globalization;

namespace Vantorix.Game;

public partial class TimeFromToGoogle
{
    const string UtcDifKey = "UtcDif", DeviceTimeKey = "UseGoogleTimeInTest";

    static int? _utcDif;

    /// <summary>Local time minus UTC in seconds. It follows the player, not the device.</summary>
    public static int utcDif
    {
        get => _utcDif ??= MGEncryptedData.GetInt(UtcDifKey, (int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalSeconds);
        set
        {
            _utcDif = value;
            MGEncryptedData.SetInt(UtcDifKey, value);
        }
    }

    /// <summary>Developers may go by the device's clock.</summary>
    public static bool skipGoogleTime
    {
        get => MGDebugHotkey.instance.IsAlive() && !MGEncryptedData.GetBool(DeviceTimeKey);
        set => MGEncryptedData.SetBool(DeviceTimeKey, !value);
    }

    /// <summary>A minute is no error of a clock. Nothing that is stored runs for years.</summary>
    static readonly TimeSpan Grain = TimeSpan.FromMinutes(1), Longest = TimeSpan.FromDays(400);

    /// <summary>With the moment at which it was noted, by which a later reader knows whether the clock was right then.</summary>
    public void WriteTimeStamp(string key, DateTime time) =>
        MGEncryptedData.SetString(key, string.Create(CultureInfo.InvariantCulture, $"{time.ToBinary()} {Now.Ticks}"));

    /// <summary>
    /// Every pause, every end and every "last time" goes by this: when the clock was ahead as it was noted, what had to wait waits as long
    /// from now on, and what was over counts as yesterday's at the latest. So a wrong clock takes nothing, whatever it was wrong by.
    /// Where it is years behind, as in a machine without a battery until the network sets its date, what stood there before comes back then.
    /// </summary>
    public DateTime ReadTimeStamp(string key, DateTime defaultValue)
    {
        string[] words = MGEncryptedData.GetString(key, "0").Split(' ');
        DateTime now = Now;
        if (words.Length == 4 && long.TryParse(words[3], CultureInfo.InvariantCulture, out long before) && before - now.Ticks <= Grain.Ticks)
            MGEncryptedData.SetString(key, string.Join(' ', words = words[2..]));
        if (!TryRead(words[0], out DateTime time))
            return defaultValue;
        if (words.Length < 2 || !long.TryParse(words[1], CultureInfo.InvariantCulture, out long noted))
            return time - now > Longest ? defaultValue : time;
        TimeSpan ahead = new(noted - now.Ticks);
        if (ahead <= Grain)
            return time;
        DateTime mended = time.Ticks > noted ? time - ahead : ahead > TimeSpan.FromDays(1) ? now.AddDays(-1) : now;
        WriteTimeStamp(key, mended);
        if (ahead > Longest || words.Length == 4)
            MGEncryptedData.SetString(key, $"{MGEncryptedData.GetString(key)} {words[^2]} {words[^1]}");
        return mended;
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
