namespace Vantorix.Server;

/// <summary>What made-up pilots say to players. A line is the name of a text that each game says in its own language; a name or a number may stand behind it.</summary>
public static class PilotLines
{
    /// <summary>How many lines the game has for each occasion.</summary>
    static readonly Dictionary<string, int> Known = new()
    {
        ["hello"] = 6,
        ["talk"] = 9,
        ["asked"] = 6,
        ["welcome"] = 3,
        ["boss"] = 4,
        ["clan"] = 3,
        ["world"] = 5,
    };

    /// <summary>Occasions for which a face says enough.</summary>
    static readonly Dictionary<string, string[]> Faces = new() { ["cheer"] = [":D", "8)", ":)", ";)", "\\o/"], ["comfort"] = ["<3", ":)"] };

    static readonly string[] SadFaces = [":'(", ">:(", ":/", ":(", "x_x"];

    static int CountOf(string occasion) => Faces.TryGetValue(occasion, out string[]? faces) ? faces.Length : Known[occasion];

    /// <param name="turn">Whoever counts on hears each line before one comes again.</param>
    public static string Of(string occasion, int turn, string about = "")
    {
        if (Faces.TryGetValue(occasion, out string[]? faces))
            return faces[turn % faces.Length];
        string line = $"pilot_says_{occasion}_{1 + turn % Known[occasion]}";
        return about == "" ? line : $"{line} {about}";
    }

    /// <summary>What was said in the channel least lately.</summary>
    public static string Fresh(string occasion, List<ChatReceipt> said, string about = "")
    {
        int known = CountOf(occasion);
        int Last(int turn) => said.FindLastIndex(line => line.t.StartsWith(Of(occasion, turn), StringComparison.Ordinal));
        return Of(occasion, Enumerable.Range(Random.Shared.Next(known), known).MinBy(Last), about);
    }

    /// <summary>The occasion that somebody's words give.</summary>
    public static string AnswerTo(string words) => SadFaces.Contains(words) ? "comfort" : FaceLetters.IsFace(words) ? "cheer" : words.AsSpan().IndexOfAny("?？؟") >= 0 ? "asked" : "talk";
}
