namespace Vantorix.Server;

// Chat with many players: in the clan, and in the world channel.
sealed partial class Friends
{
    /// <summary>Returns null for a player without a clan.</summary>
    string? ChannelOfClan(string id) =>
        clans.Find(clans.GetMate(id).member.clanId) is { } clan ? ChatChannels.ChannelOf(clan) : null;

    void PostToChannel(Visitor visitor, FriendBook book, string? channel, SocialRequest request)
    {
        string text = PlayerCards.CleanMessage(request.t ?? "", SocialDoor.LongestInPublic);
        if (channel == null || text == "" || !chatLimit.Allow(visitor.Id, channel))
        {
            Refuse(visitor, request);
            return;
        }
        bool isInvitation = IsMatchInvitation(text);
        UserDataSocket speaker = new(visitor.Id, book.name, book.avatar);
        talks.Say(channel, speaker, text, caller: isInvitation ? request.by : null);
        if (isInvitation && chatInvitations.Add(text))
            RemoveWhenClosed(channel, text, Environment.TickCount64 + (long)RoomOpenTimeout.TotalMilliseconds);
        if (channel != ChatChannels.World)
            SimulateClanAnswer(channel, visitor.Id);
    }

    List<ChatReceipt> MessagesFor(string id, string? channel)
    {
        if (channel == null)
            return [];
        RemoveOldInvitations(channel);
        IReadOnlyCollection<string> blocked = post.BlockedBy(id);
        return talks.In(channel).FindAll(line => !blocked.Contains(line.fK));
    }

    /// <summary>
    /// Sends a line to all members, including its author, so that everybody sees the same order. Without a line, sends
    /// the whole chat again. The world channel has a class of its own.
    /// </summary>
    void SendToClan(string channel, ChatReceipt? line)
    {
        foreach (string member in (store.Find<Clan>(channel)?.members ?? []).Where(online.Has))
        {
            if (line == null)
                SendToPlayer(member, new ClanTalkRes(SocialDoor.ClanTalk, MessagesFor(member, channel)));
            else if (!IsBlocked(line.fK, member))
                SendToPlayer(member, line);
        }
    }
}
