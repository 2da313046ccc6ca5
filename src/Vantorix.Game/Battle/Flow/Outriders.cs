namespace Vantorix.Game;

/// <summary>
/// Sends light enemies across the field when few others are left, so that there is always something to shoot at.
/// </summary>
public sealed class Outriders : Component
{
    const float SquadInterval = 3;

    /// <summary>Number of enemies to send for each missing one, because they die or leave quickly.</summary>
    const int OutridersPerMissing = 2;

    /// <summary>
    /// Returns a mode's own squad for a wave, counted from 1. Such a mode sends a single squad per wave.
    /// </summary>
    public Func<int, WaveData>? SquadForWave;

    /// <summary>Index of the wave that had the last squad.</summary>
    int lastSquadWave;
    int squadCount;

    /// <summary>Starts below 0, so that the first formation comes alone.</summary>
    float timeSinceSquad = -SquadInterval;

    static LevelManager Waves => LevelManager.Instance;

    /// <summary>
    /// The level and wave that determine the squad. Endless modes mix waves of many levels, so they use those of the
    /// current wave: all players must get the same squads.
    /// </summary>
    static (int Level, int Wave) LevelAndWave =>
        BattleManager.Instance.IsEndless
        && WaveTemplates.TryParse("Level" + CurrentSpawner?.WaveDataName, out int level, out int number)
            ? (level, number)
            : (Math.Max(1, BattleManager.PlayedLevel), Waves.WaveIndex + 1);

    static int EnemyCount => BattleManager.AliveEnemies.Count + BattleManager.AliveRocks.Count;

    bool IsDue
    {
        get
        {
            if (SquadForWave != null)
                return Waves.WaveIndex > lastSquadWave;
            if (timeSinceSquad < SquadInterval || EnemyCount >= (CurrentSpawner?.OutriderThreshold ?? 0))
                return false;
            // The first levels allow fewer enemies at a time.
            return EnemyCount < 4 + LevelAndWave.Level;
        }
    }

    /// <summary>Spawner of the current wave.</summary>
    static BaseSpawner? CurrentSpawner => Waves.Spawners.ElementAtOrDefault(Waves.WaveIndex);

    /// <summary>
    /// Whether no squad may come: with a boss or just before one, at the last kill, and before the first wave, when
    /// other players may still be loading.
    /// </summary>
    static bool IsPaused =>
        !Waves.CanStartWaves
        || CurrentSpawner is not { } current
        || (current.IsFullySpawned && Waves.Spawners.ElementAtOrDefault(Waves.WaveIndex + 1) == null);

    protected override void Update()
    {
        if (BattleManager.State != BattleManager.BattleState.Playing)
            return;
        timeSinceSquad += Time.Delta;
        if (!IsDue || IsPaused)
            return;
        lastSquadWave = Waves.WaveIndex;
        timeSinceSquad = 0;
        Send(SquadForWave?.Invoke(lastSquadWave + 1) ?? BuildSquad(), Transform);
    }

    WaveData BuildSquad()
    {
        squadCount++;
        int missing = CurrentSpawner!.OutriderThreshold - EnemyCount;
        (int level, int sourceWave) = LevelAndWave;
        return LevelLibrary.BuildOutriders(level, sourceWave, squadCount).KeepFirst(OutridersPerMissing * missing);
    }

    public static void Send(WaveData squad, Transform? parent)
    {
        EnemySpawner spawner = new GameObject("Outriders", parent: parent).Add<EnemySpawner>();
        spawner.IsMiniWave = true;
        spawner.StartSpawn(squad);
    }
}
