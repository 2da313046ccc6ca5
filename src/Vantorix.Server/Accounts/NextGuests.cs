using System.Security.Cryptography;

namespace Vantorix.Server;

/// <summary>
/// Creates the player who is the guest of a device after the present one has created an account. He begins with the
/// progress that was on the device, but without friends, clan and mail.
/// </summary>
public sealed class NextGuests(Store store, EffectiveSettings settings)
{
    /// <summary>Returns the new player's id.</summary>
    public string Create(Sender guest)
    {
        string id = CreateId();
        CopyGiftsAndRestrictions(guest.PlayerId, id);
        store.Put(id, store.Get<SaveOrigins>(guest.PlayerId));
        // The account has no save until the game sends one.
        if (store.Find<PlayerSave>(guest.PlayerId) is { } save)
        {
            save.PlayerId = id;
            store.Put(id, save);
            store.Delete<PlayerSave>(guest.PlayerId);
        }
        Credentials device = store.Get<Credentials>(guest.LoginId);
        device.PlayerId = id;
        store.Put(guest.LoginId, device);
        return id;
    }

    /// <summary>
    /// Lets somebody log in with any password next time, which is then the only valid one. He is a new player, because
    /// it can be anybody, and others still know the old id.
    /// </summary>
    /// <returns>The new player's id.</returns>
    public string Reopen(string loginId)
    {
        string id = CreateId();
        store.Delete<DeletedAccount>(loginId);
        store.Put(loginId, new Credentials { PlayerId = id, AcceptsNextPassword = true });
        return id;
    }

    /// <summary>Creates a player id. Others learn it, but nobody can log in with it.</summary>
    string CreateId()
    {
        string id = "guest-" + Convert.ToHexString(RandomNumberGenerator.GetBytes(12));
        store.Put(id, new Credentials());
        return id;
    }

    /// <summary>
    /// Copies what the server remembers about gifts, bans and the operator's settings to a player who begins with the
    /// same progress. Otherwise he would get the gifts again, or escape the restrictions.
    /// </summary>
    public void CopyGiftsAndRestrictions(string from, string to)
    {
        store.CopyRecords(from, to, [typeof(UsedGiftCodes), typeof(AcceptedInvitation), typeof(PlayerBan)]);
        settings.Inherit(settings.FindIdsWithSettings(from), to);
        Mailbox box = store.Get<Mailbox>(from);
        store.Put(to, new Mailbox { ReadBroadcastIds = box.ReadBroadcastIds, BroadcastTimes = box.BroadcastTimes });
    }
}
