using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes a bullet of a planet battle burst after a delay, once or repeatedly.</summary>
public partial class NBulletRadiate : Component
{
    public float timeDelay = 1;
    public bool isRandomTimeDelay;
    public float[] explodeDelayRange = [];
    public string templateExplosion = "";
    public bool isCreateMultipleExplosion;
    public NBulletExplosionRadiate? explosion;

    protected override void OnEnable()
    {
        if (
            explodeDelayRange.Length == 2
            && explodeDelayRange[0] > 0
            && explodeDelayRange[1] > 0
            && templateExplosion != ""
        )
            StartRoutine(BurstLater());
    }

    IEnumerator BurstLater()
    {
        do
        {
            yield return Wait.Seconds(isRandomTimeDelay ? explodeDelayRange.GetRandomWithin() : timeDelay);
            Explode();
        } while (isCreateMultipleExplosion);
    }

    public void Explode()
    {
        explosion = SkarvelObjectPool
            .GetPooledObject(templateExplosion, Transform.Position, Transform.Rotation)
            .Get<NBulletExplosionRadiate>();
        explosion?.Explode();
        if (!isCreateMultipleExplosion)
            Destroy();
    }

    public void Destroy() => SkarvelObjectPool.ReleasePooledObject(GameObject);
}

public partial class NBulletExplosionRadiate : Component
{
    public string particlefx = "";
    public SkarvelBaseShot? shot;
    public float disableDelay;
    public GameObject? fx;

    public void Explode()
    {
        shot?.Shot();
        fx =
            particlefx != ""
                ? SkarvelObjectPool.GetPooledObject(particlefx, Transform.Position, Transform.Rotation)
                : null;
        StartRoutine(End(fx));
    }

    IEnumerator End(GameObject? effect)
    {
        yield return Wait.Seconds(disableDelay);
        if (effect.IsAlive())
            SkarvelObjectPool.ReleasePooledObject(effect);
        SkarvelObjectPool.ReleasePooledObject(GameObject);
    }
}

/// <summary>A bouncing bullet that shows an impact or bursts at each wall, or ends there.</summary>
public partial class NBulletBouncing : MGBouncingBullet
{
    public bool isDestroyOnCollision;
    public bool isImpact;
    public bool createBulletWhenDes;
    public string impactParticle = "";
    public NBulletRadiate? nBulletRadiate;

    public override void Bounce(Vector2 direction)
    {
        if (isImpact && !IsOffscreen())
            BattleEffects.Impact(impactParticle, Transform.Position);
        if (createBulletWhenDes)
            nBulletRadiate?.Explode();
        if (isDestroyOnCollision)
            HiddenObject();
        else
            base.Bounce(direction);
    }

    public void HiddenObject() => SkarvelObjectPool.ReleasePooledObject(GameObject);
}
