using System.Globalization;

namespace Vantorix.Game;

// Switches from one player to another. There are two ways to do it:
// - SwitchTo keeps the progress on this device. It is then compared with the new player's save on the server.
// - DeletePlayerData deletes it, so that the new player's save is loaded.
// README.md in this folder explains what a guest and a proof are.
public static partial class CurrentPlayer
{
    /// <summary>Set after the player started over: the local progress then replaces the server's save.</summary>
    internal const string NewGameKey = "SkipSync";

    /// <summary>
    /// Contains the new player's id, and the digest of the progress that the previous player left on this device. The
    /// server has a copy of that progress. As long as nothing is added to it, the new player's save may replace it
    /// without a question.
    /// </summary>
    const string ReplaceableProgressKey = "lastSwitch";

    /// <summary>Set when a player's data is deleted. The settings stay and still count as chosen.</summary>
    const string SettingsChosenKey = "SettingsChosen";

    /// <summary>
    /// Name for <see cref="SetRenewableAccount"/> that allows no account, so that all players need a password. No
    /// account can have this name, because it is too short.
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

    /// <summary>Finds out who plays when the game starts. In a new folder, it is the guest.</summary>
    internal static void Open()
    {
        if (SaveData.GetString(ReplacementDeviceIdKey) is { Length: > 0 } replacementId)
            SaveDataLoader.ReplacementDeviceId = replacementId;
        if (InvalidIds.Contains(Id))
            Id = DeviceId;
        // This creates and stores the proof. Do not wait until a server asks for it: the player's folder may be moved
        // to another machine before, and only this machine can create the proof.
        GetOrCreateProof(Id);
    }

    /// <summary>Switches to an account after the server has accepted the sign-in or created the account.</summary>
    internal static void EnterAccount(SignInResponse reply)
    {
        // If the player was signed in to another account before, that one keeps its progress and chats.
        bool leavesAccount = AccountId != "" && !isProofRefused && !reply.IsSenderUnknown;
        if (AccountId == "")
            SaveData.SetString(GuestKey, Id);
        SetRenewableAccount("");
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
        SetRenewableAccount(AccountName);
    }

    /// <summary>
    /// Sets the only account to which players may return without a password; see <see cref="CanRenewSignIn"/>. This is
    /// stored, so it also applies after a crash. Returns the previous name.
    /// </summary>
    /// <param name="name">
    /// Empty to allow the account to which this device was last signed in; <see cref="NoAccount"/> to allow none.
    /// </param>
    internal static string SetRenewableAccount(string name)
    {
        string previousName = SavedValues.GetString(RenewableAccountKey);
        SavedValues.SetString(RenewableAccountKey, name);
        SavedValues.SaveInBackground();
        return previousName;
    }

    /// <summary>Whether this device knows who plays. Otherwise it has to ask the server.</summary>
    internal static bool IsKnown =>
        !isProofRefused && (AccountId != "" || SavedValues.GetString(RenewableAccountKey) == NoAccount);

    /// <summary>
    /// Returns whether the player may return to an account without its password, if the server offers it. The offer
    /// alone is not enough: the server may still link this machine to the account of somebody else who played here.
    /// </summary>
    internal static bool CanRenewSignIn(string offeredAccount)
    {
        string allowedAccount = SavedValues.GetString(RenewableAccountKey);
        if (allowedAccount == "")
            return true;
        if (AccountProof.NormaliseName(allowedAccount) == AccountProof.NormaliseName(offeredAccount))
            return allowedAccount != NoAccount;
        SetRenewableAccount(NoAccount);
        return false;
    }

    /// <summary>
    /// Lets the guest continue with the local progress if the player's account is gone. Returns the name of that
    /// account, or null if the player's proof was not refused.
    /// </summary>
    internal static string? FallBackToGuest()
    {
        if (!isProofRefused)
            return null;
        string lostAccount = AccountName;
        SignInResponse noAccount = new();
        SwitchTo(GuestId, noAccount);
        return lostAccount;
    }

    internal static void SignOut() => DeletePlayerData(GuestId, deletedIds: []);

    /// <summary>Deletes the player's data after the server has done so, and returns to the guest.</summary>
    /// <param name="deletedIds">Ids whose data the server has deleted. Older servers send none.</param>
    internal static void DeleteAndReturnToGuest(List<string> deletedIds)
    {
        string nextId = AccountId == "" ? Id : GuestId;
        DeletePlayerData(nextId, deletedIds.Count > 0 ? deletedIds : [Id, nextId]);
    }

    /// <param name="isSamePlayer">
    /// Whether the player keeps the id, and with it friends, clan and account. Otherwise the player starts again as a
    /// guest with a new id, and all of this stays with the old one.
    /// </param>
    internal static void StartNewGame(bool isSamePlayer)
    {
        DeletePlayerData(nextId: isSamePlayer ? Id : DeviceId, deletedIds: [], staysSignedIn: isSamePlayer);
        SaveData.SetInt(NewGameKey, 1);
    }

    /// <param name="id">Id of the new player.</param>
    /// <param name="account">The new player's account; a new <see cref="SignInResponse"/> for a guest.</param>
    /// <param name="takesChats">Whether the previous player's private chats move to the new one.</param>
    /// <param name="isProgressSafe">
    /// Whether the previous player's account keeps the local progress, so that the new player's save may replace it.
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
        PlayerSession.PlayerId = id;
        if (account.DevicePassword != "")
            Proof = account.DevicePassword;
        SocialData.SwitchChatsToCurrentPlayer(previousId, takesChats);
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.LogInAgain();
        if (isSamePlayer)
            return;
        // The server has to compare the local progress, which is still the previous player's, with the new player's
        // save. It does so if this device knows no version of that save.
        MarkSynced(0);
        ServerIdentity.RenewInstallationId();
        if (isProgressSafe)
            AllowReplacing(id);
        ProgressSync.RequestSync();
    }

    /// <summary>
    /// Lets the new player's save replace the local progress without asking the player. Nothing is lost, because the
    /// server has a copy of the local progress under the previous player's id. If the player wins something before the
    /// save arrives, the game asks after all.
    /// </summary>
    internal static void AllowReplacing(string id)
    {
        if (id == Id && ServerIdentity.GetSaveVersion(id) == 0)
            SaveData.SetString(ReplaceableProgressKey, $"{id} {ProgressSync.AcceptedDigest}");
    }

    /// <summary>Digest of the progress that may be replaced without a question. Empty if there is none.</summary>
    internal static string ReplaceableDigest => SaveData.GetString(ReplaceableProgressKey).Split(' ')[^1];

    internal static bool HasStartedOver => SaveData.GetInt(NewGameKey) > 0;

    /// <summary>
    /// Remembers that the local progress belongs to this version of the server's save, or will replace it with the next
    /// save.
    /// </summary>
    internal static void MarkSynced(int version)
    {
        ServerIdentity.StoreSaveVersion(Id, version);
        SaveData.SetInt(NewGameKey, 0);
        SaveData.SetString(ReplaceableProgressKey, "");
    }

    /// <summary>
    /// Deletes the player's data, except for what exists only here: the private chats of all remaining players,
    /// unanswered clan deals, and the next player's proof.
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
            SavedValues.SetString(RenewableAccountKey, NoAccount);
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
