/*
 * Runs an endless routine that waits 3.5 to 7 seconds, then drops one rock if the current wave
 * comes from an EnemySpawner.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Drops exploding rocks among the enemies, in addition to the waves that consist of rocks.</summary>
sealed class StrayRocks : Component
{
    const float MinInterval = 3.5f;
    const float MaxInterval = 7;

    protected override void Start() => StartRoutine(DropRocks());

    IEnumerator DropRocks()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(MinInterval, MaxInterval));
            // Skips this drop but keeps the routine alive; a new random wait follows.
            if (BattleManager.State != BattleState.Playing || !LevelManager.HasInstance)
                continue;
            LevelManager waves = LevelManager.Instance;
            // An index outside the list gives null here, which counts as no enemy wave.
            bool isEnemyWave = waves.Spawners.ElementAtOrDefault(waves.WaveIndex) is EnemySpawner;
            if (isEnemyWave)
                new GameObject("Stray rock")
                    .Add<RockSpawner>()
                    .SpawnWave(MissionWaves.BuildStrayRock(RunningMission.Current, LevelManager.CurrentOrNextWave));
        }
    }
}
