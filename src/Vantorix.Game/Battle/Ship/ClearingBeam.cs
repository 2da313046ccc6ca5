/*
 * Keeps a timed clearing zone ahead of the ship. Start sets the remaining time and radius, and the
 * owner has to call Update each frame, because this class is not a component; each call counts
 * down and sweeps once.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Destroys the enemy bullets in a wide beam ahead of the ship for some seconds.</summary>
public sealed class ClearingBeam(PlayerController controller)
{
    const float Length = 14;

    readonly int enemyBulletMask = CollisionLayers.GetMask("EnemyBullet");
    readonly CastHit[] hits = new CastHit[128];
    float secondsLeft;
    float radius;

    /// <summary>
    /// Replaces the time left from an earlier start instead of adding to it.
    /// </summary>
    public void Start(float seconds, float radius)
    {
        secondsLeft = seconds;
        this.radius = radius;
    }

    public void Stop() => secondsLeft = 0;

    internal void Update()
    {
        if (secondsLeft <= 0)
            return;
        secondsLeft -= Time.Delta;
        DestroyBulletsAhead();
    }

    void DestroyBulletsAhead()
    {
        Vector2 position = controller.Transform.Position;
        // The buffer limits one sweep to 128 hits; remaining bullets can be caught by the next
        // update.
        int count = Physics.CircleCastAll(position, radius, Vector2.UnitY, Length, hits, enemyBulletMask);
        for (int i = 0; i < count; i++)
        {
            if (hits[i].Object.Get<EnemyBullet>() is { CanResistClearers: false } bullet)
                bullet.ClearWithEffect();
        }
        PatternField.DestroyAlong(position, radius, new Vector2(0, Length));
    }
}
