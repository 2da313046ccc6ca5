namespace Vantorix.Game;

/// <summary>
/// Sends groups of weak enemies across the screen during a wave. The wave can end without their defeat.
/// </summary>
public sealed partial class UniverseXEnemySpawner : Component
{
    const float spawnTime = 5;
    const int KindCount = 10;

    static UniverseXEnemySpawner? instance;

    public static UniverseXEnemySpawner? Instance => instance.IsAlive() ? instance : null;

    /// <summary>Seconds that an enemy takes for its path, by wave.</summary>
    static readonly Curve PathSeconds = Curve.Parse("0:5.2 32:3.4");

    readonly List<EnemyFlyObject> flights = [];
    int kind;
    float untilNext;
    bool isPaused = true;
    bool isOver;

    protected override void Wake()
    {
        instance = this;
        LevelManager.SpawnMiniWave += SpawnTiming;
    }

    protected override void OnDestroy() => LevelManager.SpawnMiniWave -= SpawnTiming;

    void SpawnTiming()
    {
        isPaused = false;
        untilNext = 0;
    }

    /// <summary>Stops mini waves until the next wave starts.</summary>
    public void Pause() => isPaused = true;

    /// <summary>Stops mini waves for the rest of the run.</summary>
    public void StopSpawning() => isOver = true;

    protected override void Update()
    {
        if (isPaused || isOver || GameManager.state != GameManager.State.Playing)
            return;
        untilNext -= Time.Delta;
        if (untilNext > 0)
            return;
        untilNext = spawnTime;
        SpawnMiniWave();
    }

    public void SpawnMiniWave()
    {
        MiniWavePaths.CreatePaths(LevelManager.GetWaveIndex(), PathSeconds.At(LevelManager.GetWaveIndex()), flights);
        kind = Rng.Range(0, KindCount);
        new GameObject("MiniWave", parent: Transform).Add<MiniWaveSpawner>();
    }

    /// <summary>Sets the look and the path of an enemy in the current mini wave, given its index.</summary>
    public void ConfigureEnemy(EnemyObject enemy, EnemyFlyObject flight, int index)
    {
        enemy.typeEnemy = kind;
        EnemyFlyObject planned = flights[Math.Min(index, flights.Count - 1)];
        flight.paths = planned.paths;
        flight.delayTimeStart = planned.delayTimeStart;
        flight.durationMove = planned.durationMove;
        flight.isCurve = planned.isCurve;
        flight.loopPath = false;
        flight.isNewAppear = EnemyAppearance.FliesIn;
        flight.isMoveType2 = false;
        flight.isTeleEnemy = false;
    }
}
