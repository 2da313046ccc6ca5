namespace Vantorix.Server;

// Chat with many players: in the clan, and in the world channel.
sealed partial class Friends
{
    /// <summary>Returns null for a player without a clan.</summary>
    string? ChannelOfClan(string id) => clans.Find(clans.Mate(id).member.clanId) is { } clan ? Talks.Of(clan) : null;

    void SayTo(Visitor visitor, FriendBook book, string? channel, SocialRequest said)
    {
        string line = PlayerCards.CleanWords(said.t ?? "", SocialDoor.LongestInPublic);
        if (channel == null || line == "" || !speakers.Allow(visitor.Id, channel))
        {
            Refuse(visitor, said);
            return;
        }
        talks.Say(channel, new(visitor.Id, book.name, book.avatar), line, by: IsCall(line) ? said.by : null);
        if (IsCall(line) && calls.Add(line))
            AwaitEnd(channel, line, Environment.TickCount64 + (long)LongestWay.TotalMilliseconds);
        if (channel != Talks.World)
            LetMatesAnswer(channel, visitor.Id);
    }

    List<ChatReceipt> ReadBy(string id, string? channel)
    {
        if (channel == null)
            return [];
        ForgetOldCalls(channel);
        IReadOnlyCollection<string> blocked = post.BlockedBy(id);
        return talks.In(channel).FindAll(line => !blocked.Contains(line.fK));
    }

    /// <summary>
    /// Sends a line to all members, including its author, so that everybody sees the same order. Without a line, sends the whole chat again. The
    /// world channel has a class of its own.
    /// </summary>
    void TellClan(string channel, ChatReceipt? line)
    {
        foreach (string member in (store.Find<Clan>(channel)?.members ?? []).Where(online.Has))
        {
            if (line == null)
                PassOn(member, new ClanTalkRes(SocialDoor.ClanTalk, ReadBy(member, channel)));
            else if (!IsBlocked(line.fK, member))
                PassOn(member, line);
        }
    }
}
