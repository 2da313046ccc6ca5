namespace Vantorix.Server;

/// <summary>Made-up members join in the talk of their clan where something happens, in everybody's own language.</summary>
public sealed class ClanVoices(Talks talks, ClanBook book)
{
    const int GreetingsKnown = 4;

    /// <summary>The text of a made-up member is the name of one that the game has.</summary>
    const string Greeting = "clan_greeting_";

    internal const string Line = "clan_says_";

    /// <summary>How many lines the game has for each occasion.</summary>
    static readonly Dictionary<string, int> Lines = new() { ["hello"] = 4, ["welcome"] = 2, ["boss"] = 6, ["thanks"] = 6, ["gave"] = 6, ["rare"] = 2, ["role"] = 2 };

    public void Tell(Clan clan, MemberInfo speaker, string text) => talks.Say(Talks.Of(clan), new(speaker.userId, speaker.name, speaker.avaOff), text, isText: true);

    public static string Wish(ClanAidType what) => $"{Line}wish {(int)what}";

    /// <summary>Else whoever asks and changes his mind all day would fill the talk. What was said to a rare wish stands right after it, and goes, too.</summary>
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

    /// <summary>A member is glad, and a made-up leader tells the newcomer what one does here.</summary>
    public void Greet(Clan clan)
    {
        LetSay(clan, "welcome");
        if (book.Mates(clan).Find(static mate => mate.member.memberType == MemberType.LEADER) is { member: var leader } && Rival.IsOne(leader.userId))
            Tell(clan, leader, Greeting + (1 + clan.info.clanId % GreetingsKnown));
    }

    /// <summary>Somebody made up says something about it, if the clan has such a member.</summary>
    public void LetSay(Clan clan, string occasion)
    {
        if (FindSpeaker(clan) is { } speaker)
            LetSay(clan, speaker, occasion);
    }

    /// <summary>The one of them who was here last.</summary>
    public MemberInfo? FindSpeaker(Clan clan) => book.Mates(clan).Where(static mate => Rival.IsOne(mate.member.userId)).MaxBy(static mate => mate.member.actTime)?.member;

    /// <summary>The line that was not heard for the longest time.</summary>
    public void LetSay(Clan clan, MemberInfo speaker, string occasion)
    {
        List<ChatReceipt> said = talks.In(Talks.Of(clan));
        int known = Lines[occasion];
        IEnumerable<string> lines = Enumerable.Range(clan.info.clanId + book.Today, known).Select(number => $"{Line}{occasion}_{1 + number % known}");
        Tell(clan, speaker, lines.MinBy(line => said.FindLastIndex(message => message.t == line))!);
    }
}
