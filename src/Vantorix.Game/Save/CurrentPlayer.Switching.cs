using System.Globalization;

namespace Vantorix.Game;

// Switches between players. Either the local data stays until it is compared with the new player's save on the server
// (Become), or it is deleted and that save is loaded (Empty).
public static partial class CurrentPlayer
{
    /// <summary>Set after the player started over: the local progress then replaces the server's save.</summary>
    internal const string NewGameKey = "SkipSync";

    /// <summary>
    /// Id of the new player and digest of the progress that is safe under the previous id. While that is unchanged, the
    /// new player's save replaces it without a question.
    /// </summary>
    const string ReplaceableKey = "lastSwitch";

    /// <summary>Set if the settings were chosen by a player although the current game has no progress yet.</summary>
    const string SettingsChosenKey = "SettingsChosen";

    /// <summary>
    /// Stored in place of an account name if nobody may return without a password. No account name is as short.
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

    /// <summary>
    /// Whether the server refused the player's proof and has not answered yet who plays here instead.
    /// </summary>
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
    /// Returns whether the account may be signed in again without its password: the one whose proof was refused, none
    /// after a sign-out, otherwise the one that was signed in. Another server may still link this machine to somebody
    /// else's account, and would let the current player into it.
    /// </summary>
    internal static bool CanRenewSignIn(string name)
    {
        if (
            SavedValues.GetString(AwaitedKey) is { Length: > 0 } awaited
            && AccountProof.NormaliseName(awaited) != AccountProof.NormaliseName(name)
        )
            SetAwaitedAccount(NoAccount);
        return SavedValues.GetString(AwaitedKey) != NoAccount;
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
        string next = AccountId == "" ? Id : GuestId;
        DeletePlayerData(next, deletedIds.Count > 0 ? deletedIds : [Id, next]);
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
        bool isBack = id == Id;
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
        if (isBack)
            return;
        // The local progress and its new-game flag belong to the previous player until the server has answered. Forget
        // what this device once sent for the new one.
        MarkSynced(0);
        ServerIdentity.RenewInstallationId();
        if (isProgressSafe)
            AllowReplacing(id);
        ProgressSync.RequestLocalSave();
    }

    /// <summary>
    /// Lets the server's save replace the local progress, which is safe under the previous id. If something was won
    /// since, the player is asked.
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
    /// <param name="staysSignedIn">Whether the player stays signed in to the account.</param>
    static void DeletePlayerData(string next, List<string> deletedIds, bool staysSignedIn = false)
    {
        bool IsKept(string key)
        {
            if (key == ProofKey + next)
                return true;
            if (staysSignedIn)
                return key.StartsWith(ProofKey, StringComparison.Ordinal)
                    || key.StartsWith(AccountKeys, StringComparison.Ordinal);
            return deletedIds.Count == 0 && key == ClanDeal.WaitingDealsKey;
        }
        KeyValuePair<string, string>[] kept =
        [
            .. SocialData.StoredChatsWithout(deletedIds),
            .. SaveData.OpenStore!.TextByKey.Where(entry => IsKept(entry.Key)),
            new(IdKey, next),
        ];
        SaveData.SetInt(SettingsChosenKey, 1);
        KeepSettings(() => SaveData.DeleteAll(fullWipe: deletedIds.Count > 0));
        foreach ((string key, string text) in kept)
            SaveData.SetString(key, text);
        StoreDeviceId();
        if (!staysSignedIn)
            SavedValues.SetString(AwaitedKey, NoAccount);
        // The game writes once more when it ends. After two writes, the backup of the save file does not contain the
        // previous player's data either.
        SaveData.WriteBeforeQuit();
    }

    /// <summary>
    /// Keeps this machine's settings while <paramref name="replace"/> runs. Those never chosen here stay unset, and in
    /// an empty folder the loaded ones apply.
    /// </summary>
    internal static void KeepSettings(Action replace)
    {
        string[] kept =
            ProtectedData.Get(SaveKeys.CampaignLevel) > 0 || SaveData.GetInt(SettingsChosenKey) == 1
                ? [.. DeviceSettingKeys, SettingsChosenKey]
                : [];
        Dictionary<string, int> previousValues = kept.Where(SaveData.OpenStore!.IntByKey.ContainsKey)
            .ToDictionary(static key => key, static key => SaveData.GetInt(key));
        replace();
        foreach (string key in kept)
        {
            SaveData.OpenStore!.IntByKey.Remove(key);
            if (previousValues.TryGetValue(key, out int value))
                SaveData.SetInt(key, value);
        }
    }
}
