namespace Vantorix.Server;

/// <summary>
/// Simulated members in the lobby. They invite players to fights, and only chat in emoticons, which everybody
/// understands.
/// </summary>
sealed partial class ClanLobby
{
    /// <summary>Texts that the game shows as images.</summary>
    static readonly string[] Emoticons = [":D", "8)", ":o"];

    static TimeSpan RollSimulatedAnswerDelay() => TimeSpan.FromSeconds(2 + 3 * Machine.Random.NextDouble());

    /// <summary>Lets simulated opponents invite players who are only watching.</summary>
    void SendSimulatedInvitations()
    {
        foreach (LobbyPlayer player in players.Values.ToArray())
        {
            bool isDue = player.SimulatedInvitations.TakeDue(Machine.Milliseconds);
            if (isDue)
                LetSimulatedOpponentInvite(player);
        }
    }

    /// <summary>Does nothing if the player or all simulated opponents cannot fight now.</summary>
    void LetSimulatedOpponentInvite(LobbyPlayer player)
    {
        if (!player.CanPay || invitations.Exists(open => open.Has(player.Id)))
            return;
        if (battles.Find(player.BattleId) is not { } battle || !battle.CanStartFight(clans.Now))
            return;
        if (ClanBattleRules.GetNextStake(battles.GetFightsLeft(battle, player.Id)) is not { } stake)
            return;
        List<ClanLobbyMember> readyMembers = GetOpponents(battle, player.ClanId)
            .FindAll(member =>
                member.State == ClanMemberState.Ready
                && battles.IsMember(battle, member.PlayerId)
                && SimulatedPlayer.IsSimulated(member.PlayerId)
            );
        if (readyMembers.Count == 0)
            return;
        string sender = readyMembers[Machine.Random.Next(readyMembers.Count)].PlayerId;
        AddInvitation(sender, player.Id, battle.Id, stake);
    }

    /// <summary>Lets a simulated opponent answer the player in the chat.</summary>
    void SendSimulatedReply(LobbyPlayer player) =>
        turns.RunLater(RollSimulatedAnswerDelay(), () => ReplyAsSimulatedOpponent(player));

    /// <summary>Does nothing if somebody else has already replied, or if nobody can.</summary>
    void ReplyAsSimulatedOpponent(LobbyPlayer player)
    {
        if (battles.Find(player.BattleId) is not { IsOver: false } battle)
            return;
        bool hasSomebodyReplied = battle.ChatHistory.Count > 0 && battle.ChatHistory[^1].SenderId != player.Id;
        if (hasSomebodyReplied)
            return;
        ClanLobbyMember? speaker = GetOpponents(battle, player.ClanId)
            .Find(static member =>
                member.State == ClanMemberState.Ready && SimulatedPlayer.IsSimulated(member.PlayerId)
            );
        if (speaker == null)
            return;
        string text = Emoticons[Machine.Random.Next(Emoticons.Length)];
        AddChatMessage(battle, battles.GetParticipant(speaker.PlayerId), text);
    }
}
