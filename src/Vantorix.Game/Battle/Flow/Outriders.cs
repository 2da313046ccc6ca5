namespace Vantorix.Game;

/// <summary>Light enemies cross the field where a wave thins out: there is always something to shoot at.</summary>
public sealed class Outriders : Component
{
    /// <summary>Those of a mode, by the wave that they come before, counted from 1. One squad a wave is enough there.</summary>
    public Func<int, WaveData>? riders;

    int sent;

    static LevelManager Waves => LevelManager.Instance;

    /// <summary>In the campaign two squads a wave: one while the last of it are hunted down, the other while the next is on its way.</summary>
    int Due => 2 * Waves.waveIndex + (riders == null && Waves.spawnEnemys.ElementAtOrDefault(Waves.waveIndex) is { IsThin: true } ? 1 : 0);

    protected override void Start() => sent = Due;

    protected override void Update()
    {
        if (Due <= sent || GameManager.state != GameManager.State.Playing)
            return;
        sent = Due;
        int next = (sent + 1) / 2;
        // Before a boss the sky is still, and nobody disturbs the last kill.
        if (next < Waves.levelWaveObjs.Count && Waves.spawnEnemys.ElementAtOrDefault(next) != null)
            Send(riders?.Invoke(next + 1) ?? LevelLibrary.Outriders(Math.Max(1, GameManager.levelScene), next + 1, sent), Transform);
    }

    public static void Send(WaveData riders, Transform? parent)
    {
        SpawnEnemy spawner = new GameObject("Outriders", parent: parent).Add<SpawnEnemy>();
        spawner.isMiniWave = true;
        spawner.StartSpawn(riders);
    }
}
