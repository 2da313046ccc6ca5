namespace Vantorix.Server;

/// <summary>
/// Finds out who is behind an id. Until somebody logs in on a device, he plays there as a guest, whose id is that of
/// the device. When the guest creates an account, he gets a new id. Others may still know him by the old one, although
/// somebody else may play as the guest by now.
/// </summary>
static class PlayerIds
{
    /// <summary>
    /// Returns the present id of the player whom somebody means by this id. A guest's id can stand for several players:
    /// for those who have created accounts on the device, and for the guest who plays there now. The one with the right
    /// name is meant. If no name is known, the present guest comes first.
    /// </summary>
    /// <param name="senderId">
    /// Id of the player who writes to this one, if any. Among several possible players, one whom he knows is preferred.
    /// </param>
    /// <param name="name">The name that the sender sees. Null for mail, and from older games.</param>
    public static string Resolve(Store store, string id, string senderId = "", string? name = null)
    {
        string[] accounts =
        [
            .. store.Get<FormerGuest>(id).AccountIds.Where(account => store.Find<Account>(account) != null),
        ];
        if (accounts.Length == 0)
            return id;
        bool HasName(string player) => store.Find<FriendRecord>(player) is { } friends && friends.Name == name;
        string[] playersWithName = [.. accounts.Prepend(id).Where(HasName)];
        if (playersWithName.Length > 0)
            return ChooseKnownPlayer(store, playersWithName, senderId);
        bool isGuestPlaying = store.Find<FriendRecord>(id) != null;
        return isGuestPlaying ? id : ChooseKnownPlayer(store, accounts, senderId);
    }

    /// <summary>Returns the first player whom the sender knows. If he knows none, returns the first one.</summary>
    static string ChooseKnownPlayer(Store store, string[] players, string senderId) =>
        Array.Find(players, player => FriendRecord.Knows(store, player, senderId)) ?? players[0];

    /// <summary>
    /// Whether this is the latest account that the guest has created, and nothing has been saved there yet. The
    /// response to the guest's request was then lost, so his game does not know of the account.
    /// </summary>
    public static bool HasCreatedUnsavedAccount(Store store, string guest, string account) =>
        store.Find<FormerGuest>(guest)?.LatestAccountId == account && store.Find<PlayerSave>(account) == null;

    /// <summary>Whether the player is the device's guest, or is logged in there with an account.</summary>
    public static bool IsDeviceOf(Store store, string device, string playerId) =>
        playerId == device || store.Find<LinkedDevice>(device)?.AccountId == playerId;

    /// <summary>
    /// Whether this is the latest account that the device's guest has created, and nobody has played as that guest
    /// since.
    /// </summary>
    public static bool IsAbandonedGuest(Store store, string device, string account) =>
        store.Find<FormerGuest>(device)?.LatestAccountId == account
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
