using System.Globalization;

namespace Vantorix.Game;

// Switches between players. SwitchTo keeps the local data until it has been compared with the new player's save on the
// server. DeletePlayerData deletes it, so that this save is loaded.
public static partial class CurrentPlayer
{
    /// <summary>Set after the player started over: the local progress then replaces the server's save.</summary>
    internal const string NewGameKey = "SkipSync";

    /// <summary>
    /// Contains the new player's id, and the digest of the progress that the previous player left behind. That progress
    /// is safe on the server. As long as nothing is added to it, the new player's save replaces it without a question.
    /// </summary>
    const string ReplaceableKey = "lastSwitch";

    /// <summary>Set when a player's data is deleted. The settings stay and still count as chosen.</summary>
    const string SettingsChosenKey = "SettingsChosen";

    /// <summary>
    /// Stored instead of an account's name if nobody may return without a password. Account names are longer.
    /// </summary>
    internal const string NoAccount = "-";

    /// <summary>Keys of the settings that belong to this machine, whoever plays.</summary>
    internal static readonly string[] DeviceSettingKeys =
    [
        LocalizationManager.LanguageKey,
        SoundManager.SoundSwitchKey,
        SoundManager.MusicSwitchKey,
        NotificationManager.EnabledKey,
    ];

    /// <summary>Whether the server has refused the player's proof, and not said yet who plays here instead.</summary>
    static bool isProofRefused;

    static CurrentPlayer() => World.OnReset(static () => isProofRefused = false);

    internal static void Open()
    {
        if (SaveData.GetString(DeviceKey) is { Length: > 0 } chosen)
            SaveDataLoader.ReplacementDeviceId = chosen;
        if (InvalidIds.Contains(Id))
            Id = DeviceId;
        // Store the proof before any server asks for it. Only this machine can create it, and the folder may be moved
        // to another one.
        ProofOf(Id);
    }

    /// <summary>
    /// Switches to an account after the player signed in, created it, changed to it or returned to it.
    /// </summary>
    internal static void EnterAccount(SignInResponse reply)
    {
        // The account left behind keeps its progress and chats.
        bool leavesAccount = AccountId != "" && !isProofRefused && !reply.IsSenderUnknown;
        if (AccountId == "")
            SaveData.SetString(GuestKey, Id);
        SetAwaitedAccount("");
        SwitchTo(
            reply.PlayerId,
            reply,
            takesChats: reply.IsNewAccount && !leavesAccount,
            isProgressSafe: leavesAccount
        );
    }

    /// <summary>
    /// Handles a refused proof: the account was deleted, or there have been too many other sign-ins since.
    /// </summary>
    internal static void HandleRefusedProof()
    {
        isProofRefused = true;
        SetAwaitedAccount(AccountName);
    }

    /// <summary>
    /// Sets the only account that <see cref="CanRenewSignIn"/> allows, even after a crash. An empty name allows the one
    /// that was signed in. Returns the previous name.
    /// </summary>
    internal static string SetAwaitedAccount(string name)
    {
        string previousName = SavedValues.GetString(AwaitedKey);
        SavedValues.SetString(AwaitedKey, name);
        SavedValues.SaveInBackground();
        return previousName;
    }

    /// <summary>Whether it is known who plays, so that the server need not be asked.</summary>
    internal static bool IsKnown =>
        !isProofRefused && (AccountId != "" || SavedValues.GetString(AwaitedKey) == NoAccount);

    /// <summary>
    /// Returns whether the player may return to this account without its password. The server's offer is not enough:
    /// another server may still link this machine to the account of somebody else who played here.
    /// </summary>
    internal static bool CanRenewSignIn(string name)
    {
        string awaitedName = SavedValues.GetString(AwaitedKey);
        if (awaitedName == "")
            return true;
        if (AccountProof.NormaliseName(awaitedName) == AccountProof.NormaliseName(name))
            return awaitedName != NoAccount;
        SetAwaitedAccount(NoAccount);
        return false;
    }

    /// <summary>
    /// Gives the local progress to the previous guest if the account is gone. Returns the account's name, or null if no
    /// proof was refused.
    /// </summary>
    internal static string? FallBackToGuest()
    {
        if (!isProofRefused)
            return null;
        string name = AccountName;
        SwitchTo(GuestId, new());
        return name;
    }

    internal static void SignOut() => DeletePlayerData(GuestId, []);

