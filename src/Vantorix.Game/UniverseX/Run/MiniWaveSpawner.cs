namespace Vantorix.Game;

/// <summary>
/// Spawns ten weak enemies. The wave can end without their defeat. The spawner is destroyed once they are gone.
/// </summary>
sealed class MiniWaveSpawner : EnemySpawner
{
    public const int EnemyCount = 10;

    protected override void Start()
    {
        IsMiniWave = true;
        for (int i = 0; i < EnemyCount; i++)
        {
            Data.Enemies.Add(new EnemyData());
            Data.Flights.Add(new FlightData());
        }
        StartSpawning();
    }
}
