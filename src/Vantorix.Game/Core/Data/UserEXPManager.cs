namespace Vantorix.Game;

/// <summary>The experience and the price of a pilot's level.</summary>
public record LevelUserEXP(int level, int exp, int cost);

/// <summary>Loads the table of pilot levels.</summary>
public class UserEXPManager : Component
{
    public static UserEXPManager? instance;

    /// <summary>The text of the table; null for the shipped one.</summary>
    public string? txtAssetUser;

    public List<LevelUserEXP> listUserLv = [];

    /// <summary>The scene's own table, or the shipped one.</summary>
    public static List<LevelUserEXP> Table => instance.IsAlive() ? instance.listUserLv : shipped ??= Read(null);

    static List<LevelUserEXP>? shipped;

    protected override void Start()
    {
        instance = this;
        LoadData();
    }

    public void LoadData() => listUserLv = Read(txtAssetUser);

    /// <summary>Reading stops at the first line without three numbers.</summary>
    static List<LevelUserEXP> Read(string? text)
    {
        List<LevelUserEXP> rows = [];
        foreach (string line in (text ?? Assets.Text("Tables/PilotLevels") ?? "").Split('\n'))
        {
            string[] fields = line.Split('\t');
            if (
                fields.Length < 3
                || !int.TryParse(fields[0], out int level)
                || !int.TryParse(fields[1], out int exp)
                || !int.TryParse(fields[2], out int cost)
            )
                break;
            rows.Add(new LevelUserEXP(level, exp, cost));
        }
        return rows;
    }
}
