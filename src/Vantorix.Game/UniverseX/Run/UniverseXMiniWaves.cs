namespace Vantorix.Game;

/// <summary>
/// Sends groups of weak enemies across the screen during a wave. The wave can end without their defeat.
/// </summary>
public sealed partial class UniverseXMiniWaves : Component
{
    const float MiniWaveIntervalSeconds = 5;
    const int KindCount = 10;

    static UniverseXMiniWaves? instance;

    public static UniverseXMiniWaves? Instance => instance.Exists() ? instance : null;

    /// <summary>Seconds that an enemy takes for its path, by wave.</summary>
    static readonly Curve PathSeconds = Curve.Parse("1:5.2 33:3.4");

    readonly List<FlightData> flights = [];
    int enemyKind;
    float secondsUntilNextWave;
    bool isPaused = true;
    bool isOver;

    protected override void Wake()
    {
        instance = this;
        UniverseXLevel.WaveStarted += ResumeSpawning;
    }

    protected override void OnDestroy() => UniverseXLevel.WaveStarted -= ResumeSpawning;

    void ResumeSpawning()
    {
        isPaused = false;
        secondsUntilNextWave = 0;
    }

    /// <summary>Stops mini waves until the next wave starts.</summary>
    public void Pause() => isPaused = true;

    /// <summary>Stops mini waves for the rest of the run.</summary>
    public void StopForThisRun() => isOver = true;

    protected override void Update()
    {
        if (isPaused || isOver || BattleManager.State != BattleState.Playing)
            return;
        secondsUntilNextWave -= Time.Delta;
        if (secondsUntilNextWave > 0)
            return;
        secondsUntilNextWave = MiniWaveIntervalSeconds;
        SpawnMiniWave();
    }

    public void SpawnMiniWave()
    {
        int wave = LevelManager.CurrentOrNextWave;
        MiniWavePaths.ReplaceFlights(wave, PathSeconds.Evaluate(wave), flights);
        enemyKind = GameRandom.Range(0, KindCount);
        new GameObject("MiniWave", parent: Transform).Add<MiniWaveSpawner>();
    }

    /// <summary>Sets the look and the path of an enemy in the current mini wave, given its index.</summary>
    public void ConfigureEnemy(EnemyData enemy, FlightData flight, int index)
    {
        enemy.Kind = enemyKind;
        FlightData planned = flights[Math.Min(index, flights.Count - 1)];
        flight.EntryPoints = planned.EntryPoints;
        flight.SpawnDelay = planned.SpawnDelay;
        flight.EntrySeconds = planned.EntrySeconds;
        flight.IsCurve = planned.IsCurve;
        flight.IsLoop = false;
        flight.Appearance = EnemyAppearance.FliesIn;
        flight.HasSecondPath = false;
        flight.IsTeleporter = false;
    }
}
