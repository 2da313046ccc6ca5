namespace Vantorix.Server;

/// <summary>
/// Moves everything that the server stores for a guest, by any feature, to the account that he creates. Only the
/// exceptions are listed: data that belongs to the device, where somebody can go on playing as the guest.
/// </summary>
public sealed class GuestDataTransfer(Store store, ClanBook clans)
{
    static readonly Type[] DeviceRecordTypes =
    [
        typeof(Credentials),
        typeof(SavedDataVersioned),
        typeof(ReplacedGame),
        typeof(SaveOrigins),
        typeof(LinkedDevice),
        typeof(FormerGuest),
    ];
    static readonly Type[] CopiedRecordTypes = [typeof(UsedCodes), typeof(Guest), typeof(PlayerBan)];

    public void Move(string guest, string account)
    {
        // The guest's progress already contains the items from messages to all players, so these stay marked as read.
        Mailbox box = store.Get<Mailbox>(guest);
        Mailbox readMessages = new() { readGlobal = box.readGlobal, cameGlobal = box.cameGlobal };
        if (!Store.CanMove(guest) || store.Find<Account>(guest) != null)
        {
            store.Copy(guest, account, CopiedRecordTypes);
            store.Put(account, readMessages);
            return;
        }
        // Moving never replaces existing records. An account from an older server may have a clan record without a
        // clan, which would keep out the guest's.
        if (clans.GetMate(account).member.clanId == 0)
            store.Delete<ClanMate>(account);
        ClanMate mate = clans.GetMate(guest);
        IEnumerable<string> clanRecords = mate.asked.Keys.Append(mate.member.clanId).Select(ClanBook.Key);
        store.Move(guest, account, DeviceRecordTypes, CopiedRecordTypes, [.. clanRecords, ChatChannels.World]);
        if (readMessages.readGlobal.Count > 0)
            store.Put(guest, readMessages);
        IEnumerable<string> earlierAccounts = store.Get<FormerGuest>(guest).accounts.Where(id => id != account);
        store.Put(guest, new FormerGuest { accounts = [account, .. earlierAccounts] });
    }

    /// <summary>
    /// Completes accounts from older servers. Those left everything except the progress with the guest, or did not
    /// record to which account it went.
    /// </summary>
    public void CompleteOldAccounts()
    {
        foreach ((string device, LinkedDevice linked) in store.All<LinkedDevice>())
        {
            if (
                store.Find<FormerGuest>(device) == null
                && store.Get<SaveOrigins>(linked.account).StartedFrom(device, store.Find<SavedDataVersioned>(device))
            )
                store.Put(device, new FormerGuest { accounts = [linked.account] });
            if (
                store.Find<Account>(linked.account) is not { isWhole: false } account
                || store.Get<SaveOrigins>(linked.account).maker != device
            )
                continue;
            Move(device, linked.account);
            account.isWhole = true;
            store.Put(linked.account, account);
        }
    }
}
