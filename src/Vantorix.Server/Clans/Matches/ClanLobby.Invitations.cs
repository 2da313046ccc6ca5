using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Invitations to fights. Each one ends exactly once and both players are told how. Only the invited player can accept.
/// </summary>
sealed partial class ClanLobby
{
    static readonly TimeSpan InvitationTimeout = TimeSpan.FromSeconds(SocialDoor.SecondsToAnswer);

    /// <summary>
    /// Compared by reference, unlike a record: the timeout of one invitation must not end the next one with the same
    /// content.
    /// </summary>
    sealed class Invited(string from, string to, string war, MatchTerms terms)
    {
        public string From => from;
        public string To => to;
        public string War => war;
        public MatchTerms Terms => terms;

        public bool Has(string id) => From == id || To == id;

        public bool Joins(string one, string other) => Has(one) && Has(other) && one != other;
    }

    readonly List<Invited> invitations = [];

    void Invite(Guest from, string to)
    {
        // Both have invited each other, which counts as accepting.
        if (invitations.Exists(open => open.From == to && open.To == from.Id))
        {
            Accept(from, to);
            return;
        }
        End(invitations.Find(open => open.From == from.Id), InvitationEnd.Withdrawn);
        ClanWar? war = wars.Find(from.War);
        ClanMateState? state =
            war?.IsOn(book.Now) == true ? Opponents(war, from.Clan).Find(mate => mate.id == to)?.state : null;
        if (
            state is not (ClanMateState.Ready or ClanMateState.Near)
            || wars.IsFighting(from.Id)
            || invitations.Exists(open => open.Has(from.Id))
            || ClanMatchRules.StakeOf(wars.TurnsLeft(war!, from.Id)) is not { } stake
            || friends.HasBlocked(to, from.Id)
        )
        {
            from.Send(
                JsonSerializer.Serialize(
                    new InvitationOver(
                        ClanLobbyDoor.Over,
                        to,
                        state == ClanMateState.Away ? InvitationEnd.Gone : InvitationEnd.Busy
                    )
                )
            );
            return;
        }
        Add(from.Id, to, war!.id, stake);
    }

    void Add(string from, string to, string war, MatchBet stake)
    {
        Invited invited = new(from, to, war, new(PVPType.PvP1vs1Clan, stake.Amount, stake.Currency));
        invitations.Add(invited);
        MemberInfo card = wars.CardOf(from);
        Send(to, new InvitePvPRes(ClanLobbyDoor.Invited, "", from, card.name, card.avaOff, invited.Terms));
        turns.RunLater(InvitationTimeout, () => End(invited, InvitationEnd.Late));
        if (SimulatedPlayer.IsSimulated(to))
            turns.RunLater(TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()), () => StartFight(invited));
        SendUpdates();
    }

    /// <summary>Players who are not in the lobby get the message on their friends connection.</summary>
    void Send(string id, InvitePvPRes news)
    {
        if (guests.TryGetValue(id, out Guest? guest) && news.c == ClanLobbyDoor.Agreed)
        {
            // The fight starts on the device that was used last. On the others the invitation is over.
            string over = JsonSerializer.Serialize(
                new InvitationOver(ClanLobbyDoor.Over, news.oK, InvitationEnd.Withdrawn)
            );
            guest.Lines.SkipLast(1).ToList().ForEach(line => line.Send(over));
            guest.Lines[^1].Send(JsonSerializer.Serialize(news));
        }
        else if (guest != null)
            guest.Send(JsonSerializer.Serialize(news));
        else
            friends.Notify(
                id,
                news with
                {
                    c = news.c == ClanLobbyDoor.Invited ? SocialDoor.Invited : SocialDoor.Accepted,
                }
            );
    }

    void Send(string id, InvitationOver news)
    {
        if (guests.TryGetValue(id, out Guest? guest))
            guest.Send(JsonSerializer.Serialize(news));
        else
            friends.Notify(id, news with { c = SocialDoor.InvitationOver });
    }

    /// <summary>
    /// Handles the answer of a player who was invited outside of the lobby. Returns false if there is no such
    /// invitation.
    /// </summary>
    bool HandleAnswer(string to, string from, InvitationEnd? no)
    {
        if (invitations.Find(open => open.From == from && open.To == to) is not { } invited)
            return false;
        if (no is { } why)
            End(invited, why);
        else
            StartFight(invited);
        return true;
    }

    void End(Invited? invited, InvitationEnd why)
    {
        if (invited == null || !invitations.Remove(invited))
            return;
        Send(invited.From, new InvitationOver(ClanLobbyDoor.Over, invited.To, why));
        Send(invited.To, new InvitationOver(ClanLobbyDoor.Over, invited.From, why));
        SendUpdates();
    }

    void Accept(Guest guest, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == guest.Id) is { } invited)
            StartFight(invited);
        else
            guest.Send(JsonSerializer.Serialize(new InvitationOver(ClanLobbyDoor.Over, from, InvitationEnd.Late)));
    }

    /// <summary>
    /// An invitation ends when its sender leaves, so at least one of the two is a real player in this lobby.
    /// </summary>
    void StartFight(Invited invited)
    {
        if (!invitations.Contains(invited))
            return;
        ClanWar? war = wars.Find(invited.War);
        (int clan, int opponents) =
            war?.IsOn(book.Now) == true ? (wars.ClanOf(war, invited.From), wars.ClanOf(war, invited.To)) : (0, 0);
        // The battle is over, or one of them has left his clan.
        if (clan == 0 || opponents == 0 || clan == opponents)
        {
            End(invited, InvitationEnd.Gone);
            return;
        }
        invitations.Remove(invited);
        MemberInfo from = wars.CardOf(invited.From);
        MemberInfo to = wars.CardOf(invited.To);
        Guest host = guests.GetValueOrDefault(invited.From) ?? guests[invited.To];
        string room = wars.Open(
            new()
            {
                matchId = war!.id,
                clanId = clan,
                opClanId = opponents,
                userId = from.userId,
                opUserId = to.userId,
                name = from.name,
                opName = to.name,
                avaOff = from.avaOff,
                opAvaOff = to.avaOff,
            },
            invited.Terms,
            host.Version
        );
        Send(invited.From, new InvitePvPRes(ClanLobbyDoor.Agreed, room, to.userId, to.name, to.avaOff, invited.Terms));
        Send(
            invited.To,
            new InvitePvPRes(ClanLobbyDoor.Agreed, room, from.userId, from.name, from.avaOff, invited.Terms)
        );
        SendUpdates();
    }
}
