namespace Vantorix.Server;

/// <summary>
/// Invitations to a match. Each ends exactly once: accepted, refused, withdrawn, expired, or because one of the players
/// has left.
/// </summary>
sealed partial class Friends
{
    static readonly TimeSpan InvitationTimeout = TimeSpan.FromSeconds(SocialDoor.SecondsToAnswer);

    /// <summary>
    /// A class without value equality, so that the timeout of one invitation does not end the next one with the same
    /// content.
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

    void Invite(Visitor visitor, FriendBook book, SocialRequest request)
    {
        string to = request.oK ?? "";
        string version = request.r ?? "";
        End(invitations.Find(open => open.From == visitor.Id), InvitationEnd.Withdrawn);
        if (
            to == visitor.Id
            || version.Length > Rooms.MaxNameLength
            || request.terms is not { } terms
            || !MatchBets.MayOpen(terms, isSearch: false)
        )
            return;
        bool isOnline = IsOnlineFor(visitor.Id, to);
        if (!isOnline || invitations.Exists(open => open.To == to))
        {
            InvitationEnd reason = isOnline ? InvitationEnd.Busy : InvitationEnd.Gone;
            Send(visitor, new InvitationOver(SocialDoor.InvitationOver, to, reason));
            return;
        }
        if (rooms.FindWaitingRoom(visitor.Id, to, version, terms) is { } room && CardOf(to) is { } host)
        {
            // The host is waiting there already, which counts as his acceptance.
            Send(visitor, new InvitePvPRes(SocialDoor.Accepted, room, to, host.n, host.a, terms));
            return;
        }
        PendingInvitation invitation = new(visitor.Id, to, terms with { code = "" }, version);
        if (OppositeOf(invitation) is { } opposite && opposite.Terms == invitation.Terms)
        {
            // Two players who invite each other to the same match have both accepted.
            OpenMatch(opposite);
            return;
        }
        invitations.Add(invitation);
        SendToPlayer(
            to,
            new InvitePvPRes(SocialDoor.Invited, "", visitor.Id, book.name, book.avatar, invitation.Terms)
        );
        turns.RunLater(InvitationTimeout, () => End(invitation, InvitationEnd.Late));
        if (simulatedPlayers.Find(to) is { } simulated)
            turns.RunLater(
                TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()),
                () => SimulateAnswer(invitation, simulated)
            );
    }

    void SimulateAnswer(PendingInvitation invitation, SimulatedPlayer simulated)
    {
        if (!invitations.Contains(invitation))
            return;
        if (simulated.IsFighting(clock.UtcNow) || invitation.Terms.Form.Seats != 2)
            End(invitation, InvitationEnd.Busy);
        else if (!AcceptsBet(simulated, invitation.From, invitation.Terms))
            End(invitation, InvitationEnd.Declined);
        else
            OpenMatch(invitation);
    }

    /// <summary>Simulated players do not bet against a stronger player.</summary>
    bool AcceptsBet(SimulatedPlayer simulated, string player, MatchTerms terms) =>
        terms.bet == 0 || simulated.Card.e >= (store.Find<UserScore>(player)?.e ?? 0);

    /// <summary>Ends an invitation and notifies both players. Does nothing if it has already ended.</summary>
    void End(PendingInvitation? invitation, InvitationEnd reason)
    {
        if (invitation == null || !invitations.Remove(invitation))
            return;
        SendToPlayer(invitation.From, new InvitationOver(SocialDoor.InvitationOver, invitation.To, reason));
        SendToPlayer(invitation.To, new InvitationOver(SocialDoor.InvitationOver, invitation.From, reason));
    }

    void Accept(Visitor visitor, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == visitor.Id) is not { } invitation)
        {
            if (Answered?.Invoke(visitor.Id, from, null) == true)
                return;
            Send(visitor, new InvitationOver(SocialDoor.InvitationOver, from, InvitationEnd.Late));
            return;
        }
        OpenMatch(invitation);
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
            guest: SimulatedPlayer.IsSimulated(invitation.To) ? invitation.To : "",
            players: [invitation.From, invitation.To]
        );
        foreach (
            (string id, string other) in new[] { (invitation.From, invitation.To), (invitation.To, invitation.From) }
        )
        {
            if (CardOf(other) is { } card)
                SendToPlayer(id, new InvitePvPRes(SocialDoor.Accepted, room, other, card.n, card.a, invitation.Terms));
        }
    }

    void Decline(Visitor visitor, SocialRequest request)
    {
        InvitationEnd reason = request.r == SocialDoor.IsBusy ? InvitationEnd.Busy : InvitationEnd.Declined;
        string other = request.oK ?? "";
        PendingInvitation? invitation = invitations.Find(open =>
            (open.From == visitor.Id && open.To == other) || (open.To == visitor.Id && open.From == other)
        );
        if (invitation != null)
            End(invitation, invitation.From == visitor.Id ? InvitationEnd.Withdrawn : reason);
        else
            Answered?.Invoke(visitor.Id, other, reason);
    }

    void EndInvitationsOf(string id)
    {
        foreach (PendingInvitation invitation in invitations.FindAll(open => open.From == id || open.To == id))
            End(invitation, InvitationEnd.Gone);
    }
}
