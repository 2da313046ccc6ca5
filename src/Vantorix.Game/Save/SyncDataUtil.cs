using System.Globalization;

namespace Vantorix.Game;

/// <summary>The reason for replacing the local progress.</summary>
public enum SetSyncDataSource
{
    NONE = 0,
    LogOut = 1,
    SetDataAndReset = 2,
    UpdateDataAndReset = 3,
    OnSaveCompleted = 4,
}

/// <summary>Converts between the local store and <see cref="SyncData"/>, the record of the whole progress.</summary>
public static class SyncDataUtil
{
    /// <summary>
    /// The first three are members of the record that need special handling; the others are keys of the store.
    /// </summary>
    const string UserNameMember = "userName";
    const string UtcOffsetMember = "utcDif";
    const string UtcOffsetFlagMember = "utcDifSet";
    const string SyncedKey = "FirsTimeSyncData";

    /// <summary>Returns the current progress.</summary>
    public static SyncData GetAllPlayerPrefData() => TakeSnapshot()();

    /// <summary>
    /// Copies the store, which is quick. The returned function creates the record from the copy and may run on any
    /// thread.
    /// </summary>
    public static Func<SyncData> TakeSnapshot()
    {
        ItemManager.UpdateCP(fromStart: false, save: false);
        MGEncryptedData store = MGEncryptedData.encData!;
        Dictionary<string, int> ints = new(store.ints);
        Dictionary<string, float> floats = new(store.floats);
        Dictionary<string, string> texts = new(store.strings);
        Dictionary<string, string> names = SaveRecord.CurrentEventNames();
        string name = GetNameUser("");
        int offset = TrustedTime.utcDif;
        return () =>
        {
            SyncData data = new() { Names = names };
            string[] KeysOf(SaveRecord.Row row) => row.KeysWith(names);
            foreach (SaveRecord.Row row in SaveRecord.Rows)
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
            data.RestOfInts = UnlistedValues(ints, KeysOf);
            data.RestOfFloats = UnlistedValues(floats, KeysOf);
            data.RestOfTexts = UnlistedValues(texts, KeysOf);
            return data;
        };
    }

    /// <summary>Returns the value of a number that was never stored.</summary>
    static int DefaultNumberOf(SaveRecord.Row row) =>
        int.TryParse(row.Default, CultureInfo.InvariantCulture, out int number) ? number : 0;

    static T[] ReadValues<T>(string[] keys, Dictionary<string, T> table, T defaultValue) =>
        Array.ConvertAll(keys, key => table.TryGetValue(key, out T? value) ? value : defaultValue);

    /// <summary>
    /// Returns the stored values that no row contains, without those of the device. Settings are included although they
    /// have rows, because a row cannot tell "switched off" from "never set": both are 0.
    /// </summary>
    static Dictionary<string, T> UnlistedValues<T>(Dictionary<string, T> table, Func<SaveRecord.Row, string[]> keysOf)
    {
        foreach (
            string key in SaveRecord
                .Rows.Where(static row => row.Kind == typeof(T))
                .SelectMany(keysOf)
                .Except(CurrentPlayer.DeviceSettingKeys)
        )
            table.Remove(key);
        return table.Where(static entry => !SaveRecord.IsDeviceKey(entry.Key)).ToDictionary();
    }

    static HashSet<string> ListedKeys(Type kind, IReadOnlyDictionary<string, string> names) =>
        [.. SaveRecord.Rows.Where(row => row.Kind == kind).SelectMany(row => row.KeysWith(names))];

