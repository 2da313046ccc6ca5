/*
 * Place creates an object whose Start begins an endless loop, which spawns pooled bombs at that
 * object's height until StopAction ends it.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns bomb enemies at random intervals in the levels that have them.</summary>
public partial class SpawnEnemyBomb : Component
{
    public const int BombLevel = 144;
    const float SpawnY = 7.4f;

    public static void Place()
    {
        GameObject bombs = new("Bombs");
        bombs.Transform.Position = new Vector2(0, SpawnY);
        bombs.Add<SpawnEnemyBomb>();
    }

    protected override void Start() => StartAction();

    public void StartAction()
    {
        // Without this, a second call would leave two loops running and spawn bombs twice as
        // often.
        StopAction();
        if (ItemManager.isSpecialSkin || GameManager.levelScene == BombLevel)
            StartRoutine(Run());
    }

    public void StopAction() => StopAllRoutines();

    IEnumerator Run()
    {
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(0, 10));
            // A wait that ends outside play spawns nothing, and the loop draws a new one.
            if (GameManager.state == GameManager.State.Playing)
                Pools.Spawn("EnemyBomb", new Vector2(Rng.Range(-3.2f, 3.2f), Transform.Position.Y));
        }
    }
}
