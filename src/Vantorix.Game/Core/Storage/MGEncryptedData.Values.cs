/*
 * Reads and writes single values by key, either in the three tables in memory or in the plain
 * preferences. Getters end in Read; setters fetch their table through Table and then call
 * SaveAfterWrite. Bools are kept as ints and doubles as strings, so they share keys with values of
 * those types. While isIniting is true, getters and setters use the preferences, whatever the
 * caller asks for.
 */
using System.Globalization;

namespace Vantorix.Game;

// "encrypted: false" uses the plain preferences under the same key. "save" requests a write afterwards. "skipSaveGap"
// requests it without delay, even while the player is steering the ship.
public sealed partial class MGEncryptedData
{
    public static int GetInt(string key, int defaultValue = 0, bool encrypted = true) =>
        IsPlain(encrypted) ? Prefs.GetInt(key, defaultValue) : Read(_encData?.ints, key, defaultValue, "GetInt");

    public static float GetFloat(string key, float defaultValue = 0, bool encrypted = true) =>
        IsPlain(encrypted) ? Prefs.GetFloat(key, defaultValue) : Read(_encData?.floats, key, defaultValue, "GetFloat");

    public static string GetString(string key, string defaultValue = "", bool encrypted = true) =>
        IsPlain(encrypted)
            ? Prefs.GetString(key, defaultValue)
            : Read(_encData?.strings, key, defaultValue, "GetString");

    /// <summary>
    /// Any number above 0 counts as true, not only the 1 that SetBool stores.
    /// </summary>
    public static bool GetBool(string key, bool defaultValue = false, bool encrypted = true) =>
        GetInt(key, defaultValue ? 1 : 0, encrypted) > 0;

    /// <summary>
    /// Text that does not parse as a number gives defaultValue, which is not stored, unlike a
    /// default passed to GetInt.
    /// </summary>
    public static double GetDouble(string key, double defaultValue = 0, bool encrypted = true)
    {
        string text = GetString(key, "", encrypted);
        return text != "" && double.TryParse(text, CultureInfo.InvariantCulture, out double value)
            ? value
            : defaultValue;
    }

    public static void SetInt(string key, int value, bool encrypted = true, bool save = true, bool skipSaveGap = false)
    {
        if (IsPlain(encrypted))
            Prefs.SetInt(key, value);
        else if (Table(_encData?.ints, "SetInt") is { } table)
            table[key] = value;
        SaveAfterWrite(encrypted, save, skipSaveGap);
    }

    public static void SetFloat(
        string key,
        float value,
        bool encrypted = true,
        bool save = true,
        bool skipSaveGap = false
    )
    {
        if (IsPlain(encrypted))
            Prefs.SetFloat(key, value);
        else if (Table(_encData?.floats, "SetFloat") is { } table)
            table[key] = value;
        SaveAfterWrite(encrypted, save, skipSaveGap);
    }

    public static void SetString(
        string key,
        string? value,
        bool encrypted = true,
        bool save = true,
        bool skipSaveGap = false
    )
    {
        // What DecodeData holds for this key came from the old text and must not outlive it.
        DecodeData.DropCached(key);
        if (IsPlain(encrypted))
            Prefs.SetString(key, value ?? "");
        else if (Table(_encData?.strings, "SetString") is { } table)
            table[key] = value ?? "";
        SaveAfterWrite(encrypted, save, skipSaveGap);
    }

    public static void SetBool(
        string key,
        bool value,
        bool encrypted = true,
        bool save = true,
        bool skipSaveGap = false
    ) => SetInt(key, value ? 1 : 0, encrypted, save, skipSaveGap);

    /// <summary>
    /// The invariant culture has to match the one in GetDouble: 0.5 is stored with a point even
    /// where the system writes a comma.
    /// </summary>
    public static void SetDouble(
        string key,
        double value,
        bool encrypted = true,
        bool save = true,
        bool skipSaveGap = false
    ) => SetString(key, value.ToString("R", CultureInfo.InvariantCulture), encrypted, save, skipSaveGap);

    /// <summary>
    /// The Temp methods use the same encrypted tables as the others, and their setters request a
    /// write.
    /// </summary>
    public static int GetIntTemp(string key, int defaultValue = 0) => GetInt(key, defaultValue);

    public static float GetFloatTemp(string key, float defaultValue = 0) => GetFloat(key, defaultValue);

    public static string GetStringTemp(string key, string defaultValue = "") => GetString(key, defaultValue);

    public static void SetIntTemp(string key, int value) => SetInt(key, value);

    public static void SetFloatTemp(string key, float value) => SetFloat(key, value);

    public static void SetStringTemp(string key, string? value) => SetString(key, value);

    public static void AddInt(string key, int value) => SetInt(key, GetInt(key).AddSaturated(value));

    /// <summary>
    /// A key that was only read can count as present too, because Read adds missing ones.
    /// </summary>
    public static bool HasKey(string key, bool encrypted = true)
    {
        if (IsPlain(encrypted))
            return Prefs.Has(key);
        if (_encData == null)
        {
            Log.Error("ERROR: MGEncryptedData HasKey NULL encdata");
            return false;
        }
        return _encData.floats.ContainsKey(key) || _encData.ints.ContainsKey(key) || _encData.strings.ContainsKey(key);
    }

    /// <summary>
    /// The caller names no type or place, so the key is removed from all tables and from the
    /// preferences. No write of the store is requested here.
    /// </summary>
    public static void DeleteKey(string key)
    {
        DecodeData.DropCached(key);
        _encData?.floats.Remove(key);
        _encData?.ints.Remove(key);
        _encData?.strings.Remove(key);
        Prefs.Delete(key);
    }

    static bool IsPlain(bool encrypted) => !encrypted || isIniting;

    /// <summary>Adds a missing key with its default, so that the next write contains it.</summary>
    static T Read<T>(Dictionary<string, T>? table, string key, T defaultValue, string operation)
    {
        if (Table(table, operation) == null)
            return defaultValue;
        // The first default sticks: if GetInt adds 5 for a missing key, a later call with default
        // 9 returns 5.
        if (!table!.TryGetValue(key, out T? value))
            table[key] = value = defaultValue;
        return value;
    }

    /// <summary>
    /// Lets a null table through after logging it, so that setters skip the assignment and Read
    /// returns the default instead of throwing.
    /// </summary>
    static Dictionary<string, T>? Table<T>(Dictionary<string, T>? table, string operation)
    {
        if (table == null)
            Log.Error($"ERROR: MGEncryptedData {operation} NULL encdata");
        return table;
    }

    static void SaveAfterWrite(bool encrypted, bool save, bool skipSaveGap)
    {
        if (!save)
            return;
        // Plain values bypass the delay in Save, so skipSaveGap makes no difference to them.
        if (IsPlain(encrypted))
            Prefs.Save();
        else
            Save(checkLimit: !skipSaveGap);
    }
}
