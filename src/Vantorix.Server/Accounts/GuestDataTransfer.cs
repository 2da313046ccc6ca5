namespace Vantorix.Server;

/// <summary>
/// Moves everything that the server stores for a guest, by any feature, to the account that he creates. Only the
/// exceptions are listed here. Afterwards somebody else can play as the guest on the same device.
/// </summary>
public sealed class GuestDataTransfer(Store store, ClanRegistry clans)
{
    /// <summary>These belong to the device and stay with the guest.</summary>
    static readonly Type[] DeviceRecordTypes =
    [
        typeof(Credentials),
        typeof(PlayerSave),
        typeof(ReplacedSave),
        typeof(SaveOrigins),
        typeof(LinkedDevice),
        typeof(FormerGuest),
    ];

    /// <summary>Both have these afterwards. Otherwise a new account would get gifts again, or lose a ban.</summary>
    static readonly Type[] CopiedRecordTypes = [typeof(UsedGiftCodes), typeof(AcceptedInvitation), typeof(PlayerBan)];

    public void Move(string guest, string account)
    {
        // The guest's progress already contains the items from messages to all players, so these stay marked as read.
        Mailbox box = store.Get<Mailbox>(guest);
        Mailbox readMessages = new() { ReadBroadcastIds = box.ReadBroadcastIds, BroadcastTimes = box.BroadcastTimes };
        if (!Store.CanMove(guest) || store.Find<Account>(guest) != null)
        {
            store.Copy(guest, account, CopiedRecordTypes);
            store.Put(account, readMessages);
            return;
        }
        // Moving never replaces existing records. An account from an older server may have a clan record without a
        // clan, which would keep out the guest's.
        if (clans.GetMate(account).Member.ClanId == 0)
            store.Delete<ClanMateRecord>(account);
        ClanMateRecord mate = clans.GetMate(guest);
        IEnumerable<string> clanRecords = mate
            .JoinRequestTimesByClan.Keys.Append(mate.Member.ClanId)
            .Select(ClanRegistry.Key);
        store.Move(guest, account, DeviceRecordTypes, CopiedRecordTypes, [.. clanRecords, ChatChannels.World]);
        if (readMessages.ReadBroadcastIds.Count > 0)
            store.Put(guest, readMessages);
        IEnumerable<string> earlierAccounts = store.Get<FormerGuest>(guest).AccountIds.Where(id => id != account);
        store.Put(guest, new FormerGuest { AccountIds = [account, .. earlierAccounts] });
    }

    /// <summary>
    /// Completes accounts from older servers. Those left everything except the progress with the guest, or did not
    /// record to which account it went.
    /// </summary>
    public void CompleteOldAccounts()
    {
        foreach ((string device, LinkedDevice linked) in store.All<LinkedDevice>())
        {
            string id = linked.AccountId;
            if (
                store.Find<FormerGuest>(device) == null
                && store.Get<SaveOrigins>(id).StartedFrom(device, store.Find<PlayerSave>(device))
            )
                store.Put(device, new FormerGuest { AccountIds = [id] });
            if (
                store.Find<Account>(id) is { HasAllGuestData: false } account
                && store.Get<SaveOrigins>(id).CreatorGuestId == device
            )
            {
                Move(device, id);
                account.HasAllGuestData = true;
                store.Put(id, account);
            }
        }
    }
}
