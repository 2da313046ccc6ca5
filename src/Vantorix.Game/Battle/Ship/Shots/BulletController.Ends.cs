using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// How a bullet ends: it may survive several hits, shows the impact effect of its type, waits for its trail to fade,
/// and returns to its pool.
/// </summary>
public partial class BulletController
{
    /// <summary>Seconds between the bullet's end and its return to the pool, so that trails can fade.</summary>
    public float destroyDelay;
    public bool hideSpriteOnDes = true;
    public bool stopMovingOnDes = true;
    public bool despawnOnDestroy = true;
    public SkarvelBullet? skarvelBull;

    /// <summary>Shown instead of the impact effect of the bullet's type.</summary>
    public string? customImpactTemplate;
    public bool customImpactOneShot = true;
    public ImpactType customImpactType = ImpactType.BulletImpact;
    public bool customImpactHitShield;

    /// <summary>Damage of the explosion that the bullet leaves, as a factor of its own damage.</summary>
    public float expDmgMult = 1;

    /// <summary>Explosion played at each hit, for this shot only.</summary>
    public string? oneShotImpactId;
    public string? burnZoneTemplate;
    public float burnZoneDps;
    public MGBurningZone? burnZone;
    public FireBallParticle? fbp;

    bool isEnding;
    float untilReturn;
    float untilDestroy;

    /// <summary>Handles a hit. Ends the bullet, unless it can survive further hits.</summary>
    public void Destroy()
    {
        if (isEnding || !GameObject.Active)
            return;
        if (oneShotImpactId != null)
            GameManager.PlayOneShotExplosion(oneShotImpactId, Transform.Position, false, 1);
        if (burnZoneTemplate != null)
        {
            burnZone = Pools.Spawn<MGBurningZone>(burnZoneTemplate, Transform.Position);
            burnZone.dmgPerSec = burnZoneDps;
        }
        if (!destroyedOnHit)
            return;
        if (hitsBeforeDes >= 2)
        {
            hitsBeforeDes--;
            return;
        }
        if (customImpactTemplate != null)
            ShowCustomImpact();
        else
            ShowImpactOfType();
        End();
    }

    /// <summary>
    /// Ends the bullet at once, however many hits it could survive. A bullet that left the screen shows no impact
    /// effect.
    /// </summary>
    public void Destroy2(bool auto)
    {
        if (isEnding || !GameObject.Active)
            return;
        if (!auto && typeBull is (>= BULLET_MAIN_7 and <= BULLET_MAIN_7_LAST) or BULLET_MAIN_8)
            Impact(typeBull == BULLET_MAIN_8 ? "EffHitBull8" : "EffHitBull7", true);
        End();
    }

    /// <summary>Called when the bullet hits an enemy's shield that it cannot pierce.</summary>
    public void OnHitShield()
    {
        if (isEnding || !GameObject.Active)
            return;
        SpawnImpact("EffHitShield", Transform.Position, 0, ImpactType.BulletImpact, true);
        if (!destroyedOnHit)
            return;
        if (hitsBeforeDes >= 2)
        {
            hitsBeforeDes--;
            return;
        }
        if (customImpactHitShield && customImpactTemplate != null)
            ShowCustomImpact();
        End();
    }

    void End()
    {
        velocity = Vector2.Zero;
        homing = false;
        if (hitBox != null)
            hitBox.Enabled = false;
        if (destroyDelay > 0)
            BeginDelayedEnd();
        else
            Des();
    }

    void BeginDelayedEnd()
    {
        isEnding = true;
        untilReturn = destroyDelay;
        if (hideSpriteOnDes && sprite != null)
            sprite.Enabled = false;
        HideGlow();
        if (stopMovingOnDes)
            skarvelBull?.StopMoving();
    }

    void Des()
    {
        isEnding = false;
        if (despawnOnDestroy)
            Pools.Despawn(GameObject);
        else
            SkarvelObjectPool.ReleasePooledObject(GameObject);
    }

    /// <summary>Ends the bullet after a delay, as if it had hit something.</summary>
    public void DelayDestroy(float delay) => untilDestroy = delay;

    /// <summary>Returns whether the bullet has ended or only waits for its trail to fade.</summary>
    bool UpdateEnding(float delta)
    {
        if (isEnding)
        {
            untilReturn -= delta;
            if (untilReturn <= 0)
                Des();
            return true;
        }
        if (untilDestroy <= 0)
            return false;
        untilDestroy -= delta;
        if (untilDestroy <= 0)
            Destroy();
        return !GameObject.Active;
    }

    public void DestroyFireBallParticle()
    {
        if (fbp == null)
            return;
        Pools.Despawn(fbp.GameObject);
        fbp = null;
    }
}
