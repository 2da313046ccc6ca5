namespace Vantorix.Game;

public partial class SpawnEnemy
{
    const int MiniWaveHealthDivisor = 5;
    const float SpecialEnemyHealthDivisor = 8;
    const float SpecialEnemySize = 0.9f;

    /// <summary>
    /// Adapts an enemy of a campaign wave to the roguelite run, and sets the path of an enemy in a mini wave.
    /// </summary>
    public void ConfigForUniverseX(EnemyObject ene, EnemyFlyObject fly, int i)
    {
        LevelPathSO waves = UniverseXManager.Instance.CurLevelPathSO;
        int wave = LevelManager.GetWaveIndex();
        ene.hp = waves.HealthOf(wave);
        ene.isFireBomb = false;
        ene.isDeadZone = false;
        if (isMiniWave)
        {
            ene.hp = Math.Max(1, ene.hp / MiniWaveHealthDivisor);
            ene.isFire = false;
            UniverseXEnemySpawner.Instance?.ConfigureEnemy(ene, fly, i);
            return;
        }
        ene.timeLoop -= ene.timeLoop * waves.TimeLoopPercent.At(wave + 1) / 100;
        ene.isFire |= Rng.Chance(waves.IsFirePercent.At(wave + 1));
    }

    /// <summary>
    /// Spawns the special enemy of a campaign wave, slightly smaller than usual. Its health depends on that of the
    /// run's enemies.
    /// </summary>
    void SpawnSpecialEnemy()
    {
        float health = UniverseXManager.Instance.CurLevelPathSO.HealthOf(LevelManager.GetWaveIndex());
        if (data.SpecialEnemy?.Spawn(Transform, health / SpecialEnemyHealthDivisor) is { } guest)
            guest.Transform.LocalScale = new Vector2(SpecialEnemySize);
    }
}
