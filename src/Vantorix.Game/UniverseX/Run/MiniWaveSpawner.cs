namespace Vantorix.Game;

/// <summary>
/// Spawns weak enemies, one for each flight. The wave can end without their defeat. The spawner is destroyed once they
/// are gone.
/// </summary>
sealed class MiniWaveSpawner : EnemySpawner
{
    const int HealthDivisor = 5;

    public int EnemyKind;
    public FlightData[] Flights = [];

    protected override void Start()
    {
        IsExtraWave = true;
        int health = UniverseXManager.Instance.Run.Waves.GetEnemyHealth(LevelManager.CurrentOrNextWave);
        foreach (FlightData flight in Flights)
        {
            Data.Enemies.Add(new() { Kind = EnemyKind, Health = Math.Max(1, health / HealthDivisor) });
            Data.Flights.Add(flight);
        }
        StartSpawning();
    }
}
