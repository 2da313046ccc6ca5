using System.Globalization;

namespace Vantorix.Game;

/// <summary>The reason for replacing the local progress.</summary>
public enum ReplaceProgressReason
{
    NONE = 0,
    LogOut = 1,
    SetDataAndReset = 2,
    UpdateDataAndReset = 3,
    OnSaveCompleted = 4,
}

/// <summary>Converts between the local store and <see cref="PlayerProgress"/>, the record of the whole progress.</summary>
public static class ProgressStore
{
    /// <summary>
    /// The first three are members of the record that need special handling; the others are keys of the store.
    /// </summary>
    const string UserNameMember = "userName";
    const string UtcOffsetMember = "utcDif";
    const string UtcOffsetFlagMember = "utcDifSet";
    const string SyncedKey = "FirsTimeSyncData";

    /// <summary>Returns the current progress.</summary>
    public static PlayerProgress ReadProgress() => TakeSnapshot()();

    /// <summary>
    /// Copies the store, which is quick. The returned function creates the record from the copy and may run on any
    /// thread.
    /// </summary>
    public static Func<PlayerProgress> TakeSnapshot()
    {
        PlayerState.RecalculateCombatPower(fromStart: false, save: false);
        SaveData store = SaveData.OpenStore!;
        Dictionary<string, int> ints = new(store.IntByKey);
        Dictionary<string, float> floats = new(store.FloatByKey);
        Dictionary<string, string> texts = new(store.TextByKey);
        Dictionary<string, string> names = SavedGameLayout.CurrentEventNames();
        string name = GetPlayerName("");
        int offset = TrustedTime.UtcOffsetSeconds;
        return () =>
        {
            PlayerProgress data = new() { EventNames = names };
            string[] KeysOf(SavedGameLayout.Row row) => row.KeysWith(names);
            foreach (SavedGameLayout.Row row in SavedGameLayout.Rows)
            {
                string[] keys = KeysOf(row);
                if (row.Kind == typeof(int))
                    data.Set(row.Name, ReadValues(keys, ints, DefaultNumberOf(row)));
                else if (row.Kind == typeof(float))
                    data.Set(row.Name, ReadValues(keys, floats, 0));
                else
                    data.Set(row.Name, ReadValues(keys, texts, row.Default));
            }
            data.Set(UserNameMember, name);
            data.Set(UtcOffsetMember, offset);
            data.Set(UtcOffsetFlagMember, true);
            data.IntsWithoutMember = UnlistedValues(ints, KeysOf);
            data.FloatsWithoutMember = UnlistedValues(floats, KeysOf);
            data.TextsWithoutMember = UnlistedValues(texts, KeysOf);
            return data;
        };
    }

    /// <summary>Returns the value of a number that was never stored.</summary>
    static int DefaultNumberOf(SavedGameLayout.Row row) =>
        int.TryParse(row.Default, CultureInfo.InvariantCulture, out int number) ? number : 0;

    static T[] ReadValues<T>(string[] keys, Dictionary<string, T> table, T defaultValue) =>
        Array.ConvertAll(keys, key => table.TryGetValue(key, out T? value) ? value : defaultValue);

    /// <summary>
    /// Returns the stored values that no row contains, without those of the device. Settings are included although they
    /// have rows, because a row cannot tell "switched off" from "never set": both are 0.
    /// </summary>
    static Dictionary<string, T> UnlistedValues<T>(
        Dictionary<string, T> table,
        Func<SavedGameLayout.Row, string[]> keysOf
    )
    {
        foreach (
            string key in SavedGameLayout
                .Rows.Where(static row => row.Kind == typeof(T))
                .SelectMany(keysOf)
                .Except(CurrentPlayer.DeviceSettingKeys)
        )
            table.Remove(key);
        return table.Where(static entry => !SavedGameLayout.IsDeviceKey(entry.Key)).ToDictionary();
    }

    static HashSet<string> ListedKeys(Type kind, IReadOnlyDictionary<string, string> names) =>
        [.. SavedGameLayout.Rows.Where(row => row.Kind == kind).SelectMany(row => row.KeysWith(names))];

