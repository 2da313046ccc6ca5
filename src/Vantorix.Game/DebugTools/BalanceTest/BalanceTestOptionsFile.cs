using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Options of the balance test. For a level, wave or path, -1 means random; for the last skill set, it means the last
/// one there is.
/// </summary>
public sealed class BalanceTestOptions
{
    /// <summary>
    /// Whether the runs use random cards. Otherwise they use no cards, but one set of skills after another.
    /// </summary>
    [JsonPropertyName("randomSkill")]
    public bool ShouldUseRandomCards = true;

    /// <summary>Whether automatic runs offer cards and spawn lucky enemies.</summary>
    [JsonPropertyName("spawnSkill")]
    public bool ShouldOfferCards = true;

    [JsonPropertyName("spawnLucky")]
    public bool ShouldSpawnLuckyEnemies = true;

    /// <summary>Whether the bot stays close to its target and never evades.</summary>
    [JsonPropertyName("melee")]
    public bool IsBotStayingClose;

    /// <summary>Game speed. A higher one has longer time steps and gives less precise results.</summary>
    [JsonPropertyName("speed")]
    public int GameSpeed = 1;

    [JsonPropertyName("startWave")]
    public int StartWave;

    [JsonPropertyName("endWave")]
    public int EndWave = 3;

    [JsonPropertyName("bossWave")]
    public int BossWave = 3;

    /// <summary>Seconds after which a wave is aborted and the run with this weapon starts again.</summary>
    [JsonPropertyName("waveTimeout")]
    public int WaveTimeoutSeconds = 300;

    /// <summary>Fixed level, wave and path for all waves of a run.</summary>
    [JsonPropertyName("randomLevelIndex")]
    public int FixedLevelIndex = -1;

    [JsonPropertyName("randomWaveIndex")]
    public int FixedWaveIndex = -1;

    [JsonPropertyName("miniWavePathIndex")]
    public int FixedPathIndex = -1;

    /// <summary>Number of weapons to test with each set of skills.</summary>
    [JsonPropertyName("weaponCount")]
    public int WeaponCount = 11;

    /// <summary>Number of active skills in a set, and also of passive ones.</summary>
    [JsonPropertyName("skillSlots")]
    public int SkillsPerSet = 5;

    /// <summary>Number of skills from which the sets are built.</summary>
    [JsonPropertyName("activeSkillCount")]
    public int ActiveSkillCount = 15;

    [JsonPropertyName("passiveSkillCount")]
    public int PassiveSkillCount = 8;

    /// <summary>The first and the last set to test.</summary>
    [JsonPropertyName("activeSkillSet")]
    public int FirstActiveSkillSet;

    [JsonPropertyName("maxActiveSkillSet")]
    public int LastActiveSkillSet = -1;

    [JsonPropertyName("passiveSkillSet")]
    public int FirstPassiveSkillSet;

    [JsonPropertyName("maxPassiveSkillSet")]
    public int LastPassiveSkillSet = -1;
}

/// <summary>
/// Holds the options of the balance test. They are read at the start of a test from a JSON file in the folder of the
/// player's data.
/// </summary>
public sealed class BalanceTestOptionsFile
{
    static readonly JsonSerializerOptions JsonFormat = new() { IncludeFields = true, WriteIndented = true };

    public BalanceTestOptions Options = new();

    public static BalanceTestOptionsFile Instance =>
        Assets.LoadShared<BalanceTestOptionsFile>("UniverseX/AutoTest") ?? new();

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