    /// <summary>Replaces the progress in the store, except for values that belong to this device.</summary>
    public static void SetAllPlayerPrefData(SyncData data, SetSyncDataSource source)
    {
        Log.Info("SetAllPlayerPrefData from " + source);
        MGEncryptedData store = MGEncryptedData.encData!;
        Dictionary<string, string> experience = store
            .strings.Where(static entry => entry.Key.StartsWith(SaveKeys.EXPERT_EXP_SHIP, StringComparison.Ordinal))
            .ToDictionary();
        Dictionary<string, string> names = data.Names ?? SaveRecord.CurrentEventNames();
        foreach (SaveRecord.Row row in SaveRecord.Rows)
        {
            if (row.Kind == typeof(int))
                Write(row.KeysWith(names), data.List<int>(row.Name), store.ints, DefaultNumberOf(row));
            else if (row.Kind == typeof(float))
                Write(row.KeysWith(names), data.List<float>(row.Name), store.floats, 0);
            else if (row.Kind == typeof(string))
                Write(row.KeysWith(names), data.List<string>(row.Name), store.strings, "");
        }
        Replace(store.ints, data.RestOfInts, ListedKeys(typeof(int), names));
        Replace(store.floats, data.RestOfFloats, ListedKeys(typeof(float), names));
        Replace(store.strings, data.RestOfTexts, ListedKeys(typeof(string), names));
        DecodeData.ClearCache();
        // The replaced values are this player's own only if this device has synchronised with the player's save before.
        if (SyncUtils.GetVersionByID(CurrentPlayer.Id) > 0)
            KeepHigher(experience);
        Correct(data);
        MGEncryptedData.Save(checkLimit: false);
        ItemManager.UpdateData();
    }

    /// <summary>Resets values that are missing from the record.</summary>
    static void Write<T>(string[] keys, T[] values, Dictionary<string, T> table, T defaultValue)
    {
        for (int i = 0; i < keys.Length; i++)
        {
            if (SaveRecord.IsDeviceKey(keys[i]))
                continue;
            T value = i < values.Length ? values[i] : defaultValue;
            if (Equals(value, defaultValue))
                table.Remove(keys[i]);
            else
                table[keys[i]] = value;
        }
    }

    static void Replace<T>(Dictionary<string, T> table, Dictionary<string, T>? rest, HashSet<string> listed)
    {
        if (rest == null)
            return;
        foreach (string key in table.Keys.Where(key => !listed.Contains(key) && !SaveRecord.IsDeviceKey(key)).ToArray())
            table.Remove(key);
        foreach ((string key, T value) in rest)
        {
            bool isUnlisted = !listed.Contains(key) || CurrentPlayer.DeviceSettingKeys.Contains(key);
            if (isUnlisted && !SaveRecord.IsDeviceKey(key))
                table[key] = value;
        }
    }

    /// <summary>Keeps the higher experience of each ship, because it must never go down.</summary>
    static void KeepHigher(Dictionary<string, string> before)
    {
        foreach ((string key, string value) in before)
        {
            int old = DecodeData.DecodeValue(value);
            if (old > DecodeData.Get(key))
                DecodeData.Set(key, old);
        }
    }

    static void Correct(SyncData data)
    {
        if (data.List<bool>(UtcOffsetFlagMember) is [true] && data.List<int>(UtcOffsetMember) is [var offset])
            TrustedTime.utcDif = offset;
        SetNameUser(data.userName);
        if (DecodeData.Get(SaveKeys.LEVEL) == 0)
            DecodeData.Set(SaveKeys.LEVEL, 1);
        MGEncryptedData.SetInt(SaveKeys.LEVEL_COPY, Math.Max(1, MGEncryptedData.GetInt(SaveKeys.LEVEL_COPY)));
        DecodeData.Set(SyncedKey, 1);
    }

    /// <summary>Falls back to the account's name. Returns false if there is none either.</summary>
    public static bool SetNameUser(string? name)
    {
        if (string.IsNullOrEmpty(name) || name is "NoName" or "---")
            name = MGMonoAccount.socialName;
        if (string.IsNullOrEmpty(name))
            return false;
        MGEncryptedData.SetString("NameUser", name);
        return true;
    }

    /// <summary>Returns the player's name, or <paramref name="defaultName"/> without storing it.</summary>
    public static string GetNameUser(string defaultName) =>
        MGEncryptedData.GetString("NameUser") is { Length: > 0 } name ? name : defaultName;
}
