namespace Vantorix.Game;

/// <summary>
/// Builds an endless run from waves of the campaign, and saves the player's progress. Exists only during a battle.
/// </summary>
public partial class EndlessLevelGenerator : SceneSingleton<EndlessLevelGenerator>
{
    internal const string MilestoneKey = "mileStoneWave";
    const string HighestKey = "highestEndlessWave";
    const string IndexKey = "EndlessWaveIndex";
    const string PaidKey = "EndlessPaidWaves";
    const string FinalKey = "resetmileStoneWave22";
    const int BossHealth = 1000;
    const int BossHealthPerWave = 200;

    public readonly List<EndlessWave> levels = [];

    /// <summary>Index of the wave that was shown last.</summary>
    public int waveIndex;

    bool isGenerated;
    bool fromLastSaveSet;

    /// <summary>
    /// Number of the current stage, from 1. One more than the number of stages once all are completed.
    /// </summary>
    public static int GetSaveMileStone => Math.Max(1, MGEncryptedData.GetInt(MilestoneKey, 1));

    static EndlessMilestone StageAt(int mileStoneIndex) =>
        EndlessMilestone.All[Math.Clamp(mileStoneIndex, 0, EndlessMilestone.All.Length - 1)];

    public static EndlessMilestone Current => StageAt(GetSaveMileStone - 1);

    public static EndlessMilestone Passed => StageAt(GetSaveMileStone - 2);

    /// <summary>
    /// Returns the wave at which a new run starts: after the last boss defeated in this stage. This way, long stages
    /// can be played in parts.
    /// </summary>
    public static int RunStartWave(int passed) =>
        Current
            .Bosses.Select(static boss => boss.Wave)
            .Where(wave => wave <= passed && wave < Current.Target)
            .DefaultIfEmpty()
            .Max();

    /// <summary>Number of waves before the start of this run, which an earlier run has already paid for.</summary>
    public static int PaidWaves => MGEncryptedData.GetInt(PaidKey);

    /// <summary>The boss waves of this run, including the current wave.</summary>
    public static List<EndlessWave> PassedBosses =>
        [.. Instance.levels.Take(Instance.waveIndex + 1).Skip(PaidWaves).Where(static wave => wave.isBossWave)];

    /// <summary>
    /// All waves of the completed stages, plus the best result in the current one. A player who repeats the last stage
    /// has completed it, too.
    /// </summary>
    public static int Points =>
        MGEncryptedData.GetInt(FinalKey) == 1
            ? EndlessMilestone.All.Sum(static stage => stage.Target)
            : EndlessMilestone.All.Take(GetSaveMileStone - 1).Sum(static stage => stage.Target) + GetHighestWave();

    public static int GetHighestWave() => MGEncryptedData.GetInt(HighestKey);

    public static void SaveHighestWave(int passWave)
    {
        if (passWave > GetHighestWave())
            MGEncryptedData.SetInt(HighestKey, passWave);
    }

    public void SaveMileStone() => MGEncryptedData.SetInt(MilestoneKey, GetSaveMileStone + 1);

    public void ResetHighestWave() => MGEncryptedData.SetInt(HighestKey, 0);

    public void ResetWaveIndex() => MGEncryptedData.SetInt(IndexKey, 0);

    /// <summary>Saves the position in the run. A wave that was beaten is not played again.</summary>
    public void SaveEndless(bool isWaveBeaten) =>
        MGEncryptedData.SetInt(IndexKey, isWaveBeaten ? waveIndex + 1 : waveIndex);

    public void EnableGenerateLevel() => isGenerated = false;

    /// <summary>Makes the player repeat the last stage once all are completed.</summary>
    public static void RepeatLastStage()
    {
        if (GetSaveMileStone <= EndlessMilestone.All.Length)
            return;
        MGEncryptedData.SetInt(FinalKey, 1);
        MGEncryptedData.SetInt(MilestoneKey, EndlessMilestone.All.Length);
        MGEncryptedData.SetInt(HighestKey, 0);
        MGEncryptedData.SetInt(IndexKey, 0);
    }

    public void GenerateLevel(int mileStoneIndex, bool fromLastSave)
    {
        if (isGenerated)
            return;
        isGenerated = true;
        levels.Clear();
        EndlessMilestone stage = StageAt(mileStoneIndex);
        Queue<EndlessWave> normal = new(NormalWaves(stage));
        for (int wave = 1; wave <= stage.Target; wave++)
        {
            int boss = Array.FindIndex(stage.Bosses, b => b.Wave == wave);
            levels.Add(
                boss < 0
                    ? normal.Dequeue()
                    : new EndlessWave
                    {
                        isBossWave = true,
                        wave = 1,
                        level = stage.Bosses[boss].Level,
                        hp = BossHealth + BossHealthPerWave * wave,
                    }
            );
        }
        if (!fromLastSave)
        {
            waveIndex = RunStartWave(GetHighestWave());
            MGEncryptedData.SetInt(PaidKey, waveIndex);
            return;
        }
        if (fromLastSaveSet)
            return;
        fromLastSaveSet = true;
        waveIndex = Math.Clamp(MGEncryptedData.GetInt(IndexKey), 0, levels.Count - 1);
    }

    /// <summary>Returns three easy waves, then two from each level, in order of difficulty.</summary>
    static IEnumerable<EndlessWave> NormalWaves(EndlessMilestone stage)
    {
        List<EndlessWave> waves = [];
        for (int level = stage.MinLevel; level <= stage.MaxLevel; level++)
        {
            // Take two different waves. Boss levels have one wave fewer.
            int end = LevelLibrary.IsBossLevel(level) ? 10 : 11;
            int first = Rng.Range(4, end);
            int second = Rng.Range(4, end - 1);
            if (second >= first)
                second++;
            waves.Add(Wave(first, level));
            waves.Add(Wave(second, level));
        }
        IEnumerable<EndlessWave> opening = Enumerable
            .Range(1, 3)
            .Select(wave => Wave(wave, Rng.Range(stage.MinLevel, Math.Min(stage.MinLevel + 10, stage.MaxLevel))))
            .ToArray();
        return opening.Concat(waves.OrderBy(static wave => wave.SumWaveLevel));
    }

    /// <summary>
    /// Limits the wave number to the ordinary waves of the level, since levels differ in length and the last wave may
    /// be a boss.
    /// </summary>
    static EndlessWave Wave(int wave, int level) =>
        new() { wave = 1 + (wave - 1) % LevelLibrary.OrdinaryWaveCount(level), level = level };

    public EndlessWave GetNextWave(int index)
    {
        waveIndex = index;
        return levels[index];
    }

    public bool ShowSpinEndless(int index) => index < levels.Count && levels[index].isBossWave;

    /// <summary>
    /// Whether the mine game (<see cref="HeroCircle"/>) comes before this wave: before the first boss of a run, and
    /// then before every second one.
    /// </summary>
    public bool IsMineGameDue(int index) =>
        ShowSpinEndless(index) && levels.Take(index).Count(static wave => wave.isBossWave) % 2 == 0;

    public bool IsReachMileStone(int mileStoneIndex) =>
        levels.Count > 0 && StageAt(mileStoneIndex).Target == waveIndex + 1;
}
