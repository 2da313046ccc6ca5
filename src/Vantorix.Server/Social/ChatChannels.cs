namespace Vantorix.Server;

/// <summary>The latest messages of a channel, oldest first.</summary>
public sealed class ChannelTalk
{
    public List<ChatReceipt> messages = [];

    /// <summary>
    /// Whether each message says if it is a text key. In records of older servers this has to be guessed.
    /// </summary>
    public bool isMarked;
}

/// <summary>Chats with many players: one for each clan, and the world channel.</summary>
public sealed class ChatChannels(Store store, ServerClock clock)
{
    /// <summary>The channel of all players on this server.</summary>
    public const string World = "talk:world";

    internal const int MaxMessages = 60;

    public static string ChannelOf(Clan clan) => ClanBook.Key(clan.info.clanId);

    /// <summary>
    /// Sends a message to the clan members who are online. Null means that a message was removed, so that they have to
    /// read the whole chat again. Set by <see cref="Friends"/>.
    /// </summary>
    public Action<string, ChatReceipt?>? SendToClan { get; set; }

    /// <summary>Raised with each new message in the world channel, or with null if one was removed.</summary>
    public event Action<ChatReceipt?>? SaidToWorld;

    public List<ChatReceipt> In(string channel) => Open(channel).messages;

    ChannelTalk Open(string channel)
    {
        ChannelTalk chat = store.Get<ChannelTalk>(channel);
        if (!chat.isMarked)
            chat.messages = chat.messages.ConvertAll(static line =>
                line with
                {
                    tx =
                        SimulatedPlayer.IsSimulated(line.fK)
                        || line.t.StartsWith(SimulatedClanChat.LinePrefix, StringComparison.Ordinal),
                }
            );
        chat.isMarked = true;
        return chat;
    }

    /// <param name="line">Clean text, or the key of a text that games translate.</param>
    /// <param name="time">Null for the current time.</param>
    /// <param name="isText">
    /// Whether the server lets a real player say a text key. Simulated players say nothing else.
    /// </param>
    public void Say(
        string channel,
        UserDataSocket speaker,
        string line,
        DateTime? time = null,
        bool isText = false,
        MatchCaller? caller = null
    )
    {
        ChannelTalk chat = Open(channel);
        ChatReceipt message = new(
            SocialDoor.ClanMessage,
            line,
            speaker.k,
            time is { } past ? ServerClock.ToMilliseconds(past) : clock.UtcMilliseconds,
            speaker.n,
            speaker.a,
            isText || SimulatedPlayer.IsSimulated(speaker.k),
            caller
        );
        chat.messages.Add(message);
        if (chat.messages.Count > MaxMessages)
            chat.messages.RemoveAt(0);
        store.Put(channel, chat);
        NotifyReaders(channel, message);
    }

    /// <summary>Removes messages that are of no use any more, such as expired invitations.</summary>
    public void RemoveMessages(string channel, Predicate<ChatReceipt> shouldRemove)
    {
        ChannelTalk chat = Open(channel);
        if (chat.messages.RemoveAll(shouldRemove) == 0)
            return;
        store.Put(channel, chat);
        NotifyReaders(channel, null);
    }

    void NotifyReaders(string channel, ChatReceipt? message)
    {
        if (channel == World)
            SaidToWorld?.Invoke(message);
        else
            SendToClan?.Invoke(channel, message);
    }
}
