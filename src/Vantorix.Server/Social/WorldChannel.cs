using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Sends the world channel to players who have it open. However many players write, a game receives an update at most
/// once a second.
/// </summary>
public sealed class WorldChannel
{
    static readonly TimeSpan Beat = TimeSpan.FromSeconds(1);

    readonly ChatChannels talks;
    readonly TurnQueue turns;
    readonly PostOffice post;

    /// <summary>Games that have the channel open, each with the ids that its player has blocked.</summary>
    readonly Dictionary<Visitor, HashSet<string>> watchers = [];

    readonly List<ChatReceipt> news = [];
    bool isThrottled,
        needsFullUpdate;

    public WorldChannel(ChatChannels talks, PostOffice post, TurnQueue turns)
    {
        this.talks = talks;
        this.turns = turns;
        this.post = post;
        talks.SaidToWorld += AddMessage;
        post.Blocked += id =>
        {
            foreach (Visitor watcher in watchers.Keys.Where(watcher => watcher.Id == id).ToArray())
                Enter(watcher);
        };
    }

    public bool IsWatched => watchers.Count > 0;

    public IEnumerable<string> Watchers => watchers.Keys.Select(static visitor => visitor.Id);

    public void Enter(Visitor visitor) => watchers[visitor] = [.. post.BlockedBy(visitor.Id)];

    public void Leave(Visitor visitor) => watchers.Remove(visitor);

    void AddMessage(ChatReceipt? line)
    {
        // A player who opens the channel receives all of it, so nothing has to be collected for him.
        if (!IsWatched)
            return;
        needsFullUpdate |= line == null;
        if (line != null)
            news.Add(line);
        if (news.Count > ChatChannels.MaxMessages)
            news.RemoveAt(0);
        if (!isThrottled)
            SendUpdate();
    }

    void SendUpdate()
    {
        isThrottled = news.Count > 0 || needsFullUpdate;
        if (!isThrottled)
            return;
        turns.RunLater(Beat, SendUpdate);
        if (needsFullUpdate)
        {
            news.Clear();
            news.AddRange(talks.In(ChatChannels.World));
        }
        string all = Write(news);
        foreach ((Visitor watcher, HashSet<string> blocked) in watchers)
        {
            string update = news.Exists(line => blocked.Contains(line.fK))
                ? Write(news.FindAll(line => !blocked.Contains(line.fK)))
                : all;
            if (update != "")
                watcher.Send(update);
        }
        news.Clear();
        needsFullUpdate = false;
    }

    string Write(List<ChatReceipt> lines) =>
        lines.Count == 0 && !needsFullUpdate
            ? ""
            : JsonSerializer.Serialize(
                new ClanTalkRes(needsFullUpdate ? SocialDoor.WorldTalk : SocialDoor.WorldNews, lines)
            );
}
