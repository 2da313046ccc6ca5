namespace Vantorix.Game;

/// <summary>
/// Sends groups of light enemies across the field when few others are left, so that there is always something to shoot
/// at.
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

    static int EnemyCount => Battlefield.Enemies.Count + Battlefield.Rocks.Count;

    /// <summary>The spawner of the current wave; null for a boss.</summary>
    static BaseSpawner? CurrentSpawner => Waves.Spawners.ElementAtOrDefault(Waves.WaveIndex);

    static BaseSpawner? NextSpawner => Waves.Spawners.ElementAtOrDefault(Waves.WaveIndex + 1);

    /// <summary>
    /// The campaign wave to which the group has to fit. Endless modes mix the waves of many levels, so there it is the
    /// one from which the current wave was taken. This way, all players get the same groups.
    /// </summary>
    internal static (int Level, int Wave) SourceWave
    {
        get
        {
            if (
                BattleMode.Current.IsEndless
                && CurrentSpawner is { } spawner
                && WaveTemplates.TryParseDataName(spawner.WaveDataName, out int level, out int wave)
            )
                return (level, wave);
            return (Math.Max(1, CurrentBattle.Level), LevelManager.CurrentOrNextWave);
        }
    }

    protected override void Update()
    {
        if (BattleManager.State != BattleState.Playing)
            return;
        timeSinceGroup += Time.Delta;
        if (!IsGroupDue() || !IsGroupAllowed())
            return;
        lastGroupWave = LevelManager.CurrentOrNextWave;
        timeSinceGroup = 0;
        Send(GroupForWave?.Invoke(lastGroupWave) ?? BuildGroup(), Transform);
    }

    bool IsGroupDue()
    {
        if (GroupForWave != null)
            return LevelManager.CurrentOrNextWave > lastGroupWave;
        if (timeSinceGroup < GroupInterval || EnemyCount >= (CurrentSpawner?.ReinforcementThreshold ?? 0))
            return false;
        // The first levels allow fewer enemies at a time.
        return EnemyCount < 4 + SourceWave.Level;
    }

    /// <summary>
    /// Returns whether a group may come now. None comes before the first wave, because other players may still be
    /// loading, and none during a boss fight. Before a boss or the end of the level, groups stop as soon as the wave
    /// has sent its last enemy.
    /// </summary>
    static bool IsGroupAllowed()
    {
        if (!Waves.CanStartWaves || CurrentSpawner is not { } spawner)
            return false;
        return !spawner.IsFullySpawned || NextSpawner != null;
    }

    WaveData BuildGroup()
    {
        groupCount++;
        int missing = CurrentSpawner!.ReinforcementThreshold - EnemyCount;
        (int level, int wave) = SourceWave;
        return LevelLibrary.BuildCampaignReinforcements(level, wave, groupCount).KeepFirst(EnemiesPerMissing * missing);
    }

    public static void Send(WaveData group, Transform? parent)
    {
        EnemySpawner spawner = new GameObject("Reinforcements", parent: parent).Add<EnemySpawner>();
        spawner.IsExtraWave = true;
        spawner.SpawnWave(group);
    }
}
