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

    /// <summary>Moves the trails to the target, after the jump.</summary>
    protected virtual void MoveTrailsToTarget() { }
}

/// <summary>Fired by ship 3's drones and ship 11's fire drone.</summary>
public class PlasmaJumpBullet : JumpBullet
{
    public ParticleSystem? Trail;

    protected override void StartTrails() => Trail?.Play();
}

/// <summary>The evolved shot of ship 7: two trails meet at the target, and whatever it hits freezes.</summary>
public class Ship7FreezeBullet : JumpBullet
{
    public float FreezeSeconds = 2;
    public ParticleSystem? LeftTrail;
    public ParticleSystem? RightTrail;

    protected override void StartTrails()
    {
        Freezing.AddTo(Bullet, FreezeSeconds);
        Ship7Weapon weapon = PlayerController.Instance.Weapons.Get<Ship7Weapon>();
        StartTrail(LeftTrail, weapon.LeftFreezingGun);
        StartTrail(RightTrail, weapon.RightFreezingGun);
    }

    static void StartTrail(ParticleSystem? trail, Transform? gun)
    {
        if (trail == null)
            return;
        if (gun != null)
            trail.Transform.Position = gun.Position;
        trail.Play();
    }

    protected override void MoveTrailsToTarget()
    {
        if (LeftTrail != null)
            LeftTrail.Transform.LocalPosition = Vector2.Zero;
        if (RightTrail != null)
            RightTrail.Transform.LocalPosition = Vector2.Zero;
    }
}

/// <summary>Fired by ship 11's ice drone.</summary>
public class Ship11FreezeBullet : JumpBullet
{
    public float FreezeSeconds = 2;
    public ParticleSystem? Trail;

    protected override void StartTrails()
    {
        Freezing.AddTo(Bullet, FreezeSeconds);
        Trail?.Play();
    }

    protected override void MoveTrailsToTarget()
    {
        if (Trail != null)
            Trail.Transform.LocalPosition = Vector2.Zero;
    }
}

/// <summary>Makes a bullet freeze the enemies that it hits.</summary>
static class Freezing
{
    public static void AddTo(PlayerBullet? bullet, float seconds)
    {
        if (bullet == null)
            return;
        bullet.FreezeSeconds = seconds;
        bullet.ShouldNotFreezeNearBottom = true;
    }
}
