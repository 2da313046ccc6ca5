using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>The fly attacks of a campaign level.</summary>
public class LevelDesign
{
    public int level { get; set; }

    /// <summary>Seconds that one flight takes.</summary>
    public float timeFly { get; set; }
    public float speedFlyBullet { get; set; }
    public float delayFlyBullet { get; set; }
    public List<WaveLevel> listWave { get; set; } = [];
}

public class WaveLevel
{
    public int wave { get; set; }
    public int maxEnemyFly { get; set; }

    /// <summary>In a hundred.</summary>
    public int maxFlyAttack { get; set; }

    /// <summary>1: all together.</summary>
    public int goGroup { get; set; }

    /// <summary>-1: by random points.</summary>
    public int typeFlyPath { get; set; }
}

/// <summary>Loads the table of all levels' fly attacks.</summary>
public partial class LoadLevelDesign : Component, IStartupLoad
{
    public static LoadLevelDesign? instance;

    public Signal LoadDoneEvent { get; } = new();

    public List<LevelDesign> listLevel = [];

    /// <summary>None for a level without fly attacks. A battle that began without the boot reads the table itself.</summary>
    public static LevelDesign? Of(int level) =>
        (instance is { listLevel.Count: > 0 } loaded ? loaded.listLevel : Read([])).Find(row => row.level == level);

    protected override void Start()
    {
        instance = this;
        if (Transform.Parent == null)
            GameObject.Persist();
        LoadDataLevelDesign();
    }

    public void LoadDataLevelDesign()
    {
        Read(listLevel = []);
        Log.Info("listLevel.Count:" + listLevel.Count);
        LoadDoneEvent.Raise();
    }

    /// <summary>A bad row ends the table; the rows before it stay.</summary>
    static List<LevelDesign> Read(List<LevelDesign> into)
    {
        try
        {
            foreach (JsonNode? row in JsonNode.Parse(Assets.Text("01 FendrelJson/LevelDesign")!)!.AsArray())
                into.Add(Level(row!));
        }
        catch (Exception error)
        {
            Log.Info("LevelDesign: " + error.Message);
        }
        return into;
    }

    static LevelDesign Level(JsonNode row) => new()
    {
        level = row["level"].ToInt(),
        timeFly = row["timeFly"].ToFloat(),
        speedFlyBullet = row["speedFlyBullet"].ToFloat(),
        delayFlyBullet = row["delayFlyBullet"].ToFloat(),
        listWave = [.. row["listWave"]!.AsArray().Select(static wave => new WaveLevel
        {
            wave = wave!["wave"].ToInt(),
            maxEnemyFly = wave["maxEnemyFly"].ToInt(),
            maxFlyAttack = wave["maxFlyAttack"].ToInt(),
            goGroup = wave["goGroup"].ToInt(),
            typeFlyPath = wave["typeFlyPath"].ToInt(),
        })],
    };
}
