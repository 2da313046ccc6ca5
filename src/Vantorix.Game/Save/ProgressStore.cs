using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Copies the progress from the local store to a <see cref="PlayerProgress"/>, and back. Most values are members of the
/// saved game, and <see cref="SavedGameLayout"/> tells which of their keys belong to which member. All others are
/// copied with their keys.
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
        return CopyStore();
    }

    /// <summary>Does the same, but without recalculating the combat power, which changes the store.</summary>
    internal static Func<PlayerProgress> CopyStore()
    {
        SaveData store = SaveData.OpenStore!;
        Dictionary<string, int> ints = new(store.IntByKey);
        Dictionary<string, float> floats = new(store.FloatByKey);
        Dictionary<string, string> texts = new(store.TextByKey);
        Dictionary<string, string> eventNames = StoreKeyPattern.GetCurrentEventNames();
        string playerName = GetPlayerName("");
        int utcOffset = TrustedTime.UtcOffsetSeconds;
        return () =>
        {
            PlayerProgress progress = new() { EventNames = eventNames };
            ReadMembers(progress, ints, eventNames, GetDefaultNumber);
            ReadMembers(progress, floats, eventNames, static _ => 0);
            ReadMembers(progress, texts, eventNames, static member => member.Default);
            progress.Set(PlayerNameMember, playerName);
            progress.Set(UtcOffsetMember, utcOffset);
            progress.Set(UtcOffsetFlagMember, true);
            progress.KeyedInts = ReadKeyedValues(ints, eventNames);
            progress.KeyedFloats = ReadKeyedValues(floats, eventNames);
            progress.KeyedTexts = ReadKeyedValues(texts, eventNames);
            return progress;
        };
    }

    /// <summary>Replaces the progress in the store, except for values that belong to this device.</summary>
    public static void ReplaceProgress(PlayerProgress progress)
    {
        Log.Info("Replacing the local progress");
        SaveData store = SaveData.OpenStore!;
        Dictionary<string, string> previousExperience = store
            .TextByKey.Where(static entry =>
                entry.Key.StartsWith(SaveKeys.ShipExpertExperience, StringComparison.Ordinal)
            )
            .ToDictionary();
        Dictionary<string, string> eventNames = progress.EventNames ?? StoreKeyPattern.GetCurrentEventNames();
        WriteMembers(progress, store.IntByKey, eventNames, GetDefaultNumber);
        WriteMembers(progress, store.FloatByKey, eventNames, static _ => 0);
        WriteMembers(progress, store.TextByKey, eventNames, static _ => "");
        WriteKeyedValues(progress.KeyedInts, store.IntByKey, eventNames);
        WriteKeyedValues(progress.KeyedFloats, store.FloatByKey, eventNames);
        WriteKeyedValues(progress.KeyedTexts, store.TextByKey, eventNames);
        ProtectedData.ClearCache();
        // The previous values may be those of another player. They certainly are this player's if the device has
        // already had a save of this player.
        if (ServerIdentity.GetSaveVersion(CurrentPlayer.LoginId) > 0)
            KeepHigherShipExperience(previousExperience);
        RestoreSpecialValues(progress);
        SaveData.Save();
        SessionStart.RefreshCachedValues();
    }

    static IEnumerable<SavedGameLayout.Member> GetMembers<T>() =>
        SavedGameLayout.Members.Where(static member => member.Kind == typeof(T));

    /// <summary>Returns the value that a number has until it is stored for the first time.</summary>
    static int GetDefaultNumber(SavedGameLayout.Member member) =>
        int.TryParse(member.Default, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Sets all members that have this type of values.</summary>
    static void ReadMembers<T>(
        PlayerProgress progress,
        Dictionary<string, T> store,
        Dictionary<string, string> eventNames,
        Func<SavedGameLayout.Member, T> getDefault
    )
    {
        foreach (SavedGameLayout.Member member in GetMembers<T>())
        {
            T defaultValue = getDefault(member);
            progress.Set(
                member.Name,
                Array.ConvertAll(
                    member.Keys.GetKeys(eventNames),
                    key => store.TryGetValue(key, out T? value) ? value : defaultValue
                )
            );
        }
    }

    /// <summary>Stores all members that have this type of values. Default values are removed instead.</summary>
    static void WriteMembers<T>(
        PlayerProgress progress,
        Dictionary<string, T> store,
        Dictionary<string, string> eventNames,
        Func<SavedGameLayout.Member, T> getDefault
    )
    {
        foreach (SavedGameLayout.Member member in GetMembers<T>())
        {
            string[] keys = member.Keys.GetKeys(eventNames);
            T[] values = progress.GetList<T>(member.Name);
            T defaultValue = getDefault(member);
            for (int i = 0; i < keys.Length; i++)
            {
                if (SavedGameLayout.IsDeviceKey(keys[i]))
                    continue;
                T value = i < values.Length ? values[i] : defaultValue;
                if (Equals(value, defaultValue))
                    store.Remove(keys[i]);
                else
                    store[keys[i]] = value;
            }
        }
    }

    /// <summary>
    /// Returns the stored values that have no member, without those of the device. The player's settings are included
    /// although they have members, because a member cannot tell "switched off" from "never set": both are 0.
    /// </summary>
    static Dictionary<string, T> ReadKeyedValues<T>(Dictionary<string, T> store, Dictionary<string, string> eventNames)
    {
        HashSet<string> memberKeys = GetMemberKeys<T>(eventNames);
        return store
            .Where(entry => !memberKeys.Contains(entry.Key) || CurrentPlayer.DeviceSettingKeys.Contains(entry.Key))
            .Where(static entry => !SavedGameLayout.IsDeviceKey(entry.Key))
            .ToDictionary();
    }

    /// <summary>Replaces the values that <see cref="ReadKeyedValues"/> returns.</summary>
    /// <param name="newValues">Null for an older saved game, which does not contain them.</param>
    static void WriteKeyedValues<T>(
        Dictionary<string, T>? newValues,
        Dictionary<string, T> store,
        Dictionary<string, string> eventNames
    )
    {
        if (newValues == null)
            return;
        HashSet<string> memberKeys = GetMemberKeys<T>(eventNames);
        string[] oldKeys = [.. store.Keys.Where(key => !memberKeys.Contains(key) && !SavedGameLayout.IsDeviceKey(key))];
        foreach (string key in oldKeys)
            store.Remove(key);
        foreach ((string key, T value) in newValues)
        {
            bool isKeyed = !memberKeys.Contains(key) || CurrentPlayer.DeviceSettingKeys.Contains(key);
            if (isKeyed && !SavedGameLayout.IsDeviceKey(key))
                store[key] = value;
        }
    }

    /// <summary>Returns the keys of all members that have this type of values.</summary>
    static HashSet<string> GetMemberKeys<T>(Dictionary<string, string> eventNames) =>
        [.. GetMembers<T>().SelectMany(member => member.Keys.GetKeys(eventNames))];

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
    static void RestoreSpecialValues(PlayerProgress progress)
    {
        if (
            progress.GetList<bool>(UtcOffsetFlagMember) is [true]
            && progress.GetList<int>(UtcOffsetMember) is [var offset]
        )
            TrustedTime.UtcOffsetSeconds = offset;
        SetPlayerName(progress.PlayerName);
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
