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

    /// <summary>Number of messages that he has written on that day.</summary>
    [JsonPropertyName("day")]
    public int LastWritingDay;

    [JsonPropertyName("written")]
    public int MessagesOnLastDay;
}

/// <summary>Delivers mail to players.</summary>
public sealed class MailService(Store store, ServerClock clock)
{
    /// <summary>
    /// Unclaimed gifts have their own limit, enough for more than a year. Without one, a player could fill his mailbox
    /// with refunded clan fees until it is too large to save, which would also block the prizes of everybody paid in
    /// the same turn.
    /// </summary>
    const int MaxMessages = 50;
    const int MaxGifts = 500;

    const int MaxBlocked = 200;

    public Mailbox BoxOf(string id) => store.Get<Mailbox>(id);

    public void Put(string id, Mailbox box) => store.Put(id, box);

    public bool PlayerExists(string id) => SimulatedPlayer.IsSimulated(id) || store.Find<Credentials>(id) != null;

    /// <summary>Raised with the id of a player whose block list has changed.</summary>
    public event Action<string>? BlockListChanged;

    /// <summary>Players whose messages he does not receive. They never learn of it.</summary>
    public IReadOnlyCollection<string> BlockedBy(string id) => BoxOf(id).BlockedSenderIds;

    /// <summary>Returns false if the block list is full.</summary>
    public bool Block(string id, string other)
    {
        Mailbox box = BoxOf(id);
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
        Mailbox box = BoxOf(id);
        if (!box.BlockedSenderIds.Remove(other))
            return;
        Put(id, box);
        BlockListChanged?.Invoke(id);
    }

    /// <summary>Called with sender, recipient and text when a simulated player receives mail.</summary>
    public Action<string, string, string>? SimulatedPlayerReceived { get; set; }

    static bool HasNothingToClaim(MailMessage letter) => letter.IsRead || letter.Items.Length == 0;

    /// <summary>
    /// Delivers a message. Messages with and without unclaimed items have separate limits, so that neither spam nor
    /// later gifts push out a gift.
    /// </summary>
    public void Deliver(string to, MailMessage letter)
    {
        to = PlayerIds.Resolve(store, to, letter.SenderId);
        if (SimulatedPlayer.IsSimulated(to))
        {
            SimulatedPlayerReceived?.Invoke(letter.SenderId, to, letter.Text);
            return;
        }
        Mailbox box = BoxOf(to);
        if (box.BlockedSenderIds.Contains(letter.SenderId))
            return;
        letter.Id = Guid.NewGuid().ToString("N");
        letter.RecipientId = to;
        letter.Time = clock.UtcMilliseconds;
        box.Messages.Insert(0, letter);
        MakeRoom(box.Messages, HasNothingToClaim, MaxMessages);
        MakeRoom(box.Messages, static letter => !HasNothingToClaim(letter), MaxGifts);
        Put(to, box);
    }

    /// <summary>
    /// Removes one message if there are too many: the oldest that was read, otherwise the oldest from the most frequent
    /// sender, so that spam only pushes out spam.
    /// </summary>
    static void MakeRoom(List<MailMessage> letters, Predicate<MailMessage> kind, int maxCount)
    {
        List<MailMessage> sameKind = letters.FindAll(kind);
        if (sameKind.Count <= maxCount)
            return;
        MailMessage? oldestRead = sameKind.FindLast(static letter => letter.IsRead);
        if (oldestRead != null)
        {
            letters.Remove(oldestRead);
            return;
        }
        IEnumerable<MailMessage> oldestFirst = Enumerable.Reverse(sameKind);
        IGrouping<string, MailMessage> mostFrequent = oldestFirst
            .GroupBy(static letter => letter.SenderId)
            .MaxBy(static sender => sender.Count())!;
        letters.Remove(mostFrequent.First());
    }
}
