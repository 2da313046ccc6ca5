namespace Vantorix.Game;

/// <summary>The experience and the price of a pilot's level.</summary>
public record PilotLevel(int Level, int Exp, int Cost);

/// <summary>
/// The table of pilot levels. A scene can have one of its own, which replaces the built-in one there.
/// </summary>
public class PilotLevelTable : Component
{
    const string BuiltInTable = "Tables/PilotLevels";

    static List<PilotLevel>? builtInLevels;

    /// <summary>The scene's own table. It no longer exists after the end of its scene.</summary>
    public static PilotLevelTable? Instance;

    /// <summary>The text of the scene's table. If it is null, the scene uses the built-in one.</summary>
    public string? TableText;

    /// <summary>The rows of the scene's table.</summary>
    public List<PilotLevel> Levels = [];

    /// <summary>The rows that apply now.</summary>
    public static List<PilotLevel> CurrentLevels =>
        Instance.Exists() ? Instance.Levels : builtInLevels ??= ParseLevels(ReadBuiltInText());

    protected override void Start()
    {
        Instance = this;
        LoadLevels();
    }

    public void LoadLevels() => Levels = ParseLevels(TableText ?? ReadBuiltInText());

    static string ReadBuiltInText() => Assets.ReadText(BuiltInTable) ?? "";

    /// <summary>Reading stops at the first line without three numbers.</summary>
    static List<PilotLevel> ParseLevels(string text)
    {
        List<PilotLevel> rows = [];
        foreach (string line in text.Split('\n'))
        {
            string[] fields = line.Split('\t');
            if (
                fields.Length < 3
                || !int.TryParse(fields[0], out int level)
                || !int.TryParse(fields[1], out int exp)
                || !int.TryParse(fields[2], out int cost)
            )
                break;
            rows.Add(new PilotLevel(level, exp, cost));
        }
        return rows;
    }

    /// <summary>Returns the line at which reading stops too early, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        string text = ReadBuiltInText().TrimEnd();
        int lineCount = text.Split('\n').Length;
        int rowCount = ParseLevels(text).Count;
        return rowCount < lineCount ? [$"{BuiltInTable}.tsv:{rowCount + 1}: three whole numbers are expected"] : [];
    }
}
