namespace Vantorix.Game;

/// <summary>Ten weak enemies that nobody waits for. Their spawner goes with them.</summary>
sealed class MiniWaveSpawner : SpawnEnemy
{
    public const int Enemies = 10;

    protected override void Start()
    {
        isMiniWave = true;
        for (int i = 0; i < Enemies; i++)
        {
            data.Enemies.Add(new EnemyObject());
            data.Flights.Add(new EnemyFlyObject());
        }
        StartSpawn();
    }
}
