namespace Vantorix.Game;

/// <summary>
/// Sends light enemies across the field when few others are left, so that there is always something to shoot at.
/// </summary>
public sealed class ReinforcementSender : Component
{
    const float GroupInterval = 3;

    /// <summary>Number of enemies to send for each missing one, because they die or leave quickly.</summary>
    const int EnemiesPerMissing = 2;

    /// <summary>
    /// Returns the group for a wave. Set by modes that have groups of their own, and send one per wave.
    /// </summary>
    public Func<int, WaveData>? GroupForWave;

    /// <summary>The wave that had the last group. The first wave has none.</summary>
    int lastGroupWave = 1;
    int groupCount;

    /// <summary>Starts below 0, so that the first formation comes alone.</summary>
    float timeSinceGroup = -GroupInterval;

    static LevelManager Waves => LevelManager.Instance;

    /// <summary>
    /// The level and wave that determine the group. Endless modes mix the waves of many levels. There, it is the level
    /// from which the current wave comes, so that all players get the same groups.
    /// </summary>
    internal static (int Level, int Wave) LevelAndWave
    {
        get
        {
            if (BattleMode.Current.IsEndless)
            {
                string waveName = "Level" + CurrentSpawner?.WaveDataName;
                if (WaveTemplates.TryParse(waveName, out int level, out int wave))
                    return (level, wave);
            }
            return (Math.Max(1, CurrentBattle.Level), LevelManager.CurrentOrNextWave);
        }
    }

    static int EnemyCount => Battlefield.Enemies.Count + Battlefield.Rocks.Count;

    bool IsDue
    {
        get
        {
            if (GroupForWave != null)
                return LevelManager.CurrentOrNextWave > lastGroupWave;
            if (timeSinceGroup < GroupInterval || EnemyCount >= (CurrentSpawner?.ReinforcementThreshold ?? 0))
                return false;
            // The first levels allow fewer enemies at a time.
            return EnemyCount < 4 + LevelAndWave.Level;
        }
    }

    /// <summary>The spawner of the current wave; null for a boss.</summary>
    static BaseSpawner? CurrentSpawner => Waves.Spawners.ElementAtOrDefault(Waves.WaveIndex);

    static BaseSpawner? NextSpawner => Waves.Spawners.ElementAtOrDefault(Waves.WaveIndex + 1);

    /// <summary>Whether no group may come.</summary>
    static bool IsPaused
    {
        get
        {
            // Other players may still be loading.
            if (!Waves.CanStartWaves)
                return true;
            bool isBossWave = CurrentSpawner == null;
            bool isBeforeBossOrEnd = CurrentSpawner is { IsFullySpawned: true } && NextSpawner == null;
            return isBossWave || isBeforeBossOrEnd;
        }
    }

    protected override void Update()
    {
        if (BattleManager.State != BattleState.Playing)
            return;
        timeSinceGroup += Time.Delta;
        if (!IsDue || IsPaused)
            return;
        lastGroupWave = LevelManager.CurrentOrNextWave;
        timeSinceGroup = 0;
        Send(GroupForWave?.Invoke(lastGroupWave) ?? BuildGroup(), Transform);
    }

    WaveData BuildGroup()
    {
        groupCount++;
        int missing = CurrentSpawner!.ReinforcementThreshold - EnemyCount;
        (int level, int sourceWave) = LevelAndWave;
        return LevelLibrary.BuildReinforcements(level, sourceWave, groupCount).KeepFirst(EnemiesPerMissing * missing);
    }

    public static void Send(WaveData group, Transform? parent)
    {
        EnemySpawner spawner = new GameObject("Outriders", parent: parent).Add<EnemySpawner>();
        spawner.IsMiniWave = true;
        spawner.SpawnWave(group);
    }
}
