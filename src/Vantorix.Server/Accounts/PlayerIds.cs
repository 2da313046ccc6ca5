namespace Vantorix.Server;

/// <summary>
/// Whose an id is. A machine's own id is its guest's: others may be signed in there, the guest may have an account by now, and
/// somebody else may be the guest there since.
/// </summary>
static class PlayerIds
{
    /// <summary>Whoever is called so; else the guest who is there now; else who has made his account there.</summary>
    /// <param name="writer">Of several he means the one that he knows.</param>
    /// <param name="name">How he calls him. Mail and older games do not say.</param>
    public static string Find(Store store, string id, string writer = "", string? name = null)
    {
        string[] accounts = [.. store.Get<FormerGuest>(id).accounts.Where(one => store.Find<Account>(one) != null)];
        if (accounts.Length == 0)
            return id;
        string? OneOf(IEnumerable<string> some) => some.MaxBy(one => FriendBook.Knows(store, one, writer));
        return OneOf(accounts.Prepend(id).Where(one => store.Find<FriendBook>(one) is { } book && book.name == name))
            ?? (store.Find<FriendBook>(id) != null ? id : OneOf(accounts)!);
    }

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
