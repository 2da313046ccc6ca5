using System.Security.Cryptography;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Owner of an invitation code, and the players who joined with it.</summary>
public sealed class OpenInvitation : ISharedRecord
{
    [JsonPropertyName("host")]
    public string HostId = "";

    [JsonPropertyName("guests")]
    public List<string> JoinedPlayerIds = [];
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

/// <summary>Players invite others to the game or to their clan, with a code that the others enter.</summary>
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
    const int MaxJoinedPlayers = 100;

    /// <summary>Characters that are not easily confused.</summary>
    const string CodeCharacters = "ACDEFGHJKLMNPQRTUVWXY3479";

    public ReadInvitationResponse Read(Sender sender, ReadInvitationRequest request)
    {
        InvitationCodes codes = store.Get<InvitationCodes>(sender.PlayerId);
        string code = request.IsForClan ? codes.ClanCode : codes.GameCode;
        if (code == "")
        {
            code = RandomNumberGenerator.GetString(CodeCharacters, CodeLength);
            if (request.IsForClan)
                codes.ClanCode = code;
            else
                codes.GameCode = code;
            store.Put(sender.PlayerId, codes);
            store.Put(code, new OpenInvitation { HostId = sender.PlayerId });
        }
        return new() { Code = code, JoinedPlayerCount = store.Get<OpenInvitation>(code).JoinedPlayerIds.Count };
    }

    /// <summary>
    /// Accepts the invitation with this code: makes the player and his host friends, and brings him to the host's clan
    /// if the code is for that. Returns None for an unknown code, or one that this player cannot use.
    /// </summary>
    /// <param name="isRepeated">Whether the player has entered this code before.</param>
    /// <returns>Also whether the player gets the gift for his first invitation.</returns>
    internal (InvitationOutcome Outcome, bool GetsGift) Accept(Sender sender, string code, bool isRepeated)
    {
        if (store.Find<OpenInvitation>(code) is not { } invitation || !CanBefriend(sender, invitation.HostId))
            return (InvitationOutcome.None, GetsGift: false);
        // If he has joined with this code already, the response with the gift may have been lost.
        bool getsGift = invitation.JoinedPlayerIds.Contains(sender.PlayerId);
        if (!getsGift && CanJoinByCode(sender, invitation))
        {
            AddJoinedPlayer(sender, code, invitation);
            getsGift = true;
        }
        FriendRecord.Befriend(store, invitation.HostId, sender.PlayerId);
        bool isForClan = store.Get<InvitationCodes>(invitation.HostId).ClanCode == code;
        InvitationOutcome outcome = isForClan
            ? EnterOrAskHostClan(invitation.HostId, sender.PlayerId, mayEnter: !isRepeated)
            : InvitationOutcome.Friends;
        return (outcome, getsGift);
    }

    /// <summary>
    /// Returns false if the host is the player himself, also on another device, or has blocked him, or has too many
    /// friends.
    /// </summary>
    bool CanBefriend(Sender sender, string hostId)
    {
        bool isSamePlayer = hostId == sender.PlayerId || PlayerIds.IsDeviceOf(store, sender.DeviceId, hostId);
        if (isSamePlayer || mail.GetBlockedIds(hostId).Contains(sender.PlayerId))
            return false;
        IReadOnlyCollection<string> friends = store.Get<FriendRecord>(hostId).Follows;
        return friends.Count < FriendRecord.MaxFollows || friends.Contains(sender.PlayerId);
    }

    /// <summary>Whether neither the player nor his device has joined with an invitation before.</summary>
    bool CanJoinByCode(Sender sender, OpenInvitation invitation) =>
        invitation.JoinedPlayerIds.Count < MaxJoinedPlayers
        && store.Find<AcceptedInvitation>(sender.PlayerId) == null
        && store.Find<AcceptedInvitation>(sender.GetDeviceGuest(store)) == null;

    void AddJoinedPlayer(Sender sender, string code, OpenInvitation invitation)
    {
        invitation.JoinedPlayerIds.Add(sender.PlayerId);
        store.Put(code, invitation);
        store.Put(sender.PlayerId, new AcceptedInvitation { Code = code });
        if (sender.IsOnOwnDevice(store))
            store.Put(sender.GetDeviceGuest(store), new AcceptedInvitation { Code = code });
    }

    /// <summary>
    /// Admits the player to the host's clan at once if the host leads it, or if its leader is simulated or long absent.
    /// Otherwise adds a request to join. A player who has a clan stays in it.
    /// </summary>
    /// <param name="mayEnter">
    /// False for a repeated code, so that a player who was removed from the clan cannot return with it.
    /// </param>
    InvitationOutcome EnterOrAskHostClan(string hostId, string playerId, bool mayEnter)
    {
        ClanMember host = clans.GetPlayer(hostId).Member;
        ClanPlayer player = clans.GetPlayer(playerId);
        if (player.Member.ClanId != 0)
            return player.Member.ClanId == host.ClanId ? InvitationOutcome.InClan : InvitationOutcome.Friends;
        if (
            bans.IsBanned(playerId, ClosableFeatures.clan)
            || clans.Find(host.ClanId) is not { } clan
            || clan.MemberIds.Count >= clan.Info.MaxMemberCount
        )
            return InvitationOutcome.Friends;
        if (player.Member.Name == "")
            player.Member.Name = cards.Find(playerId)?.Name ?? "";
        bool isHostLeader = host.Role is ClanRole.Leader or ClanRole.Deputy;
        if (mayEnter && (isHostLeader || simulation.IsRunByServer(clan)))
        {
            clans.Admit(clan, player);
            applicants.Welcome(clan, player);
            return InvitationOutcome.InClan;
        }
        return TryAskToJoin(clan, player) ? InvitationOutcome.AskedClan : InvitationOutcome.Friends;
    }

    /// <summary>
    /// Asks the clan to admit the player, if he has not asked yet. Returns false if he or the clan has too many
    /// requests already.
    /// </summary>
    bool TryAskToJoin(Clan clan, ClanPlayer player)
    {
        if (player.JoinRequestTimesByClan.ContainsKey(clan.Info.Id))
            return true;
        if (
            player.JoinRequestTimesByClan.Count >= ClanRequests.MaxJoinRequestsPerPlayer
            || clan.ApplicantIds.Count >= ClanRequests.MaxJoinRequestsPerClan
        )
            return false;
        player.JoinRequestTimesByClan[clan.Info.Id] = clans.Now;
        clan.ApplicantIds.Add(player.Member.PlayerId);
        clans.Put(player);
        clans.Put(clan);
        return true;
    }
}
