namespace Vantorix.Server;

/// <summary>
/// Resolves player ids. The id of a device stands for the guest who plays there. But he may have moved to an account
/// since, and somebody else may play as the guest now.
/// </summary>
static class PlayerIds
{
    /// <summary>
    /// Finds the player that an id refers to: first one with the given name, then the present guest, then an account
    /// made by a former guest.
    /// </summary>
    /// <param name="writer">
    /// The player who uses the id. Among several candidates, those whom he knows take precedence.
    /// </param>
    /// <param name="name">Name by which he knows the other player. Unknown for mail and for older games.</param>
    public static string Resolve(Store store, string id, string writer = "", string? name = null)
    {
        string[] accounts =
        [
            .. store.Get<FormerGuest>(id).AccountIds.Where(account => store.Find<Account>(account) != null),
        ];
        if (accounts.Length == 0)
            return id;
        string? PreferKnown(IEnumerable<string> players) =>
            players.MaxBy(player => FriendRecord.Knows(store, player, writer));
        bool HasName(string player) => store.Find<FriendRecord>(player) is { } friends && friends.Name == name;
        if (PreferKnown(accounts.Prepend(id).Where(HasName)) is { } playerWithName)
            return playerWithName;
        bool isGuestPlaying = store.Find<FriendRecord>(id) != null;
        return isGuestPlaying ? id : PreferKnown(accounts)!;
    }

    /// <summary>
    /// Whether the guest has just created this account, but has not saved there yet, because the response was lost.
    /// </summary>
    public static bool HasJustCreated(Store store, string guest, string account) =>
        store.Find<FormerGuest>(guest)?.AccountIds[0] == account && store.Find<PlayerSave>(account) == null;

    public static bool IsDeviceOf(Store store, string device, string player) =>
        player == device || store.Find<LinkedDevice>(device)?.AccountId == player;

    /// <summary>
    /// Whether the device's guest has created this account, and nobody has played as that guest since.
    /// </summary>
    public static bool IsAbandonedGuest(Store store, string device, string account) =>
        store.Find<FormerGuest>(device)?.AccountIds[0] == account
        && store.Get<SaveOrigins>(account).StartedFrom(device, store.Find<PlayerSave>(device))
        && !HasSocialData(store, device);

    /// <summary>
    /// Friends, clan and mail move to a new account. A guest who has any has started to play after that.
    /// </summary>
    static bool HasSocialData(Store store, string guest) =>
        store.Get<FriendRecord>(guest).Follows.Count > 0
        || store.Get<ClanMateRecord>(guest).Member.ClanId != 0
        || store.Get<Mailbox>(guest).Messages.Count > 0;
}
