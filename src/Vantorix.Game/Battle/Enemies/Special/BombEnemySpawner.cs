/*
 * Keeps one object above the field whose routine, begun in Start, waits a random time and then
 * spawns a bomb at its own height and a random X.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns bomb enemies at random intervals during the whole battle.</summary>
public partial class BombEnemySpawner : Component
{
    const float SpawnY = 7.4f;

    public static void Create()
    {
        GameObject bombs = new("Bombs");
        bombs.Transform.Position = new Vector2(0, SpawnY);
        bombs.Add<BombEnemySpawner>();
    }

    protected override void Start() => StartRoutine(SpawnRepeatedly());

    IEnumerator SpawnRepeatedly()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(0, 10));
            // Outside of play the turn is skipped but the loop goes on, so bombs return with the
            // Playing state.
            if (BattleManager.State == BattleState.Playing)
                Pools.Spawn("Enemies/Bomb", new Vector2(GameRandom.Range(-3.2f, 3.2f), Transform.Position.Y));
        }
    }
}
