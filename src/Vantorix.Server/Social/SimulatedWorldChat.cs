namespace Vantorix.Server;

/// <summary>
/// Simulated players in the world channel. While a real player is reading, they tell what they have done, welcome new
/// players and answer. They do not talk among themselves: until a real player writes again, at most three of their
/// messages are kept.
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
    /// <summary>
    /// Number of messages that simulated players may have written of their own accord since a real player last wrote.
    /// </summary>
    const int MaxUnaskedMessages = 3;

    /// <summary>In seconds, like all times below.</summary>
    const double Minute = 60;

    /// <summary>If two real players have written within this time, they are talking to each other.</summary>
    const double ConversationSeconds = 10 * Minute;

    /// <summary>An older invitation to a match is not accepted any more.</summary>
    const double InvitationSeconds = 3 * Minute;

    /// <summary>
    /// When a simulated player writes next, and after which message. If somebody else writes first, this is planned
    /// anew.
    /// </summary>
    (string LastMessage, DateTime Time)? plan;

    /// <summary>Lets a simulated player write if it is time. Called every second.</summary>
    /// <param name="tryJoin">
    /// Lets a simulated player accept an open invitation to a match, and returns whether he could.
    /// </param>
    public void Update(Func<string, SimulatedPlayer, bool> tryJoin)
    {
        List<ChatMessage> messages = channels.GetMessages(ChatChannels.World);
        ChatMessage? last = messages.LastOrDefault();
        // A player who has invited others waits in his room, not in this channel.
        if (!world.IsWatched && !IsMatchInvitation(last))
        {
            plan = null;
            return;
        }
        string lastMessage = last == null ? "" : last.SenderId + last.Time;
        if (plan?.LastMessage != lastMessage)
            plan = (lastMessage, ChooseNextMessageTime(last, messages));
        if (clock.UtcNow < plan.Value.Time)
            return;
        // This only counts if nobody can speak now. Otherwise there is a new message, after which the next update plans
        // anew.
        plan = (lastMessage, ChooseRetryTime(last));
        Speak(messages, last, tryJoin);
    }

    /// <summary>
    /// Returns when to try again if no simulated player could speak. After an invitation to a match, this is soon,
    /// because the player who sent it may still be on the way to his room.
    /// </summary>
    DateTime ChooseRetryTime(ChatMessage? last)
    {
        const double InvitationRetrySeconds = 10;
        return clock.UtcNow.AddSeconds(IsMatchInvitation(last) ? InvitationRetrySeconds : Minute);
    }

    /// <summary>Whether a real player has just invited others to a match.</summary>
    bool IsMatchInvitation(ChatMessage? message) =>
        message != null
        && !SimulatedPlayer.IsSimulated(message.SenderId)
        && message.Text.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
        && clock.UtcMilliseconds - message.Time < 1000 * InvitationSeconds;

    /// <summary>
    /// Returns when a simulated player writes next. Somebody who waits for an answer gets it soon. After another
    /// simulated player, there is a longer pause. While real players talk to each other, simulated ones hold back.
    /// </summary>
    DateTime ChooseNextMessageTime(ChatMessage? last, List<ChatMessage> messages)
    {
        static double PickBetween(double min, double max) => min + (max - min) * Machine.Random.NextDouble();
        DateTime soon = clock.UtcNow.AddSeconds(PickBetween(3, 9));
        if (last == null || IsMatchInvitation(last))
            return soon;
        double pause;
        if (AreRealPlayersTalking(messages) || GetUnaskedMessages(messages).Count() >= MaxUnaskedMessages)
            pause = PickBetween(4 * Minute, 6 * Minute);
        else if (SimulatedPlayer.IsSimulated(last.SenderId))
            pause = PickBetween(1 * Minute, 3 * Minute);
        else
            pause = PickBetween(15, 50);
        DateTime due = DateTime.UnixEpoch.AddMilliseconds(last.Time).AddSeconds(pause);
        // The last message may be old, or from a time when the clock ran ahead.
        return due > soon && !clock.IsOver(due, maxPause: TimeSpan.FromSeconds(6 * Minute)) ? due : soon;
    }

    /// <summary>Whether several real players have written lately.</summary>
    bool AreRealPlayersTalking(List<ChatMessage> messages)
    {
        long since = clock.UtcMilliseconds - (long)(1000 * ConversationSeconds);
        IEnumerable<string> realWriters = messages
            .Where(message => message.Time > since && !SimulatedPlayer.IsSimulated(message.SenderId))
            .Select(static message => message.SenderId);
        return realWriters.Distinct().Count() > 1;
    }

    /// <summary>
    /// Returns what simulated players have written of their own accord since a real player last wrote. This is all but
    /// the first message after his, which is the answer to him.
    /// </summary>
    static IEnumerable<ChatMessage> GetUnaskedMessages(List<ChatMessage> messages)
    {
        int lastReal = messages.FindLastIndex(static message => !SimulatedPlayer.IsSimulated(message.SenderId));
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
            DateTime time = clock.UtcNow.AddMinutes(-minutes * (0.7 + 0.6 * Machine.Random.NextDouble()));
            List<ChatMessage> messages = channels.GetMessages(ChatChannels.World);
            bool wasSilentSince = messages.Count == 0 || messages[^1].Time < ServerClock.ToMilliseconds(time);
            if (!world.IsWatched && wasSilentSince && PickSpeaker(time, messages) is { } speaker)
                PostLine(speaker, ChooseOccasion(messages.LastOrDefault(), speaker), messages, time);
        }
    }

    /// <summary>Lets a simulated player accept an invitation, welcome somebody, answer or tell something.</summary>
    void Speak(List<ChatMessage> messages, ChatMessage? last, Func<string, SimulatedPlayer, bool> tryJoin)
    {
        DateTime now = clock.UtcNow;
        if (IsMatchInvitation(last))
        {
            AcceptInvitation(last!, GetFreePlayers(now, last), tryJoin);
            return;
        }
        if (PickSpeaker(now, messages) is not { } speaker || !world.IsWatched)
            return;
        bool isAnswer = last != null && !SimulatedPlayer.IsSimulated(last.SenderId);
        string? newcomer = ChooseNewcomerToWelcome(isAnswer ? [last!.SenderId] : world.Watchers);
        string occasion = newcomer != null ? "welcome " + newcomer : ChooseOccasion(last, speaker);
        PostLine(speaker, occasion, messages, now);
    }

    /// <summary>Returns the occasion for an answer to a real player or, without one to answer, for some news.</summary>
    string ChooseOccasion(ChatMessage? last, SimulatedPlayer speaker)
    {
        bool needsAnswer =
            last != null
            && !SimulatedPlayer.IsSimulated(last.SenderId)
            && !last.Text.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal);
        return needsAnswer ? SimulatedChatLines.ChooseOccasion(last!.Text) : PickNews(speaker);
    }

    /// <summary>
    /// Lets one of the free simulated players accept an invitation, preferably one who is about as strong as the player
    /// who sent it.
    /// </summary>
    static void AcceptInvitation(
        ChatMessage invitation,
        SimulatedPlayer[] freePlayers,
        Func<string, SimulatedPlayer, bool> tryJoin
    )
    {
        const int Tolerance = 100_000;
        string code = ChatInvitations.GetRoomCode(invitation.Text);
        long GetPowerDifference(SimulatedPlayer candidate) =>
            invitation.MatchCaller is { } caller ? Math.Abs((long)candidate.Card.CombatPower - caller.CombatPower) : 0;
        IEnumerable<SimulatedPlayer> bestFirst = freePlayers.OrderBy(candidate =>
            GetPowerDifference(candidate) + Machine.Random.Next(Tolerance)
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
    SimulatedPlayer[] GetFreePlayers(DateTime time, ChatMessage? last) =>
        [
            .. simulatedPlayers.All.Where(player =>
                player.IsOnline(time) && !player.IsInBattle(time) && player.Id != last?.SenderId
            ),
        ];

    /// <summary>Returns a random simulated player who could write at that time, or null if there is none.</summary>
    SimulatedPlayer? PickSpeaker(DateTime time, List<ChatMessage> messages)
    {
        SimulatedPlayer[] freePlayers = GetFreePlayers(time, messages.LastOrDefault());
        return freePlayers.Length == 0 ? null : freePlayers[Machine.Random.Next(freePlayers.Length)];
    }

    /// <summary>
    /// Posts a line for this occasion. If there are too many unasked messages now, the oldest one is removed.
    /// </summary>
    void PostLine(SimulatedPlayer speaker, string occasion, List<ChatMessage> messages, DateTime time)
    {
        channels.Post(
            ChatChannels.World,
            new(speaker.Id, speaker.Name, speaker.Card.Avatar),
            SimulatedChatLines.GetLeastRecentLine(occasion, messages),
            time
        );
        ChatMessage[] unaskedMessages = [.. GetUnaskedMessages(messages)];
        if (unaskedMessages.Length >= MaxUnaskedMessages)
            channels.RemoveMessages(ChatChannels.World, message => message == unaskedMessages[0]);
    }

    /// <summary>Returns the name of a player who has not been welcomed yet, and marks him as welcomed.</summary>
    string? ChooseNewcomerToWelcome(IEnumerable<string> ids)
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
    string PickNews(SimulatedPlayer speaker)
    {
        const int LevelsPerBoss = 4;
        int lastBossLevel = speaker.Card.CampaignLevel / LevelsPerBoss * LevelsPerBoss;
        Clan? clan = clans.Find(clans.GetPlayer(speaker.Id).Member.ClanId);
        return Machine.Random.Next(3) switch
        {
            0 when clan != null && clan.MemberIds.Count < clan.Info.MaxMemberCount => "clan " + clan.Info.Name,
            1 when lastBossLevel > 0 => $"boss {lastBossLevel}",
            _ => "world",
        };
    }
}
