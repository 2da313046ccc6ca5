using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The latest messages of a channel, oldest first.</summary>
[StoredAs("ChannelTalk")]
public sealed class ChannelHistory
{
    [JsonPropertyName("messages")]
    public List<ChatMessage> Messages = [];

    /// <summary>
    /// Whether <see cref="ChatMessage.IsMarkedAsTextKey"/> is set correctly in all messages. It is missing in those of
    /// older servers, so it has to be guessed.
    /// </summary>
    [JsonPropertyName("isMarked")]
    public bool HasTextKeyMarks;
}

/// <summary>
/// Chats with many players: one for each clan, and the world channel. Some messages are keys of texts that games show
/// in the player's language. Only simulated players and the server itself write those.
/// </summary>
public sealed class ChatChannels(Store store, ServerClock clock)
{
    /// <summary>Name of the channel of all players on this server.</summary>
    public const string World = "talk:world";

    internal const int MaxMessages = 60;

    /// <summary>Returns the name of a clan's channel.</summary>
    public static string GetChannel(Clan clan) => ClanRegistry.GetKey(clan.Info.Id);

    /// <summary>
    /// Called with the name of a clan's channel and each new message in it, or with null if one was removed. Set by
    /// <see cref="SocialEndpoint"/>, which informs the members.
    /// </summary>
    public Action<string, ChatMessage?>? ClanChatChanged { get; set; }

    /// <summary>Raised with each new message in the world channel, or with null if one was removed.</summary>
    public event Action<ChatMessage?>? WorldChatChanged;

    public List<ChatMessage> GetMessages(string channel) => ReadHistory(channel).Messages;

    ChannelHistory ReadHistory(string channel)
    {
        ChannelHistory chat = store.Get<ChannelHistory>(channel);
        if (!chat.HasTextKeyMarks)
        {
            chat.Messages = chat.Messages.ConvertAll(static message =>
                message with
                {
                    IsMarkedAsTextKey = LooksLikeTextKey(message),
                }
            );
            chat.HasTextKeyMarks = true;
        }
        return chat;
    }

    static bool LooksLikeTextKey(ChatMessage message) =>
        SimulatedPlayer.IsSimulated(message.SenderId)
        || message.Text.StartsWith(SimulatedClanChat.LinePrefix, StringComparison.Ordinal);

    /// <summary>Adds a message to a channel, and sends it to everybody who reads the channel.</summary>
    /// <param name="text">Clean text, or the key of a text.</param>
    /// <param name="time">Null for the current time.</param>
    /// <param name="isTextKey">
    /// Whether the text is a key although the sender is a real player. With simulated players, it always is one.
    /// </param>
    /// <param name="caller">Level and power of the sender, if he invites everybody to a match.</param>
    public void Post(
        string channel,
        PlayerInfo sender,
        string text,
        DateTime? time = null,
        bool isTextKey = false,
        MatchCaller? caller = null
    )
    {
        ChannelHistory chat = ReadHistory(channel);
        ChatMessage message = new(
            SocialProtocol.ClanMessage,
            text,
            sender.Id,
            time is { } past ? ServerClock.ToMilliseconds(past) : clock.UtcMilliseconds,
            sender.Name,
            sender.Avatar,
            isTextKey || SimulatedPlayer.IsSimulated(sender.Id),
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
        ChannelHistory chat = ReadHistory(channel);
        if (chat.Messages.RemoveAll(shouldRemove) == 0)
            return;
        store.Put(channel, chat);
        NotifyReaders(channel, null);
    }

    /// <param name="message">The new message, or null if one was removed.</param>
    void NotifyReaders(string channel, ChatMessage? message)
    {
        if (channel == World)
            WorldChatChanged?.Invoke(message);
        else
            ClanChatChanged?.Invoke(channel, message);
    }
}
