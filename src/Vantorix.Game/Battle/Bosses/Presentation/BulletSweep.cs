/*
 * Grows a circle frame by frame in a coroutine, ending pattern bullets and releasing bullet
 * objects inside it, then destroys its own object.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A shock wave that spreads from a beaten boss or phase, and destroys all bullets that it reaches.</summary>
public sealed class BulletSweep : Component
{
    const float Speed = 11;
    const float FieldDiagonal = 16;

    public static void StartAt(Vector2 position)
    {
        GameObject wave = new(nameof(BulletSweep));
        wave.Transform.Position = position;
        wave.Add<BulletSweep>();
    }

    protected override void Start() => StartRoutine(Spread());

    IEnumerator Spread()
    {
        BulletHandle[] reached = new BulletHandle[256];
        // The radius grows from 1 to 16 at 11 a second, so the sweep lasts about 15 / 11 = 1.4
        // seconds.
        for (float radius = 1; radius < FieldDiagonal; radius += Speed * Time.Delta)
        {
            // The array holds at most 256 bullets; any left over can be found next frame, when the
            // circle is larger.
            int count = PatternField.FindInCircle(Transform.Position, radius, reached);
            for (int i = count - 1; i >= 0; i--)
            {
                BattleEffects.PlayImpact("BossHit", reached[i].Position);
                reached[i].End();
            }
            foreach (BulletObject bullet in GameObject.FindAll<BulletObject>().ToArray())
            {
                if (Vector2.Distance(bullet.Transform.Position, Transform.Position) < radius)
                    PatternPool.Release(bullet.GameObject);
            }
            yield return null;
        }
        GameObject.Destroy();
    }
}
