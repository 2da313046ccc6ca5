using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>Requests about accounts, which let a player use the same progress on several devices.</summary>
public sealed class AccountRequests(
    Store store,
    Limits limits,
    GuestDataTransfer guestData,
    ClanBook clans,
    ClanRaids raids
) : Requests
{
    const int MaxNameLength = 40;
    const int MaxTries = 10;
    const int CleanupThreshold = 10_000;
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(5);

    /// <summary>
    /// Recent failed logins, by login and origin. This limits password guessing, but no stranger can lock out the owner
    /// of an account.
    /// </summary>
    readonly Dictionary<string, (int Count, DateTime Since)> failures = [];

    /// <summary>
    /// Logs the player in. If nobody has that name yet, creates an account for it, which takes over the player's
    /// progress.
    /// </summary>
    public MGMonoAccount_LinkResponse Link(Call call, MGMonoAccount_LinkRequest request)
    {
        string name = AccountProof.NameOf(request.sId);
        if (name.Length < 2 || !IsValidProof(request.tk))
            throw new Refusal(ReplyStatus.Refused);
        string key = Login.Key(request.aT, name);
        Login? known = store.Find<Login>(key);
        if (known == null && request.isKnown)
            throw new Refusal(MGMonoAccount_LinkResponse.NobodyYet);
        Login login = known ?? Register(call, key, name, request);
        if (!IsProven($"{key} {call.From.Name}", login, request.tk))
            throw new Refusal(MGMonoAccount_LinkResponse.InvalidToken);
        if (call.IsOnOwnDevice(store))
            store.Put(call.Device, new LinkedDevice { account = login.account });
        MGMonoAccount_LinkResponse reply = CreateLoginResponse<MGMonoAccount_LinkResponse>(call, login.account);
        reply.fl |= known == null;
        reply.isStranger = store.Find<Account>(call.Id) == null;
        return reply;
    }

    static bool IsValidProof(string text) => text.Length is >= 32 and <= 200;

    /// <summary>Needs no old password, because the request comes from a device that is logged in.</summary>
    public ChangePasswordResponse ChangePassword(Call call, ChangePasswordRequest request)
    {
        if (!IsValidProof(request.tk) || LoginNameOf(call.Id) is not { } name)
            throw new Refusal(ReplyStatus.Refused);
        SetProof(name, request.tk);
        return new();
    }

    /// <summary>Returns the login name of an account; null if the id belongs to none.</summary>
    string? LoginNameOf(string account) =>
        store.Find<Account>(account)?.logins.GetValueOrDefault(MGMonoAccount_AccountType.GooglePlay);

    /// <summary>
    /// Finds a login name by player id or by name. Only for the server's owner, because a guest can choose an id that
    /// is another player's name.
    /// </summary>
    internal string? FindName(string idOrName)
    {
        string name = AccountProof.NameOf(idOrName);
        return LoginNameOf(idOrName)
            ?? (store.Find<Login>(Login.Key(MGMonoAccount_AccountType.GooglePlay, name)) != null ? name : null);
    }

    /// <summary>Changes the password, and forgets failed logins, so that the player can log in at once.</summary>
    internal void SetProof(string name, string proof)
    {
        string key = Login.Key(MGMonoAccount_AccountType.GooglePlay, name);
        if (store.Find<Login>(key) is not { } login)
            return;
        login.proof = Credentials.Hash(proof);
        store.Put(key, login);
        string prefix = key + " ";
        foreach (string id in failures.Keys.Where(id => id.StartsWith(prefix, StringComparison.Ordinal)).ToArray())
            failures.Remove(id);
    }

    /// <summary>
    /// Logs all devices out. The credentials are emptied but not deleted, because anybody could claim an id without
    /// them.
    /// </summary>
    internal void LogOutAllDevices(string name)
    {
        if (store.Find<Login>(Login.Key(MGMonoAccount_AccountType.GooglePlay, name)) is not { account: var account })
            return;
        store.Put(account, new Credentials());
        UnlinkDevices(account);
    }

    void UnlinkDevices(string account)
    {
        foreach ((string device, LinkedDevice linked) in store.All<LinkedDevice>())
        {
            if (linked.account == account)
                store.Delete<LinkedDevice>(device);
        }
    }

    Login Register(Call call, string key, string name, MGMonoAccount_LinkRequest request)
    {
        if (!limits.AllowAccount(call.From))
            throw new Refusal(ReplyStatus.Refused);
        string id = "acc-" + Convert.ToHexString(RandomNumberGenerator.GetBytes(12));
        Account account = new()
        {
            isWhole = true,
            name = PlayerCards.CleanName(request.n, MaxNameLength),
            number = RandomNumberGenerator.GetInt32(100_000_000, int.MaxValue),
        };
        account.logins[request.aT] = name;
        Login login = new() { account = id, proof = Credentials.Hash(request.tk) };
        store.Put(id, account);
        string progress = store.Find<SavedDataVersioned>(call.Id)?.have ?? "";
        store.Put(id, new SaveOrigins { maker = call.Device, brought = progress });
        store.Put(key, login);
        guestData.Move(call.Id, id);
        return login;
    }

    bool IsProven(string key, Login login, string proof)
    {
        (int count, DateTime since) = failures.GetValueOrDefault(key);
        if ((DateTime.UtcNow - since).Duration() > Pause)
            count = 0;
        if (count >= MaxTries)
            return false;
        bool isRight = CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(Credentials.Hash(proof)),
            Encoding.ASCII.GetBytes(login.proof)
        );
        if (isRight)
        {
            failures.Remove(key);
            return true;
        }
        if (failures.Count >= CleanupThreshold)
            RemoveOldFailures();
        failures[key] = (count + 1, count == 0 ? DateTime.UtcNow : since);
        return false;
    }

    void RemoveOldFailures()
    {
        foreach ((string key, (_, DateTime since)) in failures.ToArray())
        {
            if ((DateTime.UtcNow - since).Duration() > Pause)
                failures.Remove(key);
        }
    }

    public MGMonoAccount_RenewResponse Renew(Call call, MGMonoAccount_RenewRequest request)
    {
        if (store.Find<Account>(call.Id) != null)
            return Describe<MGMonoAccount_RenewResponse>(call.Id);
        if (
            call.Id == call.Device
            && store.Find<LinkedDevice>(call.Device) is { } device
            && store.Find<Account>(device.account) != null
        )
            return CreateLoginResponse<MGMonoAccount_RenewResponse>(call, device.account);
        throw new Refusal(ReplyStatus.Refused);
    }

    /// <summary>
    /// Logs this device out. Refused for an account that only another server knows, because the player could not log in
    /// to it again here.
    /// </summary>
    public MGMonoAccount_ChangeLinkedStateResponse Leave(Call call, MGMonoAccount_ChangeLinkedStateRequest request)
    {
        if (store.Find<Account>(call.Id) == null)
            throw new Refusal(MGMonoAccount_LinkResponse.NobodyYet);
        if (store.Find<LinkedDevice>(call.Device)?.account == call.Id)
            store.Delete<LinkedDevice>(call.Device);
        return new();
    }

    /// <summary>
    /// Deletes everything stored about the player: leaderboard entries, logins, and the guest data on this device from
    /// which the account was made, unless somebody has played on with it. Other guests keep their data.
    /// </summary>
    public DeleteAccountResponse Delete(Call call, DeleteAccountRequest request)
    {
        bool isAccount = store.Find<Account>(call.Id) != null;
        List<string> deletedIds = [call.Id];
        if (call.IsOnOwnDevice(store) && PlayerIds.IsAbandonedGuest(store, call.Device, call.Id))
            deletedIds.Add(call.Device);
        PlayerBan? ban = store.Find<PlayerBan>(call.Id);
        foreach ((MGMonoAccount_AccountType kind, string name) in store.Get<Account>(call.Id).logins)
            store.Delete<Login>(Login.Key(kind, name));
        if (isAccount)
            UnlinkDevices(call.Id);
        raids.PayBeforeLastMemberLeaves(call.Id);
        clans.RemoveDeletedPlayer(call.Id);
        InvitationCodes codes = store.Get<InvitationCodes>(call.Id);
        store.Delete<OpenInvitation>(codes.game);
        store.Delete<OpenInvitation>(codes.clan);
        foreach (string id in deletedIds)
        {
            // Other accounts made by the same guest can still be found by his id.
            FormerGuest guest = store.Get<FormerGuest>(id);
            guest.accounts.Remove(call.Id);
            store.DeleteOwner(id);
            if (guest.accounts.Count > 0)
                store.Put(id, guest);
        }
        if (isAccount)
            store.Put(call.Id, new DeletedAccount());
        // Keep the ban, because a banned player could otherwise get rid of it by starting again.
        if (ban != null)
            store.Put(deletedIds[^1], ban);
        return new() { gone = deletedIds };
    }

    /// <summary>Creates a separate device password for each login.</summary>
    T CreateLoginResponse<T>(Call call, string id)
        where T : MGMonoAccount_LinkResponse, new()
    {
        T reply = Describe<T>(id);
        reply.fl = PlayerIds.HasJustCreated(store, call.Id, id);
        reply.pw = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        Credentials credentials = store.Get<Credentials>(id);
        credentials.Add(reply.pw);
        store.Put(id, credentials);
        return reply;
    }

    T Describe<T>(string id)
        where T : MGMonoAccount_LinkResponse, new()
    {
        Account account = store.Get<Account>(id);
        return new T
        {
            lId = id,
            nId = account.number,
            n = account.name,
            lATs = [.. account.logins.Keys],
            lIds = [.. account.logins.Values],
        };
    }
}
