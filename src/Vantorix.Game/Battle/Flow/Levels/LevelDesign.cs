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

    /// <summary>Chance of an enemy to make a fly attack, in percent.</summary>
    public int maxFlyAttack { get; set; }

    /// <summary>1 if the enemies fly as a group.</summary>
    public int goGroup { get; set; }

    /// <summary>Index of the flight path; -1 for a random one.</summary>
    public int typeFlyPath { get; set; }
}

/// <summary>Loads the table of all levels' fly attacks.</summary>
public partial class LoadLevelDesign : Component, IStartupLoad
{
    public static LoadLevelDesign? instance;

    public Signal LoadDoneEvent { get; } = new();

    public List<LevelDesign> listLevel = [];

    /// <summary>
    /// Returns null for a level without fly attacks. Reads the table itself if the battle was started without the
    /// startup scene.
    /// </summary>
    public static LevelDesign? Of(int level) =>
        (instance is { listLevel.Count: > 0 } loaded ? loaded.listLevel : Read([])).Find(design =>
            design.level == level
        );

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

    /// <summary>
    /// Adds the levels of the table to a list, and returns it. An invalid row ends the table; the rows before it are
    /// kept.
    /// </summary>
    static List<LevelDesign> Read(List<LevelDesign> levels)
    {
        try
        {
            foreach (JsonNode? row in JsonNode.Parse(Assets.Text("01 FendrelJson/LevelDesign")!)!.AsArray())
                levels.Add(Level(row!));
        }
        catch (Exception error)
        {
            Log.Info("LevelDesign: " + error.Message);
        }
        return levels;
    }

    static LevelDesign Level(JsonNode row) =>
        new()
        {
            level = row["level"].ToInt(),
            timeFly = row["timeFly"].ToFloat(),
            speedFlyBullet = row["speedFlyBullet"].ToFloat(),
            delayFlyBullet = row["delayFlyBullet"].ToFloat(),
            listWave =
            [
                .. row["listWave"]!
                    .AsArray()
                    .Select(static wave => new WaveLevel
                    {
                        wave = wave!["wave"].ToInt(),
                        maxEnemyFly = wave["maxEnemyFly"].ToInt(),
                        maxFlyAttack = wave["maxFlyAttack"].ToInt(),
                        goGroup = wave["goGroup"].ToInt(),
                        typeFlyPath = wave["typeFlyPath"].ToInt(),
                    }),
            ],
        };
}
