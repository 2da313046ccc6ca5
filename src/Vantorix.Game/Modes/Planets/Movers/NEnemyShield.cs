/*
 * Toggles the shield of the Enemy on its own object from one endless routine, which Start
 * launches.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Raises an enemy's shield for a few seconds at random intervals.</summary>
public sealed class NEnemyShield : PlanetEnemyBehaviour
{
    const float ShieldSeconds = 3;

    public float minTimeActiveShield = 5;
    public float maxTimeActiveShield = 10;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        Enemy enemy = Get<Enemy>()!;
        while (true)
        {
            // Both limits are read anew each cycle; 5 and 10 put 8 to 13 seconds between raises.
            yield return Wait.Seconds(Rng.Range(minTimeActiveShield, maxTimeActiveShield));
            enemy.enableShield();
            yield return Wait.Seconds(ShieldSeconds);
            enemy.disableShield();
        }
    }
}
