using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A shot that appears at its target one frame after it is fired, and hits whatever its growing circle touches.
/// </summary>
public abstract class JumpBullet : Component
{
    const float MinScale = 0.01f;
    const float GrowSeconds = 0.2f;

    /// <summary>Seconds until it returns to its pool.</summary>
    public float LifeSeconds = 3;

    /// <summary>Seconds for which it can hit something.</summary>
    public float HitSeconds = 0.5f;
    public PlayerBullet? Bullet;
    public Collider? HitCollider;
    public ParticleSystem? ExplosionEffect;

    protected override void OnEnable()
    {
        if (HitCollider != null)
            HitCollider.Enabled = false;
    }

    public void Fire(Vector2 targetPosition) => StartRoutine(Jump(targetPosition));

    IEnumerator Jump(Vector2 targetPosition)
    {
        StartTrails();
        yield return null;
        Transform.Position = targetPosition;
        MoveTrailsToTarget();
        Explode();
        yield return Wait.Seconds(HitSeconds);
        if (HitCollider != null)
            HitCollider.Enabled = false;
        yield return Wait.Seconds(LifeSeconds - HitSeconds);
        Pools.Despawn(GameObject);
    }

    public void Explode()
    {
        ExplosionEffect?.Play();
        if (HitCollider == null)
            return;
        Tweens.StopAll(HitCollider);
        HitCollider.Transform.LocalScale = new Vector2(MinScale);
        HitCollider.Enabled = true;
        HitCollider.Transform.TweenScale(1, GrowSeconds);
    }

    /// <summary>Starts the trails at the muzzle, before the jump.</summary>
    protected abstract void StartTrails();

    /// <summary>Moves the trails to the target, after the jump. By default, they stay where they are.</summary>
    protected virtual void MoveTrailsToTarget() { }
}
