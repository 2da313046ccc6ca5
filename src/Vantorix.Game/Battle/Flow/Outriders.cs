namespace Vantorix.Game;

/// <summary>While the next wave is on its way, light enemies cross the field: there is always something to shoot at.</summary>
public sealed class Outriders : Component
{
    /// <summary>Who comes before a wave, counted from 1: those of the campaign where a mode has none of its own.</summary>
    public Func<int, WaveData> riders = static wave => LevelLibrary.Outriders(Math.Max(1, GameManager.levelScene), wave);

    int wave;

    static LevelManager Waves => LevelManager.Instance;

    static bool IsBossNext => Waves.spawnEnemys.ElementAtOrDefault(Waves.waveIndex) == null;

    protected override void Start() => wave = Waves.waveIndex;

    protected override void Update()
    {
        if (wave == Waves.waveIndex || GameManager.state != GameManager.State.Playing)
            return;
        wave = Waves.waveIndex;
        // Before a boss the sky is still.
        if (wave < Waves.levelWaveObjs.Count && !IsBossNext)
            Send(riders(wave + 1), Transform);
    }

    public static void Send(WaveData riders, Transform? parent)
    {
        SpawnEnemy spawner = new GameObject("Outriders", parent: parent).Add<SpawnEnemy>();
        spawner.isMiniWave = true;
        spawner.StartSpawn(riders);
    }
}
