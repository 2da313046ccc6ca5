namespace Vantorix.Server;

/// <summary>What was last said in a clan.</summary>
public sealed class ClanTalk
{
    public List<ChatReceipt> messages = [];
}

/// <summary>The talk of members among themselves. Made-up ones join in where something happens, in everybody's own language.</summary>
public sealed class ClanTalks(Store store, ServerClock clock, ClanBook book)
{
    const int Longest = 60, GreetingsKnown = 4;

    /// <summary>The text of a made-up member is the name of one that the game has.</summary>
    const string Greeting = "clan_greeting_", Line = "clan_says_";

    /// <summary>How many lines the game has for each occasion.</summary>
    static readonly Dictionary<string, int> Lines = new() { ["hello"] = 4, ["welcome"] = 2, ["boss"] = 6, ["thanks"] = 6, ["gave"] = 6, ["rare"] = 2, ["role"] = 2 };

    /// <summary>Brings a line to somebody who is here. Set by the door through which players come.</summary>
    public Func<string, object, bool>? Reach { get; set; }

    Clan? ClanOf(string id) => book.Find(book.Mate(id).member.clanId);

    public List<ChatReceipt> Of(string id) => ClanOf(id) is { } clan ? store.Get<ClanTalk>(Key(clan)).messages : [];

    /// <summary>Returns who is to hear it: all members, the speaker too, so that all have the same order.</summary>
    public IEnumerable<string> Say(string id, ChatReceipt message)
    {
        if (message.t == "" || ClanOf(id) is not { } clan)
            return [];
        Add(clan, store.Get<ClanTalk>(Key(clan)), message);
        return clan.members;
    }

    public void Tell(Clan clan, MemberInfo speaker, string text)
    {
        ChatReceipt message = new(SocialDoor.ClanMessage, text, speaker.userId, clock.UtcMilliseconds, speaker.name, speaker.avaOff);
        Add(clan, store.Get<ClanTalk>(Key(clan)), message);
        clan.members.ForEach(id => Reach?.Invoke(id, message));
    }

    /// <summary>A member is glad, and a made-up leader tells the newcomer what one does here.</summary>
    public void Greet(Clan clan)
    {
        LetSay(clan, "welcome");
        if (book.Mates(clan).Find(static mate => mate.member.memberType == MemberType.LEADER) is { member: var leader } && Rival.IsOne(leader.userId))
            Tell(clan, leader, Greeting + (1 + clan.info.clanId % GreetingsKnown));
    }

    /// <summary>Somebody made up says something about it, if the clan has such a member: the one who was here last.</summary>
    public void LetSay(Clan clan, string occasion)
    {
        if (book.Mates(clan).Where(static mate => Rival.IsOne(mate.member.userId)).MaxBy(static mate => mate.member.actTime) is { } speaker)
            LetSay(clan, speaker.member, occasion);
    }

    /// <summary>The line that was not heard for the longest time.</summary>
    public void LetSay(Clan clan, MemberInfo speaker, string occasion)
    {
        List<ChatReceipt> said = store.Get<ClanTalk>(Key(clan)).messages;
        int known = Lines[occasion];
        IEnumerable<string> lines = Enumerable.Range(clan.info.clanId + book.Today, known).Select(number => $"{Line}{occasion}_{1 + number % known}");
        Tell(clan, speaker, lines.MinBy(line => said.FindLastIndex(message => message.t == line))!);
    }

    void Add(Clan clan, ClanTalk talk, ChatReceipt message)
    {
        talk.messages.Add(message);
        if (talk.messages.Count > Longest)
            talk.messages.RemoveAt(0);
        store.Put(Key(clan), talk);
    }

    static string Key(Clan clan) => ClanBook.Key(clan.info.clanId);
}
