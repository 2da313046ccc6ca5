using System.Text.Json;

namespace Vantorix.Game;

/// <summary>What the balance test tries out. Whatever stands at -1 is left to chance, or goes to the last there is.</summary>
public sealed class UniXAutoTestCfg
{
    /// <summary>Cards as they come; otherwise no cards, but one set of skills after another.</summary>
    public bool randomSkill = true;

    /// <summary>Whether runs that play themselves have cards, and lucky enemies.</summary>
    public bool spawnSkill = true, spawnLucky = true;

    /// <summary>The bot stays close to its target and evades nothing.</summary>
    public bool melee;

    /// <summary>A faster clock takes larger steps, and measures less well.</summary>
    public int speed = 1;

    public int startWave, endWave = 3, bossWave = 3;

    /// <summary>A wave that lasts longer is given up: its weapon begins anew.</summary>
    public int waveTimeout = 300;

    /// <summary>The same level, wave or path in every wave.</summary>
    public int randomLevelIndex = -1, randomWaveIndex = -1, miniWavePathIndex = -1;

    /// <summary>Weapons for each set, skills of each kind in one, and the skills that sets are made of.</summary>
    public int weaponCount = 11, skillSlots = 5, activeSkillCount = 15, passiveSkillCount = 8;

    public int activeSkillSet, maxActiveSkillSet = -1, passiveSkillSet, maxPassiveSkillSet = -1;
}

/// <summary>The settings of the balance test. They lie beside the player's data as a text, which a test reads when it begins.</summary>
public sealed class UniverseXAutoTestConfig
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true, WriteIndented = true };

    public UniXAutoTestCfg cfg = new();

    public static UniverseXAutoTestConfig Instance => Assets.Data<UniverseXAutoTestConfig>("UniverseX/AutoTest") ?? new();

    static string configFilePath => Path.Combine(Prefs.Folder, "UniXTestCfg.json");

    /// <summary>Writes the file where there is none.</summary>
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
