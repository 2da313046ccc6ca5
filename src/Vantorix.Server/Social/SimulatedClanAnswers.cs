namespace Vantorix.Server;

/// <summary>
/// Simulated clan members who keep a player company if no other member is online. They accept his invitations to a
/// match and reply to what he writes.
/// </summary>
sealed class SimulatedClanAnswers(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    ChatChannels channels,
    TurnQueue turns,
    Presence presence,
    PlayerDirectory players,
    MatchInvitations invitations
)
{
    /// <summary>
    /// How often the server looks for a member who can answer. It tries again every 6 to 20 seconds, so it gives up
    /// after about nine minutes. It may take that long, because all members are in a battle, or because a player who
    /// has invited others to a match has not entered his room yet.
    /// </summary>
    const int MaxAttempts = 40;

    /// <summary>Lets a simulated member answer after a while, if nobody else has written by then.</summary>
    /// <param name="channel">Name of the clan's channel, which is also the id of the clan's record.</param>
    /// <param name="id">The player who has written the last message.</param>
    public void Schedule(string channel, string id, int attempts = MaxAttempts)
    {
        TimeSpan delay = TimeSpan.FromSeconds(6 + 14 * Machine.Random.NextDouble()) / clock.Speed;
        turns.RunLater(delay, () => AnswerOrRetry(channel, id, attempts));
    }

    void AnswerOrRetry(string channel, string id, int attempts)
    {
        List<ChatMessage> messages = channels.GetMessages(channel);
        bool isStillLast = messages.Count > 0 && messages[^1].SenderId == id;
        if (!isStillLast || store.Find<Clan>(channel) is not { } clan)
            return;
        bool canRealMemberAnswer = clan.MemberIds.Exists(member => member != id && presence.IsOnline(member));
        if (canRealMemberAnswer)
            return;
        bool hasAnswered = PickFreeMember(clan) is { } member && TryAnswer(member, channel, messages);
        if (!hasAnswered && attempts > 1)
            Schedule(channel, id, attempts - 1);
    }

    /// <summary>Returns a simulated member who is online and not in a battle, if any.</summary>
    SimulatedPlayer? PickFreeMember(Clan clan)
    {
        DateTime now = clock.UtcNow;
        SimulatedPlayer[] freeMembers =
        [
            .. clan
                .MemberIds.Select(simulatedPlayers.Find)
                .OfType<SimulatedPlayer>()
                .Where(member => member.IsOnline(now) && !member.IsInBattle(now)),
        ];
        return freeMembers.Length == 0 ? null : freeMembers[Machine.Random.Next(freeMembers.Length)];
    }

    /// <summary>
    /// Accepts an invitation to a match, or replies to any other message. Returns false if the match cannot be joined.
    /// </summary>
    bool TryAnswer(SimulatedPlayer member, string channel, List<ChatMessage> messages)
    {
        string text = messages[^1].Text;
        if (ChatInvitations.IsInvitation(text))
            return invitations.TryAddSimulatedPlayer(ChatInvitations.GetRoomCode(text), member);
        string occasion = SimulatedChatLines.ChooseOccasion(text);
        channels.Post(channel, players.GetInfo(member), SimulatedChatLines.GetLeastRecentLine(occasion, messages));
        return true;
    }
}
