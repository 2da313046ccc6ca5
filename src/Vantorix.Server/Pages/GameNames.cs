using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>Names under which players know the things that logs identify by number.</summary>
static partial class GameNames
{
    static readonly Dictionary<string, string> Texts = ReadTexts();

    static readonly string[] Pilots =
    [
        .. Open("Pilots.txt")
            .Split('\n')
            .Where(static line => line.StartsWith("pilot ", StringComparison.Ordinal))
            .Select(static line => line.Split(' ')[1]),
    ];

    static string Open(string resource)
    {
        using StreamReader text = new(typeof(GameNames).Assembly.GetManifestResourceStream(resource)!, Encoding.UTF8);
        return text.ReadToEnd();
    }

    static Dictionary<string, string> ReadTexts()
    {
        using JsonDocument file = JsonDocument.Parse(Open("Words.json"));
        return file
            .RootElement.GetProperty("items")
            .EnumerateArray()
            .ToDictionary(
                static text => text.GetProperty("key").GetString()!,
                static text => text.GetProperty("value").GetString()!
            );
    }

    static string NameOf(string key, string kind, int number) => Texts.GetValueOrDefault(key) ?? Numbered(kind, number);

    static string Numbered(string kind, int number) => string.Create(CultureInfo.InvariantCulture, $"{kind} {number}");

    public static string Ship(int ship) => NameOf($"txt_ship{ship}_skin0", "ship", ship);

    public static string Drone(int drone) => NameOf($"txt_drone{drone}", "drone", drone);

    public static string Pilot(int pilot) =>
        pilot > 0 && pilot <= Pilots.Length ? Pilots[pilot - 1] : Numbered("pilot", pilot);

    public static string NameOf<T>(int value)
        where T : struct, Enum =>
        Enum.IsDefined((T)(object)value)
            ? ToWords(((T)(object)value).ToString())
            : value.ToString(CultureInfo.InvariantCulture);

    public static string Title(string words) => words == "" ? "" : char.ToUpperInvariant(words[0]) + words[1..];

    /// <summary>Internal names, and what players call these things.</summary>
    static readonly Dictionary<string, string> CurrentNames = new()
    {
        ["hextech"] = "golden",
        ["unix"] = "Universe X",
        ["pvp"] = "match",
        ["iap"] = "purchase",
        ["vip"] = "VIP",
        ["dif"] = "correction",
        ["fb"] = "",
    };

    /// <summary>Turns a name from the code into plain words: "GiftCode" and "GIFT_CODE" become "gift code".</summary>
    public static string ToWords(string name)
    {
        // In lower case and between underscores, these words have no boundary inside.
        string withUnsplitWords = UnsplitWords().Replace(name, static word => $"_{word.Value.ToLowerInvariant()}_");
        string[] words = WordBoundaries().Replace(withUnsplitWords, " ").ToLowerInvariant().Split(' ');
        return string.Join(
            ' ',
            words.Select(static word => CurrentNames.GetValueOrDefault(word, word)).Where(static word => word != "")
        );
    }

    /// <summary>Words that are never split, in any letter case.</summary>
    [GeneratedRegex("PvP|VIP|UniX", RegexOptions.IgnoreCase)]
    private static partial Regex UnsplitWords();

    /// <summary>
    /// Finds underscores, and the places where a capital letter or a number begins a word. "1vs3" stays whole.
    /// </summary>
    [GeneratedRegex("_|(?<=[a-z])(?<![0-9]vs)(?=[A-Z0-9])|(?<=[A-Z])(?=[A-Z][a-z])|(?<=[0-9])(?=[A-Z][a-z])")]
    private static partial Regex WordBoundaries();
}
