using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Integers that matter for economy and progress. They are stored as the binary digits of a transformed value, so that
/// they cannot be read at a glance, and are cached here once decoded.
/// </summary>
public static class ProtectedData
{
    /// <summary>
    /// Prefix of the keys under which the last values from the server are stored. Depending on the settings of the
    /// profile log, such a copy is kept beside the player's own value.
    /// </summary>
    public const string ServerCopyPrefix = "PFON_";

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
        bool hasServerCopy = key is SaveKeys.ShipPieces or SaveKeys.Crystals;
        bool isInServerCopy = hasServerCopy && SetOwnOrServerCopy(key, value, isFromServer: false);
        // A value that went to the server's copy must be written here as well.
        if (!hasServerCopy || isInServerCopy)
            StoreEncoded(key, value);
    }

    /// <summary>
    /// Stores a value either as the player's own or as the server's copy, which leaves the player's own unchanged.
    /// Returns whether it was stored as the server's copy.
    /// </summary>
    public static bool SetOwnOrServerCopy(string key, int value, bool isFromServer)
    {
        bool usesServerCopy = ShouldUseServerCopy(isFromServer);
        StoreEncoded(usesServerCopy ? ServerCopyPrefix + key : key, value);
        return usesServerCopy;
    }

    public static int GetOwnOrServerCopy(string key, bool isFromServer)
    {
        int copy = ShouldUseServerCopy(isFromServer) ? Get(ServerCopyPrefix + key) : 0;
        return copy != 0 ? copy : Get(key);
    }

    static bool ShouldUseServerCopy(bool isFromServer)
    {
        ProfileLogSettings settings = ProfileChangeLog.Settings;
        return (isFromServer || settings.CanServerCorrect) && !settings.ShouldReplaceLocalValues;
    }

    static void StoreEncoded(string key, int value) => SaveData.SetString(key, EncodeValue(value), skipSaveGap: true);

    /// <summary>Returns the digits under which a value is stored.</summary>
    public static string EncodeValue(int plainValue) =>
        (plainValue * Settings.Multiplier + Settings.Addend).ToString("B", CultureInfo.InvariantCulture);

    /// <summary>Returns 0 for a text that is no encoded value.</summary>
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
