namespace Vantorix.Server;

/// <summary>What was last said in a channel, the oldest first.</summary>
public sealed class ChannelTalk
{
    public List<ChatReceipt> messages = [];

    /// <summary>Its lines tell themselves whether they name a text. Once the games had to guess.</summary>
    public bool isMarked;
}

/// <summary>What many say to each other: a clan among itself, and everybody in the world channel.</summary>
public sealed class Talks(Store store, ServerClock clock)
{
    /// <summary>The channel of everybody who is on this server.</summary>
    public const string World = "talk:world";

    internal const int Longest = 60;

    public static string Of(Clan clan) => ClanBook.Key(clan.info.clanId);

    /// <summary>Brings a line to those members of a clan who are here; none if one is gone, and they have to read anew. Set by the door through which players come.</summary>
    public Action<string, ChatReceipt?>? TellClan { get; set; }

    /// <summary>Somebody has said something to everybody; none if a line is gone.</summary>
    public event Action<ChatReceipt?>? SaidToWorld;

    public List<ChatReceipt> In(string channel) => Open(channel).messages;

    ChannelTalk Open(string channel)
    {
        ChannelTalk talk = store.Get<ChannelTalk>(channel);
        if (!talk.isMarked)
            talk.messages = talk.messages.ConvertAll(static line => line with { tx = Rival.IsOne(line.fK) || line.t.StartsWith(ClanVoices.Line, StringComparison.Ordinal) });
        talk.isMarked = true;
        return talk;
    }

    /// <param name="line">Cleaned, or the name of a text that each game says in its own language.</param>
    /// <param name="at">Now, if none is given.</param>
    /// <param name="isText">The server has put it into a player's mouth. Who is made up says nothing else.</param>
    public void Say(string channel, UserDataSocket speaker, string line, DateTime? at = null, bool isText = false, MatchCaller? by = null)
    {
        ChannelTalk talk = Open(channel);
        ChatReceipt message = new(SocialDoor.ClanMessage, line, speaker.k, at is { } past ? ServerClock.ToMilliseconds(past) : clock.UtcMilliseconds, speaker.n, speaker.a, isText || Rival.IsOne(speaker.k), by);
        talk.messages.Add(message);
        if (talk.messages.Count > Longest)
            talk.messages.RemoveAt(0);
        store.Put(channel, talk);
        Tell(channel, message);
    }

    /// <summary>Nobody has a use for it any more.</summary>
    public void TakeBack(string channel, Predicate<ChatReceipt> line)
    {
        ChannelTalk talk = Open(channel);
        if (talk.messages.RemoveAll(line) == 0)
            return;
        store.Put(channel, talk);
        Tell(channel, null);
    }

    void Tell(string channel, ChatReceipt? message)
    {
        if (channel == World)
            SaidToWorld?.Invoke(message);
        else
            TellClan?.Invoke(channel, message);
    }
}
