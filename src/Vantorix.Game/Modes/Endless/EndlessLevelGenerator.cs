namespace Vantorix.Game;

/// <summary>
/// Builds the waves of an endless run from those of the campaign, and knows which of them was shown last. Exists only
/// during a battle.
/// </summary>
public partial class EndlessLevelGenerator : SceneSingleton<EndlessLevelGenerator>
{
    const int BaseBossHealth = 1000;
    const int BossHealthPerWave = 200;

    /// <summary>All waves of the stage, including those that the run skips.</summary>
    public readonly List<EndlessWave> Waves = [];

    /// <summary>Index of the wave that was shown last.</summary>
    public int ShownWaveIndex;

    /// <summary>The boss waves of this run, including the current wave.</summary>
    public static List<EndlessWave> PassedBosses =>
        [
            .. Instance
                .Waves.Take(Instance.ShownWaveIndex + 1)
                .Skip(EndlessProgress.SkippedWaves)
                .Where(static wave => wave.IsBossWave),
        ];

    /// <summary>Builds the waves of a stage, and goes to the first one to play.</summary>
    /// <param name="isResumed">Whether the run continues where it was saved.</param>
    public void GenerateRun(int stage, bool isResumed)
    {
        GenerateWaves(EndlessStage.Get(stage));
        if (isResumed)
        {
            ShownWaveIndex = Math.Clamp(EndlessProgress.SavedWaveIndex, 0, Waves.Count - 1);
            return;
        }
        ShownWaveIndex = EndlessProgress.GetStartWaveIndex(EndlessProgress.GetMostPassedWaves());
        EndlessProgress.SkippedWaves = ShownWaveIndex;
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

    /// <summary>Saves the position in the run. A wave that was beaten is not played again.</summary>
    public void SaveWaveIndex(bool isWaveBeaten) =>
        EndlessProgress.SavedWaveIndex = isWaveBeaten ? ShownWaveIndex + 1 : ShownWaveIndex;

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
