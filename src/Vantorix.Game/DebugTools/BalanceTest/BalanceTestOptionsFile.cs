using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Options of the balance test.</summary>
public sealed class BalanceTestOptions
{
    /// <summary>
    /// Whether the runs use random cards. Otherwise they use no cards, but try one set of skills after another.
    /// </summary>
    [JsonPropertyName("randomSkill")]
    public bool ShouldUseRandomCards = true;

    /// <summary>Whether the bot may take cards during a run.</summary>
    [JsonPropertyName("spawnSkill")]
    public bool ShouldOfferCards = true;

    [JsonPropertyName("spawnLucky")]
    public bool ShouldSpawnLuckyEnemies = true;

    /// <summary>Whether the bot stays close to its target and never evades.</summary>
    [JsonPropertyName("melee")]
    public bool ShouldBotStayClose;

    /// <summary>A higher speed has longer time steps and gives less precise results.</summary>
    [JsonPropertyName("speed")]
    public int GameSpeed = 1;

    /// <summary>Number of waves at the beginning of the run that are left out.</summary>
    [JsonPropertyName("startWave")]
    public int SkippedWaves;

    /// <summary>Number of the last wave, from 1.</summary>
    [JsonPropertyName("endWave")]
    public int LastWave = 3;

    /// <summary>Every wave whose number is a multiple of this is a boss.</summary>
    [JsonPropertyName("bossWave")]
    public int WavesPerBoss = 3;

    /// <summary>Seconds after which a wave is aborted and the run with this weapon starts again.</summary>
    [JsonPropertyName("waveTimeout")]
    public int WaveTimeoutSeconds = 300;

    /// <summary>The campaign level that all waves are taken from, or -1 for random levels.</summary>
    [JsonPropertyName("randomLevelIndex")]
    public int FixedLevel = -1;

    /// <summary>The wave of that level that is played again and again.</summary>
    [JsonPropertyName("randomWaveIndex")]
    public int FixedWave = -1;

    /// <summary>The path on which small enemies fly in, or -1 for random paths.</summary>
    [JsonPropertyName("miniWavePathIndex")]
    public int FixedPathIndex = -1;

    /// <summary>Number of weapons to test with each set of skills.</summary>
    [JsonPropertyName("weaponCount")]
    public int WeaponCount = 11;

    /// <summary>Number of active skills in a set, and also of passive ones.</summary>
    [JsonPropertyName("skillSlots")]
    public int SkillsPerSet = 5;

    /// <summary>Number of active skills from which the sets are built.</summary>
    [JsonPropertyName("activeSkillCount")]
    public int ActiveSkillCount = 15;

    /// <summary>Number of passive skills from which the sets are built.</summary>
    [JsonPropertyName("passiveSkillCount")]
    public int PassiveSkillCount = 8;

    /// <summary>Index of the first set of active skills to test.</summary>
    [JsonPropertyName("activeSkillSet")]
    public int FirstActiveSkillSet;

    /// <summary>Index of the last set of active skills to test, or -1 for all.</summary>
    [JsonPropertyName("maxActiveSkillSet")]
    public int LastActiveSkillSet = -1;

    /// <summary>Index of the first set of passive skills to test.</summary>
    [JsonPropertyName("passiveSkillSet")]
    public int FirstPassiveSkillSet;

    /// <summary>Index of the last set of passive skills to test, or -1 for all.</summary>
    [JsonPropertyName("maxPassiveSkillSet")]
    public int LastPassiveSkillSet = -1;
}

/// <summary>
/// Holds the options of the balance test. Those in the game's data are the defaults. At the start of a test, they are
/// replaced with those of a JSON file in the folder of the player's data, which can be edited.
/// </summary>
public sealed class BalanceTestOptionsFile
{
    static readonly JsonSerializerOptions JsonFormat = new() { IncludeFields = true, WriteIndented = true };

    public BalanceTestOptions Options = new();

    public static BalanceTestOptionsFile Instance =>
        Assets.LoadShared<BalanceTestOptionsFile>("UniverseX/BalanceTestOptions") ?? new();

    static string FilePath => Path.Combine(SavedValues.Folder, "UniXTestCfg.json");

    /// <summary>Reads the file, or creates it with the default options.</summary>
    public void ReadOrCreate()
    {
        if (!File.Exists(FilePath))
            File.WriteAllText(FilePath, JsonSerializer.Serialize(Options, JsonFormat));
        try
        {
            Options = JsonSerializer.Deserialize<BalanceTestOptions>(File.ReadAllText(FilePath), JsonFormat) ?? Options;
        }
        catch (JsonException error)
        {
            Log.Error($"{FilePath}: {error.Message}");
        }
    }
}
