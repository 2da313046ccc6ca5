namespace Vantorix.Game;

/// <summary>
/// Builds an endless run from waves of the campaign, and saves the player's progress. Exists only during a battle.
/// </summary>
/// <remarks>
/// The mode consists of stages. The player completes a stage by beating its last wave, and then goes on to the next
/// one. After a defeat, the next run does not start from the beginning of the stage, but after the last boss that was
/// defeated in it.
/// </remarks>
public partial class EndlessLevelGenerator : SceneSingleton<EndlessLevelGenerator>
{
    internal const string StageNumberKey = "mileStoneWave";
    const string MostPassedWavesKey = "highestEndlessWave";
    const string WaveIndexKey = "EndlessWaveIndex";
    const string PaidWavesKey = "EndlessPaidWaves";
    const string HasFinishedLastStageKey = "resetmileStoneWave22";
    const int BaseBossHealth = 1000;
    const int BossHealthPerWave = 200;

    public readonly List<EndlessWave> Waves = [];

    /// <summary>Index of the wave that was shown last.</summary>
    public int ShownWaveIndex;

    bool isGenerated;
    bool hasRestoredWaveIndex;

    /// <summary>
    /// Number of the current stage, from 1. One more than the number of stages once all are completed.
    /// </summary>
    public static int StageNumber => Math.Max(1, SaveData.GetInt(StageNumberKey, 1));

    public static EndlessStage CurrentStage => EndlessStage.Get(StageNumber);

    public static EndlessStage LastCompletedStage => EndlessStage.Get(StageNumber - 1);

    /// <summary>
    /// Returns the index of the wave at which a new run starts, which is the one after the last defeated boss.
    /// </summary>
    /// <param name="passedWaves">The number of waves that the player has beaten in the current stage.</param>
    public static int GetStartWaveIndex(int passedWaves) =>
        CurrentStage
            .Bosses.Select(static boss => boss.Wave)
            .Where(wave => wave <= passedWaves && wave < CurrentStage.LastWave)
            .DefaultIfEmpty()
            .Max();

    /// <summary>Number of waves before the start of this run, which an earlier run has already paid for.</summary>
    public static int PaidWaves => SaveData.GetInt(PaidWavesKey);

    /// <summary>The boss waves of this run, including the current wave.</summary>
    public static List<EndlessWave> PassedBosses =>
        [.. Instance.Waves.Take(Instance.ShownWaveIndex + 1).Skip(PaidWaves).Where(static wave => wave.IsBossWave)];

    /// <summary>All waves of the completed stages, plus the best result in the current one.</summary>
    public static int Points
    {
        get
        {
            bool hasCompletedAllStages = SaveData.GetInt(HasFinishedLastStageKey) == 1;
            if (hasCompletedAllStages)
                return EndlessStage.All.Sum(static stage => stage.LastWave);
            return EndlessStage.All.Take(StageNumber - 1).Sum(static stage => stage.LastWave) + GetMostPassedWaves();
        }
    }

    /// <summary>Returns the largest number of waves that the player has beaten in the current stage.</summary>
    public static int GetMostPassedWaves() => SaveData.GetInt(MostPassedWavesKey);

    public static void SaveMostPassedWaves(int passedWaves)
    {
        if (passedWaves > GetMostPassedWaves())
            SaveData.SetInt(MostPassedWavesKey, passedWaves);
    }

    public void AdvanceStage() => SaveData.SetInt(StageNumberKey, StageNumber + 1);

    public void ResetMostPassedWaves() => SaveData.SetInt(MostPassedWavesKey, 0);

    public void ResetWaveIndex() => SaveData.SetInt(WaveIndexKey, 0);

    /// <summary>Saves the position in the run. A wave that was beaten is not played again.</summary>
    public void SaveWaveIndex(bool isWaveBeaten) =>
        SaveData.SetInt(WaveIndexKey, isWaveBeaten ? ShownWaveIndex + 1 : ShownWaveIndex);

    public void AllowNewWaves() => isGenerated = false;

    /// <summary>Makes the player repeat the last stage once all are completed.</summary>
    public static void RepeatLastStage()
    {
        if (StageNumber <= EndlessStage.All.Length)
            return;
        SaveData.SetInt(HasFinishedLastStageKey, 1);
        SaveData.SetInt(StageNumberKey, EndlessStage.All.Length);
        SaveData.SetInt(MostPassedWavesKey, 0);
        SaveData.SetInt(WaveIndexKey, 0);
    }

