using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Integers that matter for economy and progress. They are stored as the binary digits of a transformed value, so that
/// they cannot be read at a glance, and are cached here once decoded.
/// </summary>
public static class ProtectedData
{
    /// <summary>
    /// Prefix of the keys of the server's copies. The server can correct a player's values. If its settings say so, it
    /// does not replace the player's own value, but only stores its value as a copy next to it. For example, if a
    /// player has 45 crystals and the server corrects them to 40, the player keeps 45, and the copy is 40.
    /// </summary>
    public const string ServerCopyPrefix = "PFON_";

    static readonly Dictionary<string, int?> DecodedValues = [];

    static StoreSettings Settings => StoreSettings.Current;

    static bool AreCorrectionsCopied => !OperatorRules.Current.ShouldReplaceLocalValues;

    public static int Get(string key, int defaultValue = 0)
    {
        if (!DecodedValues.TryGetValue(key, out int? value))
            DecodedValues[key] = value = Decode(SaveData.GetString(key));
        return value ?? defaultValue;
    }

    public static void Set(string key, int value)
    {
        // For these two, a correction only lasts until the player's own value changes.
        bool canHaveCopy = key is SaveKeys.ShipPieces or SaveKeys.Crystals;
        if (canHaveCopy && AreCorrectionsCopied && OperatorRules.Current.CanServerCorrect)
            SetServerCopy(key, value);
        StoreEncoded(key, value);
    }

    public static void SetServerCopy(string key, int value) => StoreEncoded(ServerCopyPrefix + key, value);

    /// <summary>Returns the server's copy. If there is none, or it is 0, returns the player's own value.</summary>
    public static int GetServerCopyOrOwn(string key)
    {
        int copy = AreCorrectionsCopied ? Get(ServerCopyPrefix + key) : 0;
        return copy != 0 ? copy : Get(key);
    }

    static void StoreEncoded(string key, int value) => SaveData.SetString(key, EncodeValue(value), canWait: false);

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
