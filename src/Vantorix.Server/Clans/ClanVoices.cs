namespace Vantorix.Server;

/// <summary>Lets simulated members comment on events in their clan's chat, in the language of each reader.</summary>
public sealed class ClanVoices(Talks talks, ClanBook book)
{
    const int GreetingsKnown = 4;

    /// <summary>Simulated members do not send text, but the key of a text in the game.</summary>
    const string Greeting = "clan_greeting_";

    internal const string Line = "clan_says_";

    /// <summary>Number of texts in the game for each occasion.</summary>
    static readonly Dictionary<string, int> Lines = new() { ["hello"] = 4, ["welcome"] = 2, ["boss"] = 6, ["thanks"] = 6, ["gave"] = 6, ["rare"] = 2, ["role"] = 2 };

    public void Tell(Clan clan, MemberInfo speaker, string text) => talks.Say(Talks.Of(clan), new(speaker.userId, speaker.name, speaker.avaOff), text, isText: true);

    public static string Wish(ClanAidType what) => $"{Line}wish {(int)what}";

    /// <summary>
    /// Removes the chat messages about a withdrawn request for an item, and the comment on a rare item that follows it. Otherwise a player could
    /// flood the chat by asking and withdrawing.
    /// </summary>
    public void ForgetWish(Clan clan, ClanAid wish)
    {
        bool wasWish = false;
        talks.TakeBack(Talks.Of(clan), line =>
        {
            bool isAnswer = wasWish && line.tx && line.t.StartsWith(Line + "rare_", StringComparison.Ordinal);
            wasWish = line.tx && line.fK == wish.userId && line.t == Wish(wish.aidType);
            return wasWish || isAnswer;
        });
    }

    /// <summary>A simulated member welcomes the newcomer, and a simulated leader tells him how the clan works.</summary>
    public void Greet(Clan clan)
    {
        LetSay(clan, "welcome");
        if (book.Mates(clan).Find(static mate => mate.member.memberType == MemberType.LEADER) is { member: var leader } && Rival.IsOne(leader.userId))
            Tell(clan, leader, Greeting + (1 + clan.info.clanId % GreetingsKnown));
    }

    /// <summary>Lets a simulated member comment on an occasion, if the clan has one.</summary>
    public void LetSay(Clan clan, string occasion)
    {
        if (FindSpeaker(clan) is { } speaker)
            LetSay(clan, speaker, occasion);
    }

    /// <summary>Returns the simulated member who was last online.</summary>
    public MemberInfo? FindSpeaker(Clan clan) => book.Mates(clan).Where(static mate => Rival.IsOne(mate.member.userId)).MaxBy(static mate => mate.member.actTime)?.member;

    /// <summary>Chooses the text that has not been used for the longest time.</summary>
    public void LetSay(Clan clan, MemberInfo speaker, string occasion)
    {
        List<ChatReceipt> said = talks.In(Talks.Of(clan));
        int known = Lines[occasion];
        IEnumerable<string> lines = Enumerable.Range(clan.info.clanId + book.Today, known).Select(number => $"{Line}{occasion}_{1 + number % known}");
        Tell(clan, speaker, lines.MinBy(line => said.FindLastIndex(message => message.t == line))!);
    }
}
