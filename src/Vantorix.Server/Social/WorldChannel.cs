using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Sends the world channel to players who have it open. However many players write, a game receives an update at most
/// once a second.
/// </summary>
public sealed class WorldChannel
{
    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    readonly ChatChannels talks;
    readonly TurnQueue turns;
    readonly MailService post;

    /// <summary>Games that have the channel open, each with the ids that its player has blocked.</summary>
    readonly Dictionary<LiveConnection, HashSet<string>> watchers = [];

    readonly List<ChatMessage> pendingMessages = [];
    bool isThrottled;
    bool needsFullUpdate;

    public WorldChannel(ChatChannels talks, MailService post, TurnQueue turns)
    {
        this.talks = talks;
        this.turns = turns;
        this.post = post;
        talks.SaidToWorld += AddMessage;
        post.BlockListChanged += id =>
        {
            foreach (LiveConnection watcher in watchers.Keys.Where(watcher => watcher.PlayerId == id).ToArray())
                Enter(watcher);
        };
    }

    public bool IsWatched => watchers.Count > 0;

    public IEnumerable<string> Watchers => watchers.Keys.Select(static visitor => visitor.PlayerId);

    public void Enter(LiveConnection visitor) => watchers[visitor] = [.. post.BlockedBy(visitor.PlayerId)];

    public void Leave(LiveConnection visitor) => watchers.Remove(visitor);

    void AddMessage(ChatMessage? line)
    {
        // A player who opens the channel receives all of it, so nothing has to be collected for him.
        if (!IsWatched)
            return;
        needsFullUpdate |= line == null;
        if (line != null)
            pendingMessages.Add(line);
        if (pendingMessages.Count > ChatChannels.MaxMessages)
            pendingMessages.RemoveAt(0);
        if (!isThrottled)
            SendUpdate();
    }

    void SendUpdate()
    {
        isThrottled = pendingMessages.Count > 0 || needsFullUpdate;
        if (!isThrottled)
            return;
        turns.RunLater(UpdateInterval, SendUpdate);
        if (needsFullUpdate)
        {
            pendingMessages.Clear();
            pendingMessages.AddRange(talks.MessagesIn(ChatChannels.World));
        }
        string all = Write(pendingMessages);
        foreach ((LiveConnection watcher, HashSet<string> blocked) in watchers)
        {
            string update = pendingMessages.Exists(line => blocked.Contains(line.SenderId))
                ? Write(pendingMessages.FindAll(line => !blocked.Contains(line.SenderId)))
                : all;
            if (update != "")
                watcher.Send(update);
        }
        pendingMessages.Clear();
        needsFullUpdate = false;
    }

    string Write(List<ChatMessage> lines) =>
        lines.Count == 0 && !needsFullUpdate
            ? ""
            : JsonSerializer.Serialize(
                new ChatHistoryMessage(
                    needsFullUpdate ? SocialProtocol.WorldChatHistory : SocialProtocol.NewWorldMessages,
                    lines
                )
            );
}
