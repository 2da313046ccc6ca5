namespace Vantorix.Server;

// Simulated clan members who keep a player company if no other member is online. They accept his invitations to a match and reply to what he writes.
sealed partial class Friends
{
    /// <summary>
    /// Number of attempts, which take some minutes. Simulated members may be in a battle, and a player who invites others first has to enter his
    /// room.
    /// </summary>
    const int MostLooks = 40;

    void LetMatesAnswer(string channel, string id, int looks = MostLooks) => turns.Later(TimeSpan.FromSeconds(6 + 14 * Random.Shared.NextDouble()) / clock.Pace, () =>
    {
        DateTime now = clock.UtcNow;
        if (talks.In(channel) is not [.., var last] said || last.fK != id || store.Find<Clan>(channel) is not { } clan || clan.members.Exists(member => member != id && online.Has(member)))
            return;
        Rival[] free = [.. clan.members.Select(rivals.Find).OfType<Rival>().Where(rival => rival.IsHere(now) && !rival.IsFighting(now))];
        Rival? mate = free.Length == 0 ? null : free[Random.Shared.Next(free.Length)];
        if (mate != null && !IsCall(last.t))
            talks.Say(channel, CardOf(mate), PilotLines.Fresh(PilotLines.AnswerTo(last.t), said));
        else if ((mate == null || !FollowCall(last.t[SocialDoor.MatchCall.Length..], mate)) && looks > 1)
            LetMatesAnswer(channel, id, looks - 1);
    });

    bool FollowCall(string code, Rival rival) => rooms.LetCome(code, rival.Id, (host, terms) => Dares(rival, host, terms));
}
