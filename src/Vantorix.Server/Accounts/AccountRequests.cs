using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>
/// Requests about accounts, which let a player use the same progress on several devices. There are two kinds of
/// secrets:
/// <list type="bullet">
/// <item>The player's own password, which he enters to log in. It is never sent. Instead, the game sends a proof that
/// is derived from it (<see cref="AccountProof"/>).</item>
/// <item>A random password for the device, which the server creates at each login. The game sends it with all further
/// requests, and <see cref="Authenticator"/> checks it.</item>
/// </list>
/// </summary>
public sealed class AccountRequests(
    Store store,
    Limits limits,
    NextGuests nextGuests,
    LiveConnections connections,
    EffectiveSettings settings,
    ClanRegistry clans,
    ClanBosses bosses
) : RequestGroup
{
    const int MaxNameLength = 40;

    /// <summary>All servers use it, so that each recognises the accounts of others.</summary>
    const string AccountIdPrefix = "acc-";

    /// <summary>
    /// The provider under which accounts with a name and a password are stored. It has nothing to do with the store of
    /// this name. The protocol has no value of their own for these accounts, and this one is not used otherwise.
    /// </summary>
    const AccountProvider PasswordProvider = AccountProvider.GooglePlay;

    readonly FailedLogins failedLogins = new();

    /// <summary>
    /// Logs the player in. If nobody has that name yet, creates an account for it, which takes over the player's
    /// progress.
    /// </summary>
    public SignInResponse SignIn(Sender sender, SignInRequest request)
    {
        string name = AccountProof.NormaliseName(request.LoginName);
        if (name.Length < 2 || !IsValidProof(request.PasswordProof))
            throw new Refusal(ReplyStatus.Refused);
        string key = Login.GetKey(request.Provider, name);
        Login? existingLogin = store.Find<Login>(key);
        if (existingLogin == null && request.ShouldExist)
            throw new Refusal(SignInResponse.UnknownAccount);
        bool isSenderUnknown = store.Find<Account>(sender.PlayerId) == null;
        bool isOnOwnDevice = sender.IsOnOwnDevice(store);
        Login login = existingLogin ?? Register(sender, key, name, request);
        if (!CheckProof(sender, key, login, request.PasswordProof))
            throw new Refusal(SignInResponse.WrongProof);
        if (isOnOwnDevice)
            store.Put(sender.DeviceId, new LinkedDevice { AccountId = login.AccountId });
        SignInResponse reply = CreateSignInResponse<SignInResponse>(sender, login.AccountId);
        reply.IsNewAccount |= existingLogin == null;
        reply.IsSenderUnknown = isSenderUnknown;
        // If the sender has just created an account, the next guest now logs in with the same id.
        reply.SenderId = Credentials.GetPlayerId(store, sender.LoginId);
        return reply;
    }

    static bool IsValidProof(string text) => text.Length is >= 32 and <= 200;

    /// <summary>
    /// Creates an account. A guest stays the same player, so he keeps everything that is stored about him. A player who
    /// already has an account keeps it, and the new one is another player with the same progress.
    /// </summary>
    Login Register(Sender sender, string loginKey, string name, SignInRequest request)
    {
        if (!limits.AllowAccount(sender.Origin))
            throw new Refusal(ReplyStatus.Refused);
        string loginId = AccountIdPrefix + Convert.ToHexString(RandomNumberGenerator.GetBytes(12));
        bool isGuest = store.Find<Account>(sender.PlayerId) == null;
        string id = isGuest ? sender.PlayerId : loginId;
        Account account = new()
        {
            LoginId = loginId,
            DisplayName = PlayerCards.CleanName(request.DisplayName, MaxNameLength),
            UnusedNumber = RandomNumberGenerator.GetInt32(100_000_000, int.MaxValue),
        };
        account.LoginNamesByProvider[request.Provider] = name;
        Login login = new() { AccountId = id, ProofHash = Credentials.Hash(request.PasswordProof) };
        store.Put(id, account);
        store.Put(loginId, new Credentials { PlayerId = id });
        store.Put(loginKey, login);
        string progress = store.Find<PlayerSave>(sender.PlayerId)?.PossessionsDigest ?? "";
        string nextGuest = "";
        if (isGuest)
        {
            nextGuest = nextGuests.Create(sender);
            // These games have logged in with the id that now stands for the next guest.
            connections.CloseAll(id);
        }
        else
        {
            nextGuests.CopyGiftsAndRestrictions(sender.PlayerId, id);
        }
        SaveOrigins origins = store.Get<SaveOrigins>(id);
        origins.CreatorGuestId = nextGuest;
        origins.CreatorDeviceId = sender.DeviceId;
        origins.CreatorProgressDigest = progress;
        store.Put(id, origins);
        return login;
    }

    /// <summary>Returns false for a wrong password, and for any password after too many wrong ones.</summary>
    bool CheckProof(Sender sender, string loginKey, Login login, string proof)
    {
        if (failedLogins.AreTooMany(loginKey, sender.Origin.Name))
            return false;
        bool isRight = CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(Credentials.Hash(proof)),
            Encoding.ASCII.GetBytes(login.ProofHash)
        );
        if (isRight)
            failedLogins.Forget(loginKey, sender.Origin.Name);
        else
            failedLogins.Add(loginKey, sender.Origin.Name);
        return isRight;
    }

    /// <summary>
    /// Logs the device in again without a password. Refused if neither the sender nor the device belongs to an account.
    /// </summary>
    public RenewSignInResponse RenewSignIn(Sender sender, RenewSignInRequest request)
    {
        if (store.Find<Account>(sender.PlayerId) != null)
            return CreateAccountResponse<RenewSignInResponse>(sender.PlayerId);
        bool isGuest = sender.LoginId == sender.DeviceId;
        if (
            isGuest
            && store.Find<LinkedDevice>(sender.DeviceId) is { } device
            && store.Find<Account>(device.AccountId) != null
        )
            return CreateSignInResponse<RenewSignInResponse>(sender, device.AccountId);
        throw new Refusal(ReplyStatus.Refused);
    }

    /// <summary>Describes the account, and creates a device password, which is different for each login.</summary>
    T CreateSignInResponse<T>(Sender sender, string id)
        where T : SignInResponse, new()
    {
        T reply = CreateAccountResponse<T>(id);
        reply.IsNewAccount = PlayerIds.HasCreatedUnsavedAccount(store, sender.PlayerId, id);
        reply.DevicePassword = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        Credentials credentials = store.Get<Credentials>(reply.LoginId);
        credentials.Add(reply.DevicePassword);
        store.Put(reply.LoginId, credentials);
        return reply;
    }

    T CreateAccountResponse<T>(string id)
        where T : SignInResponse, new()
    {
        Account account = store.Get<Account>(id);
        return new T
        {
            LoginId = account.GetLoginId(id),
            PlayerId = id,
            UnusedNumber = account.UnusedNumber,
            DisplayName = account.DisplayName,
            LinkedProviders = [.. account.LoginNamesByProvider.Keys],
            LinkedLoginNames = [.. account.LoginNamesByProvider.Values],
        };
    }

    /// <summary>
    /// Logs this device out. Refused for an account that only another server knows, because the player could not log in
    /// to it again here.
    /// </summary>
    public SignOutResponse SignOut(Sender sender, SignOutRequest request)
    {
        if (store.Find<Account>(sender.PlayerId) == null)
            throw new Refusal(SignInResponse.UnknownAccount);
        if (store.Find<LinkedDevice>(sender.DeviceId)?.AccountId == sender.PlayerId)
            store.Delete<LinkedDevice>(sender.DeviceId);
        return new();
    }

    /// <summary>Needs no old password, because the request comes from a device that is logged in.</summary>
    public ChangePasswordResponse ChangePassword(Sender sender, ChangePasswordRequest request)
    {
        if (!IsValidProof(request.NewPasswordProof) || GetLoginName(sender.PlayerId) is not { } name)
            throw new Refusal(ReplyStatus.Refused);
        SetProof(name, request.NewPasswordProof);
        return new();
    }

    /// <summary>Returns the login name of an account; null if the id belongs to none.</summary>
    string? GetLoginName(string account) =>
        store.Find<Account>(account)?.LoginNamesByProvider.GetValueOrDefault(PasswordProvider);

    /// <summary>
    /// Finds a login name by player id or by name. An id comes first: a player can choose somebody's name as his id, and
    /// must not get that account when he asks the operator for a new password.
    /// </summary>
    internal string? FindLoginName(string idOrName)
    {
        if (PlayerIds.IsPlayer(store, idOrName))
            return GetLoginName(idOrName);
        string name = AccountProof.NormaliseName(idOrName);
        return store.Find<Login>(Login.GetKey(PasswordProvider, name)) != null ? name : null;
    }

    /// <summary>Changes the password, and forgets failed logins, so that the player can log in at once.</summary>
    internal void SetProof(string name, string proof)
    {
        string key = Login.GetKey(PasswordProvider, name);
        if (store.Find<Login>(key) is not { } login)
            return;
        login.ProofHash = Credentials.Hash(proof);
        store.Put(key, login);
        failedLogins.ForgetAll(key);
    }

    /// <summary>
    /// Logs all devices out. The credentials are emptied but not deleted, because anybody could claim an id without
    /// them.
    /// </summary>
    internal void SignOutAllDevices(string name)
    {
        if (store.Find<Login>(Login.GetKey(PasswordProvider, name)) is not { AccountId: var account })
            return;
        store.Put(store.Get<Account>(account).GetLoginId(account), new Credentials { PlayerId = account });
        UnlinkDevices(account);
        connections.CloseAll(account);
    }

    void UnlinkDevices(string account)
    {
        foreach ((string device, LinkedDevice linked) in store.GetAll<LinkedDevice>())
        {
            if (linked.AccountId == account)
                store.Delete<LinkedDevice>(device);
        }
    }

    /// <summary>
    /// Deletes everything stored about the player: leaderboard entries, logins, and the guest data on this device from
    /// which the account was made, unless somebody has played on with it. Other guests keep their data.
    /// </summary>
    public DeleteAccountResponse Delete(Sender sender, DeleteAccountRequest request)
    {
        string playerId = sender.PlayerId;
        bool isAccount = store.Find<Account>(playerId) != null;
        string guestId = sender.GetDeviceGuest(store);
        bool deletesGuest = sender.IsOnOwnDevice(store) && PlayerIds.IsAbandonedGuest(store, guestId, playerId);
        PlayerBan? ban = store.Find<PlayerBan>(playerId);
        List<string> idsWithSettings = settings.FindIdsWithSettings(playerId);
        if (isAccount)
            DeleteLogins(playerId);
        else
            store.Delete<LinkedDevice>(sender.LoginId);
        connections.CloseAll(playerId);
        bosses.PayBeforeLastMemberLeaves(playerId);
        clans.RemoveDeletedPlayer(playerId);
        DeleteInvitations(playerId);
        DeleteRecords(playerId);
        if (deletesGuest)
            DeleteRecords(guestId);
        string nextId = deletesGuest ? guestId : playerId;
        bool isFromOtherServer = !isAccount && sender.LoginId.StartsWith(AccountIdPrefix, StringComparison.Ordinal);
        if (isAccount || isFromOtherServer)
            InvalidateIds(sender);
        // Each sign-in on the other server brings a new password, with which the player must be able to return.
        if (isFromOtherServer)
            nextId = nextGuests.Reopen(sender.LoginId);
        // Keep the ban under the id with which he would start again. Otherwise he could get rid of it in this way.
        if (ban != null)
            store.Put(nextId, ban);
        settings.Inherit(idsWithSettings, nextId);
        return new() { DeletedIds = deletesGuest ? [sender.LoginId, sender.DeviceId] : [sender.LoginId] };
    }

    void DeleteLogins(string account)
    {
        foreach ((AccountProvider provider, string name) in store.Get<Account>(account).LoginNamesByProvider)
            store.Delete<Login>(Login.GetKey(provider, name));
        UnlinkDevices(account);
    }

    /// <summary>Nobody can log in to a deleted account any more, or write to its player.</summary>
    void InvalidateIds(Sender deleted)
    {
        List<string> ids = [deleted.LoginId];
        // The next guest of a device may log in with his predecessor's player id.
        if (PlayerIds.IsPlayer(store, deleted.PlayerId))
            ids.Add(deleted.PlayerId);
        foreach (string id in ids)
        {
            store.Delete<Credentials>(id);
            store.Put(id, new DeletedAccount());
        }
    }

    void DeleteInvitations(string playerId)
    {
        InvitationCodes codes = store.Get<InvitationCodes>(playerId);
        store.Delete<OpenInvitation>(codes.GameCode);
        store.Delete<OpenInvitation>(codes.ClanCode);
    }

    /// <summary>
    /// Deletes all other records of a player, but not those with which devices log in: the next guest of his first device
    /// uses the same id for that.
    /// </summary>
    void DeleteRecords(string id)
    {
        Credentials? credentials = store.Find<Credentials>(id);
        LinkedDevice? device = store.Find<LinkedDevice>(id);
        store.DeleteOwner(id);
        if (credentials != null)
            store.Put(id, credentials);
        if (device != null)
            store.Put(id, device);
    }
}
