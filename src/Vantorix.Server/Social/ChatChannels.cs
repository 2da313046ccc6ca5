using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The latest messages of a channel, oldest first.</summary>
[StoredAs("ChannelTalk")]
public sealed class ChannelHistory
{
    [JsonPropertyName("messages")]
    public List<ChatMessage> Messages = [];

    /// <summary>
    /// Whether each message says if it is a text key. In records of older servers this has to be guessed.
    /// </summary>
    [JsonPropertyName("isMarked")]
    public bool HasTextKeyMarks;
}

/// <summary>Chats with many players: one for each clan, and the world channel.</summary>
public sealed class ChatChannels(Store store, ServerClock clock)
{
    /// <summary>The channel of all players on this server.</summary>
    public const string World = "talk:world";

    internal const int MaxMessages = 60;

    public static string ChannelOf(Clan clan) => ClanRegistry.Key(clan.Info.Id);

    /// <summary>
    /// Sends a message to the clan members who are online. Null means that a message was removed, so that they have to
    /// read the whole chat again. Set by <see cref="Friends"/>.
    /// </summary>
    public Action<string, ChatMessage?>? SendToClan { get; set; }

    /// <summary>Raised with each new message in the world channel, or with null if one was removed.</summary>
    public event Action<ChatMessage?>? SaidToWorld;

    public List<ChatMessage> MessagesIn(string channel) => Open(channel).Messages;

    ChannelHistory Open(string channel)
    {
        ChannelHistory chat = store.Get<ChannelHistory>(channel);
        if (!chat.HasTextKeyMarks)
        {
            chat.Messages = chat.Messages.ConvertAll(static line => line with { IsTextKey = LooksLikeTextKey(line) });
            chat.HasTextKeyMarks = true;
        }
        return chat;
    }

    static bool LooksLikeTextKey(ChatMessage line) =>
        SimulatedPlayer.IsSimulated(line.SenderId)
        || line.Text.StartsWith(SimulatedClanChat.LinePrefix, StringComparison.Ordinal);

    /// <param name="line">Clean text, or the key of a text that games translate.</param>
    /// <param name="time">Null for the current time.</param>
    /// <param name="isText">
    /// Whether the server lets a real player say a text key. Simulated players say nothing else.
    /// </param>
    public void Say(
        string channel,
        FriendInfo speaker,
        string line,
        DateTime? time = null,
        bool isText = false,
        MatchCaller? caller = null
    )
    {
        ChannelHistory chat = Open(channel);
        ChatMessage message = new(
            SocialProtocol.ClanMessage,
            line,
            speaker.Id,
            time is { } past ? ServerClock.ToMilliseconds(past) : clock.UtcMilliseconds,
            speaker.Name,
            speaker.Avatar,
            isText || SimulatedPlayer.IsSimulated(speaker.Id),
            caller
        );
        chat.Messages.Add(message);
        if (chat.Messages.Count > MaxMessages)
            chat.Messages.RemoveAt(0);
        store.Put(channel, chat);
        NotifyReaders(channel, message);
    }

    /// <summary>Removes messages that are of no use any more, such as expired invitations.</summary>
    public void RemoveMessages(string channel, Predicate<ChatMessage> shouldRemove)
    {
        ChannelHistory chat = Open(channel);
        if (chat.Messages.RemoveAll(shouldRemove) == 0)
            return;
        store.Put(channel, chat);
        NotifyReaders(channel, null);
    }

    void NotifyReaders(string channel, ChatMessage? message)
    {
        if (channel == World)
            SaidToWorld?.Invoke(message);
        else
            SendToClan?.Invoke(channel, message);
    }
}
