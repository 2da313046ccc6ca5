/*
 * Supplies other tests with a shooting wave enemy: it is taken from the pool, given its wave data,
 * entered into the wave and sent on its flight, in that order.
 */
namespace Vantorix.Tests;

static class TestEnemy
{
    /// <summary>Sends an enemy that flies to the middle of the field and fires once a second.</summary>
    public static Enemy Send(
        string template = "Enemies/WaveEnemy",
        int hp = 100,
        bool isShield = false,
        EnemyAppearance appears = EnemyAppearance.FliesIn,
        EnemyDrop gift = EnemyDrop.None
    )
    {
        Enemy enemy = Pools.Spawn<Enemy>(template, new Vector2(8, 0));
        enemy.ApplyWaveData(
            new()
            {
                Health = hp,
                FireStartDelay = 0.5f,
                BulletSpeed = 4,
                IsShooter = true,
                ShouldFireRepeatedly = true,
                FireInterval = 1,
                HasShieldCycle = isShield,
                ShieldPhaseSeconds = 1,
                CarriedDrop = gift,
            }
        );
        enemy.StartInWave();
        // The path leads from (0, 8) down to (0, 3) in half a second, whatever the position used
        // for spawning.
        enemy.Flight!.StartFlight(
            new()
            {
                EntryPoints = [new Vector2(0, 8), new Vector2(0, 3)],
                EntrySeconds = 0.5f,
                Appearance = appears,
            }
        );
        return enemy;
    }
}
