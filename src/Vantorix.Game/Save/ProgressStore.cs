using System.Globalization;

namespace Vantorix.Game;

/// <summary>The reason for replacing the local progress.</summary>
public enum ReplaceProgressReason
{
    None = 0,
    LogOut = 1,
    SetDataAndReset = 2,
    UpdateDataAndReset = 3,
    OnSaveCompleted = 4,
}

/// <summary>
/// Copies the progress from the local store to a <see cref="PlayerProgress"/>, and back. The rows of
/// <see cref="SavedGameLayout"/> tell which key of the store belongs to which member. Values without a row are copied
/// with their keys.
/// </summary>
public static class ProgressStore
{
    // Members that are not simply copied from the store.
    const string PlayerNameMember = "userName";
    const string UtcOffsetMember = "utcDif";
    const string UtcOffsetFlagMember = "utcDifSet";

    // Keys of the store.
    const string SyncedKey = "FirsTimeSyncData";
    const string PlayerNameKey = "NameUser";

    /// <summary>Returns the current progress.</summary>
    public static PlayerProgress ReadProgress() => TakeSnapshot()();

    /// <summary>
    /// Copies the store, which is quick. The slow part, creating the <see cref="PlayerProgress"/> from this copy, is
    /// left to the returned function, which may run on any thread.
    /// </summary>
    public static Func<PlayerProgress> TakeSnapshot()
    {
        CombatPowerCalculator.Recalculate(saveToCloud: false);
        SaveData store = SaveData.OpenStore!;
        Dictionary<string, int> ints = new(store.IntByKey);
        Dictionary<string, float> floats = new(store.FloatByKey);
        Dictionary<string, string> texts = new(store.TextByKey);
        Dictionary<string, string> eventNames = SavedGameLayout.GetCurrentEventNames();
        string playerName = GetPlayerName("");
        int utcOffset = TrustedTime.UtcOffsetSeconds;
        return () =>
        {
            PlayerProgress data = new() { EventNames = eventNames };
            foreach (SavedGameLayout.Row row in SavedGameLayout.Rows)
            {
                string[] keys = row.GetKeys(eventNames);
                if (row.Kind == typeof(int))
                    data.Set(row.Name, ReadValues(keys, ints, GetDefaultNumber(row)));
                else if (row.Kind == typeof(float))
                    data.Set(row.Name, ReadValues(keys, floats, 0));
                else
                    data.Set(row.Name, ReadValues(keys, texts, row.Default));
            }
            data.Set(PlayerNameMember, playerName);
            data.Set(UtcOffsetMember, utcOffset);
            data.Set(UtcOffsetFlagMember, true);
            data.IntsWithoutMember = GetUnlistedValues(ints, eventNames);
            data.FloatsWithoutMember = GetUnlistedValues(floats, eventNames);
            data.TextsWithoutMember = GetUnlistedValues(texts, eventNames);
            return data;
        };
    }

    /// <summary>Returns the value that a number has until it is stored for the first time.</summary>
    static int GetDefaultNumber(SavedGameLayout.Row row) =>
        int.TryParse(row.Default, CultureInfo.InvariantCulture, out int number) ? number : 0;

    static T[] ReadValues<T>(string[] keys, Dictionary<string, T> table, T defaultValue) =>
        Array.ConvertAll(keys, key => table.TryGetValue(key, out T? value) ? value : defaultValue);

    /// <summary>
    /// Returns the stored values that have no row, without those of the device. Settings are included although they
    /// have rows, because a row cannot tell "switched off" from "never set": both are 0.
    /// </summary>
    static Dictionary<string, T> GetUnlistedValues<T>(
        Dictionary<string, T> table,
        Dictionary<string, string> eventNames
    )
    {
        HashSet<string> omittedKeys = GetListedKeys(typeof(T), eventNames);
        omittedKeys.ExceptWith(CurrentPlayer.DeviceSettingKeys);
        return table
            .Where(entry => !omittedKeys.Contains(entry.Key) && !SavedGameLayout.IsDeviceKey(entry.Key))
            .ToDictionary();
    }

    /// <summary>Returns the keys of all rows with this type of values.</summary>
    static HashSet<string> GetListedKeys(Type type, IReadOnlyDictionary<string, string> eventNames) =>
        [.. SavedGameLayout.Rows.Where(row => row.Kind == type).SelectMany(row => row.GetKeys(eventNames))];

