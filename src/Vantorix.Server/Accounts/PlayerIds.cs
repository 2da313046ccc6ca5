namespace Vantorix.Server;

/// <summary>
/// Whose an id is. A machine's own id is its guest's: others may be signed in there, the guest may have an account by now, and
/// somebody else may be the guest there since.
/// </summary>
static class PlayerIds
{
    /// <summary>Whoever is the guest there now has what is sent to that id, but for a talk that is older than the account of who is meant.</summary>
    /// <param name="writer">Of several guests of before he means the one that he knows.</param>
    /// <param name="name">How the writer calls him. Older games do not say.</param>
    public static string Find(Store store, string id, string writer = "", string? name = "")
    {
        string[] accounts = [.. (store.Find<FormerGuest>(id)?.accounts ?? []).Where(one => store.Find<Account>(one) != null)];
        if (accounts.Length == 0)
            return id;
        string? here = IsGuestThere(store, id) ? id : null;
        string[] all = [id, .. accounts], called = name is null or "" ? [] : Array.FindAll(all, one => store.Find<FriendBook>(one)?.name == name);
        string? Known(string[] some) => Array.Find(some, one => FriendBook.Knows(store, one, writer));
        return Known(called) ?? called.FirstOrDefault() ?? (name == null ? null : here) ?? Known(all) ?? here ?? accounts[0];
    }

    /// <summary>Who makes an account takes his friends along: whoever has some there has come after him.</summary>
    static bool IsGuestThere(Store store, string id) => store.Find<FriendBook>(id) != null;

    /// <summary>He has made just this account, and it has not begun yet: the answer that told him so was lost.</summary>
    public static bool IsNewTo(Store store, string guest, string account) => store.Find<FormerGuest>(guest)?.accounts[0] == account && store.Find<SavedDataVersioned>(account) == null;

    public static bool IsOn(Store store, string device, string player) => player == device || store.Find<LinkedDevice>(device)?.account == player;

    /// <summary>That machine's guest has made just this account, and nobody has played on as him since.</summary>
    public static bool IsLeftBehind(Store store, string device, string account) =>
        store.Find<FormerGuest>(device)?.accounts[0] == account && store.Get<SaveOrigins>(account).IsMadeOf(device, store.Find<SavedDataVersioned>(device)) && !HasCompany(store, device);

    /// <summary>Who makes an account takes his friends, his clan and his letters along: whoever has any there has come after him.</summary>
    static bool HasCompany(Store store, string guest) =>
        store.Get<FriendBook>(guest).follows.Count > 0 || store.Get<ClanMate>(guest).member.clanId != 0 || store.Get<Mailbox>(guest).letters.Count > 0;
}
