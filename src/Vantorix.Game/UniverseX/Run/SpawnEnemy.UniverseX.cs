namespace Vantorix.Game;

public partial class SpawnEnemy
{
    const int MiniWaveHealthDivisor = 5;
    const float SpecialEnemyHealthDivisor = 8;
    const float SpecialEnemySize = 0.9f;

    /// <summary>
    /// Adapts an enemy of a campaign wave to the roguelite run, and sets the path of an enemy in a mini wave.
    /// </summary>
    public void ConfigForUniverseX(EnemyObject enemy, EnemyFlyObject flight, int index)
    {
        LevelPathSO waves = UniverseXManager.Instance.CurLevelPathSO;
        int wave = LevelManager.GetWaveIndex();
        enemy.hp = waves.HealthOf(wave);
        enemy.isFireBomb = false;
        enemy.isDeadZone = false;
        if (isMiniWave)
        {
            enemy.hp = Math.Max(1, enemy.hp / MiniWaveHealthDivisor);
            enemy.isFire = false;
            UniverseXEnemySpawner.Instance?.ConfigureEnemy(enemy, flight, index);
            return;
        }
        enemy.timeLoop -= enemy.timeLoop * waves.TimeLoopPercent.At(wave + 1) / 100;
        enemy.isFire |= Rng.Chance(waves.IsFirePercent.At(wave + 1));
    }

    /// <summary>
    /// Spawns the special enemy of a campaign wave, slightly smaller than usual. Its health depends on that of the
    /// run's enemies.
    /// </summary>
    void SpawnSpecialEnemy()
    {
        float health = UniverseXManager.Instance.CurLevelPathSO.HealthOf(LevelManager.GetWaveIndex());
        if (data.SpecialEnemy?.Spawn(Transform, health / SpecialEnemyHealthDivisor) is { } specialEnemy)
            specialEnemy.Transform.LocalScale = new Vector2(SpecialEnemySize);
    }
}
