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
    public Func<int, WaveData>? riders;

    /// <summary>Index of the wave that had the last squad.</summary>
    int wave;
    int squadCount;

    /// <summary>Starts below 0, so that the first formation comes alone.</summary>
    float timeSinceSquad = -SquadInterval;

    static LevelManager Waves => LevelManager.Instance;

    /// <summary>
    /// The level and wave that determine the squad. Endless modes mix waves of many levels, so they use those of the
    /// current wave: all players must get the same squads.
    /// </summary>
    static (int Level, int Wave) Place =>
        GameManager.Instance.endless && WaveTemplates.TryParse("Level" + Now?.nameData, out int level, out int number)
            ? (level, number)
            : (Math.Max(1, GameManager.levelScene), Waves.waveIndex + 1);

    static int EnemyCount => GameManager.aliveEnemies.Count + GameManager.aliveStones.Count;

    bool IsDue
    {
        get
        {
            if (riders != null)
                return Waves.waveIndex > wave;
            if (timeSinceSquad < SquadInterval || EnemyCount >= (Now?.OutriderThreshold ?? 0))
                return false;
            // The first levels allow fewer enemies at a time.
            return EnemyCount < 4 + Place.Level;
        }
    }

    /// <summary>Spawner of the current wave.</summary>
    static BaseSpawner? Now => Waves.spawners.ElementAtOrDefault(Waves.waveIndex);

    /// <summary>
    /// Whether no squad may come: with a boss or just before one, at the last kill, and before the first wave, when
    /// other players may still be loading.
    /// </summary>
    static bool IsPaused =>
        !Waves.enableStartingFirstWave
        || Now is not { } current
        || (current.IsFullySpawned && Waves.spawners.ElementAtOrDefault(Waves.waveIndex + 1) == null);

    protected override void Update()
    {
        if (GameManager.state != GameManager.State.Playing)
            return;
        timeSinceSquad += Time.Delta;
        if (!IsDue || IsPaused)
            return;
        wave = Waves.waveIndex;
        timeSinceSquad = 0;
        Send(riders?.Invoke(wave + 1) ?? BuildSquad(), Transform);
    }

    WaveData BuildSquad()
    {
        squadCount++;
        int missing = Now!.OutriderThreshold - EnemyCount;
        (int level, int sourceWave) = Place;
        return LevelLibrary.BuildOutriders(level, sourceWave, squadCount).KeepFirst(OutridersPerMissing * missing);
    }

    public static void Send(WaveData squad, Transform? parent)
    {
        SpawnEnemy spawner = new GameObject("Outriders", parent: parent).Add<SpawnEnemy>();
        spawner.isMiniWave = true;
        spawner.StartSpawn(squad);
    }
}
