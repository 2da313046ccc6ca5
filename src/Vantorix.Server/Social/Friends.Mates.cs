namespace Vantorix.Server;

// Made-up members of a clan keep company to who is there alone: they follow his call for a match, and have a word for what he says.
sealed partial class Friends
{
    /// <summary>Some minutes: whoever is in a battle has time after it, and who calls for a match first has to enter his room.</summary>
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
