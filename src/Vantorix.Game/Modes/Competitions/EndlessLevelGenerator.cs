namespace Vantorix.Game;

/// <summary>Makes up an endless run from the campaign's waves, and keeps how far the player ever came. A battle has one.</summary>
public partial class EndlessLevelGenerator : Singleton<EndlessLevelGenerator>
{
    const string MilestoneKey = "mileStoneWave", HighestKey = "highestEndlessWave", IndexKey = "EndlessWaveIndex", PaidKey = "EndlessPaidWaves", FinalKey = "resetmileStoneWave22";
    const int BossHealth = 1000, BossHealthPerWave = 200;

    public readonly List<EndlessWave> levels = [];

    /// <summary>The wave that was shown last, from 0.</summary>
    public int waveIndex;

    bool isGenerated, fromLastSaveSet;

    /// <summary>From 1; one more than there are once all are reached.</summary>
    public static int GetSaveMileStone => Math.Max(1, MGEncryptedData.GetInt(MilestoneKey, 1));

    static EndlessMilestone At(int mileStoneIndex) => EndlessMilestone.All[Math.Clamp(mileStoneIndex, 0, EndlessMilestone.All.Length - 1)];

    /// <summary>The stage that is being played.</summary>
    public static EndlessMilestone Current => At(GetSaveMileStone - 1);

    public static EndlessMilestone Passed => At(GetSaveMileStone - 2);

    /// <summary>Behind the last boss that fell in this stage: there a new run begins. So long stages are flown in parts.</summary>
    public static int Camp(int passed) => Current.Bosses.Select(static boss => boss.Wave).Where(wave => wave <= passed && wave < Current.Target).DefaultIfEmpty().Max();

    /// <summary>Those before the run's beginning were paid with an earlier one.</summary>
    public static int PaidWaves => MGEncryptedData.GetInt(PaidKey);

    /// <summary>With the one that is being fought.</summary>
    public static List<EndlessWave> PassedBosses => [.. Instance.levels.Take(Instance.waveIndex + 1).Skip(PaidWaves).Where(static wave => wave.isBossWave)];

    /// <summary>All waves of the stages that were passed, and the best of this one. Who stays at the last stage has passed it, too.</summary>
    public static int Points => MGEncryptedData.GetInt(FinalKey) == 1 ? EndlessMilestone.All.Sum(static stage => stage.Target)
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

    /// <summary>Whoever was beaten is not met again.</summary>
    public void SaveEndless(bool isWaveBeaten) => MGEncryptedData.SetInt(IndexKey, isWaveBeaten ? waveIndex + 1 : waveIndex);

    public void EnableGenerateLevel() => isGenerated = false;

    /// <summary>After the last stage it is played again and again.</summary>
    public static void StayAtTheLast()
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
        EndlessMilestone stage = At(mileStoneIndex);
        Queue<EndlessWave> normal = new(NormalWaves(stage));
        for (int wave = 1; wave <= stage.Target; wave++)
        {
            int boss = Array.FindIndex(stage.Bosses, b => b.Wave == wave);
            levels.Add(boss < 0 ? normal.Dequeue()
                : new EndlessWave { isBossWave = true, wave = 1, level = stage.Bosses[boss].Level, hp = BossHealth + BossHealthPerWave * wave });
        }
        if (!fromLastSave)
        {
            waveIndex = Camp(GetHighestWave());
            MGEncryptedData.SetInt(PaidKey, waveIndex);
        }
        if (!fromLastSave || fromLastSaveSet)
            return;
        fromLastSaveSet = true;
        waveIndex = Math.Clamp(MGEncryptedData.GetInt(IndexKey), 0, levels.Count - 1);
    }

    /// <summary>Three easy waves, then two of each level, the harder the later.</summary>
    static IEnumerable<EndlessWave> NormalWaves(EndlessMilestone stage)
    {
        List<EndlessWave> waves = [];
        for (int level = stage.MinLevel; level <= stage.MaxLevel; level++)
        {
            int end = level % 4 == 0 ? 10 : 11, first = Rng.Range(4, end), second = Rng.Range(4, end - 1);
            waves.Add(Wave(first, level));
            waves.Add(Wave(second < first ? second : second + 1, level));
        }
        IEnumerable<EndlessWave> opening = Enumerable.Range(1, 3)
            .Select(wave => Wave(wave, Rng.Range(stage.MinLevel, Math.Min(stage.MinLevel + 10, stage.MaxLevel)))).ToArray();
        return opening.Concat(waves.OrderBy(static wave => wave.SumWaveLevel));
    }

    /// <summary>Not all levels have as many, and the last one may be a boss.</summary>
    static EndlessWave Wave(int wave, int level) => new() { wave = 1 + (wave - 1) % LevelLibrary.OrdinaryWaves(level), level = level };

    public EndlessWave GetNextWave(int index)
    {
        waveIndex = index;
        return levels[index];
    }

    public bool ShowSpinEndless(int index) => index < levels.Count && levels[index].isBossWave;

    /// <summary>Before the first boss of a run, and before every other one.</summary>
    public bool IsCircleDue(int index) => ShowSpinEndless(index) && levels.Take(index).Count(static wave => wave.isBossWave) % 2 == 0;

    public bool IsReachMileStone(int mileStoneIndex) => levels.Count > 0 && At(mileStoneIndex).Target == waveIndex + 1;
}
