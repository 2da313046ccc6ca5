namespace Vantorix.Game;

// The bullets of a shot. A pattern first creates a bullet and then fires it.
public abstract partial class BaseShot
{
    /// <summary>Raised when a bullet has been created.</summary>
    public Signal<BulletHandle> BulletCreated { get; } = new();

    /// <summary>The last bullet created, if its template is a whole object.</summary>
    public BulletObject? LastBullet;
    public bool HasBurstingBullets;

    /// <summary>Name of the look or template for the next bullet.</summary>
    protected virtual string NextBulletTemplate => BulletTemplate;

    /// <summary>Creates a bullet and sets it up. Returns null if the gun has no bullet template.</summary>
    public BulletHandle? CreateBullet(Vector2 position, float rotation = 0)
    {
        string template = NextBulletTemplate;
        if (template == "")
        {
            Log.Warning($"{Name}: cannot make a bullet because BulletTemplate is not set.");
            return null;
        }
        BulletHandle bullet = BulletLooks.Find(template) is { } look
            ? PatternField.AddBullet(look, position, rotation)
            : SpawnBulletObject(template, position, rotation);
        ref SteeringState steering = ref PatternField.GetSteering(bullet);
        steering.SourceShot = this;
        steering.FiringEnemy = FiringEnemy;
        BulletCreated.Raise(bullet);
        return bullet;
    }

    /// <summary>Spawns a bullet that is a whole object, and passes the settings of the gun on to it.</summary>
    BulletHandle SpawnBulletObject(string template, Vector2 position, float rotation)
    {
        GameObject pooledObject = PatternPool.Spawn(template, position, rotation);
        BulletObject bullet = pooledObject.GetOrAdd<BulletObject>();
        LastBullet = bullet;
        bullet.SourceShot = this;
        bullet.Handle = PatternField.AddBullet(bullet);
        if (HasBurstingBullets)
            bullet.BurstingBullet ??= pooledObject.Get<BurstingBullet>();
        if (Damage != 0)
            SetDamage(pooledObject);
        if (FiringEnemy != null)
            bullet.FiringEnemy = FiringEnemy;
        return bullet.Handle;
    }

    void SetDamage(GameObject bullet)
    {
        if (bullet.GetInChildren<EnemyBullet>(inactive: true) is { } enemyBullet)
            enemyBullet.ConvoyDamage = Damage;
        bullet.GetInChildren<PlayerBullet>(inactive: true)?.SetDamage(Damage, attachElement: true);
        BulletProcessor?.Process(bullet, this);
    }

    /// <summary>
    /// Launches a bullet from <see cref="CreateBullet"/>. The angle is in degrees, counter-clockwise; 0 is up.
    /// </summary>
    public void FireBullet(BulletHandle bullet, float speed, float angle, BulletSteering steering = default)
    {
        if (!bullet.IsAlive || bullet.Object is { IsFlying: true })
            return;
        if (bullet.Object?.BurstingBullet is { } burstingBullet)
            burstingBullet.BurstSpeedFactor = SpeedFactor;
        ref Bullet data = ref PatternField.GetBullet(bullet);
        ref SteeringState state = ref PatternField.GetSteering(bullet);
        data.MaxSpeed = MaxSpeed;
        steering.WriteTo(ref data, ref state, angle);
        if (HasPause && PauseStartSeconds >= 0 && PauseStartSeconds < PauseEndSeconds)
        {
            data.Traits |= BulletTraits.Pausing;
            state.PauseStart = PauseStartSeconds;
            state.PauseEnd = PauseEndSeconds;
        }
        PatternField.Launch(bullet, speed * enemySlowFactor, angle, this);
        if (HasEffectsPerBullet)
            PlayShotEffects();
    }

    /// <summary>Limits the lifetime of a bullet, but not that of the next bullet that reuses the same object.</summary>
    public void LimitBulletLifetime(BulletHandle bullet)
    {
        if (!HasMaxLifetime || MaxLifetimeSeconds < 0 || !bullet.IsAlive)
            return;
        if (MaxLifetimeSeconds == 0)
            bullet.End();
        else
            PatternField.GetBullet(bullet).MaxAge = MaxLifetimeSeconds;
    }
}
