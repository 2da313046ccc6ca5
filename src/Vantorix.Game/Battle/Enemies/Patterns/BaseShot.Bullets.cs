namespace Vantorix.Game;

// The bullets of a shot. A pattern first creates a bullet and then fires it.
//
// PatternField stores what it needs to move a bullet: a Bullet with the data of every frame, and a SteeringState with
// the rest. A BulletHandle refers to both. Most bullets are only drawn as a sprite. The others are whole game objects,
// whose component BulletObject knows the handle.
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
        {
            SetDamage(pooledObject);
            BulletProcessor?.Process(pooledObject, this);
        }
        if (FiringEnemy != null)
            bullet.FiringEnemy = FiringEnemy;
        return bullet.Handle;
    }

    /// <summary>Sets the damage of a bullet, which may be one of an enemy or one of the player.</summary>
    void SetDamage(GameObject bullet)
    {
        if (bullet.GetInChildren<EnemyBullet>(inactive: true) is { } enemyBullet)
            enemyBullet.ConvoyDamage = Damage;
        bullet.GetInChildren<PlayerBullet>(inactive: true)?.SetDamage(Damage, attachElement: true);
    }

    /// <summary>
    /// Launches a bullet from <see cref="CreateBullet"/>. The angle is in degrees, counter-clockwise; 0 is up.
    /// </summary>
    public void FireBullet(BulletHandle handle, float speed, float angle, BulletSteering steering = default)
    {
        if (!handle.IsAlive || handle.Object is { IsFlying: true })
            return;
        if (handle.Object?.BurstingBullet is { } burstingBullet)
            burstingBullet.BurstSpeedFactor = SpeedFactor;
        ref Bullet bullet = ref PatternField.GetBullet(handle);
        ref SteeringState state = ref PatternField.GetSteering(handle);
        bullet.MaxSpeed = MaxSpeed;
        steering.WriteTo(ref bullet, ref state, angle);
        if (HasPause && PauseStartSeconds >= 0 && PauseStartSeconds < PauseEndSeconds)
        {
            bullet.Traits |= BulletTraits.Pausing;
            state.PauseStart = PauseStartSeconds;
            state.PauseEnd = PauseEndSeconds;
        }
        PatternField.Launch(handle, speed * talentSpeedFactor, angle, this);
        if (HasEffectsPerBullet)
            PlayShotEffects();
    }

    /// <summary>Makes a bullet end after <see cref="MaxLifetimeSeconds"/>.</summary>
    public void LimitBulletLifetime(BulletHandle handle)
    {
        if (!HasMaxLifetime || MaxLifetimeSeconds < 0 || !handle.IsAlive)
            return;
        if (MaxLifetimeSeconds == 0)
            handle.End();
        else
            PatternField.GetBullet(handle).MaxAge = MaxLifetimeSeconds;
    }
}
