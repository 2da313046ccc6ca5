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
                .Values.Where(static player => Environment.TickCount64 >= player.AskedAt)
                .ToArray()
        )
        {
            player.AskedAt = NextInvitationTime() + 60_000;
            if (!player.CanPay || invitations.Exists(open => open.Has(player.Id)))
                continue;
            if (wars.Find(player.War) is not { } war || !war.IsOn(book.Now))
                continue;
            if (ClanMatchRules.StakeOf(wars.TurnsLeft(war, player.Id)) is not { } stake)
                continue;
            List<ClanLobbyMate> ready = Opponents(war, player.Clan)
                .FindAll(mate =>
                    mate.state == ClanMateState.Ready
                    && wars.IsMember(war, mate.id)
                    && SimulatedPlayer.IsSimulated(mate.id)
                );
            if (ready.Count > 0)
                Add(ready[Random.Shared.Next(ready.Count)].id, player.Id, war.id, stake);
        }
    }

    void SendSimulatedReply(LobbyPlayer player) =>
        turns.RunLater(
            TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()),
            () =>
            {
                if (wars.Find(player.War) is not { isOver: false } war)
                    return;
                // Somebody else has replied already.
                if (war.talk.Count > 0 && war.talk[^1].fK != player.Id)
                    return;
                ClanLobbyMate? speaker = Opponents(war, player.Clan)
                    .Find(static mate => mate.state == ClanMateState.Ready && SimulatedPlayer.IsSimulated(mate.id));
                if (speaker != null)
                    Add(war, wars.CardOf(speaker.id), Emoticons[Random.Shared.Next(Emoticons.Length)]);
            }
        );
}
