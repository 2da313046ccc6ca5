using System.Collections;

namespace Vantorix.Game;

/// <summary>Drops exploding rocks among the enemies, in addition to the waves that consist of rocks.</summary>
sealed class StrayRocks : Component
{
    const float MinInterval = 3.5f;
    const float MaxInterval = 7;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(MinInterval, MaxInterval));
            if (GameManager.state != GameManager.State.Playing || !LevelManager.instanceExists)
                continue;
            LevelManager waves = LevelManager.Instance;
            if (waves.spawners.ElementAtOrDefault(waves.waveIndex) is SpawnEnemy)
                new GameObject("Stray rock")
                    .Add<SpawnRock>()
                    .StartSpawn(MissionWaves.BuildStrayRock(Mission.Current, waves.waveIndex + 1));
        }
    }
}
