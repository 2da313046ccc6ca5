namespace Vantorix.Server;

/// <summary>A player's mail, newest first.</summary>
public sealed class Mailbox
{
    public List<Inbox> letters = [];
    public List<string> blocked = [];
    public List<string> readGlobal = [];

    /// <summary>When the player received each message that was sent to all players.</summary>
    public Dictionary<string, long> cameGlobal = [];

    /// <summary>Number of messages that he has written on that day.</summary>
    public int day;
    public int written;
}

/// <summary>Delivers mail to players.</summary>
public sealed class PostOffice(Store store, ServerClock clock)
{
    /// <summary>
    /// Unclaimed gifts have their own limit, enough for more than a year. Without one, a player could fill his mailbox
    /// with refunded clan fees until it is too large to save, which would also block the prizes of everybody paid in
    /// the same turn.
    /// </summary>
    const int MaxLetters = 50;
    const int MaxGifts = 500;

    const int MaxBlocked = 200;

    public Mailbox BoxOf(string id) => store.Get<Mailbox>(id);

    public void Put(string id, Mailbox box) => store.Put(id, box);

    public bool PlayerExists(string id) => SimulatedPlayer.IsSimulated(id) || store.Find<Credentials>(id) != null;

    /// <summary>Raised with the id of a player whose block list has changed.</summary>
    public event Action<string>? Blocked;

    /// <summary>Players whose messages he does not receive. They never learn of it.</summary>
    public IReadOnlyCollection<string> BlockedBy(string id) => BoxOf(id).blocked;

    /// <summary>Returns false if the block list is full.</summary>
    public bool Block(string id, string other)
    {
        Mailbox box = BoxOf(id);
        if (box.blocked.Contains(other))
            return true;
        if (box.blocked.Count >= MaxBlocked)
            return false;
        box.blocked.Add(other);
        Put(id, box);
        Blocked?.Invoke(id);
        return true;
    }

    public void Unblock(string id, string other)
    {
        Mailbox box = BoxOf(id);
        if (!box.blocked.Remove(other))
            return;
        Put(id, box);
        Blocked?.Invoke(id);
    }

    /// <summary>Called with sender, recipient and text when a simulated player receives mail.</summary>
    public Action<string, string, string>? SimulatedPlayerReceived { get; set; }

    static bool HasNothingToClaim(Inbox letter) => letter.read || letter.itemsType.Length == 0;

    /// <summary>
    /// Delivers a message. Messages with and without unclaimed items have separate limits, so that neither spam nor
    /// later gifts push out a gift.
    /// </summary>
    public void Deliver(string to, Inbox letter)
    {
        to = PlayerIds.Find(store, to, letter.userId);
        if (SimulatedPlayer.IsSimulated(to))
        {
            SimulatedPlayerReceived?.Invoke(letter.userId, to, letter.text);
            return;
        }
        Mailbox box = BoxOf(to);
        if (box.blocked.Contains(letter.userId))
            return;
        letter.ibId = Guid.NewGuid().ToString("N");
        letter.toUserId = to;
        letter.time = clock.UtcMilliseconds;
        box.letters.Insert(0, letter);
        MakeRoom(box.letters, HasNothingToClaim, MaxLetters);
        MakeRoom(box.letters, static letter => !HasNothingToClaim(letter), MaxGifts);
        Put(to, box);
    }

    /// <summary>
    /// Removes one message if there are too many: the oldest that was read, otherwise the oldest from the most frequent
    /// sender, so that spam only pushes out spam.
    /// </summary>
    static void MakeRoom(List<Inbox> letters, Predicate<Inbox> kind, int maxCount)
    {
        List<Inbox> sameKind = letters.FindAll(kind);
        if (sameKind.Count <= maxCount)
            return;
        Inbox? oldestRead = sameKind.FindLast(static letter => letter.read);
        if (oldestRead != null)
        {
            letters.Remove(oldestRead);
            return;
        }
        IEnumerable<Inbox> oldestFirst = Enumerable.Reverse(sameKind);
        IGrouping<string, Inbox> mostFrequent = oldestFirst
            .GroupBy(static letter => letter.userId)
            .MaxBy(static sender => sender.Count())!;
        letters.Remove(mostFrequent.First());
    }
}
