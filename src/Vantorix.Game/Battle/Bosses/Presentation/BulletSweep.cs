using System.Collections;

namespace Vantorix.Game;

/// <summary>A shock wave that spreads from a beaten boss or phase, and destroys all bullets that it reaches.</summary>
public sealed class BulletSweep : Component
{
    const float Speed = 11;
    const float FieldDiagonal = 16;

    public static void StartAt(Vector2 place)
    {
        GameObject wave = new(nameof(BulletSweep));
        wave.Transform.Position = place;
        wave.Add<BulletSweep>();
    }

    protected override void Start() => StartRoutine(Spread());

    IEnumerator Spread()
    {
        PatternBullet[] reached = new PatternBullet[256];
        for (float radius = 1; radius < FieldDiagonal; radius += Speed * Time.Delta)
        {
            for (int i = PatternField.FindInCircle(Transform.Position, radius, reached) - 1; i >= 0; i--)
            {
                BattleEffects.Impact("EffBossHit", reached[i].Position);
                reached[i].End();
            }
            foreach (SkarvelBullet thing in GameObject.FindAll<SkarvelBullet>().ToArray())
            {
                if (Vector2.Distance(thing.Transform.Position, Transform.Position) < radius)
                    SkarvelObjectPool.ReleasePooledObject(thing.GameObject);
            }
            yield return null;
        }
        GameObject.Destroy();
    }
}
