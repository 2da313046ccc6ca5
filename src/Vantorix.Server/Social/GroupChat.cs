namespace Vantorix.Server;

/// <summary>
/// Lets players write and read in the chats with many players: that of their clan, and the world channel.
/// </summary>
sealed class GroupChat(
    Store store,
    ClanRegistry clans,
    ChatChannels channels,
    WorldChannel world,
    SimulatedWorldChat simulatedChat,
    MailService mail,
    Presence presence,
    PlayerDirectory players,
    ContactLimits limits,
    ChatInvitations invitations,
    SimulatedClanAnswers simulatedAnswers
)
{
    /// <summary>Returns the name of the channel of a player's clan, or null if he has no clan.</summary>
    string? FindClanChannel(string id) =>
        clans.Find(clans.GetPlayer(id).Member.ClanId) is { } clan ? ChatChannels.GetChannel(clan) : null;

    /// <summary>Adds a player's message to the chat of his clan. Returns false if he may not write there now.</summary>
    public bool TryPostToClan(string id, FriendRecord record, SocialRequest request) =>
        TryPost(id, record, FindClanChannel(id), request);

    /// <summary>Adds a player's message to the world channel. Returns false if he may not write there now.</summary>
    public bool TryPostToWorld(string id, FriendRecord record, SocialRequest request) =>
        TryPost(id, record, ChatChannels.World, request);

    bool TryPost(string id, FriendRecord record, string? channel, SocialRequest request)
    {
        string text = PlayerCards.CleanMessage(request.Text ?? "", SocialProtocol.MaxPublicMessageLength);
        if (channel == null || text == "" || !limits.AllowMessage(id, channel))
            return false;
        bool isInvitation = ChatInvitations.IsInvitation(text);
        PlayerInfo speaker = new(id, record.Name, record.Avatar);
        channels.Post(channel, speaker, text, caller: isInvitation ? request.MatchCaller : null);
        if (isInvitation)
            invitations.Add(channel, text);
        if (channel != ChatChannels.World)
            simulatedAnswers.Schedule(channel, id);
        return true;
    }

    /// <summary>Sends a player the chat of his clan.</summary>
    public void SendClanChat(LiveConnection connection)
    {
        List<ChatMessage> messages = GetMessages(connection.PlayerId, FindClanChannel(connection.PlayerId));
        connection.SendJson(new ChatHistoryMessage(SocialProtocol.ClanChatHistory, messages));
    }

    /// <summary>Sends a player the world channel, and all that is written there until he leaves it.</summary>
    public void EnterWorldChat(LiveConnection connection)
    {
        simulatedChat.CatchUp();
        List<ChatMessage> messages = GetMessages(connection.PlayerId, ChatChannels.World);
        connection.SendJson(new ChatHistoryMessage(SocialProtocol.WorldChatHistory, messages));
        world.Enter(connection);
    }

    public void LeaveWorldChat(LiveConnection connection) => world.Leave(connection);

    /// <summary>Returns the messages of a channel, without those of players whom the reader has blocked.</summary>
    List<ChatMessage> GetMessages(string id, string? channel)
    {
        if (channel == null)
            return [];
        invitations.RemoveOld(channel);
        IReadOnlyCollection<string> blockedIds = mail.GetBlockedIds(id);
        return channels.GetMessages(channel).FindAll(message => !blockedIds.Contains(message.SenderId));
    }

    /// <summary>
    /// Sends a new message to all members of a clan, including its author, so that everybody sees the same order. If a
    /// message was removed, sends the whole chat again. For the world channel, <see cref="WorldChannel"/> does this.
    /// </summary>
    /// <param name="message">The new message, or null if one was removed.</param>
    public void SendClanChatChange(string channel, ChatMessage? message)
    {
        // The name of the channel is also the key of the clan's record.
        List<string> members = store.Find<Clan>(channel)?.MemberIds ?? [];
        foreach (string member in members.Where(presence.IsOnline))
        {
            if (message == null)
                presence.SendTo(
                    member,
                    new ChatHistoryMessage(SocialProtocol.ClanChatHistory, GetMessages(member, channel))
                );
            else if (!players.IsBlocked(message.SenderId, member))
                presence.SendTo(member, message);
        }
    }
}