    /// <summary>Replaces the progress in the store, except for values that belong to this device.</summary>
    public static void ReplaceProgress(PlayerProgress data, ReplaceProgressReason reason)
    {
        Log.Info($"Replacing the local progress: {reason}");
        SaveData store = SaveData.OpenStore!;
        Dictionary<string, string> previousExperience = store
            .TextByKey.Where(static entry =>
                entry.Key.StartsWith(SaveKeys.ShipExpertExperience, StringComparison.Ordinal)
            )
            .ToDictionary();
        Dictionary<string, string> eventNames = data.EventNames ?? SavedGameLayout.GetCurrentEventNames();
        foreach (SavedGameLayout.Row row in SavedGameLayout.Rows)
        {
            string[] keys = row.GetKeys(eventNames);
            if (row.Kind == typeof(int))
                WriteValues(keys, data.GetList<int>(row.Name), store.IntByKey, GetDefaultNumber(row));
            else if (row.Kind == typeof(float))
                WriteValues(keys, data.GetList<float>(row.Name), store.FloatByKey, 0);
            else if (row.Kind == typeof(string))
                WriteValues(keys, data.GetList<string>(row.Name), store.TextByKey, "");
        }
        ReplaceUnlistedValues(store.IntByKey, data.IntsWithoutMember, GetListedKeys(typeof(int), eventNames));
        ReplaceUnlistedValues(store.FloatByKey, data.FloatsWithoutMember, GetListedKeys(typeof(float), eventNames));
        ReplaceUnlistedValues(store.TextByKey, data.TextsWithoutMember, GetListedKeys(typeof(string), eventNames));
        ProtectedData.ClearCache();
        // The previous values may be those of another player. They certainly are this player's if the device has
        // already had a save of this player.
        if (ServerIdentity.GetSaveVersion(CurrentPlayer.Id) > 0)
            KeepHigherShipExperience(previousExperience);
        RestoreSpecialValues(data);
        SaveData.Save();
        SessionStart.RefreshCachedValues();
    }

    /// <summary>Writes the values of a row. A default value is not stored, but its key is removed.</summary>
    static void WriteValues<T>(string[] keys, T[] values, Dictionary<string, T> table, T defaultValue)
    {
        for (int i = 0; i < keys.Length; i++)
        {
            if (SavedGameLayout.IsDeviceKey(keys[i]))
                continue;
            T value = i < values.Length ? values[i] : defaultValue;
            if (Equals(value, defaultValue))
                table.Remove(keys[i]);
            else
                table[keys[i]] = value;
        }
    }

    /// <summary>Replaces the values that have no row. Older saved games do not contain them.</summary>
    static void ReplaceUnlistedValues<T>(
        Dictionary<string, T> table,
        Dictionary<string, T>? newValues,
        HashSet<string> listedKeys
    )
    {
        if (newValues == null)
            return;
        string[] oldKeys = [.. table.Keys.Where(key => !listedKeys.Contains(key) && !SavedGameLayout.IsDeviceKey(key))];
        foreach (string key in oldKeys)
            table.Remove(key);
        foreach ((string key, T value) in newValues)
        {
            bool isUnlisted = !listedKeys.Contains(key) || CurrentPlayer.DeviceSettingKeys.Contains(key);
            if (isUnlisted && !SavedGameLayout.IsDeviceKey(key))
                table[key] = value;
        }
    }

    /// <summary>Keeps the higher experience of each ship, because it must never go down.</summary>
    static void KeepHigherShipExperience(Dictionary<string, string> previousExperience)
    {
        foreach ((string key, string value) in previousExperience)
        {
            int previous = ProtectedData.DecodeValue(value);
            if (previous > ProtectedData.Get(key))
                ProtectedData.Set(key, previous);
        }
    }

    /// <summary>Restores the time zone and the name, and corrects a campaign level that is too low.</summary>
    static void RestoreSpecialValues(PlayerProgress data)
    {
        if (data.GetList<bool>(UtcOffsetFlagMember) is [true] && data.GetList<int>(UtcOffsetMember) is [var offset])
            TrustedTime.UtcOffsetSeconds = offset;
        SetPlayerName(data.PlayerName);
        if (ProtectedData.Get(SaveKeys.CampaignLevel) == 0)
            ProtectedData.Set(SaveKeys.CampaignLevel, 1);
        SaveData.SetInt(SaveKeys.CampaignLevelCopy, Math.Max(1, SaveData.GetInt(SaveKeys.CampaignLevelCopy)));
        ProtectedData.Set(SyncedKey, 1);
    }

    /// <summary>
    /// Stores the player's name, or the account's if the player has none. Returns false if there is no name at all.
    /// </summary>
    public static bool SetPlayerName(string? name)
    {
        bool isPlaceholder = name is "NoName" or "---";
        if (string.IsNullOrEmpty(name) || isPlaceholder)
            name = PlayerAccount.AccountName;
        if (string.IsNullOrEmpty(name))
            return false;
        SaveData.SetString(PlayerNameKey, name);
        return true;
    }

    /// <summary>Returns the player's name, or <paramref name="defaultName"/> without storing it.</summary>
    public static string GetPlayerName(string defaultName) =>
        SaveData.GetString(PlayerNameKey) is { Length: > 0 } name ? name : defaultName;
}
