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

    float secondsUntilNextMiniWave;
    bool isPaused = true;

    protected override void Wake()
    {
        instance = this;
        UniverseXLevel.WaveStarted += ResumeSpawning;
    }

    protected override void OnDestroy() => UniverseXLevel.WaveStarted -= ResumeSpawning;

    void ResumeSpawning()
    {
        isPaused = false;
        secondsUntilNextMiniWave = 0;
    }

    /// <summary>Stops mini waves until the next wave starts.</summary>
    public void Pause() => isPaused = true;

    protected override void Update()
    {
        if (isPaused || BattleManager.State != BattleState.Playing)
            return;
        secondsUntilNextMiniWave -= Time.Delta;
        if (secondsUntilNextMiniWave > 0)
            return;
        secondsUntilNextMiniWave = MiniWaveIntervalSeconds;
        SpawnMiniWave();
    }

    public void SpawnMiniWave()
    {
        int wave = LevelManager.CurrentOrNextWave;
        MiniWaveSpawner spawner = new GameObject("MiniWave", parent: Transform).Add<MiniWaveSpawner>();
        spawner.Flights = MiniWavePaths.CreateFlights(wave, PathSeconds.Evaluate(wave));
        spawner.EnemyKind = GameRandom.Range(0, KindCount);
    }
}
