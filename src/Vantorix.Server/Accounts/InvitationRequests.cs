using System.Security.Cryptography;

namespace Vantorix.Server;

/// <summary>Owner of an invitation code, and the players who joined with it.</summary>
public sealed class OpenInvitation : IShared
{
    public string host = "";
    public List<string> guests = [];
}

/// <summary>Invitation codes of one player: to the game, and to his clan.</summary>
public sealed class InvitationCodes
{
    public string game = "";
    public string clan = "";
}

/// <summary>The code with which a player or a device has joined. Only the first one counts.</summary>
public sealed class Guest
{
    public string code = "";
}

public sealed class InvitationRequests(
    Store store,
    ClanBook clans,
    ClanSimulation simulation,
    SimulatedApplicants applicants,
    PlayerCards cards,
    Bans bans,
    PostOffice post
) : Requests
{
    const int CodeLength = 7;
    const int MaxGuests = 100;

    /// <summary>Characters that are not easily confused.</summary>
    const string CodeCharacters = "ACDEFGHJKLMNPQRTUVWXY3479";

    public ReadInvitationResponse Read(Call call, ReadInvitationRequest request)
    {
        InvitationCodes codes = store.Get<InvitationCodes>(call.Id);
        string code = request.isClan ? codes.clan : codes.game;
        if (code == "")
        {
            code = RandomNumberGenerator.GetString(CodeCharacters, CodeLength);
            codes = request.isClan
                ? new() { game = codes.game, clan = code }
                : new() { game = code, clan = codes.clan };
            store.Put(call.Id, codes);
            store.Put(code, new OpenInvitation { host = call.Id });
        }
        return new() { code = code, guests = store.Get<OpenInvitation>(code).guests.Count };
    }

    /// <summary>
    /// Makes host and guest friends, even if somebody else had invited the guest before. Returns None for an unknown
    /// code, or one that this player cannot use.
    /// </summary>
    /// <param name="isRepeated">Whether the player has entered this code before.</param>
    /// <param name="isGuest">
    /// Whether the player has joined the game with this invitation, for which both get a reward.
    /// </param>
    internal InvitationOutcome Accept(Call call, string code, bool isRepeated, out bool isGuest)
    {
        isGuest = false;
        if (
            store.Find<OpenInvitation>(code) is not { } invitation
            || invitation.host == call.Id
            || PlayerIds.IsDeviceOf(store, call.Device, invitation.host)
        )
            return InvitationOutcome.None;
        if (post.BlockedBy(invitation.host).Contains(call.Id))
            return InvitationOutcome.None;
        IReadOnlyCollection<string> friends = store.Get<FriendBook>(invitation.host).follows;
        if (friends.Count >= FriendBook.MaxFollows && !friends.Contains(call.Id))
            return InvitationOutcome.None;
        isGuest = invitation.guests.Contains(call.Id);
        if (!isGuest && CanBecomeGuest(call, invitation))
        {
            AddGuest(call, code, invitation);
            isGuest = true;
        }
        FriendBook.Befriend(store, invitation.host, call.Id);
        bool isClanCode = store.Get<InvitationCodes>(invitation.host).clan == code;
        return isClanCode ? AddToHostClan(invitation.host, call.Id, !isRepeated) : InvitationOutcome.Friends;
    }

    /// <summary>Whether neither the player nor his device has joined with an invitation before.</summary>
    bool CanBecomeGuest(Call call, OpenInvitation invitation) =>
        invitation.guests.Count < MaxGuests
        && store.Find<Guest>(call.Id) == null
        && store.Find<Guest>(call.Device) == null;

    void AddGuest(Call call, string code, OpenInvitation invitation)
    {
        invitation.guests.Add(call.Id);
        store.Put(code, invitation);
        store.Put(call.Id, new Guest { code = code });
        if (call.IsOnOwnDevice(store))
            store.Put(call.Device, new Guest { code = code });
    }

    /// <summary>
    /// Admits the guest to the host's clan at once if the host leads it, or if its leader is simulated or long absent.
    /// Otherwise adds a request to join. A guest who has a clan stays in it.
    /// </summary>
    /// <param name="mayEnter">
    /// False for a repeated code, so that a player who was removed from the clan cannot return with it.
    /// </param>
    InvitationOutcome AddToHostClan(string host, string guest, bool mayEnter)
    {
        ClanMate hostMate = clans.GetMate(host);
        ClanMate mate = clans.GetMate(guest);
        if (mate.member.clanId != 0)
            return mate.member.clanId == hostMate.member.clanId ? InvitationOutcome.InClan : InvitationOutcome.Friends;
        if (
            bans.Has(guest, BFlag.clan)
            || clans.Find(hostMate.member.clanId) is not { } clan
            || clan.members.Count >= clan.info.maxSize
        )
            return InvitationOutcome.Friends;
        if (mate.member.name == "")
            mate.member.name = cards.Find(guest)?.n ?? "";
        bool isHostLeader = hostMate.member.memberType is MemberType.LEADER or MemberType.SUBLEADER;
        if (mayEnter && (isHostLeader || simulation.IsRunByServer(clan)))
        {
            clans.Admit(clan, mate);
            applicants.Welcome(clan, mate);
            return InvitationOutcome.InClan;
        }
        bool hasAsked = mate.asked.ContainsKey(clan.info.clanId);
        bool isFull =
            mate.asked.Count >= ClanRequests.MaxRequestsPerPlayer
            || clan.asking.Count >= ClanRequests.MaxRequestsPerClan;
        if (isFull && !hasAsked)
            return InvitationOutcome.Friends;
        if (!hasAsked)
        {
            mate.asked[clan.info.clanId] = clans.Now;
            clan.asking.Add(guest);
            clans.Put(mate);
            clans.Put(clan);
        }
        return InvitationOutcome.AskedClan;
    }
}
