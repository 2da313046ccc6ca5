/*
 * Reads and writes single values by key, either in the three tables of the open store or among the
 * plain values of the device. IsPlain makes that choice anew for each call, so the same call can
 * reach different places before and after the store opens. Getters of the store add missing keys
 * through GetOrAddDefault, and setters change memory first and then pass to SaveIfRequested. Bools
 * are kept as ints and doubles as texts, so they share keys with those types.
 */
using System.Globalization;

namespace Vantorix.Game;

// These parameters mean the same everywhere:
// "encrypted": whether the value belongs to the player's data. Otherwise it is among the plain values of this device.
// "save": whether to request a write afterwards.
// "canWait": whether the write can wait a second, for example while the player is steering the ship.
public sealed partial class SaveData
{
    public static int GetInt(string key, int defaultValue = 0, bool encrypted = true) =>
        IsPlain(encrypted)
            ? SavedValues.GetInt(key, defaultValue)
            : GetOrAddDefault(openStore?.IntByKey, key, defaultValue, "GetInt");

    public static float GetFloat(string key, float defaultValue = 0, bool encrypted = true) =>
        IsPlain(encrypted)
            ? SavedValues.GetFloat(key, defaultValue)
            : GetOrAddDefault(openStore?.FloatByKey, key, defaultValue, "GetFloat");

    public static string GetString(string key, string defaultValue = "", bool encrypted = true) =>
        IsPlain(encrypted)
            ? SavedValues.GetString(key, defaultValue)
            : GetOrAddDefault(openStore?.TextByKey, key, defaultValue, "GetString");

    /// <summary>
    /// Only numbers above zero count as true. A missing key in the open store is added as 1 or 0,
    /// depending on the default.
    /// </summary>
    public static bool GetBool(string key, bool defaultValue = false, bool encrypted = true) =>
        GetInt(key, defaultValue ? 1 : 0, encrypted) > 0;

    public static double GetDouble(string key, double defaultValue = 0, bool encrypted = true)
    {
        // Reading a missing key from the open store adds it with an empty text, not with
        // defaultValue. A later call with another default therefore returns that other default.
        string text = GetString(key, "", encrypted);
        return text != "" && double.TryParse(text, CultureInfo.InvariantCulture, out double value)
            ? value
            : defaultValue;
    }

    public static void SetInt(string key, int value, bool encrypted = true, bool save = true, bool canWait = true)
    {
        if (IsPlain(encrypted))
            SavedValues.SetInt(key, value);
        else if (GetTableOrLogError(openStore?.IntByKey, "SetInt") is { } table)
            table[key] = value;
        // This also runs if the table was missing and the value was dropped with a logged error.
        SaveIfRequested(encrypted, save, canWait);
    }

    public static void SetFloat(string key, float value, bool encrypted = true, bool save = true, bool canWait = true)
    {
        if (IsPlain(encrypted))
            SavedValues.SetFloat(key, value);
        else if (GetTableOrLogError(openStore?.FloatByKey, "SetFloat") is { } table)
            table[key] = value;
        SaveIfRequested(encrypted, save, canWait);
    }

    public static void SetString(
        string key,
        string? value,
        bool encrypted = true,
        bool save = true,
        bool canWait = true
    )
    {
        // Protected numbers are stored as texts.
        ProtectedData.ForgetCached(key);
        if (IsPlain(encrypted))
            SavedValues.SetString(key, value ?? "");
        else if (GetTableOrLogError(openStore?.TextByKey, "SetString") is { } table)
            table[key] = value ?? "";
        SaveIfRequested(encrypted, save, canWait);
    }

    public static void SetBool(string key, bool value, bool encrypted = true, bool save = true, bool canWait = true) =>
        SetInt(key, value ? 1 : 0, encrypted, save, canWait);

    /// <summary>
    /// The invariant culture matches GetDouble, so 0.5 is stored as "0.5" even where the system
    /// writes a decimal comma. "R" keeps enough digits to read the same number back.
    /// </summary>
    public static void SetDouble(
        string key,
        double value,
        bool encrypted = true,
        bool save = true,
        bool canWait = true
    ) => SetString(key, value.ToString("R", CultureInfo.InvariantCulture), encrypted, save, canWait);

    /// <summary>Adds to a number, which cannot overflow.</summary>
    public static void AddInt(string key, int value) => SetInt(key, GetInt(key).AddSaturated(value));

    public static bool HasKey(string key, bool encrypted = true)
    {
        if (IsPlain(encrypted))
            return SavedValues.Has(key);
        if (openStore == null)
        {
            Log.Error("HasKey: the player's data is not open");
            return false;
        }
        // The tables are separate, so one key can have a float, an int and a text at once. A key
        // that was only read counts too, because the getters add it.
        return openStore.FloatByKey.ContainsKey(key)
            || openStore.IntByKey.ContainsKey(key)
            || openStore.TextByKey.ContainsKey(key);
    }

    /// <summary>
    /// Removes the key from the plain values as well as from each table, whatever its type. It
    /// requests no write, so a caller that needs one must ask for it.
    /// </summary>
    public static void DeleteKey(string key)
    {
        ProtectedData.ForgetCached(key);
        openStore?.FloatByKey.Remove(key);
        openStore?.IntByKey.Remove(key);
        openStore?.TextByKey.Remove(key);
        SavedValues.Delete(key);
    }

    /// <summary>Whether a value is among the plain ones. All are until the player's data is open.</summary>
    static bool IsPlain(bool encrypted) => !encrypted || IsClosed;

    /// <summary>Returns a value. A missing key is added with its default, so that the next write contains it.</summary>
    static T GetOrAddDefault<T>(Dictionary<string, T>? table, string key, T defaultValue, string operation)
    {
        if (GetTableOrLogError(table, operation) == null)
            return defaultValue;
        // The first default stays: after GetInt("a", 5) adds a missing key, GetInt("a", 9) returns
        // 5. No write is requested for it.
        if (!table!.TryGetValue(key, out T? value))
            table[key] = value = defaultValue;
        return value;
    }

    static Dictionary<string, T>? GetTableOrLogError<T>(Dictionary<string, T>? table, string operation)
    {
        if (table == null)
            Log.Error($"{operation}: the player's data is not open");
        return table;
    }

    static void SaveIfRequested(bool encrypted, bool save, bool canWait)
    {
        if (!save)
            return;
        // Plain values are not part of the store, so they bypass the delayed write and canWait has
        // no effect on them.
        if (IsPlain(encrypted))
            SavedValues.Save();
        else
            Save(canWait);
    }
}
