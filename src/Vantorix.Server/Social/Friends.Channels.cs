namespace Vantorix.Server;

// Chat with many players: in the clan, and in the world channel.
sealed partial class Friends
{
    /// <summary>Returns the name of the channel of a player's clan, or null if he has no clan.</summary>
    string? ChannelOfClan(string id) =>
        clans.Find(clans.GetPlayer(id).Member.ClanId) is { } clan ? ChatChannels.ChannelOf(clan) : null;

    /// <summary>Adds a player's message to a channel, or returns it to him if he may not write there now.</summary>
    void PostToChannel(LiveConnection connection, FriendRecord record, string? channel, SocialRequest request)
    {
        string text = PlayerCards.CleanMessage(request.Text ?? "", SocialProtocol.MaxPublicMessageLength);
        if (channel == null || text == "" || !chatLimit.Allow(connection.PlayerId, channel))
        {
            ReturnMessage(connection, request);
            return;
        }
        bool isInvitation = IsMatchInvitation(text);
        PlayerInfo speaker = new(connection.PlayerId, record.Name, record.Avatar);
        channels.Post(channel, speaker, text, caller: isInvitation ? request.MatchCaller : null);
        if (isInvitation && chatInvitations.Add(text))
        {
            long opensUntil = Environment.TickCount64 + (long)RoomOpenTimeout.TotalMilliseconds;
            RemoveWhenClosed(channel, text, opensUntil);
        }
        if (channel != ChatChannels.World)
            SimulateClanAnswer(channel, connection.PlayerId);
    }

    /// <summary>Returns the messages of a channel, without those of players whom the reader has blocked.</summary>
    List<ChatMessage> MessagesFor(string id, string? channel)
    {
        if (channel == null)
            return [];
        RemoveOldInvitations(channel);
        IReadOnlyCollection<string> blocked = mail.BlockedBy(id);
        return channels.MessagesIn(channel).FindAll(message => !blocked.Contains(message.SenderId));
    }

    /// <summary>
    /// Sends a new message to all members of a clan, including its author, so that everybody sees the same order. For
    /// the world channel, <see cref="WorldChannel"/> does this.
    /// </summary>
    /// <param name="message">The new message, or null to send the whole chat again.</param>
    void SendToClan(string channel, ChatMessage? message)
    {
        List<string> members = store.Find<Clan>(channel)?.MemberIds ?? [];
        foreach (string member in members.Where(online.IsOnline))
        {
            if (message == null)
                SendToPlayer(
                    member,
                    new ChatHistoryMessage(SocialProtocol.ClanChatHistory, MessagesFor(member, channel))
                );
            else if (!IsBlocked(message.SenderId, member))
                SendToPlayer(member, message);
        }
    }
}
