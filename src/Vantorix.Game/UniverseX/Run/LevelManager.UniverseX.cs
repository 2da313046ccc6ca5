namespace Vantorix.Game;

// Waves of a roguelite run. They are waves of the campaign, drawn from the chapter's range of levels.
public partial class LevelManager
{
    /// <summary>Chance that a lucky enemy accompanies a wave.</summary>
    const float LuckyChance = 0.2f;

    /// <summary>Health of a boss, as a multiple of the wave's enemy health.</summary>
    const float BossHealthFactor = 10;

    static UniverseXManager Universe => UniverseXManager.Instance;

    internal void LoadUniverseWaves()
    {
        UniverseXWaves waves = Universe.CurrentWaves;
        Universe.WaveIds.Clear();
        ForEachWave(wave =>
        {
            bool isBoss = IsBossWave(wave);
            string id = isBoss ? BossWaveId(waves, wave) : DrawWaveId(waves, wave);
            Universe.WaveIds.Add(id);
            LoadWave(id, isBoss);
        });
        WaveIndex = BalanceTest.RunningOptions?.StartWave ?? 0;
    }

    static bool IsBossWave(int wave)
    {
        int wavesPerBoss = BalanceTest.RunningOptions?.BossWave ?? UniverseXWaves.WavesPerBoss;
        return wave % wavesPerBoss == 0;
    }

    static UniverseXWaves.UniverseXBoss BossAt(UniverseXWaves waves, int wave)
    {
        int bossNumber = Math.Clamp(wave / UniverseXWaves.WavesPerBoss, 1, waves.Bosses.Count);
        return waves.Bosses[bossNumber - 1];
    }

    static string BossWaveId(UniverseXWaves waves, int wave)
    {
        UniverseXWaves.UniverseXBoss boss = BossAt(waves, wave);
        return BossBook.WavePathOf(boss.BossNumber, boss.BossDifficulty + 1);
    }

    /// <summary>Returns the id of a random wave from the campaign levels that fit the wave of the run.</summary>
    static string DrawWaveId(UniverseXWaves waves, int wave)
    {
        if (BalanceTest.RunningOptions is { FixedLevelIndex: > 0 } test)
        {
            int lastWave = LevelLibrary.WaveCount(test.FixedLevelIndex) - 1;
            return $"Level{test.FixedLevelIndex}-{Math.Clamp(test.FixedWaveIndex, 1, lastWave)}";
        }
        while (true)
        {
            int level = GameRandom.Range((int)waves.MinLevel.At(wave), (int)waves.MaxLevel.At(wave) + 1);
            // The last wave of a level is left out, because it may be a boss.
            int levelWave = GameRandom.Range(1, LevelLibrary.WaveCount(level));
            bool hasOnlyRocks = LevelLibrary.PlanOf(level, levelWave) is { Formations.Length: 0 };
            if (!hasOnlyRocks)
                return $"Level{level}-{levelWave}";
        }
    }

    internal void ShowUniverseWave()
    {
        UpdateWaveNumberAndMusic();
        MakeWaveCurrent();
        if (!IsBossWave(WaveNumber))
            return;
        UniverseXWaves waves = Universe.CurrentWaves;
        UniverseXWaves.UniverseXBoss boss = BossAt(waves, WaveNumber);
        SetBossHealth(
            waves.EnemyHealth.At(WaveNumber) * BossHealthFactor * boss.HealthFactor * waves.BossHealthFactor,
            boss.BulletSpeedFactor,
            isShared: true,
            ownHealthFactor: 0
        );
    }

    /// <summary>Starts the next wave. Mini waves accompany it, and sometimes a lucky enemy.</summary>
    internal void StartNextUniverseWave()
    {
        Universe.StartWave(WaveIndex + 1);
        StartRoutine(StartWave(0));
        if (BalanceTestOptionsFile.Instance.Options.ShouldSpawnLuckyEnemies && UniverseXRandom.RollChance(LuckyChance))
            SpawnLuckyEnemy();
        UniverseWaveStarted?.Invoke();
    }

    static void SpawnLuckyEnemy()
    {
        if (UniverseXMiniWaves.Instance is not { } miniWaves)
            return;
        int tier = UniverseXRandom.WeightedIndex(Universe.CurrentWaves.LuckyTierWeights);
        miniWaves.SpawnLucky(tier);
    }
}
