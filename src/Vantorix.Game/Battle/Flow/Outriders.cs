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

    /// <summary>Runs without an end fly waves of many levels. Their light ships are of those, whatever the player has flown before: others fly the same.</summary>
    static (int Level, int Wave) Place => GameManager.Instance.endless && WaveTemplates.TryParse("Level" + Now?.nameData, out int level, out int number)
        ? (level, number) : (Math.Max(1, GameManager.levelScene), Waves.waveIndex + 1);

    static int About => GameManager.aliveEnemies.Count + GameManager.aliveStones.Count;

    /// <summary>The first levels are calmer.</summary>
    bool IsDue => riders != null ? Waves.waveIndex > wave : sinceSquad >= Rest && About < (Now?.Fewest ?? 0) && About < 4 + Place.Level;

    static BaseSpawner? Now => Waves.spawners.ElementAtOrDefault(Waves.waveIndex);

    /// <summary>Nobody joins a boss, the quiet before him, or the last kill, and nobody comes before the first wave: others may still load their game.</summary>
    static bool IsStill => !Waves.enableStartingFirstWave || Now is not { } now || (now.IsEnding && Waves.spawners.ElementAtOrDefault(Waves.waveIndex + 1) == null);

    protected override void Update()
    {
        if (GameManager.state != GameManager.State.Playing)
            return;
        sinceSquad += Time.Delta;
        if (!IsDue || IsStill)
            return;
        (wave, sinceSquad) = (Waves.waveIndex, 0);
        Send(riders?.Invoke(wave + 1) ?? LevelLibrary.Outriders(Place.Level, Place.Wave, ++squads).First(ForEachMissing * (Now!.Fewest - About)), Transform);
    }

    public static void Send(WaveData riders, Transform? parent)
    {
        SpawnEnemy spawner = new GameObject("Outriders", parent: parent).Add<SpawnEnemy>();
        spawner.isMiniWave = true;
        spawner.StartSpawn(riders);
    }
}
