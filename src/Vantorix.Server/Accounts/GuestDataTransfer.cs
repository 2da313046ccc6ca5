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

    /// <param name="guest">
    /// The player who has created the account. If he already had another account, he keeps everything there.
    /// </param>
    public void Move(string guest, string account)
    {
        // The account begins with a copy of the guest's progress, which includes the items from messages to all
        // players. So these messages must stay marked as read for both.
        Mailbox box = store.Get<Mailbox>(guest);
        Mailbox readMessages = new() { ReadBroadcastIds = box.ReadBroadcastIds, BroadcastTimes = box.BroadcastTimes };
        bool isReallyGuest = store.Find<Account>(guest) == null;
        if (!isReallyGuest || !Store.CanMove(guest))
        {
            store.CopyRecords(guest, account, CopiedRecordTypes);
            store.Put(account, readMessages);
            return;
        }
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
        foreach ((string device, LinkedDevice linked) in store.GetAll<LinkedDevice>())
        {
            string id = linked.AccountId;
            SaveOrigins origins = store.Get<SaveOrigins>(id);
            bool isMadeByPresentGuest = origins.WasCreatedBy(device, store.Find<PlayerSave>(device));
            if (isMadeByPresentGuest && store.Find<FormerGuest>(device) == null)
                store.Put(device, new FormerGuest { AccountIds = [id] });
            if (origins.CreatorGuestId == device && store.Find<Account>(id) is { HasAllGuestData: false } account)
            {
                Move(device, id);
                account.HasAllGuestData = true;
                store.Put(id, account);
            }
        }
    }
}
