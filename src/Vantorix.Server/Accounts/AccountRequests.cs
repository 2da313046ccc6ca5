using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>Accounts carry one player's progress from device to device.</summary>
public sealed class AccountRequests(Store store, Limits limits, Belongings belongings, ClanBook clans, ClanRaids raids) : Requests
{
    const int LongestName = 40, MostTries = 10, ManyFailures = 10_000;
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(5);

    /// <summary>
    /// Wrong proofs of the last minutes, by login and place: nobody tries out a thousand passwords, and no stranger shuts the
    /// door on its owner.
    /// </summary>
    readonly Dictionary<string, (int Count, DateTime Since)> failures = [];

    /// <summary>Who wants a name that nobody has makes the account, and brings his progress along.</summary>
    public MGMonoAccount_LinkResponse Link(Call call, MGMonoAccount_LinkRequest request)
    {
        string name = AccountProof.NameOf(request.sId);
        if (name.Length < 2 || !IsProof(request.tk))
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
        MGMonoAccount_LinkResponse reply = Welcome<MGMonoAccount_LinkResponse>(call, login.account);
        reply.fl |= known == null;
        reply.isStranger = store.Find<Account>(call.Id) == null;
        return reply;
    }

    static bool IsProof(string told) => told.Length is >= 32 and <= 200;

    /// <summary>The device has proven that it belongs to the account.</summary>
    public ChangePasswordResponse ChangePassword(Call call, ChangePasswordRequest request)
    {
        if (!IsProof(request.tk) || NameIn(call.Id) is not { } name)
            throw new Refusal(ReplyStatus.Refused);
        SetProof(name, request.tk);
        return new();
    }

    /// <summary>By which one signs in there. None for what is no account.</summary>
    string? NameIn(string account) => store.Find<Account>(account)?.logins.GetValueOrDefault(MGMonoAccount_AccountType.GooglePlay);

    /// <summary>For the owner alone, who may say either: a guest can choose an id that is another's name.</summary>
    internal string? FindName(string idOrName)
    {
        string name = AccountProof.NameOf(idOrName);
        return NameIn(idOrName) ?? (store.Find<Login>(Login.Key(MGMonoAccount_AccountType.GooglePlay, name)) != null ? name : null);
    }

    /// <summary>Whoever has tried in vain until now may try the new one at once.</summary>
    internal void SetProof(string name, string proof)
    {
        string key = Login.Key(MGMonoAccount_AccountType.GooglePlay, name);
        if (store.Find<Login>(key) is not { } login)
            return;
        login.proof = Credentials.Hash(proof);
        store.Put(key, login);
        foreach (string tried in failures.Keys.Where(one => one.StartsWith(key + " ", StringComparison.Ordinal)).ToArray())
            failures.Remove(tried);
    }

    /// <summary>Whoever is in there has to sign in anew. It stays an account with proofs, though none is taken: its id is nobody else's.</summary>
    internal void SendAllOut(string name)
    {
        if (store.Find<Login>(Login.Key(MGMonoAccount_AccountType.GooglePlay, name)) is not { account: var account })
            return;
        store.Put(account, new Credentials());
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
        Account account = new() { isWhole = true, name = PlayerCards.Clean(request.n, LongestName), number = RandomNumberGenerator.GetInt32(100_000_000, int.MaxValue) };
        account.logins[request.aT] = name;
        Login login = new() { account = id, proof = Credentials.Hash(request.tk) };
        store.Put(id, account);
        store.Put(id, new SaveOrigins { maker = call.Device, brought = store.Find<SavedDataVersioned>(call.Id)?.have ?? "" });
        store.Put(key, login);
        belongings.Move(call.Id, id);
        return login;
    }

