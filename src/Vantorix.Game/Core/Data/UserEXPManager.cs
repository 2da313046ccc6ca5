namespace Vantorix.Game;

/// <summary>What a pilot's level takes and costs.</summary>
public record LevelUserEXP(int level, int exp, int cost);

/// <summary>Loads the table of pilot levels.</summary>
public class UserEXPManager : Component
{
    public static UserEXPManager? instance;

    /// <summary>The table's text; the shipped one when a template gives none.</summary>
    public string? txtAssetUser;

    public List<LevelUserEXP> listUserLv = [];

    /// <summary>The shipped table where no scene has its own.</summary>
    public static List<LevelUserEXP> Table => instance.IsAlive() ? instance.listUserLv : shipped ??= Read(null);

    static List<LevelUserEXP>? shipped;

    protected override void Start()
    {
        instance = this;
        LoadData();
    }

    public void LoadData() => listUserLv = Read(txtAssetUser);

    /// <summary>A line that holds no three numbers ends the table.</summary>
    static List<LevelUserEXP> Read(string? text)
    {
        List<LevelUserEXP> rows = [];
        foreach (string line in (text ?? Assets.Text("Tables/PilotLevels") ?? "").Split('\n'))
        {
            string[] fields = line.Split('\t');
            if (fields.Length < 3 || !int.TryParse(fields[0], out int level) || !int.TryParse(fields[1], out int exp) || !int.TryParse(fields[2], out int cost))
                break;
            rows.Add(new LevelUserEXP(level, exp, cost));
        }
        return rows;
    }
}
