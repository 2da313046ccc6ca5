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
        if (isPaused || isOver || GameManager.state != GameManager.State.Playing || (untilNext -= Time.Delta) > 0)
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
    public void ConfigureEnemy(EnemyObject enemy, EnemyFlyObject fly, int i)
    {
        enemy.typeEnemy = kind;
        EnemyFlyObject way = flights[Math.Min(i, flights.Count - 1)];
        fly.paths = way.paths;
        fly.delayTimeStart = way.delayTimeStart;
        fly.durationMove = way.durationMove;
        fly.isCurve = way.isCurve;
        fly.loopPath = false;
        fly.isNewAppear = 0;
        fly.isMoveType2 = false;
        fly.isTeleEnemy = false;
    }
}
