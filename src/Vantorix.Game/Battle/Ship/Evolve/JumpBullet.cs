using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A shot that appears at its target one frame after it is fired, and hits whatever its growing circle touches.
/// </summary>
public abstract class JumpBullet : Component
{
    const float MinScale = 0.01f;
    const float GrowTime = 0.2f;

    /// <summary>Seconds until it returns to its pool, and until its collider is disabled.</summary>
    public float lifeTime = 3;
    public float colLifeTime = 0.5f;
    public BulletController? bulletCtrl;
    public Collider? col;
    public ParticleSystem? psExplosion;

    protected override void OnEnable()
    {
        if (col != null)
            col.Enabled = false;
    }

    public void Fire(Vector2 targetPos) => StartRoutine(Jump(targetPos));

    IEnumerator Jump(Vector2 targetPosition)
    {
        StartTrails();
        yield return null;
        Transform.Position = targetPosition;
        MoveTrailsToTarget();
        Explode();
        yield return Wait.Seconds(colLifeTime);
        if (col != null)
            col.Enabled = false;
        yield return Wait.Seconds(lifeTime - colLifeTime);
        Pools.Despawn(GameObject);
    }

    public void Explode()
    {
        psExplosion?.Play();
        if (col == null)
            return;
        Tweens.KillAll(col);
        col.Transform.LocalScale = new Vector2(MinScale);
        col.Enabled = true;
        col.Transform.TweenScale(1, GrowTime);
    }

    /// <summary>Starts the trails at the muzzle, before the jump.</summary>
    protected abstract void StartTrails();

    /// <summary>Moves the trails to the target, after the jump.</summary>
    protected virtual void MoveTrailsToTarget() { }
}

/// <summary>Fired by ship 3's drones and ship 11's fire drone.</summary>
public class MGEvolveBull3 : JumpBullet
{
    public ParticleSystem? psTrail;

    protected override void StartTrails() => psTrail?.Play();
}

/// <summary>The evolved shot of ship 7: two trails meet at the target, and whatever it hits freezes.</summary>
public class MGEvolveBull7Explosion : JumpBullet
{
    public float frozenDur = 2;
    public ParticleSystem? psTrailL;
    public ParticleSystem? psTrailR;

    protected override void StartTrails()
    {
        Freezing.AddTo(bulletCtrl, frozenDur);
        StartTrail(psTrailL, Player.Instance.evolve7_gun2L);
        StartTrail(psTrailR, Player.Instance.evolve7_gun2R);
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
        if (psTrailL != null)
            psTrailL.Transform.LocalPosition = Vector2.Zero;
        if (psTrailR != null)
            psTrailR.Transform.LocalPosition = Vector2.Zero;
    }
}

/// <summary>Fired by ship 11's ice drone.</summary>
public class BulletEvolve11Ice : JumpBullet
{
    public float frozenDur = 2;
    public ParticleSystem? psTrail;

    protected override void StartTrails()
    {
        Freezing.AddTo(bulletCtrl, frozenDur);
        psTrail?.Play();
    }

    protected override void MoveTrailsToTarget()
    {
        if (psTrail != null)
            psTrail.Transform.LocalPosition = Vector2.Zero;
    }
}

static class Freezing
{
    public static void AddTo(BulletController? bullet, float seconds)
    {
        if (bullet == null)
            return;
        bullet.frozenDur = seconds;
        bullet.noFreezeBottom = true;
    }
}
