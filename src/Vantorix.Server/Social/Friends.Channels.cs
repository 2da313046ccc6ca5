namespace Vantorix.Server;

// Chat with many players: in the clan, and in the world channel.
sealed partial class Friends
{
    /// <summary>Returns null for a player without a clan.</summary>
    string? ChannelOfClan(string id) =>
        clans.Find(clans.GetMate(id).Member.ClanId) is { } clan ? ChatChannels.ChannelOf(clan) : null;

    void PostToChannel(LiveConnection visitor, FriendRecord record, string? channel, SocialRequest request)
    {
        string text = PlayerCards.CleanMessage(request.Text ?? "", SocialProtocol.MaxPublicMessageLength);
        if (channel == null || text == "" || !chatLimit.Allow(visitor.PlayerId, channel))
        {
            Refuse(visitor, request);
            return;
        }
        bool isInvitation = IsMatchInvitation(text);
        FriendInfo speaker = new(visitor.PlayerId, record.Name, record.Avatar);
        channels.Say(channel, speaker, text, caller: isInvitation ? request.MatchCaller : null);
        if (isInvitation && chatInvitations.Add(text))
        {
            long opensUntil = Environment.TickCount64 + (long)RoomOpenTimeout.TotalMilliseconds;
            RemoveWhenClosed(channel, text, opensUntil);
        }
        if (channel != ChatChannels.World)
            SimulateClanAnswer(channel, visitor.PlayerId);
    }

    List<ChatMessage> MessagesFor(string id, string? channel)
    {
        if (channel == null)
            return [];
        RemoveOldInvitations(channel);
        IReadOnlyCollection<string> blocked = mail.BlockedBy(id);
        return channels.MessagesIn(channel).FindAll(line => !blocked.Contains(line.SenderId));
    }

    /// <summary>
    /// Sends a line to all members, including its author, so that everybody sees the same order. Without a line, sends
    /// the whole chat again. The world channel has a class of its own.
    /// </summary>
    void SendToClan(string channel, ChatMessage? line)
    {
        List<string> members = store.Find<Clan>(channel)?.MemberIds ?? [];
        foreach (string member in members.Where(online.IsOnline))
        {
            if (line == null)
                SendToPlayer(
                    member,
                    new ChatHistoryMessage(SocialProtocol.ClanChatHistory, MessagesFor(member, channel))
                );
            else if (!IsBlocked(line.SenderId, member))
                SendToPlayer(member, line);
        }
    }
}
