namespace Vantorix.Game;

/// <summary>The experience and the price of a pilot's level.</summary>
public record PilotLevel(int Level, int Exp, int Cost);

/// <summary>Loads the table of pilot levels.</summary>
public class PilotLevelTable : Component
{
    public static PilotLevelTable? Instance;

    /// <summary>The text of the table; null for the shipped one.</summary>
    public string? TableText;

    public List<PilotLevel> Levels = [];

    /// <summary>The scene's own table, or the shipped one.</summary>
    public static List<PilotLevel> CurrentLevels =>
        Instance.Exists() ? Instance.Levels : shippedLevels ??= ParseLevels(null);

    static List<PilotLevel>? shippedLevels;

    protected override void Start()
    {
        Instance = this;
        LoadLevels();
    }

    public void LoadLevels() => Levels = ParseLevels(TableText);

    /// <summary>Returns the line at which reading stops too early, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        string[] lines = (Assets.ReadText("Tables/PilotLevels") ?? "").TrimEnd().Split('\n');
        int rows = ParseLevels(null).Count;
        return rows < lines.Length ? [$"Tables/PilotLevels.tsv:{rows + 1}: three whole numbers are expected"] : [];
    }

    /// <summary>Reading stops at the first line without three numbers.</summary>
    static List<PilotLevel> ParseLevels(string? text)
    {
        List<PilotLevel> rows = [];
        foreach (string line in (text ?? Assets.ReadText("Tables/PilotLevels") ?? "").Split('\n'))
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
}
