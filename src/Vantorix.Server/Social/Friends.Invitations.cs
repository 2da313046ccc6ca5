namespace Vantorix.Server;

/// <summary>
/// Invitations to a match. Each ends exactly once: accepted, refused, withdrawn, expired, or because one of the players
/// has left.
/// </summary>
sealed partial class Friends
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

    /// <summary>Each player has at most one open invitation that he sent, and one that he received.</summary>
    readonly List<PendingInvitation> invitations = [];

    void Invite(LiveConnection connection, FriendRecord record, SocialRequest request)
    {
        string to = request.PartnerId ?? "";
        string version = request.Detail ?? "";
        EndInvitation(invitations.Find(open => open.From == connection.PlayerId), InvitationEnd.Withdrawn);
        if (to == connection.PlayerId || version.Length > Rooms.MaxNameLength)
            return;
        if (request.Terms is not { } terms || !MatchStakes.CanOpen(terms, isSearch: false))
            return;
        if (!IsOnlineFor(connection.PlayerId, to))
        {
            Send(connection, new InvitationOverMessage(SocialProtocol.InvitationOver, to, InvitationEnd.Gone));
            return;
        }
        if (invitations.Exists(open => open.To == to))
        {
            Send(connection, new InvitationOverMessage(SocialProtocol.InvitationOver, to, InvitationEnd.Busy));
            return;
        }
        if (rooms.FindWaitingRoom(connection.PlayerId, to, version, terms) is { } room && CardOf(to) is { } host)
        {
            // The host is waiting there already, which counts as his acceptance.
            Send(
                connection,
                new MatchInvitationMessage(SocialProtocol.InvitationAccepted, room, to, host.Name, host.Avatar, terms)
            );
            return;
        }
        PendingInvitation invitation = new(connection.PlayerId, to, terms with { RoomCode = "" }, version);
        if (OppositeOf(invitation) is { } opposite && opposite.Terms == invitation.Terms)
        {
            // Two players who invite each other to the same match have both accepted.
            OpenMatch(opposite);
            return;
        }
        invitations.Add(invitation);
        SendToPlayer(
            to,
            new MatchInvitationMessage(
                SocialProtocol.MatchInvitation,
                "",
                connection.PlayerId,
                record.Name,
                record.Avatar,
                invitation.Terms
            )
        );
        turns.RunLater(InvitationTimeout, () => EndInvitation(invitation, InvitationEnd.TimedOut));
        if (simulatedPlayers.Find(to) is { } simulated)
        {
            TimeSpan timeToDecide = TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble());
            turns.RunLater(timeToDecide, () => AnswerForSimulated(invitation, simulated));
        }
    }

    /// <summary>Lets an invited simulated player accept or decline, unless the invitation has ended.</summary>
    void AnswerForSimulated(PendingInvitation invitation, SimulatedPlayer simulated)
    {
        if (!invitations.Contains(invitation))
            return;
        if (simulated.IsInBattle(clock.UtcNow) || invitation.Terms.Format.PlayerCount != 2)
            EndInvitation(invitation, InvitationEnd.Busy);
        else if (!AcceptsStake(simulated, invitation.From, invitation.Terms))
            EndInvitation(invitation, InvitationEnd.Declined);
        else
            OpenMatch(invitation);
    }

    /// <summary>Simulated players do not bet against a stronger player.</summary>
    bool AcceptsStake(SimulatedPlayer simulated, string playerId, MatchTerms terms) =>
        terms.Stake == 0 || simulated.Card.CombatPower >= (store.Find<PlayerCard>(playerId)?.CombatPower ?? 0);

    /// <summary>Ends an invitation and notifies both players. Does nothing if it has already ended.</summary>
    void EndInvitation(PendingInvitation? invitation, InvitationEnd reason)
    {
        if (invitation == null || !invitations.Remove(invitation))
            return;
        SendToPlayer(invitation.From, new InvitationOverMessage(SocialProtocol.InvitationOver, invitation.To, reason));
        SendToPlayer(invitation.To, new InvitationOverMessage(SocialProtocol.InvitationOver, invitation.From, reason));
    }

    /// <summary>Accepts the invitation that this player has received from the other one.</summary>
    void AcceptInvitation(LiveConnection connection, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == connection.PlayerId) is { } invitation)
        {
            OpenMatch(invitation);
            return;
        }
        bool isHandledElsewhere = UnknownInvitationAnswered?.Invoke(connection.PlayerId, from, null) == true;
        if (!isHandledElsewhere)
            Send(connection, new InvitationOverMessage(SocialProtocol.InvitationOver, from, InvitationEnd.TimedOut));
    }

    PendingInvitation? OppositeOf(PendingInvitation invitation) =>
        invitations.Find(other => other.From == invitation.To && other.To == invitation.From);

    /// <summary>
    /// Opens a room for both players. An invitation in the opposite direction ends too, because accepting both would
    /// lead each player into a different room.
    /// </summary>
    void OpenMatch(PendingInvitation invitation)
    {
        invitations.Remove(invitation);
        if (OppositeOf(invitation) is { } opposite)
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
        if (CardOf(other) is { } card)
            SendToPlayer(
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
    void DeclineInvitation(LiveConnection connection, SocialRequest request)
    {
        InvitationEnd reason =
            request.Detail == SocialProtocol.BusyAnswer ? InvitationEnd.Busy : InvitationEnd.Declined;
        string other = request.PartnerId ?? "";
        PendingInvitation? invitation = invitations.Find(open =>
            (open.From == connection.PlayerId && open.To == other)
            || (open.To == connection.PlayerId && open.From == other)
        );
        if (invitation != null)
            EndInvitation(invitation, invitation.From == connection.PlayerId ? InvitationEnd.Withdrawn : reason);
        else
            UnknownInvitationAnswered?.Invoke(connection.PlayerId, other, reason);
    }

    void EndInvitationsOf(string id)
    {
        foreach (PendingInvitation invitation in invitations.FindAll(open => open.From == id || open.To == id))
            EndInvitation(invitation, InvitationEnd.Gone);
    }
}
