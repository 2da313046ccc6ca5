namespace Vantorix.Game;

public partial class EnemySpawner
{
    const float SpecialEnemyHealthDivisor = 8;
    const float SpecialEnemySize = 0.9f;

    /// <summary>
    /// Spawns the special enemy of a campaign wave. It is slightly smaller than usual, and its health depends on that
    /// of the run's enemies.
    /// </summary>
    void SpawnSpecialEnemy()
    {
        float health = UniverseXManager.Instance.Run.Waves.GetEnemyHealth(LevelManager.CurrentOrNextWave);
        if (Data.SpecialEnemy?.Spawn(Transform, health / SpecialEnemyHealthDivisor) is { } specialEnemy)
            specialEnemy.Transform.LocalScale = new Vector2(SpecialEnemySize);
    }
}
