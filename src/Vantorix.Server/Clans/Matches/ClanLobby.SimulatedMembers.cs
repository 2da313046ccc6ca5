namespace Vantorix.Server;

/// <summary>
/// Simulated members in the lobby. They invite players to fights, and only chat in emoticons, which everybody
/// understands.
/// </summary>
sealed partial class ClanLobby
{
    /// <summary>The game shows them as images.</summary>
    static readonly string[] Emoticons = [":D", "8)", ":o"];

    static long NextInvitationTime() => Environment.TickCount64 + Random.Shared.Next(15_000, 35_000);

    /// <summary>Lets simulated opponents invite players who are only watching.</summary>
    void SendSimulatedInvitations()
    {
        foreach (
            LobbyPlayer player in players
                .Values.Where(static player => Environment.TickCount64 >= player.SimulatedInvitationTime)
                .ToArray()
        )
        {
            player.SimulatedInvitationTime = NextInvitationTime() + 60_000;
            if (!player.CanPay || invitations.Exists(open => open.Has(player.Id)))
                continue;
            if (wars.Find(player.BattleId) is not { } war || !war.CanStartFight(book.Now))
                continue;
            if (ClanBattleRules.NextStake(wars.FightsLeft(war, player.Id)) is not { } stake)
                continue;
            List<ClanLobbyMate> ready = Opponents(war, player.ClanId)
                .FindAll(mate =>
                    mate.State == ClanMateState.Ready
                    && wars.IsMember(war, mate.PlayerId)
                    && SimulatedPlayer.IsSimulated(mate.PlayerId)
                );
            if (ready.Count > 0)
                Add(ready[Random.Shared.Next(ready.Count)].PlayerId, player.Id, war.Id, stake);
        }
    }

    void SendSimulatedReply(LobbyPlayer player) =>
        turns.RunLater(
            TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()),
            () =>
            {
                if (wars.Find(player.BattleId) is not { IsOver: false } war)
                    return;
                // Somebody else has replied already.
                if (war.ChatHistory.Count > 0 && war.ChatHistory[^1].SenderId != player.Id)
                    return;
                ClanLobbyMate? speaker = Opponents(war, player.ClanId)
                    .Find(static mate =>
                        mate.State == ClanMateState.Ready && SimulatedPlayer.IsSimulated(mate.PlayerId)
                    );
                if (speaker != null)
                    Add(war, wars.CardOf(speaker.PlayerId), Emoticons[Random.Shared.Next(Emoticons.Length)]);
            }
        );
}
