using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Invitations to fights. Each one ends exactly once, and both players are told how. Only the invited player can
/// accept. Players who are elsewhere in the game can be invited, too. They get the same messages on their connection
/// for friends.
/// </summary>
sealed partial class ClanLobby
{
    static readonly TimeSpan InvitationTimeout = TimeSpan.FromSeconds(SocialProtocol.InvitationSeconds);

    /// <summary>
    /// An invitation that has not ended. This is not a record, because two invitations with the same content must not
    /// be equal. Otherwise the timeout of the first would end the second.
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

    /// <summary>Invites an opponent. If he has invited the player already, this counts as accepting.</summary>
    void Invite(LobbyPlayer from, string to)
    {
        bool hasOpponentInvited = invitations.Exists(open => open.From == to && open.To == from.Id);
        if (hasOpponentInvited)
        {
            Accept(from, to);
            return;
        }
        // A player can only invite one opponent at a time.
        EndInvitation(invitations.Find(open => open.From == from.Id), InvitationEnd.Withdrawn);
        if (battles.Find(from.BattleId) is not { } battle || !battle.CanStartFight(clans.Now))
        {
            SendEndToLobby(from, to, InvitationEnd.Busy);
            return;
        }
        ClanMemberState? opponentState = GetOpponents(battle, from.ClanId)
            .Find(opponent => opponent.PlayerId == to)
            ?.State;
        bool isOpponentFree = opponentState is ClanMemberState.Ready or ClanMemberState.Online;
        bool isSenderFree = !battles.IsFighting(from.Id) && !invitations.Exists(open => open.Has(from.Id));
        if (
            !isOpponentFree
            || !isSenderFree
            || directory.IsBlocked(from.Id, to)
            || ClanBattleRules.GetNextStake(battles.GetFightsLeft(battle, from.Id)) is not { } stake
        )
        {
            bool isOpponentGone = opponentState == ClanMemberState.Offline;
            SendEndToLobby(from, to, isOpponentGone ? InvitationEnd.Gone : InvitationEnd.Busy);
            return;
        }
        AddInvitation(from.Id, to, battle.Id, stake);
    }

    void AddInvitation(string from, string to, string battleId, MatchStake stake)
    {
        MatchTerms terms = new(MatchKind.PvP1vs1Clan, stake.Amount, stake.Currency);
        PendingInvitation invitation = new(from, to, battleId, terms);
        invitations.Add(invitation);
        SendInvitation(invitation);
        turns.RunLater(InvitationTimeout, () => EndInvitation(invitation, InvitationEnd.TimedOut));
        if (SimulatedPlayer.IsSimulated(to))
            turns.RunLater(RollSimulatedAnswerDelay(), () => StartFight(invitation));
        SendUpdates();
    }

    void SendInvitation(PendingInvitation invitation)
    {
        ClanMember sender = battles.GetParticipant(invitation.From);
        MatchInvitationMessage message = new(
            ClanLobbyProtocol.Invited,
            RoomName: "",
            sender.PlayerId,
            sender.Name,
            sender.Avatar,
            invitation.Terms
        );
        if (players.TryGetValue(invitation.To, out LobbyPlayer? player))
            player.Send(JsonSerializer.Serialize(message));
        else
            presence.SendTo(invitation.To, message with { Code = SocialProtocol.MatchInvitation });
    }

    void Accept(LobbyPlayer player, string from)
    {
        if (invitations.Find(open => open.From == from && open.To == player.Id) is { } invitation)
            StartFight(invitation);
        else
            SendEndToLobby(player, from, InvitationEnd.TimedOut);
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
            EndInvitation(invitation, reason);
        else
            StartFight(invitation);
        return true;
    }

    /// <summary>Ends an invitation without a fight. Does nothing if it has ended already.</summary>
    void EndInvitation(PendingInvitation? invitation, InvitationEnd reason)
    {
        if (invitation == null || !invitations.Remove(invitation))
            return;
        SendEnd(invitation.From, invitation.To, reason);
        SendEnd(invitation.To, invitation.From, reason);
        SendUpdates();
    }

    void EndAllInvitations(string playerId)
    {
        foreach (PendingInvitation open in invitations.FindAll(open => open.Has(playerId)))
            EndInvitation(open, InvitationEnd.Gone);
    }

    /// <summary>Tells one of the two players, wherever he is in the game, that the invitation has ended.</summary>
    void SendEnd(string id, string otherId, InvitationEnd reason)
    {
        if (players.TryGetValue(id, out LobbyPlayer? player))
            SendEndToLobby(player, otherId, reason);
        else
            presence.SendTo(id, new InvitationEndedMessage(SocialProtocol.InvitationEnded, otherId, reason));
    }

    static void SendEndToLobby(LobbyPlayer player, string otherId, InvitationEnd reason) =>
        player.Send(
            JsonSerializer.Serialize(new InvitationEndedMessage(ClanLobbyProtocol.InvitationEnded, otherId, reason))
        );

    void StartFight(PendingInvitation invitation)
    {
        if (!invitations.Contains(invitation))
            return;
        if (battles.Find(invitation.BattleId) is not { } battle || !battle.CanStartFight(clans.Now))
        {
            EndInvitation(invitation, InvitationEnd.Gone);
            return;
        }
        int clanId = battles.FindClanId(battle, invitation.From);
        int opponentClan = battles.FindClanId(battle, invitation.To);
        bool hasAnyLeftClan = clanId == 0 || opponentClan == 0 || clanId == opponentClan;
        if (hasAnyLeftClan)
        {
            EndInvitation(invitation, InvitationEnd.Gone);
            return;
        }
        invitations.Remove(invitation);
        ClanMember from = battles.GetParticipant(invitation.From);
        ClanMember to = battles.GetParticipant(invitation.To);
        ClanBattleFight fight = new()
        {
            BattleId = battle.Id,
            ClanId = clanId,
            OpponentClanId = opponentClan,
            PlayerId = from.PlayerId,
            OpponentPlayerId = to.PlayerId,
            PlayerName = from.Name,
            OpponentName = to.Name,
            PlayerAvatar = from.Avatar,
            OpponentAvatar = to.Avatar,
        };
        // An invitation ends when its sender leaves the lobby, so a sender who is not there is simulated. Then the
        // invited player is a real one in the lobby.
        LobbyPlayer host = players.GetValueOrDefault(invitation.From) ?? players[invitation.To];
        string room = battles.OpenFightRoom(fight, invitation.Terms, host.Version);
        SendToFight(invitation.From, opponent: to, room, invitation.Terms);
        SendToFight(invitation.To, opponent: from, room, invitation.Terms);
        SendUpdates();
    }

    /// <summary>Tells one of the two players in which room they meet.</summary>
    void SendToFight(string id, ClanMember opponent, string room, MatchTerms terms)
    {
        MatchInvitationMessage message = new(
            ClanLobbyProtocol.FightAgreed,
            room,
            opponent.PlayerId,
            opponent.Name,
            opponent.Avatar,
            terms
        );
        if (!players.TryGetValue(id, out LobbyPlayer? player))
        {
            presence.SendTo(id, message with { Code = SocialProtocol.InvitationAccepted });
            return;
        }
        // The fight starts on the device that was used last. On the others the invitation is over.
        string withdrawal = JsonSerializer.Serialize(
            new InvitationEndedMessage(ClanLobbyProtocol.InvitationEnded, opponent.PlayerId, InvitationEnd.Withdrawn)
        );
        foreach (LiveConnection otherDevice in player.Connections.SkipLast(1))
            otherDevice.Send(withdrawal);
        player.Connections[^1].Send(JsonSerializer.Serialize(message));
    }
}
