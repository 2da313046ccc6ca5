namespace Vantorix.Game;

/// <summary>A wide beam that pierces everything. It hits once, or fires until it is stopped.</summary>
public sealed class MGLaser : Component
{
    static readonly Hit[] HitBuffer = new Hit[64];

    /// <summary>Damage of a single shot, and damage per second of continuous fire.</summary>
    public float singleShotDamage;
    public float dps;

    /// <summary>Share of its maximum health that each target loses per second of fire.</summary>
    public float hpPercPerSec;
    public float bossMult = 1;

    /// <summary>Seconds that an enemy keeps burning after a hit.</summary>
    public float burnedDur;

    /// <summary>
    /// Damage factors for one target, two targets, and so on. The last one also applies to more targets.
    /// </summary>
    public float[] dmgSpreadMult = [1];

    /// <summary>Explosion played at each target that is hit.</summary>
    public string? impactId;
    public bool impactUsePool;

    /// <summary>
    /// Shown during continuous fire, and sets the width of its hits. For a single shot, the caller draws the beam.
    /// </summary>
    public ShipBeam? line;
    public ParticleSystem? psMuzzle;
    public bool scaleMuzzle;
    public bool isFiring;
    public float reach = 15;
    public float castRadius = 1;
    public float castRadiusMult = 0.25f;
    public float muzzleSizeMult = 1;

    public void Fire(float dps, float width, float burnDur, float hpPercPerSec)
    {
        this.dps = dps;
        burnedDur = burnDur;
        this.hpPercPerSec = hpPercPerSec;
        line?.width = width;
        Fire();
    }

    public void Fire()
    {
        isFiring = true;
        if (line != null)
        {
            castRadius = line.width * castRadiusMult;
            line.GameObject.SetActive(true);
        }
        PlayMuzzle();
    }

    public void FireSingleShot()
    {
        PlayMuzzle();
        CastRay(singleShot: true);
    }

    public void StopFiring()
    {
        isFiring = false;
        line?.GameObject.SetActive(false);
        psMuzzle?.Stop();
    }

    protected override void Update()
    {
        // Not during a pause, when sparks would pile up at every target.
        if (isFiring && Time.Delta > 0)
            CastRay(singleShot: false);
    }

    void PlayMuzzle()
    {
        if (scaleMuzzle && line != null)
            psMuzzle?.Size = line.width * muzzleSizeMult;
        psMuzzle?.Play();
    }

    void CastRay(bool singleShot)
    {
        int count = HitScan.All(Transform.Position, castRadius, Transform.Up, reach, HitBuffer);
        if (count == 0)
            return;
        float spread = dmgSpreadMult[Math.Min(count, dmgSpreadMult.Length) - 1];
        float damage = singleShot ? spread * singleShotDamage : spread * dps * Time.Delta;
        float healthShare = singleShot ? 0 : spread * hpPercPerSec * Time.Delta;
        for (int i = 0; i < count; i++)
        {
            if (TryDamage(HitBuffer[i].Object, damage, healthShare) && impactId != null)
                GameManager.PlayOneShotExplosion(impactId, HitBuffer[i].Point, impactUsePool, 1);
        }
    }

    /// <summary>Returns whether the object can be damaged.</summary>
    bool TryDamage(GameObject target, float damage, float healthShare)
    {
        if (target.GetInParent<Enemy>() is { } enemy)
        {
            float factor = enemy.boss || enemy.enemyOld ? bossMult : 1;
            enemy.TakeDamageByLaser((damage + healthShare * enemy.maxHp) * factor, 0, DamageType.Beam, 1);
            if (burnedDur > 0 && enemy.hp > 0)
                enemy.ApplyBurned(burnedDur, 0);
            return true;
        }
        if (target.GetInParent<Stone>() is { } rock)
        {
            rock.TakeDamageByLaser(damage + healthShare * rock.maxHp, DamageType.Beam);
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

    static MGLaser? ray;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                MGLaser laser = root.Add<MGLaser>();
                laser.line = BeamLooks.AddPiercingBeam(root);
                laser.psMuzzle = ShipLooks.AddEffect(root, "Muzzle", "ShipMuzzle", new(0, 0.6f));
                laser.bossMult = BossDamageFactor;
                laser.castRadiusMult = 0.5f;
                laser.impactId = "BeamHit";
                laser.scaleMuzzle = true;
                laser.muzzleSizeMult = 3;
                root.Add<MGEffectAttacher>();
            }
        );

    public static void Fire(float hpPercPerSec)
    {
        Stop();
        Transform ship = Player.Instance.Transform;
        ray = Pools.Spawn<MGLaser>(Template, ship.Position);
        ray.Fire(0, Width, 0, hpPercPerSec);
        ray.GameObject.Get<MGEffectAttacher>()!.target = ship;
        SoundManager.instance.PlaySoundFx("charge");
    }

    public static void Stop()
    {
        if (ray is { GameObject.Active: true } && ray.IsAlive())
        {
            ray.StopFiring();
            Pools.Despawn(ray.GameObject);
        }
        ray = null;
    }
}
