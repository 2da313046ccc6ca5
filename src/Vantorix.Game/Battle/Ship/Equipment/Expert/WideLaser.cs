namespace Vantorix.Game;

/// <summary>A wide beam that pierces everything. It hits once, or fires until it is stopped.</summary>
public sealed class WideLaser : Component
{
    static readonly CastHit[] HitBuffer = new CastHit[64];

    public float SingleShotDamage;

    /// <summary>Damage of continuous fire.</summary>
    public float DamagePerSecond;

    /// <summary>Share of its maximum health that each target loses per second of fire.</summary>
    public float HealthSharePerSecond;
    public float BossDamageFactor = 1;

    /// <summary>Seconds that an enemy keeps burning after a hit.</summary>
    public float BurnSeconds;

    /// <summary>
    /// Damage factors for one target, two targets, and so on. The last one also applies to more targets.
    /// </summary>
    public float[] DamageFactorsByTargetCount = [1];

    /// <summary>Explosion played at each target that is hit.</summary>
    public string? HitExplosion;
    public bool ShouldPoolHitExplosion;

    /// <summary>
    /// Shown during continuous fire, and sets the width of its hits. For a single shot, the caller draws the beam.
    /// </summary>
    public ShipBeam? Beam;
    public ParticleSystem? MuzzleEffect;
    public bool ShouldScaleMuzzle;
    public bool IsFiring;
    public float Reach = 15;

    /// <summary>The laser hits everything that is this close to its middle line.</summary>
    public float CastRadius = 1;

    // Factors on the width of the beam, which give the radius and the size of the muzzle effect.
    public float CastRadiusPerWidth = 0.25f;
    public float MuzzleSizePerWidth = 1;

    /// <summary>Sets the strength of the laser, and fires until it is stopped.</summary>
    public void Fire(float damagePerSecond, float width, float burnSeconds, float healthSharePerSecond)
    {
        DamagePerSecond = damagePerSecond;
        BurnSeconds = burnSeconds;
        HealthSharePerSecond = healthSharePerSecond;
        Beam?.Width = width;
        Fire();
    }

    /// <summary>Fires until the laser is stopped.</summary>
    public void Fire()
    {
        IsFiring = true;
        if (Beam != null)
        {
            CastRadius = Beam.Width * CastRadiusPerWidth;
            Beam.GameObject.SetActive(true);
        }
        PlayMuzzle();
    }

    public void FireSingleShot()
    {
        PlayMuzzle();
        HitTargetsInBeam(isSingleShot: true);
    }

    public void StopFiring()
    {
        IsFiring = false;
        Beam?.GameObject.SetActive(false);
        MuzzleEffect?.Stop();
    }

    protected override void Update()
    {
        // Not during a pause, when sparks would pile up at every target.
        if (IsFiring && Time.Delta > 0)
            HitTargetsInBeam(isSingleShot: false);
    }

    void PlayMuzzle()
    {
        if (ShouldScaleMuzzle && Beam != null)
            MuzzleEffect?.SizeFactor = Beam.Width * MuzzleSizePerWidth;
        MuzzleEffect?.Play();
    }

    void HitTargetsInBeam(bool isSingleShot)
    {
        int count = ShotTargets.FindAll(Transform.Position, CastRadius, Transform.Up, Reach, HitBuffer);
        if (count == 0)
            return;
        float factor = DamageFactorsByTargetCount[Math.Min(count, DamageFactorsByTargetCount.Length) - 1];
        float damage = isSingleShot ? factor * SingleShotDamage : factor * DamagePerSecond * Time.Delta;
        float healthShare = isSingleShot ? 0 : factor * HealthSharePerSecond * Time.Delta;
        for (int i = 0; i < count; i++)
        {
            if (TryDamage(HitBuffer[i].Object, damage, healthShare) && HitExplosion != null)
                Explosions.Play(HitExplosion, HitBuffer[i].Point, ShouldPoolHitExplosion);
        }
    }

    /// <summary>Returns whether the object can be damaged.</summary>
    bool TryDamage(GameObject target, float damage, float healthShare)
    {
        if (target.GetInParent<Enemy>() is { } enemy)
        {
            float factor = enemy.IsBossOrPart || enemy.IsMiniBoss ? BossDamageFactor : 1;
            float total = (damage + healthShare * enemy.MaxHealth) * factor;
            enemy.TakeAreaDamage(total, DamageType.Laser);
            if (BurnSeconds > 0 && enemy.Health > 0)
                enemy.Status.ApplyBurn(BurnSeconds);
            return true;
        }
        if (target.GetInParent<Rock>() is { } rock)
        {
            rock.TakeAreaDamage(damage + healthShare * rock.MaxHealth, DamageType.Laser);
            return true;
        }
        return false;
    }
}
