namespace Vantorix.Server;

/// <summary>
/// Lets simulated members comment on events in their clan's chat. They send no text, but the key of a text in the game,
/// so that everybody reads it in his own language.
/// </summary>
public sealed class SimulatedClanChat(ChatChannels channels, ClanRegistry clans)
{
    /// <summary>Number of texts with which a simulated leader greets newcomers.</summary>
    const int GreetingCount = 4;
    const string GreetingPrefix = "clan_greeting_";

    /// <summary>All other texts have keys such as "clan_says_hello_1".</summary>
    internal const string LinePrefix = "clan_says_";

    /// <summary>Number of lines for each occasion. A line is the key of a text in the game.</summary>
    static readonly Dictionary<string, int> LineCounts = new()
    {
        ["hello"] = 4,
        ["welcome"] = 2,
        ["boss"] = 6,
        ["thanks"] = 6,
        ["gave"] = 6,
        ["rare"] = 2,
        ["role"] = 2,
    };

    /// <summary>Writes a text of the game in the clan's chat.</summary>
    /// <param name="line">Key of the text, followed by values for its placeholders if it has any.</param>
    public void SendLine(Clan clan, ClanMember speaker, string line) =>
        channels.Post(
            ChatChannels.GetChannel(clan),
            new(speaker.PlayerId, speaker.Name, speaker.Avatar),
            line,
            isTextKey: true
        );

    public static string GetAidRequestText(ClanAidType item) => $"{LinePrefix}wish {(int)item}";

    /// <summary>
    /// Removes the chat messages about a withdrawn request for an item, and the comment on a rare item that follows it.
    /// Otherwise a player could flood the chat by asking and withdrawing.
    /// </summary>
    public void RemoveAidMessages(Clan clan, ClanAid aid)
    {
        bool IsRequest(ChatMessage message) =>
            message.IsMarkedAsTextKey
            && message.SenderId == aid.PlayerId
            && message.Text == GetAidRequestText(aid.Item);
        static bool IsComment(ChatMessage message) =>
            message.IsMarkedAsTextKey && message.Text.StartsWith(LinePrefix + "rare_", StringComparison.Ordinal);
        string channel = ChatChannels.GetChannel(clan);
        List<ChatMessage> messages = channels.GetMessages(channel);
        HashSet<ChatMessage> removedMessages = [.. messages.Where(IsRequest)];
        for (int i = 1; i < messages.Count; i++)
        {
            if (IsRequest(messages[i - 1]) && IsComment(messages[i]))
                removedMessages.Add(messages[i]);
        }
        channels.RemoveMessages(channel, removedMessages.Contains);
    }

    /// <summary>
    /// A simulated member welcomes the newcomer, and a simulated leader tells him how the clan works.
    /// </summary>
    public void Greet(Clan clan)
    {
        SendComment(clan, "welcome");
        if (clans.FindLeader(clan) is { IsSimulated: true } leader)
            SendLine(clan, leader.Member, GreetingPrefix + (1 + clan.Info.Id % GreetingCount));
    }

    /// <summary>Lets a simulated member comment on an occasion, if the clan has any.</summary>
    /// <param name="occasion">One of the <see cref="LineCounts"/>.</param>
    public void SendComment(Clan clan, string occasion)
    {
        if (FindSpeaker(clan) is { } speaker)
            SendComment(clan, speaker, occasion);
    }

    /// <summary>Sends the line for the occasion that has not been used for the longest time.</summary>
    public void SendComment(Clan clan, ClanMember speaker, string occasion)
    {
        List<ChatMessage> messages = channels.GetMessages(ChatChannels.GetChannel(clan));
        int lineCount = LineCounts[occasion];
        // If several lines were never used, the first of them is taken. So begin with another one in each clan and on
        // each day.
        int first = clan.Info.Id + clans.Today;
        IEnumerable<string> lines = Enumerable
            .Range(first, lineCount)
            .Select(number => $"{LinePrefix}{occasion}_{1 + number % lineCount}");
        string oldestLine = lines.MinBy(line => messages.FindLastIndex(message => message.Text == line))!;
        SendLine(clan, speaker, oldestLine);
    }

    /// <summary>Returns the simulated member who was last online.</summary>
    public ClanMember? FindSpeaker(Clan clan) =>
        clans
            .UpdateAndGetMembers(clan)
            .Where(static player => player.IsSimulated)
            .MaxBy(static player => player.Member.LastVisitTime)
            ?.Member;
}
