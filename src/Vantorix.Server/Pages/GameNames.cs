using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>Names under which players know the things that logs identify by number.</summary>
static partial class GameNames
{
    static readonly Dictionary<string, string> Texts = ReadTexts();

    static readonly string[] PilotNames =
    [
        .. ReadResource("Pilots.txt")
            .Split('\n')
            .Where(static line => line.StartsWith("pilot ", StringComparison.Ordinal))
            .Select(static line => line.Split(' ')[1]),
    ];

    /// <summary>
    /// Old words in stored names, and what players call these things today. Those without a text are left out.
    /// </summary>
    static readonly Dictionary<string, string> CurrentWords = new()
    {
        ["hextech"] = "golden",
        ["unix"] = "Universe X",
        ["pvp"] = "match",
        ["iap"] = "purchase",
        ["vip"] = "VIP",
        ["dif"] = "correction",
        ["fb"] = "",
    };

    static string ReadResource(string resource)
    {
        using StreamReader text = new(typeof(GameNames).Assembly.GetManifestResourceStream(resource)!, Encoding.UTF8);
        return text.ReadToEnd();
    }

    static Dictionary<string, string> ReadTexts()
    {
        using JsonDocument file = JsonDocument.Parse(ReadResource("Words.json"));
        return file
            .RootElement.GetProperty("items")
            .EnumerateArray()
            .ToDictionary(
                static text => text.GetProperty("key").GetString()!,
                static text => text.GetProperty("value").GetString()!
            );
    }

    public static string GetShipName(int ship) =>
        Texts.GetValueOrDefault($"txt_ship{ship}_skin0") ?? CreateNumberedName("ship", ship);

    public static string GetDroneName(int drone) =>
        Texts.GetValueOrDefault($"txt_drone{drone}") ?? CreateNumberedName("drone", drone);

    public static string GetPilotName(int pilot) =>
        pilot > 0 && pilot <= PilotNames.Length ? PilotNames[pilot - 1] : CreateNumberedName("pilot", pilot);

    /// <summary>For things without a name, such as those of a newer game version.</summary>
    static string CreateNumberedName(string kind, int number) =>
        string.Create(CultureInfo.InvariantCulture, $"{kind} {number}");

    /// <summary>
    /// Returns the name of an enum's value in plain words, or the number if the enum does not have it.
    /// </summary>
    public static string GetName<T>(int value)
        where T : struct, Enum =>
        Enum.IsDefined((T)(object)value)
            ? ToWords(StoredNames.Get((T)(object)value))
            : value.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the words with a capital letter at the beginning.</summary>
    public static string Capitalise(string words) => words == "" ? "" : char.ToUpperInvariant(words[0]) + words[1..];

    /// <summary>
    /// Turns a name from the code into plain words: "RedeemedGift" and "GIFT_CODE" become "gift code".
    /// </summary>
    public static string ToWords(string name)
    {
        // First put the words that must stay whole between underscores, and in lower case. Then there is no boundary
        // inside of them.
        string withUnsplitWords = UnsplitWordPattern()
            .Replace(name, static word => $"_{word.Value.ToLowerInvariant()}_");
        string[] words = WordBoundaryPattern().Replace(withUnsplitWords, " ").ToLowerInvariant().Split(' ');
        return string.Join(
            ' ',
            words.Select(static word => CurrentWords.GetValueOrDefault(word, word)).Where(static word => word != "")
        );
    }

    /// <summary>Words that are never split, in any letter case.</summary>
    [GeneratedRegex("PvP|VIP|UniX", RegexOptions.IgnoreCase)]
    private static partial Regex UnsplitWordPattern();

    /// <summary>Finds the places between two words. The comments show an example of each.</summary>
    [GeneratedRegex(
        """
            _                                       # Gift_Code
            | (?<=[a-z]) (?<![0-9]vs) (?=[A-Z0-9])  # Gift|Code and Ship|2, but 1vs3 stays whole
            | (?<=[A-Z]) (?=[A-Z][a-z])             # GIFT|Code
            | (?<=[0-9]) (?=[A-Z][a-z])             # 2|Gifts
            """,
        RegexOptions.IgnorePatternWhitespace
    )]
    private static partial Regex WordBoundaryPattern();
}
