namespace Vantorix.Server;

// Made-up members of a clan keep company to who is there alone: they follow his call for a match, and have a word for what he says.
sealed partial class Friends
{
    void LetMatesAnswer(string channel, string id) => turns.Later(TimeSpan.FromSeconds(6 + 14 * Random.Shared.NextDouble()) / clock.Pace, () =>
    {
        DateTime now = clock.UtcNow;
        if (talks.In(channel) is not [.., var last] said || last.fK != id || store.Find<Clan>(channel) is not { } clan || clan.members.Exists(member => member != id && online.Has(member)))
            return;
        Rival[] free = [.. clan.members.Select(rivals.Find).OfType<Rival>().Where(rival => rival.IsHere(now) && !rival.IsFighting(now))];
        if (free.Length == 0)
            return;
        Rival mate = free[Random.Shared.Next(free.Length)];
        if (last.t.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal))
            FollowCall(last.t[SocialDoor.MatchCall.Length..], mate);
        else
            talks.Say(channel, CardOf(mate), PilotLines.Fresh(PilotLines.AnswerTo(last.t), said));
    });

    bool FollowCall(string code, Rival rival) => rooms.LetCome(code, rival.Id, (host, terms) => Dares(rival, host, terms));
}
