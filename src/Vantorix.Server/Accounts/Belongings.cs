namespace Vantorix.Server;

/// <summary>
/// Who makes an account takes along all that the server keeps for him, whichever feature does. Named are only the
/// exceptions: they belong to the device, on which the guest of before lives on.
/// </summary>
public sealed class Belongings(Store store, ClanBook clans)
{
    static readonly Type[]
        OfDevice = [typeof(Credentials), typeof(SavedDataVersioned), typeof(ReplacedGame), typeof(SaveOrigins), typeof(LinkedDevice), typeof(FormerGuest)],
        TakenOnce = [typeof(UsedCodes), typeof(Guest), typeof(PlayerBan)];

    public void Move(string guest, string account)
    {
        // The game that he takes along has what was in the letters to all.
        Mailbox box = store.Get<Mailbox>(guest), read = new() { readGlobal = box.readGlobal, cameGlobal = box.cameGlobal };
        if (!Store.CanMove(guest) || store.Find<Account>(guest) != null)
        {
            store.Copy(guest, account, TakenOnce);
            store.Put(account, read);
            return;
        }
        // An account that was made before this was so has met clans in the meantime, but is in none.
        if (clans.Mate(account).member.clanId == 0)
            store.Delete<ClanMate>(account);
        ClanMate mate = clans.Mate(guest);
        store.Move(guest, account, OfDevice, TakenOnce, [.. mate.asked.Keys.Append(mate.member.clanId).Select(ClanBook.Key), Talks.World]);
        if (read.readGlobal.Count > 0)
            store.Put(guest, read);
        store.Put(guest, new FormerGuest { accounts = [account, .. store.Get<FormerGuest>(guest).accounts.Where(other => other != account)] });
    }

    /// <summary>Accounts of earlier days left everything but the progress with the guest who made them, or no word of where it went.</summary>
    public void Gather()
    {
        foreach ((string device, LinkedDevice linked) in store.All<LinkedDevice>())
        {
            if (store.Find<FormerGuest>(device) == null && store.Get<SaveOrigins>(linked.account).IsMadeOf(device, store.Find<SavedDataVersioned>(device)))
                store.Put(device, new FormerGuest { accounts = [linked.account] });
            if (store.Find<Account>(linked.account) is not { isWhole: false } account || store.Get<SaveOrigins>(linked.account).maker != device)
                continue;
            Move(device, linked.account);
            account.isWhole = true;
            store.Put(linked.account, account);
        }
    }
}
