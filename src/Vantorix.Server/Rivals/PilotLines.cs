using System.Text.RegularExpressions;

namespace Vantorix.Server;

/// <summary>What made-up pilots say to players. A line is the name of a text that each game says in its own language; a name or a number may stand behind it.</summary>
public static partial class PilotLines
{
    /// <summary>How many lines the game has for each occasion.</summary>
    static readonly Dictionary<string, int> Known = new()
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

    /// <summary>Occasions for which a face says enough.</summary>
    static readonly Dictionary<string, string[]> Faces = new() { ["cheer"] = [":D", "8)", ":)", ";)", "\\o/"], ["comfort"] = ["<3", ":)"] };

    static readonly string[] SadFaces = [":'(", ">:(", ":/", ":(", "x_x"];

    static int CountOf(string occasion) => Faces.TryGetValue(occasion, out string[]? faces) ? faces.Length : Known[occasion];

    /// <summary>Behind an occasion may stand what it is about, a name or a number: "level 20".</summary>
    public static string NameOf(string occasion) => occasion.Split(' ')[0];

    /// <param name="turn">Whoever counts on hears each line before one comes again.</param>
    public static string Of(string occasion, int turn)
    {
        string name = NameOf(occasion);
        return Faces.TryGetValue(name, out string[]? faces) ? faces[turn % faces.Length] : $"pilot_says_{name}_{1 + turn % Known[name]}{occasion[name.Length..]}";
    }

    /// <summary>What was said in the channel least lately.</summary>
    public static string Fresh(string occasion, List<ChatReceipt> said)
    {
        string name = NameOf(occasion);
        int known = CountOf(name);
        int Last(int turn) => said.FindLastIndex(line => line.t.StartsWith(Of(name, turn), StringComparison.Ordinal));
        return Of(occasion, Enumerable.Range(Random.Shared.Next(known), known).MinBy(Last));
    }

    /// <summary>The occasion that somebody's words give, in whatever language.</summary>
    public static string AnswerTo(string words) =>
        SadFaces.Contains(words) ? "comfort" : FaceLetters.IsFace(words) ? "cheer" : LevelIn(words) is > 0 and var level ? $"level {level}" : words.AsSpan().IndexOfAny("?？؟") >= 0 ? "asked" : "talk";

    /// <summary>Of which one he speaks. Small numbers count other things.</summary>
    static int LevelIn(string words)
    {
        const int First = 5, Last = 180;
        return Numbers().Matches(words).Select(static number => (int)Math.Min(Last + 1, number.Value.Aggregate(0.0, static (sum, digit) => 10 * sum + char.GetNumericValue(digit)))).FirstOrDefault(static number => number is >= First and <= Last);
    }

    [GeneratedRegex(@"\p{Nd}+")]
    private static partial Regex Numbers();
}
