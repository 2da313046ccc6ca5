namespace Vantorix.Game;

/// <summary>Light enemies cross the field where it thins out: there is always something to shoot at.</summary>
public sealed class Outriders : Component
{
    const float Rest = 3;

    /// <summary>They are light, and soon gone.</summary>
    const int ForEachMissing = 2;

    /// <summary>Those of a mode, by the wave that they come before, counted from 1. One squad a wave is enough there.</summary>
    public Func<int, WaveData>? riders;

    int wave, squads;

    /// <summary>The first formation comes alone.</summary>
    float sinceSquad = -Rest;

    static LevelManager Waves => LevelManager.Instance;
    static int Level => Math.Max(1, GameManager.levelScene);
    static int About => GameManager.aliveEnemies.Count + GameManager.aliveStones.Count;

    /// <summary>The first levels are calmer.</summary>
    bool IsDue => riders != null ? Waves.waveIndex > wave : sinceSquad >= Rest && About < Math.Min(Now?.Fewest ?? 0, 4 + Level);

    static BaseSpawner? Now => Waves.spawnEnemys.ElementAtOrDefault(Waves.waveIndex);

    /// <summary>Nobody joins a boss, the quiet before him, or the last kill.</summary>
    static bool IsStill => Now is not { } now || (now.IsEnding && Waves.spawnEnemys.ElementAtOrDefault(Waves.waveIndex + 1) == null);

    protected override void Update()
    {
        if (GameManager.state != GameManager.State.Playing)
            return;
        sinceSquad += Time.Delta;
        if (!IsDue || IsStill)
            return;
        (wave, sinceSquad) = (Waves.waveIndex, 0);
        Send(riders?.Invoke(wave + 1) ?? LevelLibrary.Outriders(Level, wave + 1, ++squads).First(ForEachMissing * (Now!.Fewest - About)), Transform);
    }

    public static void Send(WaveData riders, Transform? parent)
    {
        SpawnEnemy spawner = new GameObject("Outriders", parent: parent).Add<SpawnEnemy>();
        spawner.isMiniWave = true;
        spawner.StartSpawn(riders);
    }
}
