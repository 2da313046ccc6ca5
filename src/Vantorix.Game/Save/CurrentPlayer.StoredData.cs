namespace Vantorix.Game;

// Deletes or replaces the stored data of the player, without what has to stay on this device.
public static partial class CurrentPlayer
{
    /// <summary>Set when a player's data is deleted. The settings stay and still count as chosen.</summary>
    const string SettingsChosenKey = "SettingsChosen";

    /// <summary>Keys of the settings that belong to this machine, whoever plays.</summary>
    internal static readonly string[] DeviceSettingKeys =
    [
        LocalizationManager.LanguageStorageKey,
        SoundManager.SoundSwitchKey,
        SoundManager.MusicSwitchKey,
        NotificationManager.EnabledKey,
    ];

    /// <summary>
    /// Deletes the player's data, except for what exists only here: the private chats of all remaining players,
    /// unanswered clan deals, and the next player's id and device password.
    /// </summary>
    /// <param name="deletedIds">Ids whose data the server has deleted, too. Their chats are not kept.</param>
    static void DeletePlayerData(string nextId, List<string> deletedIds, bool staysSignedIn = false)
    {
        KeyValuePair<string, string>[] kept =
        [
            .. SocialData.GetStoredChatsExcept(deletedIds),
            .. SaveData.OpenStore!.TextByKey.Where(entry => IsKept(entry.Key)),
            new(IdKey, nextId),
        ];
        SaveData.SetInt(SettingsChosenKey, 1);
        KeepSettings(() => SaveData.DeleteAll(fullWipe: deletedIds.Count > 0));
        foreach ((string key, string text) in kept)
            SaveData.SetString(key, text);
        StoreDeviceId();
        if (!staysSignedIn)
            RenewableAccount.AllowNoneWithoutSaving();
        // The backup of the save file still contains this data. Write now, so that the write at the end of the game
        // replaces the backup, too.
        SaveData.WriteBeforeQuit();

        bool IsKept(string key)
        {
            if (key == DevicePasswordKeyPrefix + nextId || key == PlayerIdKeyPrefix + nextId)
                return true;
            if (staysSignedIn)
                return IsDevicePassword(key) || key.StartsWith(AccountKeyPrefix, StringComparison.Ordinal);
            return deletedIds.Count == 0 && key == ClanDeal.UnansweredDealsKey;
        }
    }

    /// <summary>
    /// Replaces the player's data, but keeps this machine's settings. If nobody has played here yet, the settings are
    /// replaced, too.
    /// </summary>
    internal static void KeepSettings(Action replace)
    {
        bool hasBeenPlayed = ProtectedData.Get(SaveKeys.CampaignLevel) > 0 || SaveData.GetInt(SettingsChosenKey) == 1;
        string[] keptKeys = hasBeenPlayed ? [.. DeviceSettingKeys, SettingsChosenKey] : [];
        Dictionary<string, int> previousValues = keptKeys
            .Where(SaveData.OpenStore!.IntByKey.ContainsKey)
            .ToDictionary(static key => key, static key => SaveData.GetInt(key));
        replace();
        // Settings that were never set here must not be taken from the new data.
        foreach (string key in keptKeys)
        {
            SaveData.OpenStore!.IntByKey.Remove(key);
            if (previousValues.TryGetValue(key, out int value))
                SaveData.SetInt(key, value);
        }
    }
}
