namespace Vantorix.Server;

/// <summary>
/// Simulated members in the lobby. They invite players to fights, and only chat in emoticons, which everybody
/// understands.
/// </summary>
sealed partial class ClanLobby
{
    /// <summary>The game shows them as images.</summary>
    static readonly string[] Faces = [":D", "8)", ":o"];

    static long NextInvitationTime() => Environment.TickCount64 + Random.Shared.Next(15_000, 35_000);

    /// <summary>Lets simulated opponents invite players who are only watching.</summary>
    void SendSimulatedInvitations()
    {
        foreach (Guest guest in guests.Values.Where(static guest => Environment.TickCount64 >= guest.AskedAt).ToArray())
        {
            guest.AskedAt = NextInvitationTime() + 60_000;
            if (
                guest.CanPay
                && !invitations.Exists(open => open.Has(guest.Id))
                && wars.Find(guest.War) is { } war
                && war.IsOn(book.Now)
                && ClanMatchRules.StakeOf(wars.TurnsLeft(war, guest.Id)) is { } stake
                && Opponents(war, guest.Clan)
                    .FindAll(mate =>
                        mate.state == ClanMateState.Ready
                        && wars.IsMember(war, mate.id)
                        && SimulatedPlayer.IsSimulated(mate.id)
                    )
                    is { Count: > 0 } ready
            )
                Add(ready[Random.Shared.Next(ready.Count)].id, guest.Id, war.id, stake);
        }
    }

    void SendSimulatedReply(Guest guest) =>
        turns.RunLater(
            TimeSpan.FromSeconds(2 + 3 * Random.Shared.NextDouble()),
            () =>
            {
                if (
                    wars.Find(guest.War) is { isOver: false } war
                    && (war.talk.Count == 0 || war.talk[^1].fK == guest.Id)
                    && Opponents(war, guest.Clan)
                        .Find(static mate => mate.state == ClanMateState.Ready && SimulatedPlayer.IsSimulated(mate.id))
                        is { } mate
                )
                    Add(war, wars.CardOf(mate.id), Faces[Random.Shared.Next(Faces.Length)]);
            }
        );
}
