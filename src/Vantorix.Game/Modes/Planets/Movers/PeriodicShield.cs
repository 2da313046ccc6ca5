/*
 * Alternates a random wait with a fixed shielded time, in a single endless routine begun by Start.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Raises an enemy's shield for a few seconds at random intervals.</summary>
public sealed class PeriodicShield : PlanetEnemyBehaviour
{
    const float ShieldSeconds = 3;

    public float MinShieldInterval = 5;
    public float MaxShieldInterval = 10;

    protected override void Start() => StartRoutine(RaiseShieldPeriodically());

    IEnumerator RaiseShieldPeriodically()
    {
        Enemy enemy = Get<Enemy>()!;
        while (true)
        {
            // Counts from the moment the shield drops, so limits of 5 and 10 raise it every 8 to
            // 13 seconds.
            yield return Wait.Seconds(GameRandom.Range(MinShieldInterval, MaxShieldInterval));
            enemy.Shield.TurnOn();
            yield return Wait.Seconds(ShieldSeconds);
            enemy.Shield.TurnOff();
        }
    }
}