    /// <summary>Deletes the player's data and returns to the previous guest.</summary>
    /// <param name="deletedIds">Ids of the deleted player. Older servers send none.</param>
    internal static void DeleteAndReturnToGuest(List<string> deletedIds)
    {
        string nextId = AccountId == "" ? Id : GuestId;
        DeletePlayerData(nextId, deletedIds.Count > 0 ? deletedIds : [Id, nextId]);
    }

    /// <param name="isSame">
    /// Whether the player keeps the id, and with it friends, clan and account. Otherwise this machine gets a new id,
    /// and the old one keeps everything.
    /// </param>
    internal static void StartNewGame(bool isSame)
    {
        DeletePlayerData(isSame ? Id : DeviceId, [], staysSignedIn: isSame);
        SaveData.SetInt(NewGameKey, 1);
    }

    /// <param name="isProgressSafe">
    /// Whether another account keeps the local progress, so that the new one's save may replace it.
    /// </param>
    static void SwitchTo(string id, SignInResponse account, bool takesChats = false, bool isProgressSafe = false)
    {
        bool isSamePlayer = id == Id;
        isProofRefused = false;
        SaveData.SetString(AccountKey, account.PlayerId);
        SaveData.SetString(NameKey, account.DisplayName);
        SaveData.SetString(NumberKey, account.UnusedNumber.ToString(CultureInfo.InvariantCulture));
        string previousId = Id;
        Id = id;
        GameState.PlayerId = id;
        if (account.DevicePassword != "")
            Proof = account.DevicePassword;
        SocialData.SwitchChatsToCurrentPlayer(previousId, takesChats);
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.LogInAgain();
        if (isSamePlayer)
            return;
        // The local progress is still the previous player's, and the server has to compare it with the new player's
        // save. So forget which version of that save this device once had.
        MarkSynced(0);
        ServerIdentity.RenewInstallationId();
        if (isProgressSafe)
            AllowReplacing(id);
        ProgressSync.RequestLocalSave();
    }

    /// <summary>
    /// Lets the new player's save replace the local progress, because the server keeps that under the previous id.
    /// Players who win something before that are asked.
    /// </summary>
    internal static void AllowReplacing(string id)
    {
        if (id == Id && ServerIdentity.GetSaveVersion(id) == 0)
            SaveData.SetString(ReplaceableKey, $"{id} {ProgressSync.AcceptedDigest}");
    }

    internal static string ReplaceableDigest => SaveData.GetString(ReplaceableKey).Split(' ')[^1];

    internal static bool HasStartedOver => SaveData.GetInt(NewGameKey) > 0;

    /// <summary>Marks the local progress as the one that the server has, or will have after the next save.</summary>
    internal static void MarkSynced(int version)
    {
        ServerIdentity.StoreSaveVersion(Id, version);
        SaveData.SetInt(NewGameKey, 0);
        SaveData.SetString(ReplaceableKey, "");
    }

    /// <summary>
    /// Deletes the player's data, except for what exists only here: the private chats of all remaining players,
    /// unanswered clan deals, and the next player's proof.
    /// </summary>
    /// <param name="deletedIds">Ids that the server has deleted, too. Their chats are not kept.</param>
    static void DeletePlayerData(string nextId, List<string> deletedIds, bool staysSignedIn = false)
    {
        KeyValuePair<string, string>[] kept =
        [
            .. SocialData.StoredChatsWithout(deletedIds),
            .. SaveData.OpenStore!.TextByKey.Where(entry => IsKept(entry.Key)),
            new(IdKey, nextId),
        ];
        SaveData.SetInt(SettingsChosenKey, 1);
        KeepSettings(() => SaveData.DeleteAll(fullWipe: deletedIds.Count > 0));
        foreach ((string key, string text) in kept)
            SaveData.SetString(key, text);
        StoreDeviceId();
        if (!staysSignedIn)
            SavedValues.SetString(AwaitedKey, NoAccount);
        // The backup of the save file still contains this data. Write now, so that the write at the end of the game
        // replaces the backup, too.
        SaveData.WriteBeforeQuit();

        bool IsKept(string key)
        {
            if (key == ProofKeyPrefix + nextId)
                return true;
            if (staysSignedIn)
                return key.StartsWith(ProofKeyPrefix, StringComparison.Ordinal)
                    || key.StartsWith(AccountKeyPrefix, StringComparison.Ordinal);
            return deletedIds.Count == 0 && key == ClanDeal.WaitingDealsKey;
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
