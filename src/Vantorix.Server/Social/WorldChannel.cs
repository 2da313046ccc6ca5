using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Sends the world channel to players who have it open. However many players write, a game receives an update at most
/// once a second.
/// </summary>
public sealed class WorldChannel
{
    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly ChatChannels channels;
    readonly TurnQueue turns;
    readonly MailService mail;

    /// <summary>Games that have the channel open, each with the ids that its player has blocked.</summary>
    readonly Dictionary<LiveConnection, HashSet<string>> watchers = [];

    /// <summary>New messages, which are sent with the next update.</summary>
    readonly List<ChatMessage> pendingMessages = [];

    /// <summary>
    /// Whether the last update was less than a second ago. New messages then wait for the next update.
    /// </summary>
    bool isThrottled;

    /// <summary>Whether a message was removed, so that games need the whole chat again.</summary>
    bool needsFullUpdate;

    public WorldChannel(ChatChannels channels, MailService mail, TurnQueue turns)
    {
        this.channels = channels;
        this.turns = turns;
        this.mail = mail;
        channels.WorldChatChanged += OnChatChanged;
        mail.BlockListChanged += id =>
        {
            // Entering again updates the ids that he has blocked.
            foreach (LiveConnection watcher in watchers.Keys.Where(watcher => watcher.PlayerId == id).ToArray())
                Enter(watcher);
        };
    }

    public bool IsWatched => watchers.Count > 0;

    /// <summary>Ids of the players who have the channel open.</summary>
    public IEnumerable<string> Watchers => watchers.Keys.Select(static connection => connection.PlayerId);

    public void Enter(LiveConnection connection) => watchers[connection] = [.. mail.GetBlockedIds(connection.PlayerId)];

    public void Leave(LiveConnection connection) => watchers.Remove(connection);

    /// <param name="message">The new message, or null if one was removed.</param>
    void OnChatChanged(ChatMessage? message)
    {
        // A player who opens the channel receives all of it, so nothing has to be collected for him.
        if (!IsWatched)
            return;
        if (message == null)
            needsFullUpdate = true;
        else
            pendingMessages.Add(message);
        if (pendingMessages.Count > ChatChannels.MaxMessages)
            pendingMessages.RemoveAt(0);
        if (!isThrottled)
            SendUpdate();
    }

    /// <summary>
    /// Sends everything that is new, and comes back a second later. Stops when there is nothing to send.
    /// </summary>
    void SendUpdate()
    {
        bool hasNews = pendingMessages.Count > 0 || needsFullUpdate;
        isThrottled = hasNews;
        if (!hasNews)
            return;
        turns.RunLater(UpdateInterval, SendUpdate);
        if (needsFullUpdate)
        {
            pendingMessages.Clear();
            pendingMessages.AddRange(channels.GetMessages(ChatChannels.World));
        }
        // Most players have blocked nobody who has written, so they all get the same text.
        string updateForMost = CreateUpdate(pendingMessages);
        foreach ((LiveConnection watcher, HashSet<string> blockedIds) in watchers)
        {
            bool needsOwnUpdate = pendingMessages.Exists(message => blockedIds.Contains(message.SenderId));
            string update = needsOwnUpdate
                ? CreateUpdate(pendingMessages.FindAll(message => !blockedIds.Contains(message.SenderId)))
                : updateForMost;
            if (update != "")
                watcher.Send(update);
        }
        pendingMessages.Clear();
        needsFullUpdate = false;
    }

    /// <summary>Returns the update for a game, or an empty text if there is nothing to send.</summary>
    string CreateUpdate(List<ChatMessage> messages)
    {
        if (messages.Count == 0 && !needsFullUpdate)
            return "";
        int code = needsFullUpdate ? SocialProtocol.WorldChatHistory : SocialProtocol.NewWorldMessages;
        return JsonSerializer.Serialize(new ChatHistoryMessage(code, messages));
    }
}
