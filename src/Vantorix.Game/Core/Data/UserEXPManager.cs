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

    protected override void Start()
    {
        instance = this;
        LoadData();
    }

    /// <summary>A line that holds no three numbers ends the table.</summary>
    public void LoadData()
    {
        listUserLv = [];
        foreach (string line in (txtAssetUser ?? Assets.Text("Tables/PilotLevels") ?? "").Split('\n'))
        {
            string[] fields = line.Split('\t');
            if (fields.Length < 3 || !int.TryParse(fields[0], out int level) || !int.TryParse(fields[1], out int exp) || !int.TryParse(fields[2], out int cost))
                break;
            listUserLv.Add(new LevelUserEXP(level, exp, cost));
        }
    }
}
