namespace Vantorix.Server;

/// <summary>
/// Simulated players in the world channel. While somebody is reading, they report what they have done, welcome new
/// players and answer. They do not talk among themselves: without a real player in between, at most three of their
/// reports are kept.
/// </summary>
public sealed class SimulatedWorldChat(
    Store store,
    ServerClock clock,
    SimulatedPlayers rivals,
    ClanBook clans,
    ChatChannels talks,
    WorldChannel world
)
{
    const int MostNews = 3;
    const double Minute = 60;
    const double ConversationSeconds = 10 * Minute;
    const double InvitationSeconds = 3 * Minute;

    /// <summary>When the next message is due, and the last message in the channel when this was planned.</summary>
    (string After, DateTime At)? plan;

    /// <param name="joins">
    /// Lets a simulated player accept an open invitation to a match, and returns whether he could.
    /// </param>
    public void Update(Func<string, SimulatedPlayer, bool> joins)
    {
        List<ChatReceipt> said = talks.In(ChatChannels.World);
        ChatReceipt? last = said.LastOrDefault();
        // A player who has invited others waits in his room, not in this channel.
        if (!world.IsWatched && !IsMatchInvitation(last))
        {
            plan = null;
            return;
        }
        string after = last == null ? "" : last.fK + last.ti;
        if (plan?.After != after)
            plan = (after, MomentAfter(last, said));
        if (clock.UtcNow < plan.Value.At)
            return;
        // The player who has invited others may still be on the way to his room.
        plan = (after, clock.UtcNow.AddSeconds(IsMatchInvitation(last) ? 10 : Minute));
        Speak(said, last, joins);
    }

    bool IsMatchInvitation(ChatReceipt? line) =>
        line != null
        && !SimulatedPlayer.IsSimulated(line.fK)
        && line.t.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal)
        && clock.UtcMilliseconds - line.ti < 1000 * InvitationSeconds;

    /// <summary>
    /// Returns when the next message is due. A player who waits for an answer gets it soon, and has time to read it.
    /// While real players talk to each other, simulated ones hold back.
    /// </summary>
    DateTime MomentAfter(ChatReceipt? last, List<ChatReceipt> said)
    {
        static double Between(double least, double most) => least + (most - least) * Random.Shared.NextDouble();
        DateTime soon = clock.UtcNow.AddSeconds(Between(3, 9));
        if (last == null || IsMatchInvitation(last))
            return soon;
        long since = clock.UtcMilliseconds - (long)(1000 * ConversationSeconds);
        bool isCompany =
            said.Where(line => line.ti > since && !SimulatedPlayer.IsSimulated(line.fK))
                .Select(static line => line.fK)
                .Distinct()
                .Count() > 1;
        double pause =
            isCompany || NewsIn(said).Count() >= MostNews ? Between(4 * Minute, 6 * Minute)
            : SimulatedPlayer.IsSimulated(last.fK) ? Between(1 * Minute, 3 * Minute)
            : Between(15, 50);
        DateTime then = DateTime.UnixEpoch.AddMilliseconds(last.ti).AddSeconds(pause);
        return then > soon && !clock.IsOver(then, TimeSpan.FromSeconds(6 * Minute)) ? then : soon;
    }

    /// <summary>
    /// Returns what simulated players have reported since a real player last wrote. The first message after his was the
    /// answer to him.
    /// </summary>
    static IEnumerable<ChatReceipt> NewsIn(List<ChatReceipt> said) =>
        said.Skip(
            said.FindLastIndex(static line => !SimulatedPlayer.IsSimulated(line.fK)) is >= 0 and var person
                ? person + 2
                : 0
        );

    /// <summary>
    /// Adds messages for the time when nobody was reading, so that a player who opens the channel finds some.
    /// </summary>
    public void CatchUp()
    {
        foreach (double minutes in (double[])[30, 10])
        {
            DateTime at = clock.UtcNow.AddMinutes(-minutes * (0.7 + 0.6 * Random.Shared.NextDouble()));
            List<ChatReceipt> said = talks.In(ChatChannels.World);
            if (
                !world.IsWatched
                && (said.Count == 0 || said[^1].ti < ServerClock.ToMilliseconds(at))
                && FindSpeaker(at, said) is { } speaker
            )
                PostLine(speaker, OccasionAfter(said.LastOrDefault(), speaker), said, at);
        }
    }

    void Speak(List<ChatReceipt> said, ChatReceipt? last, Func<string, SimulatedPlayer, bool> joins)
    {
        DateTime now = clock.UtcNow;
        if (IsMatchInvitation(last))
        {
            Follow(last!, FreeAt(now, last), joins);
            return;
        }
        if (FindSpeaker(now, said) is not { } speaker || !world.IsWatched)
            return;
        bool isAnswer = last != null && !SimulatedPlayer.IsSimulated(last.fK);
        PostLine(
            speaker,
            FindNewcomer(isAnswer ? [last!.fK] : world.Watchers) is { } newcomer
                ? "welcome " + newcomer
                : OccasionAfter(last, speaker),
            said,
            now
        );
    }

    string OccasionAfter(ChatReceipt? last, SimulatedPlayer speaker) =>
        last == null
        || SimulatedPlayer.IsSimulated(last.fK)
        || last.t.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal)
            ? NewsOf(speaker)
            : SimulatedChatLines.OccasionFor(last.t);

    /// <summary>
    /// Lets one simulated player accept the invitation, preferably one with about the same power. Only an invitation in
    /// the latest message is accepted.
    /// </summary>
    static void Follow(ChatReceipt call, SimulatedPlayer[] free, Func<string, SimulatedPlayer, bool> joins)
    {
        const int Alike = 100_000;
        string code = call.t[SocialDoor.MatchCall.Length..];
        _ = free.OrderBy(rival =>
                (call.by is { } caller ? Math.Abs((long)rival.Card.e - caller.power) : 0) + Random.Shared.Next(Alike)
            )
            .Any(rival => joins(code, rival));
    }

    /// <summary>
    /// Returns simulated players who are online, not in a battle, and did not write the last message.
    /// </summary>
    SimulatedPlayer[] FreeAt(DateTime at, ChatReceipt? last) =>
        [.. rivals.All.Where(rival => rival.IsOnline(at) && !rival.IsFighting(at) && rival.Id != last?.fK)];

    SimulatedPlayer? FindSpeaker(DateTime at, List<ChatReceipt> said)
    {
        SimulatedPlayer[] free = FreeAt(at, said.LastOrDefault());
        return free.Length == 0 ? null : free[Random.Shared.Next(free.Length)];
    }

    void PostLine(SimulatedPlayer speaker, string occasion, List<ChatReceipt> said, DateTime at)
    {
        talks.Say(
            ChatChannels.World,
            new(speaker.Id, speaker.Name, speaker.Card.offlineAvatar),
            SimulatedChatLines.LeastRecentLine(occasion, said),
            at
        );
        if (NewsIn(said).ToArray() is [var oldest, ..] news && news.Length >= MostNews)
            talks.RemoveMessages(ChatChannels.World, line => line == oldest);
    }

    /// <summary>Returns the name of a player who has not been welcomed yet, and marks him as welcomed.</summary>
    string? FindNewcomer(IEnumerable<string> ids)
    {
        foreach (string id in ids)
        {
            Circle circle = store.Get<Circle>(id);
            if (circle.isWelcomed || store.Find<FriendBook>(id) is not { name: not "" and var name })
                continue;
            circle.isWelcomed = true;
            store.Put(id, circle);
            return name;
        }
        return null;
    }

    string NewsOf(SimulatedPlayer rival)
    {
        const int BossEvery = 4;
        int boss = rival.Card.c / BossEvery * BossEvery;
        Clan? clan = clans.Find(clans.Mate(rival.Id).member.clanId);
        return Random.Shared.Next(3) switch
        {
            0 when clan != null && clan.members.Count < clan.info.maxSize => "clan " + clan.info.name,
            1 when boss > 0 => $"boss {boss}",
            _ => "world",
        };
    }
}
