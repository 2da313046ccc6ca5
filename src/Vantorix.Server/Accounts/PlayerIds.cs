namespace Vantorix.Server;

/// <summary>
/// Finds out who is behind an id. Until somebody logs in on a device, he plays there as a guest, whose id is that of
/// the device. When the guest creates an account, he gets a new id. Others may still know him by the old one, although
/// somebody else may play as the guest by now.
/// </summary>
static class PlayerIds
{
    /// <summary>
    /// Returns the present id of the player whom somebody means by this id. If it was a guest's, this is one of the
    /// accounts that were created on the device, or the guest who plays there now. The player's name decides, if it is
    /// known. Otherwise the present guest comes first.
    /// </summary>
    /// <param name="writer">
    /// The player who uses the id. If several players are possible, one whom he knows is preferred.
    /// </param>
    /// <param name="name">Name by which he knows the other player. Null for mail, and from older games.</param>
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
        bool HasName(string playerId) => store.Find<FriendRecord>(playerId) is { } friends && friends.Name == name;
        string? playerWithName = PreferKnown(accounts.Prepend(id).Where(HasName));
        if (playerWithName != null)
            return playerWithName;
        bool isGuestPlaying = store.Find<FriendRecord>(id) != null;
        return isGuestPlaying ? id : PreferKnown(accounts)!;
    }

    /// <summary>
    /// Whether the guest has just created this account, but has not saved there yet, because the response was lost.
    /// </summary>
    public static bool HasJustCreated(Store store, string guest, string account) =>
        store.Find<FormerGuest>(guest)?.AccountIds[0] == account && store.Find<PlayerSave>(account) == null;

    /// <summary>Whether the player is the device's guest, or is logged in there with an account.</summary>
    public static bool IsDeviceOf(Store store, string device, string playerId) =>
        playerId == device || store.Find<LinkedDevice>(device)?.AccountId == playerId;

    /// <summary>
    /// Whether the device's guest has created this account, and nobody has played as that guest since.
    /// </summary>
    public static bool IsAbandonedGuest(Store store, string device, string account) =>
        store.Find<FormerGuest>(device)?.AccountIds[0] == account
        && store.Get<SaveOrigins>(account).WasCreatedBy(device, store.Find<PlayerSave>(device))
        && !HasSocialData(store, device);

    /// <summary>
    /// Whether the guest has friends, a clan or mail. These move to a new account, so a guest who has any of them has
    /// played on after that.
    /// </summary>
    static bool HasSocialData(Store store, string guest) =>
        store.Get<FriendRecord>(guest).Follows.Count > 0
        || store.Get<ClanPlayer>(guest).Member.ClanId != 0
        || store.Get<Mailbox>(guest).Messages.Count > 0;
}