    /// <summary>
    /// Builds the waves of a stage and selects the first one to play. Further calls do nothing until
    /// <see cref="AllowNewWaves"/> is called.
    /// </summary>
    /// <param name="fromLastSave">Whether the run continues where it was saved.</param>
    public void GenerateWavesOnce(int stage, bool fromLastSave)
    {
        if (isGenerated)
            return;
        isGenerated = true;
        GenerateWaves(EndlessStage.Get(stage));
        if (!fromLastSave)
        {
            ShownWaveIndex = GetStartWaveIndex(GetMostPassedWaves());
            SaveData.SetInt(PaidWavesKey, ShownWaveIndex);
            return;
        }
        if (hasRestoredWaveIndex)
            return;
        hasRestoredWaveIndex = true;
        ShownWaveIndex = Math.Clamp(SaveData.GetInt(WaveIndexKey), 0, Waves.Count - 1);
    }

    void GenerateWaves(EndlessStage stage)
    {
        Waves.Clear();
        Queue<EndlessWave> normalWaves = new(CreateNormalWaves(stage));
        for (int wave = 1; wave <= stage.LastWave; wave++)
        {
            int bossIndex = Array.FindIndex(stage.Bosses, boss => boss.Wave == wave);
            Waves.Add(bossIndex < 0 ? normalWaves.Dequeue() : CreateBossWave(wave, stage.Bosses[bossIndex].Level));
        }
    }

    static EndlessWave CreateBossWave(int wave, int campaignLevel) =>
        new()
        {
            IsBossWave = true,
            WaveNumber = 1,
            CampaignLevel = campaignLevel,
            BossHealth = BaseBossHealth + BossHealthPerWave * wave,
        };

    /// <summary>Returns three easy waves, then two from each level, in order of difficulty.</summary>
    static IEnumerable<EndlessWave> CreateNormalWaves(EndlessStage stage)
    {
        const int EasyWaves = 3;
        const int EasyLevels = 10;
        List<EndlessWave> waves = [];
        for (int level = stage.MinLevel; level <= stage.MaxLevel; level++)
        {
            // Most levels have ten waves, and the last one of a boss level is the boss.
            int lastWave = LevelLibrary.IsBossLevel(level) ? 9 : 10;
            (int first, int second) = PickTwoNumbers(EasyWaves + 1, lastWave);
            waves.Add(CreateWave(first, level));
            waves.Add(CreateWave(second, level));
        }
        int easyLevelsEnd = Math.Min(stage.MinLevel + EasyLevels, stage.MaxLevel);
        List<EndlessWave> easyWaves = [];
        for (int wave = 1; wave <= EasyWaves; wave++)
            easyWaves.Add(CreateWave(wave, GameRandom.Range(stage.MinLevel, easyLevelsEnd)));
        return easyWaves.Concat(waves.OrderBy(static wave => wave.Strength));
    }

    /// <summary>Returns two different random numbers.</summary>
    static (int First, int Second) PickTwoNumbers(int min, int max)
    {
        int first = GameRandom.Range(min, max + 1);
        // One number fewer, because the first one is skipped.
        int second = GameRandom.Range(min, max);
        return (first, second < first ? second : second + 1);
    }

    /// <summary>
    /// Limits the wave number to the ordinary waves of the level, since levels differ in length and the last wave may
    /// be a boss.
    /// </summary>
    static EndlessWave CreateWave(int wave, int level) =>
        new() { WaveNumber = 1 + (wave - 1) % LevelLibrary.GetOrdinaryWaveCount(level), CampaignLevel = level };

    public EndlessWave GoToWave(int index)
    {
        ShownWaveIndex = index;
        return Waves[index];
    }

    public bool IsBossWaveAt(int index) => index < Waves.Count && Waves[index].IsBossWave;

    /// <summary>
    /// Whether the mine game (<see cref="MineGameTarget"/>) comes before this wave: before the first boss of a run, and
    /// then before every second one.
    /// </summary>
    public bool IsMineGameDue(int index) =>
        IsBossWaveAt(index) && Waves.Take(index).Count(static wave => wave.IsBossWave) % 2 == 0;

    public bool IsLastWaveOfStage(int stage) =>
        Waves.Count > 0 && EndlessStage.Get(stage).LastWave == ShownWaveIndex + 1;
}
