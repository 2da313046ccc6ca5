using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The whole numbers that matter to economy and progress. The store holds them as the binary digits of a transformed
/// value, so that nobody reads them at a glance; here they are decoded once and remembered.
/// </summary>
public static class DecodeData
{
    /// <summary>Before a key: what the profile log's server last reported for it.</summary>
    public const string PFON = "PFON_";

    static readonly Dictionary<string, int?> Decoded = [];

    static StoreSettings Code => StoreSettings.Current;

    public static int Get(string key, int defaultValue = 0, bool encrypted = true)
    {
        if (!encrypted)
            return Decode(MGEncryptedData.GetString(key, "", false)) ?? defaultValue;
        if (!Decoded.TryGetValue(key, out int? value))
            Decoded[key] = value = Decode(MGEncryptedData.GetString(key));
        return value ?? defaultValue;
    }

    public static void Set(string key, int value)
    {
        // A copy that the server's owner wants never stands in for the value itself.
        if (key is not (GAMESTATE.PIECE or GAMESTATE.CRYSTAl) || Profile_Set(key, value, -1))
            Write(key, value);
    }

    /// <summary>
    /// A value that comes from the server (<paramref name="online"/> from 0 up), or may. True when it went to the
    /// server's copy and left the local value alone.
    /// </summary>
    public static bool Profile_Set(string key, int value, int online)
    {
        bool toCopy = KeepsCopies(online);
        Write(toCopy ? PFON + key : key, value);
        return toCopy;
    }

    public static int Profile_Get(string key, int online)
    {
        int copy = KeepsCopies(online) ? Get(PFON + key) : 0;
        return copy != 0 ? copy : Get(key);
    }

    static bool KeepsCopies(int online)
    {
        ProfileCacheConfig config = UpdateProfileBehaviour.GetConfig();
        return (online >= 0 || config.sOW) && !config.sHW;
    }

    static void Write(string key, int value) => MGEncryptedData.SetString(key, EncodeValue(value), skipSaveGap: true);

    public static string EncodeValue(int plainValue) => (plainValue * Code.Multiplier + Code.Addend).ToString("B", CultureInfo.InvariantCulture);

    public static int DecodeValue(string? encodeValue) => Decode(encodeValue) ?? 0;

    /// <summary>None for an empty text and for one that is no encoded value.</summary>
    static int? Decode(string? text)
    {
        if (string.IsNullOrEmpty(text) || text.Length > 64 || !long.TryParse(text, NumberStyles.AllowBinarySpecifier, CultureInfo.InvariantCulture, out long transformed))
            return null;
        return Math.Max(0, (int)((transformed - Code.Addend) / Code.Multiplier));
    }

    internal static void Forget(string key) => Decoded.Remove(key);

    internal static void ForgetAll() => Decoded.Clear();
}
