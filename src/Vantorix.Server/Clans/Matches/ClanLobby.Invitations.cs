using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Invitations to fights. Each one ends exactly once, and both players are told how. Only the invited player can
/// accept.
/// </summary>
sealed partial class ClanLobby
{
    static readonly TimeSpan InvitationTimeout = TimeSpan.FromSeconds(SocialProtocol.InvitationSeconds);

    /// <summary>
    /// Compared by reference, unlike a record: the timeout of one invitation must not end the next one with the same
    /// content.
    /// </summary>
    sealed class PendingInvitation(string from, string to, string battleId, MatchTerms terms)
    {
        public string From => from;
        public string To => to;
        public string BattleId => battleId;
        public MatchTerms Terms => terms;

        public bool Has(string id) => From == id || To == id;

        public bool IsBetween(string id, string otherId) => Has(id) && Has(otherId) && id != otherId;
    }

    readonly List<PendingInvitation> invitations = [];

    void Invite(LobbyPlayer from, string to)
    {
        // Both have invited each other, which counts as accepting.
        if (invitations.Exists(open => open.From == to && open.To == from.Id))
        {
            Accept(from, to);
            return;
        }
        End(invitations.Find(open => open.From == from.Id), InvitationEnd.Withdrawn);
        ClanBattle? battle = battles.Find(from.BattleId);
        ClanMateState? state =
            battle?.CanStartFight(clans.Now) == true
                ? Opponents(battle, from.ClanId).Find(mate => mate.PlayerId == to)?.State
                : null;
        bool isOpponentFree = state is ClanMateState.Ready or ClanMateState.Online;
        bool isSenderBusy = battles.IsFighting(from.Id) || invitations.Exists(open => open.Has(from.Id));
        if (
            !isOpponentFree
            || friends.HasBlocked(to, from.Id)
            || isSenderBusy
            || ClanBattleRules.NextStake(battles.FightsLeft(battle!, from.Id)) is not { } stake
        )
        {
            InvitationEnd reason = state == ClanMateState.Offline ? InvitationEnd.Gone : InvitationEnd.Busy;
            from.Send(
                JsonSerializer.Serialize(new InvitationOverMessage(ClanLobbyProtocol.InvitationOver, to, reason))
            );
            return;
        }
        Add(from.Id, to, battle!.Id, stake);
    }

    void Add(string from, string to, string battleId, MatchStake stake)
    {
        MatchTerms terms = new(MatchKind.PvP1vs1Clan, stake.Amount, stake.Currency);
        PendingInvitation invitation = new(from, to, battleId, terms);
        invitations.Add(invitation);
        ClanMember sender = battles.CardOf(from);
        Send(to, new MatchInvitationMessage(ClanLobbyProtocol.Invited, "", from, sender.Name, sender.Avatar, terms));
        turns.RunLater(InvitationTimeout, () => End(invitation, InvitationEnd.TimedOut));
        if (SimulatedPlayer.IsSimulated(to))
            turns.RunLater(SimulatedAnswerDelay(), () => StartFight(invitation));
        SendUpdates();
    }

    /// <summary>Players who are not in the lobby get the message on their friends connection.</summary>
    void Send(string id, MatchInvitationMessage message)
    {
        if (!players.TryGetValue(id, out LobbyPlayer? player))
        {
            int code =
                message.Code == ClanLobbyProtocol.Invited
                    ? SocialProtocol.MatchInvitation
                    : SocialProtocol.InvitationAccepted;
            friends.Notify(id, message with { Code = code });
            return;
        }
        string text = JsonSerializer.Serialize(message);
        if (message.Code != ClanLobbyProtocol.FightAgreed)
        {
            player.Send(text);
            return;
        }
        // The fight starts on the device that was used last. On the others the invitation is over.
        InvitationOverMessage withdrawal = new(
            ClanLobbyProtocol.InvitationOver,
            message.SenderId,
            InvitationEnd.Withdrawn
        );
        string withdrawalText = JsonSerializer.Serialize(withdrawal);
        foreach (LiveConnection otherDevice in player.Connections.SkipLast(1))
            otherDevice.Send(withdrawalText);
        player.Connections[^1].Send(text);
    }

    void Send(string id, InvitationOverMessage message)
    {
        if (players.TryGetValue(id, out LobbyPlayer? player))
            player.Send(JsonSerializer.Serialize(message));
        else
            friends.Notify(id, message with { Code = SocialProtocol.InvitationOver });
    }

    /// <summary>
    /// Handles the answer of a player who was invited outside of the lobby. Returns false if there is no such
    /// invitation.
    /// </summary>
    /// <param name="refusal">Null if he has accepted.</param>
    bool HandleAnswer(string to, string from, InvitationEnd? refusal)
    {
        if (invitations.Find(open => open.From == from && open.To == to) is not { } invitation)
            return false;
        if (refusal is { } reason)
            End(invitation, reason);
        else
            StartFight(invitation);
        return true;
    }

    void End(PendingInvitation? invitation, InvitationEnd reason)
    {
        if (invitation == null || !invitations.Remove(invitation))
            return;
        Send(invitation.From, new InvitationOverMessage(ClanLobbyProtocol.InvitationOver, invitation.To, reason));
        Send(invitation.To, new InvitationOverMessage(ClanLobbyProtocol.InvitationOver, invitation.From, reason));
        SendUpdates();
    }

    void Accept(LobbyPlayer player, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == player.Id) is { } invitation)
            StartFight(invitation);
        else
            player.Send(
                JsonSerializer.Serialize(
                    new InvitationOverMessage(ClanLobbyProtocol.InvitationOver, from, InvitationEnd.TimedOut)
                )
            );
    }

    void StartFight(PendingInvitation invitation)
    {
        if (!invitations.Contains(invitation))
            return;
        if (battles.Find(invitation.BattleId) is not { } battle || !battle.CanStartFight(clans.Now))
        {
            End(invitation, InvitationEnd.Gone);
            return;
        }
        int clan = battles.ClanOf(battle, invitation.From);
        int opponentClan = battles.ClanOf(battle, invitation.To);
        bool hasAnyLeftClan = clan == 0 || opponentClan == 0 || clan == opponentClan;
        if (hasAnyLeftClan)
        {
            End(invitation, InvitationEnd.Gone);
            return;
        }
        invitations.Remove(invitation);
        ClanMember from = battles.CardOf(invitation.From);
        ClanMember to = battles.CardOf(invitation.To);
        // An invitation ends when its sender leaves the lobby, so a sender who is not there is simulated. Then the
        // invited player is a real one in the lobby.
        LobbyPlayer host = players.GetValueOrDefault(invitation.From) ?? players[invitation.To];
        string room = battles.OpenFightRoom(
            new()
            {
                BattleId = battle.Id,
                ClanId = clan,
                OpponentClanId = opponentClan,
                UserId = from.UserId,
                OpponentUserId = to.UserId,
                Name = from.Name,
                OpponentName = to.Name,
                Avatar = from.Avatar,
                OpponentAvatar = to.Avatar,
            },
            invitation.Terms,
            host.Version
        );
        MatchInvitationMessage Agreement(ClanMember opponent) =>
            new(ClanLobbyProtocol.FightAgreed, room, opponent.UserId, opponent.Name, opponent.Avatar, invitation.Terms);
        Send(invitation.From, Agreement(opponent: to));
        Send(invitation.To, Agreement(opponent: from));
        SendUpdates();
    }
}
