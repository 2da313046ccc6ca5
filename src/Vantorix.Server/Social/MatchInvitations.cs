namespace Vantorix.Server;

/// <summary>
/// Invitations of one player to another to a match. Each ends exactly once: accepted, refused, withdrawn, expired, or
/// because one of the players has left.
/// </summary>
sealed class MatchInvitations(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    Rooms rooms,
    TurnQueue turns,
    Presence presence,
    PlayerDirectory players
)
{
    static readonly TimeSpan InvitationTimeout = TimeSpan.FromSeconds(SocialProtocol.InvitationSeconds);

    /// <summary>
    /// An invitation that has not ended. This is not a record, because two invitations with the same content must not
    /// be equal. Otherwise the timeout of the first would end the second.
    /// </summary>
    sealed class PendingInvitation(string from, string to, MatchTerms terms, string version)
    {
        public string From => from;
        public string To => to;
        public MatchTerms Terms => terms;
        public string Version => version;
    }

    /// <summary>Handles the answer to an invitation. Returns false if there is no such invitation.</summary>
    /// <param name="to">The player who was invited.</param>
    /// <param name="from">The player who has invited him.</param>
    /// <param name="refusal">Null if he has accepted.</param>
    public delegate bool AnswerHandler(string to, string from, InvitationEnd? refusal);

    /// <summary>
    /// Handles answers to invitations that are not known here, because they belong to a clan battle. Set by
    /// <see cref="ClanLobby"/>.
    /// </summary>
    public AnswerHandler? ClanBattleAnswerHandler { get; set; }

    /// <summary>Each player has at most one open invitation that he sent, and one that he received.</summary>
    readonly List<PendingInvitation> invitations = [];

    /// <param name="record">Record of the player who invites the other one.</param>
    public void Invite(LiveConnection connection, FriendRecord record, SocialRequest request)
    {
        string to = request.PartnerId ?? "";
        string version = request.Detail ?? "";
        End(invitations.Find(open => open.From == connection.PlayerId), InvitationEnd.Withdrawn);
        if (to == connection.PlayerId || version.Length > Rooms.MaxNameLength)
            return;
        if (request.Terms is not { } terms || !MatchStakes.CanOpen(terms, isSearch: false))
            return;
        if (!players.IsOnlineFor(connection.PlayerId, to))
        {
            SendEnd(connection, to, InvitationEnd.Gone);
            return;
        }
        bool hasOtherInvitation = invitations.Exists(open => open.To == to);
        if (hasOtherInvitation)
        {
            SendEnd(connection, to, InvitationEnd.Busy);
            return;
        }
        if (TrySendToWaitingHost(connection, to, terms, version))
            return;
        AddOrAccept(new(connection.PlayerId, to, terms with { RoomCode = "" }, version), record);
    }

    static void SendEnd(LiveConnection connection, string other, InvitationEnd reason) =>
        connection.SendJson(new InvitationEndedMessage(SocialProtocol.InvitationEnded, other, reason));

    /// <summary>
    /// Sends a player to the room in which the other one already waits for him. Returns false if there is none.
    /// </summary>
    bool TrySendToWaitingHost(LiveConnection connection, string hostId, MatchTerms terms, string version)
    {
        if (rooms.FindWaitingRoom(connection.PlayerId, hostId, version, terms) is not { } room)
            return false;
        if (players.GetInfo(hostId) is not { } host)
            return false;
        connection.SendJson(
            new MatchInvitationMessage(SocialProtocol.InvitationAccepted, room, hostId, host.Name, host.Avatar, terms)
        );
        return true;
    }

    /// <summary>
    /// Sends an invitation. If the other player has already sent one to the same match, both have accepted.
    /// </summary>
    void AddOrAccept(PendingInvitation invitation, FriendRecord sender)
    {
        if (FindOpposite(invitation) is { } opposite && opposite.Terms == invitation.Terms)
        {
            OpenMatch(opposite);
            return;
        }
        invitations.Add(invitation);
        presence.SendTo(
            invitation.To,
            new MatchInvitationMessage(
                SocialProtocol.MatchInvitation,
                "",
                invitation.From,
                sender.Name,
                sender.Avatar,
                invitation.Terms
            )
        );
        turns.RunLater(InvitationTimeout, () => End(invitation, InvitationEnd.TimedOut));
        if (simulatedPlayers.Find(invitation.To) is { } simulated)
        {
            TimeSpan timeToDecide = TimeSpan.FromSeconds(2 + 3 * Machine.Random.NextDouble());
            turns.RunLater(timeToDecide, () => AnswerForSimulatedPlayer(invitation, simulated));
        }
    }

    /// <summary>Lets an invited simulated player accept or decline, unless the invitation has ended.</summary>
    void AnswerForSimulatedPlayer(PendingInvitation invitation, SimulatedPlayer simulated)
    {
        if (!invitations.Contains(invitation))
            return;
        if (simulated.IsInBattle(clock.UtcNow) || invitation.Terms.Format.PlayerCount != 2)
            End(invitation, InvitationEnd.Busy);
        else if (!AcceptsStake(simulated, invitation.From, invitation.Terms))
            End(invitation, InvitationEnd.Declined);
        else
            OpenMatch(invitation);
    }

    /// <summary>Simulated players do not bet against a stronger player.</summary>
    bool AcceptsStake(SimulatedPlayer simulated, string playerId, MatchTerms terms) =>
        terms.Stake == 0 || simulated.Card.CombatPower >= (store.Find<PlayerCard>(playerId)?.CombatPower ?? 0);

    /// <summary>Ends an invitation and notifies both players. Does nothing if it has already ended.</summary>
    void End(PendingInvitation? invitation, InvitationEnd reason)
    {
        if (invitation == null || !invitations.Remove(invitation))
            return;
        presence.SendTo(
            invitation.From,
            new InvitationEndedMessage(SocialProtocol.InvitationEnded, invitation.To, reason)
        );
        presence.SendTo(
            invitation.To,
            new InvitationEndedMessage(SocialProtocol.InvitationEnded, invitation.From, reason)
        );
    }

    /// <summary>Accepts the invitation that this player has received from the other one.</summary>
    public void Accept(LiveConnection connection, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == connection.PlayerId) is { } invitation)
        {
            OpenMatch(invitation);
            return;
        }
        bool belongsToClanBattle = ClanBattleAnswerHandler?.Invoke(connection.PlayerId, from, refusal: null) == true;
        if (!belongsToClanBattle)
            SendEnd(connection, from, InvitationEnd.TimedOut);
    }

    PendingInvitation? FindOpposite(PendingInvitation invitation) =>
        invitations.Find(other => other.From == invitation.To && other.To == invitation.From);

    /// <summary>
    /// Opens a room for both players. An invitation in the opposite direction ends too, because accepting both would
    /// lead each player into a different room.
    /// </summary>
    void OpenMatch(PendingInvitation invitation)
    {
        invitations.Remove(invitation);
        if (FindOpposite(invitation) is { } opposite)
            invitations.Remove(opposite);
        string room = rooms.OpenFor(
            invitation.Terms,
            invitation.Version,
            expectedSimulatedId: SimulatedPlayer.IsSimulated(invitation.To) ? invitation.To : "",
            players: [invitation.From, invitation.To]
        );
        SendRoom(invitation.From, invitation.To, room, invitation.Terms);
        SendRoom(invitation.To, invitation.From, room, invitation.Terms);
    }

    /// <summary>Tells a player in which room he meets the other.</summary>
    void SendRoom(string id, string other, string room, MatchTerms terms)
    {
        if (players.GetInfo(other) is { } card)
            presence.SendTo(
                id,
                new MatchInvitationMessage(
                    SocialProtocol.InvitationAccepted,
                    room,
                    other,
                    card.Name,
                    card.Avatar,
                    terms
                )
            );
    }

    /// <summary>Refuses an invitation by the other player, or withdraws one that was sent to him.</summary>
    public void Decline(LiveConnection connection, SocialRequest request)
    {
        InvitationEnd reason =
            request.Detail == SocialProtocol.BusyAnswer ? InvitationEnd.Busy : InvitationEnd.Declined;
        string other = request.PartnerId ?? "";
        PendingInvitation? invitation = invitations.Find(open =>
            (open.From == connection.PlayerId && open.To == other)
            || (open.To == connection.PlayerId && open.From == other)
        );
        if (invitation != null)
            End(invitation, invitation.From == connection.PlayerId ? InvitationEnd.Withdrawn : reason);
        else
            ClanBattleAnswerHandler?.Invoke(connection.PlayerId, other, reason);
    }

    /// <summary>Ends all invitations of a player who has gone offline.</summary>
    public void EndAll(string id)
    {
        foreach (PendingInvitation invitation in invitations.FindAll(open => open.From == id || open.To == id))
            End(invitation, InvitationEnd.Gone);
    }

    /// <summary>
    /// Lets a simulated player join the room with this code, if he accepts the stake. Returns whether he has joined.
    /// </summary>
    public bool TryAddSimulatedPlayer(string code, SimulatedPlayer simulated) =>
        rooms.TryAddSimulatedPlayer(code, simulated.Id, (host, terms) => AcceptsStake(simulated, host, terms));
}
