namespace Vantorix.Server;

// Simulated clan members who keep a player company if no other member is online. They accept his invitations to a match
// and reply to what he writes.
sealed partial class Friends
{
    /// <summary>
    /// Number of attempts, which take some minutes. Simulated members may be in a battle, and a player who invites
    /// others first has to enter his room.
    /// </summary>
    const int MaxAttempts = 40;

    void SimulateClanAnswer(string channel, string id, int looks = MaxAttempts) =>
        turns.RunLater(
            TimeSpan.FromSeconds(6 + 14 * Random.Shared.NextDouble()) / clock.Pace,
            () =>
            {
                DateTime now = clock.UtcNow;
                if (
                    talks.In(channel) is not [.., var last] said
                    || last.fK != id
                    || store.Find<Clan>(channel) is not { } clan
                    || clan.members.Exists(member => member != id && online.Has(member))
                )
                    return;
                SimulatedPlayer[] free =
                [
                    .. clan
                        .members.Select(rivals.Find)
                        .OfType<SimulatedPlayer>()
                        .Where(rival => rival.IsOnline(now) && !rival.IsFighting(now)),
                ];
                SimulatedPlayer? mate = free.Length == 0 ? null : free[Random.Shared.Next(free.Length)];
                if (mate != null && !IsMatchInvitation(last.t))
                    talks.Say(
                        channel,
                        CardOf(mate),
                        SimulatedChatLines.LeastRecentLine(SimulatedChatLines.OccasionFor(last.t), said)
                    );
                else if ((mate == null || !TryJoinMatch(last.t[SocialDoor.MatchCall.Length..], mate)) && looks > 1)
                    SimulateClanAnswer(channel, id, looks - 1);
            }
        );

    bool TryJoinMatch(string code, SimulatedPlayer rival) =>
        rooms.TryAddSimulated(code, rival.Id, (host, terms) => AcceptsBet(rival, host, terms));
}
