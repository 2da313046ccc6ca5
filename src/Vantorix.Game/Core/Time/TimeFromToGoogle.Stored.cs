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

    public void WriteTimeStamp(string key, DateTime time) => MGEncryptedData.SetString(key, time.ToBinary().ToString(CultureInfo.InvariantCulture));

    public DateTime ReadTimeStamp(string key, DateTime defaultValue)
    {
        if (!long.TryParse(MGEncryptedData.GetString(key, "0"), CultureInfo.InvariantCulture, out long binary) || binary == 0)
            return defaultValue;
        try
        {
            return DateTime.FromBinary(binary);
        }
        catch (ArgumentException)
        {
            return defaultValue;
        }
    }
}
