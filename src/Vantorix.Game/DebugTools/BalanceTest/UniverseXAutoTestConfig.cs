using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Options of the balance test. For a level, wave or path, -1 means random; for the last skill set, it means the last
/// one there is.
/// </summary>
public sealed class UniXAutoTestCfg
{
    /// <summary>
    /// Whether the runs use random cards. Otherwise they use no cards, but one set of skills after another.
    /// </summary>
    public bool randomSkill = true;

    /// <summary>Whether automatic runs offer cards and spawn lucky enemies.</summary>
    public bool spawnSkill = true;
    public bool spawnLucky = true;

    /// <summary>Whether the bot stays close to its target and never evades.</summary>
    public bool melee;

    /// <summary>Game speed. A higher one has longer time steps and gives less precise results.</summary>
    public int speed = 1;

    public int startWave;
    public int endWave = 3;
    public int bossWave = 3;

    /// <summary>Seconds after which a wave is aborted and the run with this weapon starts again.</summary>
    public int waveTimeout = 300;

    /// <summary>Fixed level, wave and path for all waves of a run.</summary>
    public int randomLevelIndex = -1;
    public int randomWaveIndex = -1;
    public int miniWavePathIndex = -1;

    /// <summary>Number of weapons to test with each set of skills.</summary>
    public int weaponCount = 11;

    /// <summary>Number of active skills in a set, and also of passive ones.</summary>
    public int skillSlots = 5;

    /// <summary>Number of skills from which the sets are built.</summary>
    public int activeSkillCount = 15;
    public int passiveSkillCount = 8;

    /// <summary>The first and the last set to test.</summary>
    public int activeSkillSet;
    public int maxActiveSkillSet = -1;
    public int passiveSkillSet;
    public int maxPassiveSkillSet = -1;
}

/// <summary>
/// Holds the options of the balance test. They are read at the start of a test from a JSON file in the folder of the
/// player's data.
/// </summary>
public sealed class UniverseXAutoTestConfig
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true, WriteIndented = true };

    public UniXAutoTestCfg cfg = new();

    public static UniverseXAutoTestConfig Instance =>
        Assets.Data<UniverseXAutoTestConfig>("UniverseX/AutoTest") ?? new();

    static string configFilePath => Path.Combine(Prefs.Folder, "UniXTestCfg.json");

    /// <summary>Reads the file, or creates it with the default options.</summary>
    public void GetConfig()
    {
        if (!File.Exists(configFilePath))
            File.WriteAllText(configFilePath, JsonSerializer.Serialize(cfg, Format));
        try
        {
            cfg = JsonSerializer.Deserialize<UniXAutoTestCfg>(File.ReadAllText(configFilePath), Format) ?? cfg;
        }
        catch (JsonException error)
        {
            Log.Error($"{configFilePath}: {error.Message}");
        }
    }
}
