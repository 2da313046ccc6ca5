namespace Vantorix.Game;

/// <summary>
/// Spawns ten weak enemies. The wave can end without their defeat. The spawner is destroyed once they are gone.
/// </summary>
sealed class MiniWaveSpawner : SpawnEnemy
{
    public const int EnemyCount = 10;

    protected override void Start()
    {
        isMiniWave = true;
        for (int i = 0; i < EnemyCount; i++)
        {
            data.Enemies.Add(new EnemyObject());
            data.Flights.Add(new EnemyFlyObject());
        }
        StartSpawn();
    }
}
