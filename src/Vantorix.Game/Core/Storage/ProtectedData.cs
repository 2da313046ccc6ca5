using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Integers that matter for economy and progress. They are stored as the binary digits of a transformed value, so that
/// they cannot be read at a glance, and are cached here once decoded.
/// </summary>
public static class ProtectedData
{
    /// <summary>Prefix of the keys under which the server's last values are stored.</summary>
    public const string ServerCopyPrefix = "PFON_";

    /// <summary>For the parameter "online": the value does not come from the server.</summary>
    const int FromThisDevice = -1;

    static readonly Dictionary<string, int?> DecodedValues = [];

    static StoreSettings Settings => StoreSettings.Current;

    /// <param name="encrypted">Off for a value in the plain preferences.</param>
    public static int Get(string key, int defaultValue = 0, bool encrypted = true)
    {
        if (!encrypted)
            return Decode(SaveData.GetString(key, "", false)) ?? defaultValue;
        if (!DecodedValues.TryGetValue(key, out int? value))
            DecodedValues[key] = value = Decode(SaveData.GetString(key));
        return value ?? defaultValue;
    }

    public static void Set(string key, int value)
    {
        bool hasServerCopy = key is SaveKeys.CardPieces or SaveKeys.Crystals;
        bool isInServerCopy = hasServerCopy && SetOwnOrServerCopy(key, value, FromThisDevice);
        // A value that went to the server's copy must be written here as well.
        if (!hasServerCopy || isInServerCopy)
            StoreEncoded(key, value);
    }

    /// <summary>
    /// Stores a value. With <paramref name="online"/> from 0 up, it comes from the server. Returns whether it was
    /// written to the server's copy, which leaves the local value unchanged.
    /// </summary>
    public static bool SetOwnOrServerCopy(string key, int value, int online)
    {
        bool toCopy = ShouldUseServerCopy(online);
        StoreEncoded(toCopy ? ServerCopyPrefix + key : key, value);
        return toCopy;
    }

    public static int GetOwnOrServerCopy(string key, int online)
    {
        int copy = ShouldUseServerCopy(online) ? Get(ServerCopyPrefix + key) : 0;
        return copy != 0 ? copy : Get(key);
    }

    static bool ShouldUseServerCopy(int online)
    {
        ProfileLogSettings settings = ProfileChangeLog.GetSettings();
        bool isFromServer = online >= 0;
        return (isFromServer || settings.CanServerCorrect) && !settings.ShouldReplaceLocalValues;
    }

    static void StoreEncoded(string key, int value) => SaveData.SetString(key, EncodeValue(value), skipSaveGap: true);

    public static string EncodeValue(int plainValue) =>
        (plainValue * Settings.Multiplier + Settings.Addend).ToString("B", CultureInfo.InvariantCulture);

    public static int DecodeValue(string? encodedValue) => Decode(encodedValue) ?? 0;

    /// <summary>Returns null for an empty text and for one that is no encoded value.</summary>
    static int? Decode(string? text)
    {
        const int MaxDigits = 64;
        if (string.IsNullOrEmpty(text) || text.Length > MaxDigits)
            return null;
        bool isBinary = long.TryParse(
            text,
            NumberStyles.AllowBinarySpecifier,
            CultureInfo.InvariantCulture,
            out long transformed
        );
        return isBinary ? Math.Max(0, (int)((transformed - Settings.Addend) / Settings.Multiplier)) : null;
    }

    internal static void ForgetCached(string key) => DecodedValues.Remove(key);

    internal static void ClearCache() => DecodedValues.Clear();
}
