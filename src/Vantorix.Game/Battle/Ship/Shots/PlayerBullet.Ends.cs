using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// How a bullet ends: it may survive several hits, shows the impact effect of its type, waits for its trail to fade,
/// and returns to its pool.
/// </summary>
public partial class PlayerBullet
{
    /// <summary>Seconds between the bullet's end and its return to the pool, so that trails can fade.</summary>
    public float DespawnDelay;
    public bool ShouldHideAtEnd = true;
    public bool ShouldStopAtEnd = true;
    public bool IsFromGeneralPool = true;
    public BulletObject? PatternMover;

    /// <summary>Shown instead of the impact effect of the bullet's type.</summary>
    public string? CustomImpactTemplate;
    public bool IsCustomImpactOneShot = true;
    public ImpactType CustomImpactType = ImpactType.BulletImpact;
    public bool ShouldShowImpactOnShields;

    /// <summary>Damage of the explosion that the bullet leaves, as a factor of its own damage.</summary>
    public float ExplosionDamageFactor = 1;

    /// <summary>Explosion played at each hit, for this shot only.</summary>
    public string? ExtraHitExplosion;
    public string? BurningZoneTemplate;
    public float BurningZoneDamagePerSecond;
    public BurningZone? BurningZone;
    public ShieldWaveFireball? Fireball;

    bool isEnding;
    float secondsToDespawn;
    float secondsToDelayedHit;

    /// <summary>Handles a hit. Ends the bullet, unless it can survive further hits.</summary>
    public void SurviveHitOrEnd()
    {
        if (isEnding || !GameObject.Active)
            return;
        if (ExtraHitExplosion != null)
            BattleManager.PlayExplosion(ExtraHitExplosion, Transform.Position, false, 1);
        if (BurningZoneTemplate != null)
        {
            BurningZone = Pools.Spawn<BurningZone>(BurningZoneTemplate, Transform.Position);
            BurningZone.DamagePerSecond = BurningZoneDamagePerSecond;
        }
        if (!ShouldEndOnHit)
            return;
        if (HitsLeft >= 2)
        {
            HitsLeft--;
            return;
        }
        if (CustomImpactTemplate != null)
            ShowCustomImpact();
        else
            ShowImpactOfType();
        StopAndDespawn();
    }

    /// <summary>
    /// Ends the bullet at once, however many hits it could survive. A bullet that left the screen shows no impact
    /// effect.
    /// </summary>
    public void EndAtOnce(bool auto)
    {
        if (isEnding || !GameObject.Active)
            return;
        if (!auto && BulletType is (>= StunningBullet7 and <= LastTypeWithImpact7) or PlainBullet8)
            ShowImpact(BulletType == PlainBullet8 ? "EffHitBull8" : "EffHitBull7", true);
        StopAndDespawn();
    }

    /// <summary>Called when the bullet hits an enemy's shield that it cannot pierce.</summary>
    public void HandleBlockedHit()
    {
        if (isEnding || !GameObject.Active)
            return;
        SpawnImpact("EffHitShield", Transform.Position, 0, ImpactType.BulletImpact, true);
        if (!ShouldEndOnHit)
            return;
        if (HitsLeft >= 2)
        {
            HitsLeft--;
            return;
        }
        if (ShouldShowImpactOnShields && CustomImpactTemplate != null)
            ShowCustomImpact();
        StopAndDespawn();
    }

    void StopAndDespawn()
    {
        velocity = Vector2.Zero;
        isHoming = false;
        if (HitBox != null)
            HitBox.Enabled = false;
        if (DespawnDelay > 0)
            WaitForTrailToFade();
        else
            Despawn();
    }

    void WaitForTrailToFade()
    {
        isEnding = true;
        secondsToDespawn = DespawnDelay;
        if (ShouldHideAtEnd && sprite != null)
            sprite.Enabled = false;
        HideGlow();
        if (ShouldStopAtEnd)
            PatternMover?.StopMoving();
    }

    void Despawn()
    {
        isEnding = false;
        if (IsFromGeneralPool)
            Pools.Despawn(GameObject);
        else
            PatternPool.Release(GameObject);
    }

    /// <summary>Ends the bullet after a delay, as if it had hit something.</summary>
    public void HitAfterDelay(float delay) => secondsToDelayedHit = delay;

    /// <summary>Returns whether the bullet has ended or only waits for its trail to fade.</summary>
    bool UpdateEnd(float delta)
    {
        if (isEnding)
        {
            secondsToDespawn -= delta;
            if (secondsToDespawn <= 0)
                Despawn();
            return true;
        }
        if (secondsToDelayedHit <= 0)
            return false;
        secondsToDelayedHit -= delta;
        if (secondsToDelayedHit <= 0)
            SurviveHitOrEnd();
        return !GameObject.Active;
    }

    public void DespawnFireball()
    {
        if (Fireball == null)
            return;
        Pools.Despawn(Fireball.GameObject);
        Fireball = null;
    }
}
