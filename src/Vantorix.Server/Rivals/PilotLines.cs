namespace Vantorix.Server;

/// <summary>What made-up pilots say to players. A line is the name of a text that each game says in its own language; a name or a number may stand behind it.</summary>
public static class PilotLines
{
    const string Emotion = "emotion";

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

    /// <summary>The game shows them as faces.</summary>
    static readonly string[] Emotions = [":D", "8)", ":o"];

    /// <param name="turn">Whoever counts on hears each line before one comes again.</param>
    public static string Of(string occasion, int turn, string about = "")
    {
        if (occasion == Emotion)
            return Emotions[turn % Emotions.Length];
        string line = $"pilot_says_{occasion}_{1 + turn % Known[occasion]}";
        return about == "" ? line : $"{line} {about}";
    }

    /// <summary>What was said in the channel least lately.</summary>
    public static string Fresh(string occasion, List<ChatReceipt> said, string about = "")
    {
        int known = Known.GetValueOrDefault(occasion, Emotions.Length);
        int Last(int turn) => said.FindLastIndex(line => line.t.StartsWith(Of(occasion, turn), StringComparison.Ordinal));
        return Of(occasion, Enumerable.Range(Random.Shared.Next(known), known).MinBy(Last), about);
    }

    /// <summary>The occasion that somebody's words give.</summary>
    public static string AnswerTo(string words) =>
        words.AsSpan().IndexOfAny("?？؟") >= 0 ? "asked" : words.Length <= 4 && words.AsSpan().IndexOfAny(":;8()<>") >= 0 ? Emotion : "talk";
}
