namespace Vantorix.Server;

/// <summary>
/// Whose an id is. A machine's own id is its guest's: others may be signed in there, the guest may have an account by now, and
/// somebody else may be the guest there since.
/// </summary>
static class PlayerIds
{
    /// <param name="asker">Whoever writes to a guest of before reaches the friend that he knows.</param>
    public static string Find(Store store, string id, string asker = "")
    {
        string[] accounts = [.. (store.Find<FormerGuest>(id)?.accounts ?? []).Where(one => store.Find<Account>(one) != null)];
        return accounts.Prepend(id).FirstOrDefault(one => FriendBook.Knows(store, one, asker)) ?? (IsGuestThere(store, id) ? id : accounts.FirstOrDefault(id));
    }

    /// <summary>Who makes an account takes his friends along: whoever has some there has come after him.</summary>
    static bool IsGuestThere(Store store, string id) => store.Find<FriendBook>(id) != null;

    /// <summary>He has made just this account, and it has not begun yet: the answer that told him so was lost.</summary>
    public static bool IsNewTo(Store store, string guest, string account) => store.Find<FormerGuest>(guest)?.accounts[0] == account && store.Find<SavedDataVersioned>(account) == null;

    public static bool IsOn(Store store, string device, string player) => player == device || store.Find<LinkedDevice>(device)?.account == player;

    /// <summary>That machine's guest has made just this account, and nobody has played on as him since.</summary>
    public static bool IsLeftBehind(Store store, string device, string account) =>
        store.Find<FormerGuest>(device)?.accounts[0] == account && store.Get<SaveOrigins>(account).IsMadeOf(device, store.Find<SavedDataVersioned>(device)) && !IsGuestThere(store, device);
}
