namespace Vantorix.Game;

/// <summary>While the next wave is on its way, light enemies cross the field: there is always something to shoot at.</summary>
public sealed class Outriders : Component
{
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
            Send();
    }

    void Send()
    {
        SpawnEnemy riders = new GameObject("Outriders", parent: Transform).Add<SpawnEnemy>();
        riders.isMiniWave = true;
        riders.StartSpawn(LevelLibrary.Outriders(Math.Max(1, GameManager.levelScene), wave));
    }
}
