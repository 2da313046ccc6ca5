using System.Globalization;

namespace Vantorix.Game;

// Switches from one player to another. A player who has not signed in is a guest. There are two ways to switch:
// - SwitchTo keeps the progress on this device. The server compares it with the new player's save, and if both contain
//   something that the other one lacks, the player has to choose.
// - DeletePlayerData deletes it, so that the new player's save is loaded.
public static partial class CurrentPlayer
{
    /// <summary>Set after the player started over: the local progress then replaces the server's save.</summary>
    internal const string NewGameKey = "SkipSync";

    /// <summary>
    /// Whether the server has refused the device password. That happens if the account was deleted, or if there have
    /// been too many other sign-ins since. The game then has to ask the server who plays here.
    /// </summary>
    static bool isDevicePasswordRefused;

    static CurrentPlayer() => World.OnReset(static () => isDevicePasswordRefused = false);

    /// <summary>Finds out who plays when the game starts. In a new folder, it is the guest.</summary>
    internal static void Open()
    {
        if (SaveData.GetString(ReplacementDeviceIdKey) is { Length: > 0 } replacementId)
            ReplacementDeviceId = replacementId;
        if (InvalidIds.Contains(LoginId))
            LoginId = DeviceId;
        // This creates and stores the device password. Do not wait until a server asks for it: the player's folder may
        // be moved to another machine before, and only this machine can create the password.
        GetOrCreateDevicePassword(LoginId);
    }

    /// <summary>Whether this device knows who plays. Otherwise it has to ask the server.</summary>
    internal static bool IsKnown => !isDevicePasswordRefused && (AccountId != "" || RenewableAccount.IsNoneAllowed);

    internal static void HandleRefusedDevicePassword()
    {
        isDevicePasswordRefused = true;
        RenewableAccount.AllowOnly(AccountName);
    }

    /// <summary>Switches to an account after the server has accepted the sign-in or created the account.</summary>
    internal static void EnterAccount(SignInResponse reply)
    {
        // If the player was signed in to another account before, that one keeps its progress and chats.
        bool leavesAccount = AccountId != "" && !isDevicePasswordRefused && !reply.IsSenderUnknown;
        if (AccountId == "")
            SaveData.SetString(GuestIdKey, LoginId);
        // From now on, the server offers this account.
        RenewableAccount.AllowAny();
        // If the password was refused, the guest of this device has created the account, and not the previous player.
        bool isSamePerson = reply.IsNewAccount && !leavesAccount && !isDevicePasswordRefused;
        SwitchTo(reply.LoginId, reply, takesChats: isSamePerson, isProgressSafe: leavesAccount);
    }

    /// <summary>
    /// Lets the guest continue with the local progress if the player's account is gone. Returns the name of that
    /// account, or null if the server has not refused the device password.
    /// </summary>
    internal static string? FallBackToGuest()
    {
        if (!isDevicePasswordRefused)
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
        string nextId = AccountId == "" ? LoginId : GuestId;
        DeletePlayerData(nextId, deletedIds.Count > 0 ? deletedIds : [LoginId, nextId]);
    }

    /// <param name="isSamePlayer">
    /// Whether the player keeps the id, and with it friends, clan and account. Otherwise the player starts again as a
    /// guest with a new id, and all of this stays with the old one.
    /// </param>
    internal static void StartNewGame(bool isSamePlayer)
    {
        DeletePlayerData(nextId: isSamePlayer ? LoginId : DeviceId, deletedIds: [], staysSignedIn: isSamePlayer);
        SaveData.SetInt(NewGameKey, 1);
    }

    /// <param name="id">Id of the new player.</param>
    /// <param name="account">The new player's account; a new <see cref="SignInResponse"/> for a guest.</param>
    /// <param name="takesChats">Whether the previous player's private chats move to the new one.</param>
    /// <param name="isProgressSafe">See <see cref="SafeProgress"/>.</param>
    static void SwitchTo(string id, SignInResponse account, bool takesChats = false, bool isProgressSafe = false)
    {
        string previousId = LoginId;
        isDevicePasswordRefused = false;
        SaveData.SetString(AccountIdKey, account.LoginId);
        SaveData.SetString(AccountNameKey, account.DisplayName);
        SaveData.SetString(AccountNumberKey, account.UnusedNumber.ToString(CultureInfo.InvariantCulture));
        LoginId = id;
        PlayerId = account.PlayerId != "" ? account.PlayerId : PlayerId;
        if (account.DevicePassword != "")
            DevicePassword = account.DevicePassword;
        SocialData.SwitchChatsToCurrentPlayer(previousId, takesChats);
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.LogInAgain();
        if (id == previousId)
            return;
        // The server has to compare the local progress, which is still the previous player's, with the new player's
        // save. It does so if this device knows no version of that save.
        MarkSynced(0);
        ServerIdentity.RenewInstallationId();
        if (isProgressSafe)
            SafeProgress.Mark(id);
        ProgressSync.RequestSync();
    }

    internal static bool HasStartedOver => SaveData.GetInt(NewGameKey) > 0;

    /// <summary>
    /// Remembers that the local progress belongs to this version of the server's save, or will replace it with the next
    /// save.
    /// </summary>
    internal static void MarkSynced(int version)
    {
        ServerIdentity.StoreSaveVersion(LoginId, version);
        SaveData.SetInt(NewGameKey, 0);
        SafeProgress.Forget();
    }
}