    /// <summary>Replaces the progress in the store, except for values that belong to this device.</summary>
    public static void ReplaceProgress(PlayerProgress data, ReplaceProgressReason source)
    {
        Log.Info("SetAllPlayerPrefData from " + source);
        SaveData store = SaveData.OpenStore!;
        Dictionary<string, string> experience = store
            .TextByKey.Where(static entry =>
                entry.Key.StartsWith(SaveKeys.ShipExpertExperience, StringComparison.Ordinal)
            )
            .ToDictionary();
        Dictionary<string, string> names = data.EventNames ?? SavedGameLayout.CurrentEventNames();
        foreach (SavedGameLayout.Row row in SavedGameLayout.Rows)
        {
            if (row.Kind == typeof(int))
                WriteValues(row.KeysWith(names), data.GetList<int>(row.Name), store.IntByKey, DefaultNumberOf(row));
            else if (row.Kind == typeof(float))
                WriteValues(row.KeysWith(names), data.GetList<float>(row.Name), store.FloatByKey, 0);
            else if (row.Kind == typeof(string))
                WriteValues(row.KeysWith(names), data.GetList<string>(row.Name), store.TextByKey, "");
        }
        ReplaceUnlistedValues(store.IntByKey, data.IntsWithoutMember, ListedKeys(typeof(int), names));
        ReplaceUnlistedValues(store.FloatByKey, data.FloatsWithoutMember, ListedKeys(typeof(float), names));
        ReplaceUnlistedValues(store.TextByKey, data.TextsWithoutMember, ListedKeys(typeof(string), names));
        ProtectedData.ClearCache();
        // The replaced values are this player's own only if this device has synchronised with the player's save before.
        if (ServerIdentity.GetSaveVersion(CurrentPlayer.Id) > 0)
            KeepHigherShipExperience(experience);
        CorrectInvalidValues(data);
        SaveData.Save(checkLimit: false);
        PlayerState.RefreshCachedValues();
    }

    /// <summary>Resets values that are missing from the record.</summary>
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

    static void ReplaceUnlistedValues<T>(
        Dictionary<string, T> table,
        Dictionary<string, T>? rest,
        HashSet<string> listed
    )
    {
        if (rest == null)
            return;
        foreach (
            string key in table.Keys.Where(key => !listed.Contains(key) && !SavedGameLayout.IsDeviceKey(key)).ToArray()
        )
            table.Remove(key);
        foreach ((string key, T value) in rest)
        {
            bool isUnlisted = !listed.Contains(key) || CurrentPlayer.DeviceSettingKeys.Contains(key);
            if (isUnlisted && !SavedGameLayout.IsDeviceKey(key))
                table[key] = value;
        }
    }

    /// <summary>Keeps the higher experience of each ship, because it must never go down.</summary>
    static void KeepHigherShipExperience(Dictionary<string, string> before)
    {
        foreach ((string key, string value) in before)
        {
            int old = ProtectedData.DecodeValue(value);
            if (old > ProtectedData.Get(key))
                ProtectedData.Set(key, old);
        }
    }

    static void CorrectInvalidValues(PlayerProgress data)
    {
        if (data.GetList<bool>(UtcOffsetFlagMember) is [true] && data.GetList<int>(UtcOffsetMember) is [var offset])
            TrustedTime.UtcOffsetSeconds = offset;
        SetPlayerName(data.UserName);
        if (ProtectedData.Get(SaveKeys.CampaignLevel) == 0)
            ProtectedData.Set(SaveKeys.CampaignLevel, 1);
        SaveData.SetInt(SaveKeys.CampaignLevelCopy, Math.Max(1, SaveData.GetInt(SaveKeys.CampaignLevelCopy)));
        ProtectedData.Set(SyncedKey, 1);
    }

    /// <summary>Falls back to the account's name. Returns false if there is none either.</summary>
    public static bool SetPlayerName(string? name)
    {
        if (string.IsNullOrEmpty(name) || name is "NoName" or "---")
            name = PlayerAccount.AccountName;
        if (string.IsNullOrEmpty(name))
            return false;
        SaveData.SetString("NameUser", name);
        return true;
    }

    /// <summary>Returns the player's name, or <paramref name="defaultName"/> without storing it.</summary>
    public static string GetPlayerName(string defaultName) =>
        SaveData.GetString("NameUser") is { Length: > 0 } name ? name : defaultName;
}
