namespace Vantorix.Game;

// Waves of a roguelite run. They are waves of the campaign, drawn from the chapter's range of levels.
public partial class LevelManager
{
    const float LuckyChance = 0.2f;

    static UniverseXManager Roguelite => UniverseXManager.Instance;

    static bool IsBossWave(int wave) =>
        wave % (UniverseXTestManager.Running?.bossWave ?? LevelPathSO.WavesPerBoss) == 0;

    static LevelPathSO.BossData BossAt(LevelPathSO waves, int wave) =>
        waves.BossList[Math.Clamp(wave / LevelPathSO.WavesPerBoss, 1, waves.BossList.Count) - 1];

    internal void PreloadUniverseX()
    {
        LevelPathSO waves = Roguelite.CurLevelPathSO;
        Roguelite.WaveDataIds.Clear();
        ForEachWave(wave =>
        {
            bool isBoss = IsBossWave(wave);
            string id = isBoss ? BossWaveId(waves, wave) : RandomWave(waves, wave);
            Roguelite.WaveDataIds.Add(id);
            HandleLoadLevel(id, isBoss);
        });
        waveIndex = UniverseXTestManager.Running?.startWave ?? 0;
    }

    static string BossWaveId(LevelPathSO waves, int wave)
    {
        LevelPathSO.BossData boss = BossAt(waves, wave);
        return BossBook.WaveOf(boss.BossIndex, boss.BossDifficulty + 1);
    }

    /// <summary>
    /// Returns a random wave. Leaves out the last wave of each level, which may be a boss, and waves that consist of
    /// rocks only.
    /// </summary>
    static string RandomWave(LevelPathSO waves, int wave)
    {
        if (UniverseXTestManager.Running is { randomLevelIndex: > 0 } test)
        {
            int lastWave = LevelLibrary.WaveCount(test.randomLevelIndex) - 1;
            return $"Level{test.randomLevelIndex}-{Math.Clamp(test.randomWaveIndex, 1, lastWave)}";
        }
        int level;
        int number;
        do
        {
            level = Rng.Range((int)waves.LevelFrom.At(wave), (int)waves.LevelTo.At(wave) + 1);
            number = Rng.Range(1, LevelLibrary.WaveCount(level));
        } while (LevelLibrary.Plan(level, number) is { Formations.Length: 0 });
        return $"Level{level}-{number}";
    }

    internal void ShowAllUniverseXWave()
    {
        CheckChangeBackgroundMusic();
        AssignWave();
        if (!IsBossWave(countWave))
            return;
        LevelPathSO waves = Roguelite.CurLevelPathSO;
        LevelPathSO.BossData boss = BossAt(waves, countWave);
        ChangeBossHP(
            waves.WaveHP.At(countWave) * BossHealthFactor * boss.bossHpMulti * waves.HPPercent,
            boss.bossBullSpeedMulti,
            true,
            0
        );
    }

    /// <summary>Health of a boss, as a multiple of the wave's enemy health.</summary>
    const float BossHealthFactor = 10;

    /// <summary>Starts the next wave. Mini waves accompany it, and sometimes a lucky enemy.</summary>
    internal void StartSpawnNextWaveUniverseX()
    {
        Roguelite.StartWave(waveIndex + 1);
        StartRoutine(StartWave(0));
        if (UniverseXAutoTestConfig.Instance.cfg.spawnLucky && Utilities.PercentRandom(LuckyChance))
            UniverseXEnemySpawner.Instance?.SpawnLucky(Utilities.WheelRandom(Roguelite.CurLevelPathSO.luckyRate));
        SpawnMiniWave?.Invoke();
    }
}
