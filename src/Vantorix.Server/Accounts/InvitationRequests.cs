using System.Security.Cryptography;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Owner of an invitation code, and the players who joined with it.</summary>
public sealed class OpenInvitation : IShared
{
    [JsonPropertyName("host")]
    public string HostId = "";

    [JsonPropertyName("guests")]
    public List<string> GuestIds = [];
}

/// <summary>The codes with which a player invites others. They are empty until he first asks for them.</summary>
public sealed class InvitationCodes
{
    [JsonPropertyName("game")]
    public string GameCode = "";

    [JsonPropertyName("clan")]
    public string ClanCode = "";
}

/// <summary>The code with which a player or a device has joined. Only the first one counts.</summary>
[StoredAs("Guest")]
public sealed class AcceptedInvitation
{
    [JsonPropertyName("code")]
    public string Code = "";
}

public sealed class InvitationRequests(
    Store store,
    ClanRegistry clans,
    ClanSimulation simulation,
    SimulatedApplicants applicants,
    PlayerCards cards,
    Bans bans,
    MailService mail
) : RequestGroup
{
    const int CodeLength = 7;
    const int MaxGuests = 100;

    /// <summary>Characters that are not easily confused.</summary>
    const string CodeCharacters = "ACDEFGHJKLMNPQRTUVWXY3479";

    public ReadInvitationResponse Read(Call call, ReadInvitationRequest request)
    {
        InvitationCodes codes = store.Get<InvitationCodes>(call.PlayerId);
        string code = request.IsForClan ? codes.ClanCode : codes.GameCode;
        if (code == "")
        {
            code = RandomNumberGenerator.GetString(CodeCharacters, CodeLength);
            codes = request.IsForClan
                ? new() { GameCode = codes.GameCode, ClanCode = code }
                : new() { GameCode = code, ClanCode = codes.ClanCode };
            store.Put(call.PlayerId, codes);
            store.Put(code, new OpenInvitation { HostId = call.PlayerId });
        }
        return new() { Code = code, JoinedPlayerCount = store.Get<OpenInvitation>(code).GuestIds.Count };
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
            || invitation.HostId == call.PlayerId
            || PlayerIds.IsDeviceOf(store, call.DeviceId, invitation.HostId)
        )
            return InvitationOutcome.None;
        if (mail.BlockedBy(invitation.HostId).Contains(call.PlayerId))
            return InvitationOutcome.None;
        IReadOnlyCollection<string> friends = store.Get<FriendRecord>(invitation.HostId).Follows;
        if (friends.Count >= FriendRecord.MaxFollows && !friends.Contains(call.PlayerId))
            return InvitationOutcome.None;
        isGuest = invitation.GuestIds.Contains(call.PlayerId);
        if (!isGuest && CanBecomeGuest(call, invitation))
        {
            AddGuest(call, code, invitation);
            isGuest = true;
        }
        FriendRecord.Befriend(store, invitation.HostId, call.PlayerId);
        bool isClanCode = store.Get<InvitationCodes>(invitation.HostId).ClanCode == code;
        return isClanCode ? AddToHostClan(invitation.HostId, call.PlayerId, !isRepeated) : InvitationOutcome.Friends;
    }

    /// <summary>Whether neither the player nor his device has joined with an invitation before.</summary>
    bool CanBecomeGuest(Call call, OpenInvitation invitation) =>
        invitation.GuestIds.Count < MaxGuests
        && store.Find<AcceptedInvitation>(call.PlayerId) == null
        && store.Find<AcceptedInvitation>(call.DeviceId) == null;

    void AddGuest(Call call, string code, OpenInvitation invitation)
    {
        invitation.GuestIds.Add(call.PlayerId);
        store.Put(code, invitation);
        store.Put(call.PlayerId, new AcceptedInvitation { Code = code });
        if (call.IsOnOwnDevice(store))
            store.Put(call.DeviceId, new AcceptedInvitation { Code = code });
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
        ClanMateRecord hostMate = clans.GetMate(host);
        ClanMateRecord mate = clans.GetMate(guest);
        if (mate.Member.ClanId != 0)
            return mate.Member.ClanId == hostMate.Member.ClanId ? InvitationOutcome.InClan : InvitationOutcome.Friends;
        if (
            bans.IsBanned(guest, ClosableFeatures.clan)
            || clans.Find(hostMate.Member.ClanId) is not { } clan
            || clan.MemberIds.Count >= clan.Info.MaxMemberCount
        )
            return InvitationOutcome.Friends;
        if (mate.Member.Name == "")
            mate.Member.Name = cards.Find(guest)?.Name ?? "";
        bool isHostLeader = hostMate.Member.Role is ClanRole.LEADER or ClanRole.SUBLEADER;
        if (mayEnter && (isHostLeader || simulation.IsRunByServer(clan)))
        {
            clans.Admit(clan, mate);
            applicants.Welcome(clan, mate);
            return InvitationOutcome.InClan;
        }
        bool hasAsked = mate.JoinRequestTimesByClan.ContainsKey(clan.Info.Id);
        bool isFull =
            mate.JoinRequestTimesByClan.Count >= ClanRequests.MaxJoinRequestsPerPlayer
            || clan.ApplicantIds.Count >= ClanRequests.MaxJoinRequestsPerClan;
        if (isFull && !hasAsked)
            return InvitationOutcome.Friends;
        if (!hasAsked)
        {
            mate.JoinRequestTimesByClan[clan.Info.Id] = clans.Now;
            clan.ApplicantIds.Add(guest);
            clans.Put(mate);
            clans.Put(clan);
        }
        return InvitationOutcome.AskedClan;
    }
}
