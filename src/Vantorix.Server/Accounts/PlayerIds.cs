namespace Vantorix.Server;

/// <summary>Finds out which guest and which account belong to a device, and to each other.</summary>
static class PlayerIds
{
    /// <summary>
    /// Returns the player whom somebody means by this id. On older servers, a guest who created an account became another
    /// player, and others may still know him by the id that he had before. It can stand for several players:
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

    /// <summary>Whether this is the id of a player, and not one with which somebody logs in to an account.</summary>
    public static bool IsPlayer(Store store, string id) =>
        store.Find<Credentials>(id) is { PlayerId: "" } || store.Find<Account>(id) != null;

    /// <summary>
    /// Whether this guest's predecessor has created the account, and nothing has been saved there yet. The response to
    /// the request was then lost, so the game on the device does not know of the account.
    /// </summary>
    public static bool HasCreatedUnsavedAccount(Store store, string guest, string account) =>
        store.Get<SaveOrigins>(account).CreatorGuestId == guest && store.Find<PlayerSave>(account) == null;

    /// <summary>Whether the player is the device's guest, or is logged in there with an account.</summary>
    public static bool IsDeviceOf(Store store, string device, string playerId) =>
        playerId == Credentials.GetPlayerId(store, device) || store.Find<LinkedDevice>(device)?.AccountId == playerId;

    /// <summary>Whether nobody has played as this guest since his predecessor has created the account.</summary>
    public static bool IsAbandonedGuest(Store store, string guest, string account) =>
        store.Get<SaveOrigins>(account).WasCreatedBy(guest, store.Find<PlayerSave>(guest))
        && !HasSocialData(store, guest);

    /// <summary>Whether the guest has friends, a clan or mail. He began without them, so he has played.</summary>
    static bool HasSocialData(Store store, string guest) =>
        store.Get<FriendRecord>(guest).Follows.Count > 0
        || store.Get<ClanPlayer>(guest).Member.ClanId != 0
        || store.Get<Mailbox>(guest).Messages.Count > 0;
}
