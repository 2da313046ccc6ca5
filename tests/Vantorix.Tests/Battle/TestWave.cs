namespace Vantorix.Tests;

/// <summary>A wave of a level without the rest of the level.</summary>
static class TestWave
{
    /// <summary>Sends a wave to a ship that neither fires nor dies, and returns its enemies in their order.</summary>
    /// <param name="words">The wave as in the level files.</param>
    /// <param name="until">Seconds to wait, usually until all enemies are in place.</param>
    public static List<EnemyFlight> Send(string words, float until = 7)
    {
        TestShip.CreateIdle().State.CanDie = false;
        WavePlan plan = WavePlan.Read(words);
        EnemySpawner spawner = new GameObject("Wave").Add<EnemySpawner>();
        WaveTemplates.ApplyOptions(spawner, plan);
        spawner.ShouldSway = false;
        spawner.SpawnWave(WaveBuilder.Build(plan, 1000, 0, 1));
        GameTest.Run(until);
        return
        [
            .. Battlefield
                .Enemies.Select(static enemy => enemy.Flight!)
                .OrderBy(static fly => fly.FlightData.OwnRingSlot),
        ];
    }
}
