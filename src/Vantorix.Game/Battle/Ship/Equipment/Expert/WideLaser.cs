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
    public float CastRadius = 1;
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

/// <summary>The laser that an expert item adds to the ship.</summary>
static class PiercingLaser
{
    const string Template = "PiercingRay";
    const float BossDamageFactor = 0.1f;
    const float Width = 0.9f;

    static WideLaser? laser;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                WideLaser laser = root.Add<WideLaser>();
                laser.Beam = BeamLooks.AddPiercingBeam(root);
                laser.MuzzleEffect = ShipLooks.AddEffect(root, "Muzzle", "Ship/Muzzle", new(0, 0.6f));
                laser.BossDamageFactor = BossDamageFactor;
                laser.CastRadiusPerWidth = 0.5f;
                laser.HitExplosion = "BeamHit";
                laser.ShouldScaleMuzzle = true;
                laser.MuzzleSizePerWidth = 3;
                root.Add<FollowingEffect>();
            }
        );

    public static void Fire(float healthSharePerSecond)
    {
        Stop();
        Transform ship = PlayerShip.Instance.Transform;
        laser = Pools.Spawn<WideLaser>(Template, ship.Position);
        laser.Fire(damagePerSecond: 0, Width, burnSeconds: 0, healthSharePerSecond);
        laser.GameObject.Get<FollowingEffect>()!.Target = ship;
        SoundManager.Instance.PlayEffect("charge");
    }

    public static void Stop()
    {
        if (laser is { GameObject.IsActive: true } && laser.Exists())
        {
            laser.StopFiring();
            Pools.Despawn(laser.GameObject);
        }
        laser = null;
    }
}
