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
    sealed class Invited(string from, string to, MatchTerms terms, string version)
    {
        public string From => from;
        public string To => to;
        public MatchTerms Terms => terms;
        public string Version => version;
    }

    /// <summary>Each player has at most one open invitation that he sent, and one that he received.</summary>
    readonly List<Invited> invitations = [];

    void Invite(Visitor visitor, FriendBook book, SocialRequest said)
    {
        string to = said.oK ?? "";
        End(invitations.Find(open => open.From == visitor.Id), InvitationEnd.Withdrawn);
        if (
            to == visitor.Id
            || said.r?.Length > Rooms.LongestName
            || said.terms is not { } terms
            || !MatchBets.MayOpen(terms, isSearch: false)
        )
            return;
        if (!IsOnlineFor(visitor.Id, to) || invitations.Exists(open => open.To == to))
        {
            Send(
                visitor,
                new InvitationOver(
                    SocialDoor.InvitationOver,
                    to,
                    IsOnlineFor(visitor.Id, to) ? InvitationEnd.Busy : InvitationEnd.Gone
                )
            );
            return;
        }
        if (rooms.FindWaitingRoom(visitor.Id, to, said.r ?? "", terms) is { } room && CardOf(to) is { } host)
        {
            // The host is waiting there already, which counts as his acceptance.
            Send(visitor, new InvitePvPRes(SocialDoor.Accepted, room, to, host.n, host.a, terms));
            return;
        }
        Invited invited = new(visitor.Id, to, terms with { code = "" }, said.r ?? "");
        if (OppositeOf(invited) is { } asked && asked.Terms == invited.Terms)
        {
            // Two players who invite each other to the same match have both accepted.
            OpenMatch(asked);
            return;
        }
        invitations.Add(invited);
        SendToPlayer(to, new InvitePvPRes(SocialDoor.Invited, "", visitor.Id, book.name, book.avatar, invited.Terms));
        turns.RunLater(InvitationTimeout, () => End(invited, InvitationEnd.Late));
        if (rivals.Find(to) is { } rival)
            turns.RunLater(
                TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()),
                () => SimulateAnswer(invited, rival)
            );
    }

    void SimulateAnswer(Invited invited, SimulatedPlayer rival)
    {
        if (!invitations.Contains(invited))
            return;
        if (rival.IsFighting(clock.UtcNow) || invited.Terms.Form.Seats != 2)
            End(invited, InvitationEnd.Busy);
        else if (!AcceptsBet(rival, invited.From, invited.Terms))
            End(invited, InvitationEnd.Declined);
        else
            OpenMatch(invited);
    }

    /// <summary>Simulated players do not bet against a stronger player.</summary>
    bool AcceptsBet(SimulatedPlayer rival, string player, MatchTerms terms) =>
        terms.bet == 0 || rival.Card.e >= (store.Find<UserScore>(player)?.e ?? 0);

    /// <summary>Ends an invitation and notifies both players. Does nothing if it has already ended.</summary>
    void End(Invited? invited, InvitationEnd why)
    {
        if (invited == null || !invitations.Remove(invited))
            return;
        SendToPlayer(invited.From, new InvitationOver(SocialDoor.InvitationOver, invited.To, why));
        SendToPlayer(invited.To, new InvitationOver(SocialDoor.InvitationOver, invited.From, why));
    }

    void Accept(Visitor visitor, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == visitor.Id) is not { } invited)
        {
            if (Answered?.Invoke(visitor.Id, from, null) == true)
                return;
            Send(visitor, new InvitationOver(SocialDoor.InvitationOver, from, InvitationEnd.Late));
            return;
        }
        OpenMatch(invited);
    }

    Invited? OppositeOf(Invited invited) =>
        invitations.Find(open => open.From == invited.To && open.To == invited.From);

    /// <summary>
    /// Opens a room for both players. An invitation in the opposite direction ends too, because accepting both would
    /// lead each player into a different room.
    /// </summary>
    void OpenMatch(Invited invited)
    {
        invitations.Remove(invited);
        if (OppositeOf(invited) is { } opposite)
            invitations.Remove(opposite);
        string room = rooms.OpenFor(
            invited.Terms,
            invited.Version,
            guest: SimulatedPlayer.IsSimulated(invited.To) ? invited.To : "",
            players: [invited.From, invited.To]
        );
        foreach ((string id, string other) in new[] { (invited.From, invited.To), (invited.To, invited.From) })
        {
            if (CardOf(other) is { } card)
                SendToPlayer(id, new InvitePvPRes(SocialDoor.Accepted, room, other, card.n, card.a, invited.Terms));
        }
    }

    void Decline(Visitor visitor, SocialRequest said)
    {
        InvitationEnd why = said.r == SocialDoor.IsBusy ? InvitationEnd.Busy : InvitationEnd.Declined;
        if (
            invitations.Find(open =>
                (open.From == visitor.Id && open.To == said.oK) || (open.To == visitor.Id && open.From == said.oK)
            ) is
            { } invited
        )
            End(invited, invited.From == visitor.Id ? InvitationEnd.Withdrawn : why);
        else
            Answered?.Invoke(visitor.Id, said.oK ?? "", why);
    }

    void EndInvitationsOf(string id)
    {
        foreach (Invited open in invitations.FindAll(open => open.From == id || open.To == id))
            End(open, InvitationEnd.Gone);
    }
}
