namespace Vantorix.Server;

/// <summary>
/// Moves everything that the server stores for a guest to the account that he creates: friends, clan, mail, points and
/// whatever else features store. Only the exceptions are listed here. Afterwards, somebody else can play as the guest
/// on the same device.
/// </summary>
public sealed class GuestDataTransfer(Store store, ClanRegistry clans)
{
    /// <summary>Records that belong to the device, and stay with the guest.</summary>
    static readonly Type[] DeviceRecordTypes =
    [
        typeof(Credentials),
        typeof(PlayerSave),
        typeof(ReplacedSave),
        typeof(SaveOrigins),
        typeof(LinkedDevice),
        typeof(FormerGuest),
    ];

    /// <summary>
    /// Records that both the account and the guest have afterwards. Otherwise the new account or the next guest would
    /// get gifts again, or escape a ban.
    /// </summary>
    static readonly Type[] CopiedRecordTypes = [typeof(UsedGiftCodes), typeof(AcceptedInvitation), typeof(PlayerBan)];

    /// <summary>Gives a new account what the server stores for the player who has created it.</summary>
    public void Move(string creator, string account)
    {
        // The account begins with a copy of the player's progress, which includes the items from messages to all
        // players. So these messages must stay marked as read for both.
        Mailbox box = store.Get<Mailbox>(creator);
        Mailbox readMessages = new() { ReadBroadcastIds = box.ReadBroadcastIds, BroadcastTimes = box.BroadcastTimes };
        bool isGuest = store.Find<Account>(creator) == null;
        // Only a guest leaves his data to the account. A player who already had another account keeps everything there.
        // The same goes for a guest with a short id, which cannot be moved. The game creates only long ones.
        if (isGuest && Store.CanMove(creator))
        {
            MoveGuestData(creator, account, readMessages);
        }
        else
        {
            store.CopyRecords(creator, account, CopiedRecordTypes);
            store.Put(account, readMessages);
        }
    }

    /// <param name="readMessages">Messages to all players that the next guest on this device has also received.</param>
    void MoveGuestData(string guest, string account, Mailbox readMessages)
    {
        // Moving never replaces existing records. An account from an older server may have a clan record without a
        // clan. Delete it, so that the guest's own clan record can take its place.
        if (clans.GetPlayer(account).Member.ClanId == 0)
            store.Delete<ClanPlayer>(account);
        store.MoveOwner(
            guest,
            account,
            DeviceRecordTypes,
            CopiedRecordTypes,
            alsoMentionedIn: [.. GetClanKeys(guest), ChatChannels.World]
        );
        if (readMessages.ReadBroadcastIds.Count > 0)
            store.Put(guest, readMessages);
        IEnumerable<string> earlierAccounts = store.Get<FormerGuest>(guest).AccountIds.Where(id => id != account);
        store.Put(guest, new FormerGuest { AccountIds = [account, .. earlierAccounts] });
    }

    /// <summary>Returns the ids of the player's clan, and of clans that he has asked to join.</summary>
    IEnumerable<string> GetClanKeys(string id)
    {
        ClanPlayer player = clans.GetPlayer(id);
        return player.JoinRequestTimesByClan.Keys.Append(player.Member.ClanId).Select(ClanRegistry.GetKey);
    }

    /// <summary>
    /// Completes accounts from older servers. Those left everything except the progress with the guest, or did not
    /// record to which account it went.
    /// </summary>
    public void CompleteOldAccounts()
    {
        // The id of a device is also that of its guest.
        foreach ((string guest, LinkedDevice linked) in store.GetAll<LinkedDevice>())
        {
            string accountId = linked.AccountId;
            SaveOrigins origins = store.Get<SaveOrigins>(accountId);
            if (origins.CreatorGuestId != guest)
                continue;
            bool hasGuestPlayedOn = !origins.WasCreatedBy(guest, store.Find<PlayerSave>(guest));
            if (!hasGuestPlayedOn && store.Find<FormerGuest>(guest) == null)
                store.Put(guest, new FormerGuest { AccountIds = [accountId] });
            if (store.Find<Account>(accountId) is { HasAllGuestData: false } account)
            {
                Move(guest, accountId);
                account.HasAllGuestData = true;
                store.Put(accountId, account);
            }
        }
    }
}
