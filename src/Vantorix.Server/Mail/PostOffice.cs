namespace Vantorix.Server;

/// <summary>A player's letters, the newest first.</summary>
public sealed class Mailbox
{
    public List<Inbox> letters = [];
    public List<string> blocked = [], readGlobal = [];

    /// <summary>When each letter to all players came to this one.</summary>
    public Dictionary<string, long> cameGlobal = [];

    /// <summary>How many he has written on that day.</summary>
    public int day, written;
}

/// <summary>Brings letters to players.</summary>
public sealed class PostOffice(Store store, ServerClock clock)
{
    /// <summary>
    /// Gifts that wait are counted apart: there is room for more than a year of them. Without an end somebody could fill his own box with
    /// fees that come back from clans, and a full record refuses the prizes of all who are paid with him.
    /// </summary>
    const int MostLetters = 50, MostGifts = 500;

    const int MostBlocked = 200;

    public Mailbox BoxOf(string id) => store.Get<Mailbox>(id);

    public void Put(string id, Mailbox box) => store.Put(id, box);

    public bool Knows(string id) => Rival.IsOne(id) || store.Find<Credentials>(id) != null;

    /// <summary>Whose list of blocked players has changed.</summary>
    public event Action<string>? Blocked;

    /// <summary>None of these players is heard by him any more, and none learns of it.</summary>
    public IReadOnlyCollection<string> BlockedBy(string id) => BoxOf(id).blocked;

    /// <summary>False if he has blocked as many as one may.</summary>
    public bool Block(string id, string other)
    {
        Mailbox box = BoxOf(id);
        if (box.blocked.Contains(other))
            return true;
        if (box.blocked.Count >= MostBlocked)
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

    /// <summary>Somebody made up has a letter of that player, with these words.</summary>
    public Action<string, string, string>? CameToRival { get; set; }

    static bool IsSpent(Inbox letter) => letter.read || letter.itemsType.Length == 0;

    /// <summary>In a full box the oldest makes room that has nothing left to give: neither a flood of words nor later gifts wash one away.</summary>
    public void Deliver(string to, Inbox letter)
    {
        to = PlayerIds.Find(store, to, letter.userId);
        if (Rival.IsOne(to))
        {
            CameToRival?.Invoke(letter.userId, to, letter.text);
            return;
        }
        Mailbox box = BoxOf(to);
        if (box.blocked.Contains(letter.userId))
            return;
        (letter.ibId, letter.toUserId, letter.time) = (Guid.NewGuid().ToString("N"), to, clock.UtcMilliseconds);
        box.letters.Insert(0, letter);
        MakeRoom(box.letters, IsSpent, MostLetters);
        MakeRoom(box.letters, static letter => !IsSpent(letter), MostGifts);
        Put(to, box);
    }

    /// <summary>What was read goes first, then the oldest of whoever has written most: he washes away nobody else's letters.</summary>
    static void MakeRoom(List<Inbox> letters, Predicate<Inbox> kind, int most)
    {
        List<Inbox> all = letters.FindAll(kind);
        if (all.Count > most)
            letters.Remove(all.FindLast(static letter => letter.read) ?? Enumerable.Reverse(all).GroupBy(static letter => letter.userId).MaxBy(static one => one.Count())!.First());
    }
}
