using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The end of a bullet. A hit calls <see cref="SurviveHitOrEnd"/>, and a shield that stops the bullet calls <see
/// cref="HandleBlockedHit"/>. Both show an impact, and count as one of the hits that the bullet can survive. <see
/// cref="EndAtOnce"/> does neither. The ended bullet returns to its pool once its trail has faded.
/// </summary>
public partial class PlayerBullet
{
    /// <summary>Seconds between the bullet's end and its return to the pool, so that trails can fade.</summary>
    public float DespawnDelay;

    // Whether the bullet disappears and stands still while its trail fades.
    public bool ShouldHideAtEnd = true;
    public bool ShouldStopAtEnd = true;

    /// <summary>Moves the bullet if a bullet pattern has fired it.</summary>
    public BulletObject? PatternMover;

    /// <summary>Shown instead of the impact effect of the bullet's type.</summary>
    public string? CustomImpactTemplate;

    /// <summary>Whether the custom impact is a <see cref="ReusedExplosion"/>, not an effect from a pool.</summary>
    public bool IsCustomImpactOneShot = true;

    /// <summary>The kind of effects whose limit counts for the custom impact.</summary>
    public ImpactType CustomImpactType = ImpactType.BulletImpact;

    /// <summary>Whether the custom impact is also shown if a shield blocks the bullet.</summary>
    public bool ShouldShowImpactOnShields;

    /// <summary>Damage of a custom impact that is an explosion, as a factor of the bullet's own damage.</summary>
    public float ExplosionDamageFactor = 1;

    /// <summary>Explosion played at each hit, for this shot only.</summary>
    public string? ExtraHitExplosion;

    /// <summary>Burning ground that each hit leaves, for this shot only.</summary>
    public string? BurningZoneTemplate;
    public float BurningZoneDamagePerSecond;

    /// <summary>The flames around the bullet, if it is a fireball of ship 9.</summary>
    public FireballFlames? FireballFlames;

    /// <summary>Whether the bullet has ended and only waits for its trail to fade.</summary>
    bool isEnding;
    float secondsToDespawn;

    /// <summary>Seconds until the bullet ends by itself; 0 if it does not.</summary>
    float secondsToDelayedHit;

    /// <summary>Handles a hit. The bullet ends with its impact effect, unless it can survive more hits.</summary>
    public void SurviveHitOrEnd()
    {
        if (isEnding || !GameObject.IsActive)
            return;
        if (ExtraHitExplosion != null)
            Explosions.Play(ExtraHitExplosion, Transform.Position);
        if (BurningZoneTemplate != null)
        {
            BurningZone ground = Pools.Spawn<BurningZone>(BurningZoneTemplate, Transform.Position);
            ground.DamagePerSecond = BurningZoneDamagePerSecond;
        }
        if (TrySurviveHit())
            return;
        if (CustomImpactTemplate != null)
            ShowCustomImpact(CustomImpactTemplate);
        else
            ShowImpactForType();
        StopAndDespawn();
    }

    /// <summary>Called when the bullet hits an enemy's shield that it cannot pierce.</summary>
    public void HandleBlockedHit()
    {
        if (isEnding || !GameObject.IsActive)
            return;
        ImpactEffects.Spawn("ShieldHit", Transform.Position);
        if (TrySurviveHit())
            return;
        if (ShouldShowImpactOnShields && CustomImpactTemplate != null)
            ShowCustomImpact(CustomImpactTemplate);
        StopAndDespawn();
    }

    void ShowCustomImpact(string template)
    {
        Transform? effect = ImpactEffects.Spawn(
            template,
            Transform.Position,
            type: CustomImpactType,
            oneShot: IsCustomImpactOneShot
        );
        // The explosion happens at the end of the frame, so its damage can still be set.
        if (effect?.GameObject.Get<ReusedExplosion>() is { } explosion)
            explosion.Damage = ExplosionDamageFactor * Damage;
    }

    /// <summary>Uses up one of the hits that the bullet can survive. Returns false if it was the last one.</summary>
    bool TrySurviveHit()
    {
        if (!ShouldEndOnHit)
            return true;
        if (HitsLeft < 2)
            return false;
        HitsLeft--;
        return true;
    }

    /// <summary>Ends the bullet without an impact effect, however many hits it could survive.</summary>
    public void EndAtOnce()
    {
        if (!isEnding && GameObject.IsActive)
            StopAndDespawn();
    }

    void StopAndDespawn()
    {
        Flight.Stop();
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
        if (Picture != null && ShouldHideAtEnd)
            Picture.Enabled = false;
        Glow.Hide();
        if (ShouldStopAtEnd)
            PatternMover?.StopMoving();
    }

    void Despawn()
    {
        isEnding = false;
        Pools.Despawn(GameObject);
    }

    /// <summary>Ends the bullet after a delay, as if it had hit something.</summary>
    public void HitAfterDelay(float delay) => secondsToDelayedHit = delay;

    /// <summary>Counts down to the delayed hit and to the despawn. Returns whether the bullet has ended.</summary>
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
        return !GameObject.IsActive;
    }

    void DespawnFireballFlames()
    {
        if (FireballFlames == null)
            return;
        Pools.Despawn(FireballFlames.GameObject);
        FireballFlames = null;
    }

    /// <summary>Shows the effect that belongs to the type of the bullet, if it has one.</summary>
    void ShowImpactForType()
    {
        switch (BulletType)
        {
            case >= PlayerBulletType.Ship7ShowerShot and <= PlayerBulletType.LastTypeWithShip7Impact:
                ShowImpact("VioletHit", oneShot: true);
                break;
            // The bullets of ship 8 are so many that only every second impact is shown.
            case PlayerBulletType.Ship8PlainBullet when FlipCoin():
            case PlayerBulletType.Drone3Rocket:
                ShowImpact("BlueHit", oneShot: true);
                break;
            case PlayerBulletType.Ship8SkinBullet when FlipCoin():
                ShowImpact("PooledBlueHit", oneShot: false);
                break;
            case >= PlayerBulletType.Ship10FirstShell and <= PlayerBulletType.Ship10LastShell:
                ShowImpact("PooledOrangeBurst", oneShot: false);
                PlayerController.Instance.Weapons.Get<Ship10Weapon>().BurstShell(this);
                break;
        }
    }

    static bool FlipCoin() => GameRandom.Range(0, 2) == 0;

    void ShowImpact(string template, bool oneShot) =>
        ImpactEffects.Spawn(template, Transform.Position + new Vector2(0, 0.5f), oneShot: oneShot);
}
