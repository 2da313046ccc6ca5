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

    /// <param name="turn">Whoever counts on hears each line before one comes again.</param>
    public static string Of(string occasion, int turn, string about = "")
    {
        string line = $"pilot_says_{occasion}_{1 + turn % Known[occasion]}";
        return about == "" ? line : $"{line} {about}";
    }
}
