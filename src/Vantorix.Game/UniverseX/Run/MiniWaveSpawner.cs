namespace Vantorix.Game;

/// <summary>Ten weak enemies that nobody waits for. Where they fly is drawn anew each time.</summary>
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
        GameObject.SetActive(false);
    }
}
