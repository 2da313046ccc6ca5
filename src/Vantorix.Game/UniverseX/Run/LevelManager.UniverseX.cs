namespace Vantorix.Game;

// Waves of a roguelite run. They are waves of the campaign, drawn from the chapter's range of levels.
public partial class LevelManager
{
    const float LuckyChance = 0.2f;

    static UniverseXManager Roguelite => UniverseXManager.Instance;

    static bool IsBossWave(int wave) =>
        wave % (BalanceTest.RunningOptions?.BossWave ?? UniverseXWaves.WavesPerBoss) == 0;

    static UniverseXWaves.UniverseXBoss BossAt(UniverseXWaves waves, int wave) =>
        waves.Bosses[Math.Clamp(wave / UniverseXWaves.WavesPerBoss, 1, waves.Bosses.Count) - 1];

    internal void LoadUniverseWaves()
    {
        UniverseXWaves waves = Roguelite.CurrentWaves;
        Roguelite.WaveIds.Clear();
        ForEachWave(wave =>
        {
            bool isBoss = IsBossWave(wave);
            string id = isBoss ? BossWaveId(waves, wave) : RandomWave(waves, wave);
            Roguelite.WaveIds.Add(id);
            LoadWave(id, isBoss);
        });
        WaveIndex = BalanceTest.RunningOptions?.StartWave ?? 0;
    }

    static string BossWaveId(UniverseXWaves waves, int wave)
    {
        UniverseXWaves.UniverseXBoss boss = BossAt(waves, wave);
        return BossBook.WavePathOf(boss.BossNumber, boss.BossDifficulty + 1);
    }

    /// <summary>
    /// Returns a random wave. Leaves out the last wave of each level, which may be a boss, and waves that consist of
    /// rocks only.
    /// </summary>
    static string RandomWave(UniverseXWaves waves, int wave)
    {
        if (BalanceTest.RunningOptions is { FixedLevelIndex: > 0 } test)
        {
            int lastWave = LevelLibrary.WaveCount(test.FixedLevelIndex) - 1;
            return $"Level{test.FixedLevelIndex}-{Math.Clamp(test.FixedWaveIndex, 1, lastWave)}";
        }
        int level;
        int number;
        do
        {
            level = GameRandom.Range((int)waves.MinLevel.At(wave), (int)waves.MaxLevel.At(wave) + 1);
            number = GameRandom.Range(1, LevelLibrary.WaveCount(level));
        } while (LevelLibrary.PlanOf(level, number) is { Formations.Length: 0 });
        return $"Level{level}-{number}";
    }

    internal void ShowUniverseWave()
    {
        CountWaveAndChangeMusic();
        MakeWaveCurrent();
        if (!IsBossWave(WaveNumber))
            return;
        UniverseXWaves waves = Roguelite.CurrentWaves;
        UniverseXWaves.UniverseXBoss boss = BossAt(waves, WaveNumber);
        SetBossHealth(
            waves.EnemyHealth.At(WaveNumber) * BossHealthFactor * boss.HealthFactor * waves.BossHealthFactor,
            boss.BulletSpeedFactor,
            true,
            0
        );
    }

    /// <summary>Health of a boss, as a multiple of the wave's enemy health.</summary>
    const float BossHealthFactor = 10;

    /// <summary>Starts the next wave. Mini waves accompany it, and sometimes a lucky enemy.</summary>
    internal void StartNextUniverseWave()
    {
        Roguelite.StartWave(WaveIndex + 1);
        StartRoutine(StartWave(0));
        if (BalanceTestOptionsFile.Instance.Options.ShouldSpawnLuckyEnemies && UniverseXRandom.RollChance(LuckyChance))
            UniverseXMiniWaves.Instance?.SpawnLucky(
                UniverseXRandom.WeightedIndex(Roguelite.CurrentWaves.LuckyTierWeights)
            );
        MiniWaveDue?.Invoke();
    }
}
