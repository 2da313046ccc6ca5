using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A player's mail, newest first.</summary>
public sealed class Mailbox
{
    [JsonPropertyName("letters")]
    public List<MailMessage> Messages = [];

    [JsonPropertyName("blocked")]
    public List<string> BlockedSenderIds = [];

    [JsonPropertyName("readGlobal")]
    public List<string> ReadBroadcastIds = [];

    /// <summary>When the player received each message that was sent to all players.</summary>
    [JsonPropertyName("cameGlobal")]
    public Dictionary<string, long> BroadcastTimes = [];

    /// <summary>The last day on which he has written to other players.</summary>
    [JsonPropertyName("day")]
    public int LastWritingDay;

    /// <summary>How many messages he has written on that day.</summary>
    [JsonPropertyName("written")]
    public int MessagesOnLastDay;
}

/// <summary>Delivers mail to players.</summary>
public sealed class MailService(Store store, ServerClock clock)
{
    /// <summary>Limit for messages that bring nothing, or whose items were claimed.</summary>
    const int MaxMessages = 50;

    /// <summary>
    /// Limit for messages with unclaimed items, enough for more than a year. Without it, a player could fill his
    /// mailbox with refunded clan fees until it is too large to save. Prizes of clans are sent to all members in one
    /// turn, so one such mailbox would keep everybody from getting them.
    /// </summary>
    const int MaxGifts = 500;

    const int MaxBlocked = 200;

    public delegate void SimulatedMailHandler(string senderId, string simulatedId, string text);

    /// <summary>Called when a simulated player receives mail, so that he can answer.</summary>
    public SimulatedMailHandler? SimulatedPlayerReceived { get; set; }

    /// <summary>Raised with the id of a player whose block list has changed.</summary>
    public event Action<string>? BlockListChanged;

    public Mailbox GetMailbox(string id) => store.Get<Mailbox>(id);

    public void Put(string id, Mailbox box) => store.Put(id, box);

    public bool PlayerExists(string id) => SimulatedPlayer.IsSimulated(id) || PlayerIds.IsPlayer(store, id);

    /// <summary>Returns the ids of the players whom this one has blocked. They never learn of it.</summary>
    public IReadOnlyCollection<string> GetBlockedIds(string id) => GetMailbox(id).BlockedSenderIds;

    /// <summary>Returns false if the block list is full.</summary>
    public bool Block(string id, string other)
    {
        Mailbox box = GetMailbox(id);
        if (box.BlockedSenderIds.Contains(other))
            return true;
        if (box.BlockedSenderIds.Count >= MaxBlocked)
            return false;
        box.BlockedSenderIds.Add(other);
        Put(id, box);
        BlockListChanged?.Invoke(id);
        return true;
    }

    public void Unblock(string id, string other)
    {
        Mailbox box = GetMailbox(id);
        if (!box.BlockedSenderIds.Remove(other))
            return;
        Put(id, box);
        BlockListChanged?.Invoke(id);
    }

    static bool HasNothingToClaim(MailMessage message) => message.IsRead || message.Items.Length == 0;

    /// <summary>
    /// Delivers a message. Messages with and without unclaimed items have separate limits, so that neither spam nor
    /// later gifts push out a gift.
    /// </summary>
    public void Deliver(string to, MailMessage message)
    {
        if (SimulatedPlayer.IsSimulated(to))
        {
            SimulatedPlayerReceived?.Invoke(message.SenderId, to, message.Text);
            return;
        }
        Mailbox box = GetMailbox(to);
        if (box.BlockedSenderIds.Contains(message.SenderId))
            return;
        message.Id = Machine.CreateId();
        message.RecipientId = to;
        message.Time = clock.UtcMilliseconds;
        box.Messages.Insert(0, message);
        MakeRoom(box.Messages, HasNothingToClaim, MaxMessages);
        MakeRoom(box.Messages, static message => !HasNothingToClaim(message), MaxGifts);
        Put(to, box);
    }

    /// <summary>
    /// Removes one message if there are too many of a kind: the oldest that was read or, if none was read, the oldest
    /// from the most frequent sender, so that spam only pushes out spam.
    /// </summary>
    static void MakeRoom(List<MailMessage> messages, Predicate<MailMessage> isOfKind, int maxCount)
    {
        List<MailMessage> sameKind = messages.FindAll(isOfKind);
        if (sameKind.Count <= maxCount)
            return;
        MailMessage? oldestRead = sameKind.FindLast(static message => message.IsRead);
        if (oldestRead != null)
        {
            messages.Remove(oldestRead);
            return;
        }
        IEnumerable<MailMessage> oldestFirst = Enumerable.Reverse(sameKind);
        IGrouping<string, MailMessage> fromMostFrequentSender = oldestFirst
            .GroupBy(static message => message.SenderId)
            .MaxBy(static fromSender => fromSender.Count())!;
        messages.Remove(fromMostFrequentSender.First());
    }
}
