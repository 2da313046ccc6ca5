namespace Vantorix.Game;

/// <summary>Sends small groups of weak enemies across the field while a wave is fought. Nobody waits for them.</summary>
public sealed partial class UniverseXEnemySpawner : Component
{
    const float spawnTime = 5;
    const int LastKind = 10;

    static UniverseXEnemySpawner? instance;

    public static UniverseXEnemySpawner? Instance => instance.IsAlive() ? instance : null;

    /// <summary>Seconds of one flight, by wave.</summary>
    static readonly Curve PathSeconds = Curve.Parse("0:5.2 32:3.4");

    readonly List<EnemyFlyObject> flights = [];
    int kind;
    float untilNext;
    bool isResting = true, isOver;

    protected override void Wake()
    {
        instance = this;
        LevelManager.SpawnMiniWave += SpawnTiming;
    }

    protected override void OnDestroy() => LevelManager.SpawnMiniWave -= SpawnTiming;

    void SpawnTiming()
    {
        isResting = false;
        untilNext = 0;
    }

    /// <summary>Until the next wave.</summary>
    public void Rest() => isResting = true;

    /// <summary>For the rest of the run.</summary>
    public void StopSpawning() => isOver = true;

    protected override void Update()
    {
        if (isResting || isOver || GameManager.state != GameManager.State.Playing || (untilNext -= Time.Delta) > 0)
            return;
        untilNext = spawnTime;
        SpawnMiniWave();
    }

    public void SpawnMiniWave()
    {
        MiniWavePaths.Draw(LevelManager.GetWaveIndex(), PathSeconds.At(LevelManager.GetWaveIndex()), flights);
        kind = Rng.Range(0, LastKind);
        new GameObject("MiniWave", parent: Transform).Add<MiniWaveSpawner>();
    }

    /// <summary>The look and the way of the i-th enemy of the group that is being sent.</summary>
    public void Guide(EnemyObject enemy, EnemyFlyObject fly, int i)
    {
        enemy.typeEnemy = kind;
        EnemyFlyObject way = flights[Math.Min(i, flights.Count - 1)];
        (fly.paths, fly.delayTimeStart, fly.durationMove, fly.isCurve) = (way.paths, way.delayTimeStart, way.durationMove, way.isCurve);
        (fly.loopPath, fly.isNewAppear, fly.isMoveType2, fly.isTeleEnemy) = (false, 0, false, false);
    }
}
