using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>Requests about accounts, which let a player use the same progress on several devices.</summary>
public sealed class AccountRequests(
    Store store,
    Limits limits,
    GuestDataTransfer guestData,
    ClanRegistry clans,
    ClanRaids raids
) : RequestGroup
{
    const int MaxNameLength = 40;

    /// <summary>After so many failed logins, further ones are refused for the <see cref="LockoutPeriod"/>.</summary>
    const int MaxTries = 10;
    static readonly TimeSpan LockoutPeriod = TimeSpan.FromMinutes(5);

    /// <summary>From this number of remembered failures on, old ones are removed.</summary>
    const int CleanupThreshold = 10_000;

    /// <summary>
    /// Recent failed logins. They are counted for each login and network address, so that a stranger who guesses
    /// passwords does not lock out the owner of the account.
    /// </summary>
    readonly Dictionary<string, (int Count, DateTime Since)> failures = [];

    /// <summary>
    /// Logs the player in. If nobody has that name yet, creates an account for it, which takes over the player's
    /// progress.
    /// </summary>
    public SignInResponse SignIn(Call call, SignInRequest request)
    {
        string name = AccountProof.NormaliseName(request.LoginName);
        if (name.Length < 2 || !IsValidProof(request.PasswordProof))
            throw new Refusal(ReplyStatus.Refused);
        string key = Login.Key(request.Provider, name);
        Login? existingLogin = store.Find<Login>(key);
        if (existingLogin == null && request.ShouldExist)
            throw new Refusal(SignInResponse.UnknownAccount);
        Login login = existingLogin ?? Register(call, key, name, request);
        if (!CheckProof(FailureKey(key, call.Origin.Name), login, request.PasswordProof))
            throw new Refusal(SignInResponse.WrongProof);
        if (call.IsOnOwnDevice(store))
            store.Put(call.DeviceId, new LinkedDevice { AccountId = login.AccountId });
        SignInResponse reply = CreateSignInResponse<SignInResponse>(call, login.AccountId);
        reply.IsNewAccount |= existingLogin == null;
        reply.IsSenderUnknown = store.Find<Account>(call.PlayerId) == null;
        return reply;
    }

    static bool IsValidProof(string text) => text.Length is >= 32 and <= 200;

    /// <summary>Needs no old password, because the request comes from a device that is logged in.</summary>
    public ChangePasswordResponse ChangePassword(Call call, ChangePasswordRequest request)
    {
        if (!IsValidProof(request.NewPasswordProof) || LoginNameOf(call.PlayerId) is not { } name)
            throw new Refusal(ReplyStatus.Refused);
        SetProof(name, request.NewPasswordProof);
        return new();
    }

    /// <summary>Returns the login name of an account; null if the id belongs to none.</summary>
    string? LoginNameOf(string account) =>
        store.Find<Account>(account)?.LoginNamesByProvider.GetValueOrDefault(AccountProvider.GooglePlay);

    /// <summary>
    /// Finds a login name by player id or by name. Only for the server's owner, because a guest can choose an id that
    /// is another player's name.
    /// </summary>
    internal string? FindLoginName(string idOrName)
    {
        if (LoginNameOf(idOrName) is { } nameOfAccount)
            return nameOfAccount;
        string name = AccountProof.NormaliseName(idOrName);
        return store.Find<Login>(Login.Key(AccountProvider.GooglePlay, name)) != null ? name : null;
    }

    /// <summary>Changes the password, and forgets failed logins, so that the player can log in at once.</summary>
    internal void SetProof(string name, string proof)
    {
        string key = Login.Key(AccountProvider.GooglePlay, name);
        if (store.Find<Login>(key) is not { } login)
            return;
        login.ProofHash = Credentials.Hash(proof);
        store.Put(key, login);
        string startOfFailures = FailureKey(key, "");
        foreach (
            string failure in failures
                .Keys.Where(failure => failure.StartsWith(startOfFailures, StringComparison.Ordinal))
                .ToArray()
        )
            failures.Remove(failure);
    }

    static string FailureKey(string loginKey, string origin) => $"{loginKey} {origin}";

    /// <summary>
    /// Logs all devices out. The credentials are emptied but not deleted, because anybody could claim an id without
    /// them.
    /// </summary>
    internal void SignOutAllDevices(string name)
    {
        if (store.Find<Login>(Login.Key(AccountProvider.GooglePlay, name)) is not { AccountId: var account })
            return;
        store.Put(account, new Credentials());
        UnlinkDevices(account);
    }

    void UnlinkDevices(string account)
    {
        foreach ((string device, LinkedDevice linked) in store.All<LinkedDevice>())
        {
            if (linked.AccountId == account)
                store.Delete<LinkedDevice>(device);
        }
    }

    Login Register(Call call, string key, string name, SignInRequest request)
    {
        if (!limits.AllowAccount(call.Origin))
            throw new Refusal(ReplyStatus.Refused);
        string id = "acc-" + Convert.ToHexString(RandomNumberGenerator.GetBytes(12));
        Account account = new()
        {
            HasAllGuestData = true,
            DisplayName = PlayerCards.CleanName(request.DisplayName, MaxNameLength),
            UnusedNumber = RandomNumberGenerator.GetInt32(100_000_000, int.MaxValue),
        };
        account.LoginNamesByProvider[request.Provider] = name;
        Login login = new() { AccountId = id, ProofHash = Credentials.Hash(request.PasswordProof) };
        store.Put(id, account);
        string progress = store.Find<PlayerSave>(call.PlayerId)?.PossessionsDigest ?? "";
        store.Put(id, new SaveOrigins { CreatorGuestId = call.DeviceId, CreatorProgressDigest = progress });
        store.Put(key, login);
        guestData.Move(call.PlayerId, id);
        return login;
    }

    /// <summary>Returns false for a wrong password, and for any password after too many wrong ones.</summary>
    bool CheckProof(string failureKey, Login login, string proof)
    {
        (int count, DateTime since) = failures.GetValueOrDefault(failureKey);
        if ((DateTime.UtcNow - since).Duration() > LockoutPeriod)
            count = 0;
        if (count >= MaxTries)
            return false;
        bool isRight = CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(Credentials.Hash(proof)),
            Encoding.ASCII.GetBytes(login.ProofHash)
        );
        if (isRight)
        {
            failures.Remove(failureKey);
            return true;
        }
        if (failures.Count >= CleanupThreshold)
            RemoveOldFailures();
        failures[failureKey] = (count + 1, count == 0 ? DateTime.UtcNow : since);
        return false;
    }

    void RemoveOldFailures()
    {
        foreach ((string key, (_, DateTime since)) in failures.ToArray())
        {
            if ((DateTime.UtcNow - since).Duration() > LockoutPeriod)
                failures.Remove(key);
        }
    }

    public RenewSignInResponse RenewSignIn(Call call, RenewSignInRequest request)
    {
        if (store.Find<Account>(call.PlayerId) != null)
            return CreateAccountResponse<RenewSignInResponse>(call.PlayerId);
        if (
            call.PlayerId == call.DeviceId
            && store.Find<LinkedDevice>(call.DeviceId) is { } device
            && store.Find<Account>(device.AccountId) != null
        )
            return CreateSignInResponse<RenewSignInResponse>(call, device.AccountId);
        throw new Refusal(ReplyStatus.Refused);
    }

    /// <summary>
    /// Logs this device out. Refused for an account that only another server knows, because the player could not log in
    /// to it again here.
    /// </summary>
    public SignOutResponse SignOut(Call call, SignOutRequest request)
    {
        if (store.Find<Account>(call.PlayerId) == null)
            throw new Refusal(SignInResponse.UnknownAccount);
        if (store.Find<LinkedDevice>(call.DeviceId)?.AccountId == call.PlayerId)
            store.Delete<LinkedDevice>(call.DeviceId);
        return new();
    }

    /// <summary>
    /// Deletes everything stored about the player: leaderboard entries, logins, and the guest data on this device from
    /// which the account was made, unless somebody has played on with it. Other guests keep their data.
    /// </summary>
    public DeleteAccountResponse Delete(Call call, DeleteAccountRequest request)
    {
        bool isAccount = store.Find<Account>(call.PlayerId) != null;
        List<string> deletedIds = [call.PlayerId];
        if (call.IsOnOwnDevice(store) && PlayerIds.IsAbandonedGuest(store, call.DeviceId, call.PlayerId))
            deletedIds.Add(call.DeviceId);
        PlayerBan? ban = store.Find<PlayerBan>(call.PlayerId);
        foreach ((AccountProvider provider, string name) in store.Get<Account>(call.PlayerId).LoginNamesByProvider)
            store.Delete<Login>(Login.Key(provider, name));
        if (isAccount)
            UnlinkDevices(call.PlayerId);
        raids.PayBeforeLastMemberLeaves(call.PlayerId);
        clans.RemoveDeletedPlayer(call.PlayerId);
        InvitationCodes codes = store.Get<InvitationCodes>(call.PlayerId);
        store.Delete<OpenInvitation>(codes.GameCode);
        store.Delete<OpenInvitation>(codes.ClanCode);
        foreach (string id in deletedIds)
        {
            // Other accounts made by the same guest can still be found by his id.
            FormerGuest guest = store.Get<FormerGuest>(id);
            guest.AccountIds.Remove(call.PlayerId);
            store.DeleteOwner(id);
            if (guest.AccountIds.Count > 0)
                store.Put(id, guest);
        }
        if (isAccount)
            store.Put(call.PlayerId, new DeletedAccount());
        // Keep the ban under the id with which he would start again. Otherwise he could get rid of it in this way.
        string idOfNewStart = deletedIds[^1];
        if (ban != null)
            store.Put(idOfNewStart, ban);
        return new() { DeletedIds = deletedIds };
    }

    /// <summary>Creates a separate device password for each login.</summary>
    T CreateSignInResponse<T>(Call call, string id)
        where T : SignInResponse, new()
    {
        T reply = CreateAccountResponse<T>(id);
        reply.IsNewAccount = PlayerIds.HasJustCreated(store, call.PlayerId, id);
        reply.DevicePassword = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        Credentials credentials = store.Get<Credentials>(id);
        credentials.Add(reply.DevicePassword);
        store.Put(id, credentials);
        return reply;
    }

    T CreateAccountResponse<T>(string id)
        where T : SignInResponse, new()
    {
        Account account = store.Get<Account>(id);
        return new T
        {
            PlayerId = id,
            UnusedNumber = account.UnusedNumber,
            DisplayName = account.DisplayName,
            LinkedProviders = [.. account.LoginNamesByProvider.Keys],
            LinkedLoginNames = [.. account.LoginNamesByProvider.Values],
        };
    }
}
