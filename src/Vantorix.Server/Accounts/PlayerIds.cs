namespace Vantorix.Server;

/// <summary>Finds out which guest and which account belong to a device, and to each other.</summary>
static class PlayerIds
{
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
