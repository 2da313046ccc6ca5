namespace Vantorix.Game;

/// <summary>
/// Sends the waves of a roguelite run. They are waves of the campaign, drawn from the chapter's range of levels. While
/// a <see cref="BalanceTest"/> is running, its options replace some of these rules.
/// </summary>
static class UniverseXLevel
{
    /// <summary>Chance that a lucky enemy accompanies a wave.</summary>
    const float LuckyChance = 0.2f;

    /// <summary>Health of a boss, as a multiple of <see cref="UniverseXWaves.EnemyHealth"/>.</summary>
    const float BossHealthFactor = 10;

    /// <summary>Raised when a wave starts, and its mini waves with it.</summary>
    public static event Action? WaveStarted;

    static UniverseXManager Universe => UniverseXManager.Instance;

    public static void LoadWaves(LevelManager level)
    {
        UniverseXWaves waves = Universe.Run.Waves;
        Universe.Run.WaveIds.Clear();
        level.ForEachWave(wave =>
        {
            bool isBoss = IsBossWave(wave);
            string id = isBoss ? GetBossWaveId(waves, wave) : PickWaveId(waves, wave);
            Universe.Run.WaveIds.Add(id);
            level.LoadWave(id, isBoss);
        });
        level.WaveIndex = BalanceTest.RunningOptions?.SkippedWaves ?? 0;
    }

    static bool IsBossWave(int wave)
    {
        int wavesPerBoss = BalanceTest.RunningOptions?.WavesPerBoss ?? UniverseXWaves.WavesPerBoss;
        return wave % wavesPerBoss == 0;
    }

    static UniverseXWaves.BossWave GetBoss(UniverseXWaves waves, int wave)
    {
        int bossNumber = Math.Clamp(wave / UniverseXWaves.WavesPerBoss, 1, waves.Bosses.Count);
        return waves.Bosses[bossNumber - 1];
    }

    static string GetBossWaveId(UniverseXWaves waves, int wave)
    {
        UniverseXWaves.BossWave boss = GetBoss(waves, wave);
        return BossCatalog.GetWavePath(boss.BossNumber, boss.BossDifficulty);
    }

    /// <summary>Returns the id of a random wave from the campaign levels that fit the wave of the run.</summary>
    static string PickWaveId(UniverseXWaves waves, int wave)
    {
        if (BalanceTest.RunningOptions is { FixedLevel: > 0 } test)
        {
            int lastWave = LevelLibrary.GetWaveCount(test.FixedLevel) - 1;
            return $"Level{test.FixedLevel}-{Math.Clamp(test.FixedWave, 1, lastWave)}";
        }
        while (true)
        {
            int level = GameRandom.Range((int)waves.MinLevel.Evaluate(wave), (int)waves.MaxLevel.Evaluate(wave) + 1);
            // The last wave of a level is left out, because it may be a boss.
            int levelWave = GameRandom.Range(1, LevelLibrary.GetWaveCount(level));
            bool hasOnlyRocks = LevelLibrary.GetPlan(level, levelWave) is { Formations.Length: 0 };
            if (!hasOnlyRocks)
                return $"Level{level}-{levelWave}";
        }
    }

    public static void ShowWave(LevelManager level)
    {
        level.ShowNextWave();
        if (!IsBossWave(level.WaveNumber))
            return;
        UniverseXWaves waves = Universe.Run.Waves;
        UniverseXWaves.BossWave boss = GetBoss(waves, level.WaveNumber);
        level.Boss.SetHealth(
            waves.EnemyHealth.Evaluate(level.WaveNumber)
                * BossHealthFactor
                * boss.HealthFactor
                * waves.BossHealthFactor,
            boss.BulletSpeedFactor,
            isShared: true
        );
    }

    /// <summary>Adapts an enemy of a campaign wave to the run.</summary>
    public static void AdaptEnemy(EnemyData enemy)
    {
        UniverseXWaves waves = Universe.Run.Waves;
        int wave = LevelManager.CurrentOrNextWave;
        enemy.Health = waves.GetEnemyHealth(wave);
        enemy.IsBomber = false;
        enemy.HasDangerZoneBombs = false;
        enemy.FireInterval -= enemy.FireInterval * waves.FireIntervalReductionPercent.Evaluate(wave) / 100;
        enemy.IsShooter |= GameRandom.RollChance(waves.ExtraShooterPercent.Evaluate(wave));
    }

    /// <summary>
    /// Starts the next wave. Mini waves accompany it: groups of weak enemies that the player need not destroy.
    /// Sometimes, there is also a lucky enemy, which drops an item.
    /// </summary>
    public static void StartNextWave(LevelManager level)
    {
        Universe.Run.StartWave(level.WaveNumber);
        level.StartWaveSoon(delay: 0);
        bool canSpawnLuckyEnemy = BalanceTest.RunningOptions?.ShouldSpawnLuckyEnemies ?? true;
        if (canSpawnLuckyEnemy && UniverseXRandom.RollChance(LuckyChance))
            SpawnLuckyEnemy();
        WaveStarted?.Invoke();
    }

    static void SpawnLuckyEnemy()
    {
        if (UniverseXMiniWaves.Instance is not { } miniWaves)
            return;
        int tier = UniverseXRandom.PickWeightedIndex(Universe.Run.Waves.LuckyTierWeights);
        miniWaves.SpawnLucky(tier);
    }
}
