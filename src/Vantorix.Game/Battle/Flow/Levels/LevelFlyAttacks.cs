using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// The fly attacks of a campaign level. In a fly attack, some enemies leave their formation, and fire while they fly
/// around the field.
/// </summary>
public class LevelFlyAttacks
{
    public int Level { get; set; }

    /// <summary>Seconds that one flight takes.</summary>
    public float FlightSeconds { get; set; }
    public float BulletSpeed { get; set; }
    public float SecondsBetweenBullets { get; set; }
    public List<WaveFlyAttacks> Waves { get; set; } = [];
}

public class WaveFlyAttacks
{
    public int WaveNumber { get; set; }
    public int MaxAttackers { get; set; }

    /// <summary>Chance of an enemy to make a fly attack, in percent.</summary>
    public int AttackChancePercent { get; set; }

    /// <summary>Whether the enemies fly side by side instead of each on a path of its own.</summary>
    public bool FliesAsGroup { get; set; }

    /// <summary>Index of the flight path; -1 for a random one.</summary>
    public int PathIndex { get; set; }
}

/// <summary>Loads the table of all levels' fly attacks.</summary>
public partial class FlyAttackTable : Component, IStartupLoad
{
    public static FlyAttackTable? Instance;

    public Signal LoadFinished { get; } = new();

    public List<LevelFlyAttacks> Levels = [];

    /// <summary>
    /// Returns null for a level without fly attacks. Reads the table itself if the battle was started without the
    /// startup scene.
    /// </summary>
    public static LevelFlyAttacks? Find(int level)
    {
        List<LevelFlyAttacks> levels = Instance is { Levels.Count: > 0 } loaded ? loaded.Levels : ReadTable();
        return levels.Find(attacks => attacks.Level == level);
    }

    protected override void Start()
    {
        Instance = this;
        if (Transform.Parent == null)
            GameObject.KeepAcrossScenes();
        LoadTable();
    }

    public void LoadTable()
    {
        Levels = ReadTable();
        Log.Info("Levels with fly attacks: " + Levels.Count);
        LoadFinished.Raise();
    }

    /// <summary>Reads the table up to the first invalid row.</summary>
    static List<LevelFlyAttacks> ReadTable()
    {
        List<LevelFlyAttacks> levels = [];
        try
        {
            foreach (JsonNode? row in JsonNode.Parse(Assets.ReadText("Tables/LevelDesign")!)!.AsArray())
                levels.Add(ReadLevel(row!));
        }
        catch (Exception error)
        {
            Log.Info("LevelDesign: " + error.Message);
        }
        return levels;
    }

    static LevelFlyAttacks ReadLevel(JsonNode row) =>
        new()
        {
            Level = row["level"].ToInt(),
            FlightSeconds = row["timeFly"].ToFloat(),
            BulletSpeed = row["speedFlyBullet"].ToFloat(),
            SecondsBetweenBullets = row["delayFlyBullet"].ToFloat(),
            Waves =
            [
                .. row["listWave"]!
                    .AsArray()
                    .Select(static wave => new WaveFlyAttacks
                    {
                        WaveNumber = wave!["wave"].ToInt(),
                        MaxAttackers = wave["maxEnemyFly"].ToInt(),
                        AttackChancePercent = wave["maxFlyAttack"].ToInt(),
                        FliesAsGroup = wave["goGroup"].ToInt() == 1,
                        PathIndex = wave["typeFlyPath"].ToInt(),
                    }),
            ],
        };
}
