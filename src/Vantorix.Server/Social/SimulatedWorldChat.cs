namespace Vantorix.Server;

/// <summary>
/// Simulated players in the world channel. While somebody is reading, they report what they have done, welcome new
/// players and answer. They do not talk among themselves: without a real player in between, at most three of their
/// reports are kept.
/// </summary>
public sealed class SimulatedWorldChat(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    ClanRegistry clans,
    ChatChannels channels,
    WorldChannel world
)
{
    const int MaxReports = 3;
    const double Minute = 60;
    const double ConversationSeconds = 10 * Minute;
    const double InvitationSeconds = 3 * Minute;

    /// <summary>When the next message is due. Planned anew whenever another message becomes the last one.</summary>
    (string LastMessage, DateTime Time)? plan;

    /// <param name="tryJoin">
    /// Lets a simulated player accept an open invitation to a match, and returns whether he could.
    /// </param>
    public void Update(Func<string, SimulatedPlayer, bool> tryJoin)
    {
        List<ChatMessage> messages = channels.MessagesIn(ChatChannels.World);
        ChatMessage? last = messages.LastOrDefault();
        // A player who has invited others waits in his room, not in this channel.
        if (!world.IsWatched && !IsMatchInvitation(last))
        {
            plan = null;
            return;
        }
        string lastMessage = last == null ? "" : last.SenderId + last.Time;
        if (plan?.LastMessage != lastMessage)
            plan = (lastMessage, NextMessageTime(last, messages));
        if (clock.UtcNow < plan.Value.Time)
            return;
        // Try again if nobody speaks now. A player who has invited others may still be on the way to his room.
        plan = (lastMessage, clock.UtcNow.AddSeconds(IsMatchInvitation(last) ? 10 : Minute));
        Speak(messages, last, tryJoin);
    }

    /// <summary>Whether a real player has just invited others to a match.</summary>
    bool IsMatchInvitation(ChatMessage? line) =>
        line != null
        && !SimulatedPlayer.IsSimulated(line.SenderId)
        && line.Text.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
        && clock.UtcMilliseconds - line.Time < 1000 * InvitationSeconds;

    /// <summary>
    /// Returns when the next message is due. A player who waits for an answer gets it soon, and has time to read it.
    /// While real players talk to each other, simulated ones hold back.
    /// </summary>
    DateTime NextMessageTime(ChatMessage? last, List<ChatMessage> messages)
    {
        static double RandomBetween(double min, double max) => min + (max - min) * Random.Shared.NextDouble();
        DateTime soon = clock.UtcNow.AddSeconds(RandomBetween(3, 9));
        if (last == null || IsMatchInvitation(last))
            return soon;
        long since = clock.UtcMilliseconds - (long)(1000 * ConversationSeconds);
        bool isConversation =
            messages
                .Where(line => line.Time > since && !SimulatedPlayer.IsSimulated(line.SenderId))
                .Select(static line => line.SenderId)
                .Distinct()
                .Count() > 1;
        double pause;
        if (isConversation || ReportsIn(messages).Count() >= MaxReports)
            pause = RandomBetween(4 * Minute, 6 * Minute);
        else if (SimulatedPlayer.IsSimulated(last.SenderId))
            pause = RandomBetween(1 * Minute, 3 * Minute);
        else
            pause = RandomBetween(15, 50);
        DateTime due = DateTime.UnixEpoch.AddMilliseconds(last.Time).AddSeconds(pause);
        return due > soon && !clock.IsOver(due, TimeSpan.FromSeconds(6 * Minute)) ? due : soon;
    }

    /// <summary>
    /// Returns what simulated players have reported since a real player last wrote. The first message after his was the
    /// answer to him.
    /// </summary>
    static IEnumerable<ChatMessage> ReportsIn(List<ChatMessage> messages)
    {
        int lastReal = messages.FindLastIndex(static line => !SimulatedPlayer.IsSimulated(line.SenderId));
        if (lastReal < 0)
            return messages;
        int answer = lastReal + 1;
        return messages.Skip(answer + 1);
    }

    /// <summary>
    /// Adds messages for the time when nobody was reading, so that a player who opens the channel finds some.
    /// </summary>
    public void CatchUp()
    {
        double[] minutesAgo = [30, 10];
        foreach (double minutes in minutesAgo)
        {
            DateTime time = clock.UtcNow.AddMinutes(-minutes * (0.7 + 0.6 * Random.Shared.NextDouble()));
            List<ChatMessage> messages = channels.MessagesIn(ChatChannels.World);
            bool wasSilentSince = messages.Count == 0 || messages[^1].Time < ServerClock.ToMilliseconds(time);
            if (!world.IsWatched && wasSilentSince && FindSpeaker(time, messages) is { } speaker)
                PostLine(speaker, OccasionAfter(messages.LastOrDefault(), speaker), messages, time);
        }
    }

    void Speak(List<ChatMessage> messages, ChatMessage? last, Func<string, SimulatedPlayer, bool> tryJoin)
    {
        DateTime now = clock.UtcNow;
        if (IsMatchInvitation(last))
        {
            AcceptInvitation(last!, FreeAt(now, last), tryJoin);
            return;
        }
        if (FindSpeaker(now, messages) is not { } speaker || !world.IsWatched)
            return;
        bool isAnswer = last != null && !SimulatedPlayer.IsSimulated(last.SenderId);
        string? newcomer = FindNewcomer(isAnswer ? [last!.SenderId] : world.Watchers);
        string occasion = newcomer != null ? "welcome " + newcomer : OccasionAfter(last, speaker);
        PostLine(speaker, occasion, messages, now);
    }

    /// <summary>Returns the occasion for an answer to a real player or, without one to answer, for a report.</summary>
    string OccasionAfter(ChatMessage? last, SimulatedPlayer speaker)
    {
        bool needsAnswer =
            last != null
            && !SimulatedPlayer.IsSimulated(last.SenderId)
            && !last.Text.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal);
        return needsAnswer ? SimulatedChatLines.OccasionFor(last!.Text) : ReportOf(speaker);
    }

    /// <summary>
    /// Lets one simulated player accept the invitation, preferably one with about the same power. Only an invitation in
    /// the latest message is accepted.
    /// </summary>
    static void AcceptInvitation(
        ChatMessage invitation,
        SimulatedPlayer[] free,
        Func<string, SimulatedPlayer, bool> tryJoin
    )
    {
        const int Tolerance = 100_000;
        string code = Friends.RoomCodeIn(invitation.Text);
        long PowerDifference(SimulatedPlayer candidate) =>
            invitation.MatchCaller is { } caller ? Math.Abs((long)candidate.Card.CombatPower - caller.CombatPower) : 0;
        IEnumerable<SimulatedPlayer> bestFirst = free.OrderBy(candidate =>
            PowerDifference(candidate) + Random.Shared.Next(Tolerance)
        );
        foreach (SimulatedPlayer candidate in bestFirst)
        {
            if (tryJoin(code, candidate))
                return;
        }
    }

    /// <summary>
    /// Returns simulated players who are online, not in a battle, and did not write the last message.
    /// </summary>
    SimulatedPlayer[] FreeAt(DateTime time, ChatMessage? last) =>
        [
            .. simulatedPlayers.All.Where(player =>
                player.IsOnline(time) && !player.IsFighting(time) && player.Id != last?.SenderId
            ),
        ];

    SimulatedPlayer? FindSpeaker(DateTime time, List<ChatMessage> messages)
    {
        SimulatedPlayer[] free = FreeAt(time, messages.LastOrDefault());
        return free.Length == 0 ? null : free[Random.Shared.Next(free.Length)];
    }

    void PostLine(SimulatedPlayer speaker, string occasion, List<ChatMessage> messages, DateTime time)
    {
        channels.Say(
            ChatChannels.World,
            new(speaker.Id, speaker.Name, speaker.Card.Avatar),
            SimulatedChatLines.LeastRecentLine(occasion, messages),
            time
        );
        ChatMessage[] earlierReports = [.. ReportsIn(messages)];
        if (earlierReports.Length >= MaxReports)
            channels.RemoveMessages(ChatChannels.World, line => line == earlierReports[0]);
    }

    /// <summary>Returns the name of a player who has not been welcomed yet, and marks him as welcomed.</summary>
    string? FindNewcomer(IEnumerable<string> ids)
    {
        foreach (string id in ids)
        {
            SimulatedCircle circle = store.Get<SimulatedCircle>(id);
            if (circle.IsWelcomed || store.Find<FriendRecord>(id) is not { Name: not "" and var name })
                continue;
            circle.IsWelcomed = true;
            store.Put(id, circle);
            return name;
        }
        return null;
    }

    /// <summary>Returns the occasion for something that a simulated player has to tell.</summary>
    string ReportOf(SimulatedPlayer speaker)
    {
        const int LevelsPerBoss = 4;
        int lastBossLevel = speaker.Card.CampaignLevel / LevelsPerBoss * LevelsPerBoss;
        Clan? clan = clans.Find(clans.GetMate(speaker.Id).Member.ClanId);
        return Random.Shared.Next(3) switch
        {
            0 when clan != null && clan.MemberIds.Count < clan.Info.MaxMemberCount => "clan " + clan.Info.Name,
            1 when lastBossLevel > 0 => $"boss {lastBossLevel}",
            _ => "world",
        };
    }
}
