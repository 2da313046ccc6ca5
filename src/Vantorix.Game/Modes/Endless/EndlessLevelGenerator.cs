namespace Vantorix.Game;

/// <summary>
/// Builds an endless run from waves of the campaign, and saves the player's progress. Exists only during a battle.
/// </summary>
public partial class EndlessLevelGenerator : SceneSingleton<EndlessLevelGenerator>
{
    internal const string MilestoneKey = "mileStoneWave";
    const string HighestWaveKey = "highestEndlessWave";
    const string WaveIndexKey = "EndlessWaveIndex";
    const string PaidWavesKey = "EndlessPaidWaves";
    const string HasFinishedLastStageKey = "resetmileStoneWave22";
    const int BossHealth = 1000;
    const int BossHealthPerWave = 200;

    public readonly List<EndlessWave> Waves = [];

    /// <summary>Index of the wave that was shown last.</summary>
    public int ShownWaveIndex;

    bool isGenerated;
    bool hasRestoredWaveIndex;

    /// <summary>
    /// Number of the current stage, from 1. One more than the number of stages once all are completed.
    /// </summary>
    public static int StageNumber => Math.Max(1, SaveData.GetInt(MilestoneKey, 1));

    static EndlessStage StageAt(int mileStoneIndex) =>
        EndlessStage.All[Math.Clamp(mileStoneIndex, 0, EndlessStage.All.Length - 1)];

    public static EndlessStage CurrentStage => StageAt(StageNumber - 1);

    public static EndlessStage LastCompletedStage => StageAt(StageNumber - 2);

    /// <summary>
    /// Returns the wave at which a new run starts: after the last boss defeated in this stage. This way, long stages
    /// can be played in parts.
    /// </summary>
    public static int RunStartWave(int passed) =>
        CurrentStage
            .Bosses.Select(static boss => boss.Wave)
            .Where(wave => wave <= passed && wave < CurrentStage.LastWave)
            .DefaultIfEmpty()
            .Max();

    /// <summary>Number of waves before the start of this run, which an earlier run has already paid for.</summary>
    public static int PaidWaves => SaveData.GetInt(PaidWavesKey);

    /// <summary>The boss waves of this run, including the current wave.</summary>
    public static List<EndlessWave> PassedBosses =>
        [.. Instance.Waves.Take(Instance.ShownWaveIndex + 1).Skip(PaidWaves).Where(static wave => wave.IsBossWave)];

    /// <summary>
    /// All waves of the completed stages, plus the best result in the current one. A player who repeats the last stage
    /// has completed it, too.
    /// </summary>
    public static int Points =>
        SaveData.GetInt(HasFinishedLastStageKey) == 1
            ? EndlessStage.All.Sum(static stage => stage.LastWave)
            : EndlessStage.All.Take(StageNumber - 1).Sum(static stage => stage.LastWave) + GetHighestWave();

    public static int GetHighestWave() => SaveData.GetInt(HighestWaveKey);

    public static void SaveHighestWave(int passWave)
    {
        if (passWave > GetHighestWave())
            SaveData.SetInt(HighestWaveKey, passWave);
    }

    public void AdvanceStage() => SaveData.SetInt(MilestoneKey, StageNumber + 1);

    public void ResetHighestWave() => SaveData.SetInt(HighestWaveKey, 0);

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
        SaveData.SetInt(MilestoneKey, EndlessStage.All.Length);
        SaveData.SetInt(HighestWaveKey, 0);
        SaveData.SetInt(WaveIndexKey, 0);
    }

    public void GenerateWavesOnce(int mileStoneIndex, bool fromLastSave)
    {
        if (isGenerated)
            return;
        isGenerated = true;
        Waves.Clear();
        EndlessStage stage = StageAt(mileStoneIndex);
        Queue<EndlessWave> normal = new(NormalWaves(stage));
        for (int wave = 1; wave <= stage.LastWave; wave++)
        {
            int boss = Array.FindIndex(stage.Bosses, b => b.Wave == wave);
            Waves.Add(
                boss < 0
                    ? normal.Dequeue()
                    : new EndlessWave
                    {
                        IsBossWave = true,
                        WaveNumber = 1,
                        CampaignLevel = stage.Bosses[boss].Level,
                        BossHealth = BossHealth + BossHealthPerWave * wave,
                    }
            );
        }
        if (!fromLastSave)
        {
            ShownWaveIndex = RunStartWave(GetHighestWave());
            SaveData.SetInt(PaidWavesKey, ShownWaveIndex);
            return;
        }
        if (hasRestoredWaveIndex)
            return;
        hasRestoredWaveIndex = true;
        ShownWaveIndex = Math.Clamp(SaveData.GetInt(WaveIndexKey), 0, Waves.Count - 1);
    }

    /// <summary>Returns three easy waves, then two from each level, in order of difficulty.</summary>
    static IEnumerable<EndlessWave> NormalWaves(EndlessStage stage)
    {
        List<EndlessWave> waves = [];
        for (int level = stage.MinLevel; level <= stage.MaxLevel; level++)
        {
            // Take two different waves. Boss levels have one wave fewer.
            int end = LevelLibrary.IsBossLevel(level) ? 10 : 11;
            int first = GameRandom.Range(4, end);
            int second = GameRandom.Range(4, end - 1);
            if (second >= first)
                second++;
            waves.Add(CreateWave(first, level));
            waves.Add(CreateWave(second, level));
        }
        IEnumerable<EndlessWave> opening = Enumerable
            .Range(1, 3)
            .Select(wave =>
                CreateWave(wave, GameRandom.Range(stage.MinLevel, Math.Min(stage.MinLevel + 10, stage.MaxLevel)))
            )
            .ToArray();
        return opening.Concat(waves.OrderBy(static wave => wave.Difficulty));
    }

    /// <summary>
    /// Limits the wave number to the ordinary waves of the level, since levels differ in length and the last wave may
    /// be a boss.
    /// </summary>
    static EndlessWave CreateWave(int wave, int level) =>
        new() { WaveNumber = 1 + (wave - 1) % LevelLibrary.OrdinaryWaveCount(level), CampaignLevel = level };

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

    public bool IsLastWaveOfStage(int mileStoneIndex) =>
        Waves.Count > 0 && StageAt(mileStoneIndex).LastWave == ShownWaveIndex + 1;
}
