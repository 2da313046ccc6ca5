using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>
/// What simulated players write. There are several lines for each occasion, such as "hello" or "boss". A line is an
/// emoticon or the key of a text, which games show in the player's language. Some occasions have a detail, which games
/// put into the text: for "level 20", a line is "pilot_says_level_1 20".
/// </summary>
public static partial class SimulatedChatLines
{
    /// <summary>Number of texts that the game has for each occasion.</summary>
    static readonly Dictionary<string, int> LineCounts = new()
    {
        ["hello"] = 6,
        ["talk"] = 9,
        ["asked"] = 6,
        ["level"] = 3,
        ["welcome"] = 3,
        ["boss"] = 4,
        ["clan"] = 3,
        ["world"] = 5,
    };

    /// <summary>Occasions for which an emoticon is enough.</summary>
    static readonly Dictionary<string, string[]> EmoticonsByOccasion = new()
    {
        ["cheer"] = [":D", "8)", ":)", ";)", "\\o/"],
        ["comfort"] = ["<3", ":)"],
    };

    static readonly string[] SadEmoticons = [":'(", ">:(", ":/", ":(", "x_x"];

    /// <summary>Returns the occasion without its detail: "level" for "level 20".</summary>
    public static string RemoveDetail(string occasion) => occasion.Split(' ')[0];

    /// <summary>Returns all lines for an occasion, to which its detail must still be added.</summary>
    static string[] GetLines(string occasion)
    {
        string name = RemoveDetail(occasion);
        return EmoticonsByOccasion.TryGetValue(name, out string[]? emoticons)
            ? emoticons
            : [.. Enumerable.Range(1, LineCounts[name]).Select(number => $"pilot_says_{name}_{number}")];
    }

    /// <summary>Adds the detail of the occasion to a line, if there is one.</summary>
    static string AddDetail(string line, string occasion)
    {
        string spaceAndDetail = occasion[RemoveDetail(occasion).Length..];
        return line + spaceAndDetail;
    }

    /// <summary>Returns one of the lines for an occasion.</summary>
    /// <param name="turn">Chooses the line. If it counts up, each line is used once before any is repeated.</param>
    public static string GetLine(string occasion, int turn)
    {
        string[] lines = GetLines(occasion);
        return AddDetail(lines[turn % lines.Length], occasion);
    }

    /// <summary>Returns the line that has not been used in the channel for the longest time.</summary>
    public static string GetLeastRecentLine(string occasion, List<ChatMessage> messages)
    {
        string[] lines = GetLines(occasion);
        int FindLastUse(string line) =>
            messages.FindLastIndex(message => message.Text.StartsWith(line, StringComparison.Ordinal));
        // Begin anywhere, because several lines may not have been used at all.
        int first = Machine.Random.Next(lines.Length);
        string leastRecentLine = lines.Skip(first).Concat(lines.Take(first)).MinBy(FindLastUse)!;
        return AddDetail(leastRecentLine, occasion);
    }

    /// <summary>Returns the occasion that fits a player's message, whatever its language.</summary>
    public static string ChooseOccasion(string message)
    {
        if (SadEmoticons.Contains(message))
            return "comfort";
        if (EmoticonTexts.IsEmoticon(message))
            return "cheer";
        if (FindLevel(message) is > 0 and var level)
            return $"level {level}";
        bool isQuestion = message.AsSpan().IndexOfAny("?？؟") >= 0;
        return isQuestion ? "asked" : "talk";
    }

    /// <summary>
    /// Returns the campaign level that a message mentions, or 0. Small numbers are ignored, because they usually count
    /// something else.
    /// </summary>
    static int FindLevel(string message)
    {
        const int SmallestLevel = 5;
        double level = NumberPattern()
            .Matches(message)
            .Select(static match => ParseNumber(match.Value))
            .FirstOrDefault(static number => number is >= SmallestLevel and <= CampaignLevels.Count);
        return (int)level;
    }

    /// <summary>Parses the digits of any script. The number may be too long for an integer.</summary>
    static double ParseNumber(string digits)
    {
        double number = 0;
        foreach (char digit in digits)
            number = 10 * number + char.GetNumericValue(digit);
        return number;
    }

    [GeneratedRegex(@"\p{Nd}+")]
    private static partial Regex NumberPattern();
}
