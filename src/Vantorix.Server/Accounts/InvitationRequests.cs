using System.Security.Cryptography;

namespace Vantorix.Server;

/// <summary>Whose code it is, and who came by it.</summary>
public sealed class OpenInvitation : IShared
{
    public string host = "";
    public List<string> guests = [];
}

/// <summary>The codes of one player: to the game, and to his clan.</summary>
public sealed class InvitationCodes
{
    public string game = "", clan = "";
}

/// <summary>By which code a player or a device came. Once is all.</summary>
public sealed class Guest
{
    public string code = "";
}

public sealed class InvitationRequests(Store store, ClanBook clans, ClanLife life, ClanCompany company, PlayerCards cards, Bans bans, PostOffice post) : Requests
{
    const int Length = 7, MostGuests = 100;

    /// <summary>No letter that is easily taken for another.</summary>
    const string Letters = "ACDEFGHJKLMNPQRTUVWXY3479";

    public ReadInvitationResponse Read(Call call, ReadInvitationRequest request)
    {
        InvitationCodes codes = store.Get<InvitationCodes>(call.Id);
        string code = request.isClan ? codes.clan : codes.game;
        if (code == "")
        {
            code = RandomNumberGenerator.GetString(Letters, Length);
            codes = request.isClan ? new() { game = codes.game, clan = code } : new() { game = code, clan = codes.clan };
            store.Put(call.Id, codes);
            store.Put(code, new OpenInvitation { host = call.Id });
        }
        return new() { code = code, guests = store.Get<OpenInvitation>(code).guests.Count };
    }

    /// <summary>Host and guest are friends from then on, whoever has invited the guest before. None for a code that invites nobody, or not this one.</summary>
    /// <param name="isAgain">He has entered this very code before.</param>
    /// <param name="isFirst">By this invitation he came to the game: both get something for it.</param>
    internal InvitationOutcome Accept(Call call, string code, bool isAgain, out bool isFirst)
    {
        isFirst = false;
        if (store.Find<OpenInvitation>(code) is not { } invitation || invitation.host == call.Id || PlayerIds.IsOn(store, call.Device, invitation.host))
            return InvitationOutcome.None;
        if (post.BlockedBy(invitation.host).Contains(call.Id) || store.Get<FriendBook>(invitation.host).follows is { Count: >= FriendBook.MostFollows } friends && !friends.Contains(call.Id))
            return InvitationOutcome.None;
        isFirst = invitation.guests.Contains(call.Id) || invitation.guests.Count < MostGuests && store.Find<Guest>(call.Id) == null && store.Find<Guest>(call.Device) == null;
        if (isFirst && !invitation.guests.Contains(call.Id))
            Welcome(call, code, invitation);
        FriendBook.Befriend(store, invitation.host, call.Id);
        return store.Get<InvitationCodes>(invitation.host).clan == code ? LeadToClan(invitation.host, call.Id, !isAgain) : InvitationOutcome.Friends;
    }

    void Welcome(Call call, string code, OpenInvitation invitation)
    {
        invitation.guests.Add(call.Id);
        store.Put(code, invitation);
        store.Put(call.Id, new Guest { code = code });
        if (call.IsOnOwnDevice(store))
            store.Put(call.Device, new Guest { code = code });
    }

    /// <summary>Who leads the clan lets his guest in at once, and made-up leaders take whom a member brings; else the guest's wish lies there. Who has a clan stays in it.</summary>
    /// <param name="mayEnter">Whoever had to go does not come back by the same code.</param>
    InvitationOutcome LeadToClan(string host, string guest, bool mayEnter)
    {
        (ClanMate inviting, ClanMate mate) = (clans.Mate(host), clans.Mate(guest));
        if (mate.member.clanId != 0 || bans.Has(guest, BFlag.clan) || clans.Find(inviting.member.clanId) is not { } clan || clan.members.Count >= clan.info.maxSize)
            return mate.member.clanId != 0 && mate.member.clanId == inviting.member.clanId ? InvitationOutcome.InClan : InvitationOutcome.Friends;
        if (mate.member.name == "")
            mate.member.name = cards.Find(guest)?.n ?? "";
        if (mayEnter && (inviting.member.memberType is MemberType.LEADER or MemberType.SUBLEADER || life.IsLedByOthers(clan)))
        {
            clans.Admit(clan, mate);
            company.Welcome(clan, mate);
            return InvitationOutcome.InClan;
        }
        if (mate.asked.Count >= ClanRequests.MostAsked || clan.asking.Count >= ClanRequests.MostWishes)
            return mate.asked.ContainsKey(clan.info.clanId) ? InvitationOutcome.AskedClan : InvitationOutcome.Friends;
        if (mate.asked.TryAdd(clan.info.clanId, clans.Now))
        {
            clan.asking.Add(guest);
            clans.Put(mate);
            clans.Put(clan);
        }
        return InvitationOutcome.AskedClan;
    }
}