    bool IsProven(string key, Login login, string proof)
    {
        (int count, DateTime since) = failures.GetValueOrDefault(key);
        if ((DateTime.UtcNow - since).Duration() > Pause)
            count = 0;
        if (count >= MostTries)
            return false;
        if (CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(Credentials.Hash(proof)), Encoding.ASCII.GetBytes(login.proof)))
            return failures.Remove(key) || true;
        if (failures.Count >= ManyFailures)
        {
            foreach (string old in failures.Where(static one => (DateTime.UtcNow - one.Value.Since).Duration() > Pause).Select(static one => one.Key).ToArray())
                failures.Remove(old);
        }
        failures[key] = (count + 1, count == 0 ? DateTime.UtcNow : since);
        return false;
    }

    public MGMonoAccount_RenewResponse Renew(Call call, MGMonoAccount_RenewRequest request)
    {
        if (store.Find<Account>(call.Id) != null)
            return Describe<MGMonoAccount_RenewResponse>(call.Id);
        if (call.Id == call.Device && store.Find<LinkedDevice>(call.Device) is { } device && store.Find<Account>(device.account) != null)
            return Welcome<MGMonoAccount_RenewResponse>(call, device.account);
        throw new Refusal(ReplyStatus.Refused);
    }

    /// <summary>Nobody could sign in here to an account that only another server has: it stays with its device.</summary>
    public MGMonoAccount_ChangeLinkedStateResponse Leave(Call call, MGMonoAccount_ChangeLinkedStateRequest request)
    {
        if (store.Find<Account>(call.Id) == null)
            throw new Refusal(MGMonoAccount_LinkResponse.NobodyYet);
        if (store.Find<LinkedDevice>(call.Device)?.account == call.Id)
            store.Delete<LinkedDevice>(call.Device);
        return new();
    }

    /// <summary>
    /// Everything that is kept of the player goes: his name on the boards, his ways to sign in, and what this device had before he made
    /// his account on it. Other guests keep their games, this device's too, and so does whoever has played on from there.
    /// </summary>
    public DeleteAccountResponse Delete(Call call, DeleteAccountRequest request)
    {
        bool isAccount = store.Find<Account>(call.Id) != null;
        List<string> gone = call.IsOnOwnDevice(store) && PlayerIds.IsLeftBehind(store, call.Device, call.Id) ? [call.Id, call.Device] : [call.Id];
        PlayerBan? ban = store.Find<PlayerBan>(call.Id);
        foreach ((MGMonoAccount_AccountType kind, string name) in store.Get<Account>(call.Id).logins)
            store.Delete<Login>(Login.Key(kind, name));
        foreach ((string device, LinkedDevice linked) in isAccount ? store.All<LinkedDevice>() : [])
        {
            if (linked.account == call.Id)
                store.Delete<LinkedDevice>(device);
        }
        raids.EndWith(call.Id);
        clans.SayGoodbye(call.Id);
        InvitationCodes codes = store.Get<InvitationCodes>(call.Id);
        store.Delete<OpenInvitation>(codes.game);
        store.Delete<OpenInvitation>(codes.clan);
        foreach (string id in gone)
        {
            // Others who have made their accounts there are known by that id still.
            FormerGuest others = store.Get<FormerGuest>(id);
            others.accounts.Remove(call.Id);
            store.Forget(id);
            if (others.accounts.Count > 0)
                store.Put(id, others);
        }
        if (isAccount)
            store.Put(call.Id, new DeletedAccount());
        // Whoever is kept out of something would only have to begin anew.
        if (ban != null)
            store.Put(gone[^1], ban);
        return new() { gone = gone };
    }

    /// <summary>Each sign-in gets a proof of its own.</summary>
    T Welcome<T>(Call call, string id) where T : MGMonoAccount_LinkResponse, new()
    {
        T reply = Describe<T>(id);
        reply.fl = PlayerIds.IsNewTo(store, call.Id, id);
        reply.pw = Convert.ToHexString(RandomNumberGenerator.GetBytes(32));
        Credentials credentials = store.Get<Credentials>(id);
        credentials.Add(reply.pw);
        store.Put(id, credentials);
        return reply;
    }

    T Describe<T>(string id) where T : MGMonoAccount_LinkResponse, new()
    {
        Account account = store.Get<Account>(id);
        return new T { lId = id, nId = account.number, n = account.name, lATs = [.. account.logins.Keys], lIds = [.. account.logins.Values] };
    }
}
