namespace Vantorix.Game;

// The bullets of a shot. A pattern first creates a bullet and then fires it.
public abstract partial class BaseShot
{
    /// <summary>Raised when a bullet has been created.</summary>
    public Signal<PatternBullet> BulletCreated { get; } = new();

    /// <summary>Raised just before a bullet is launched. Listeners may end it.</summary>
    public Signal<PatternBullet> BulletLaunching { get; } = new();

    /// <summary>Whether homing bullets without a target turn up the screen.</summary>
    public bool ShouldFlyUpWithoutTarget;

    /// <summary>
    /// How much further above and below the field bullets may fly before they end. <see cref="float.MinValue"/> leaves
    /// that to the bullets.
    /// </summary>
    public float VerticalMargin = float.MinValue;
    public bool ShouldScaleBullets;
    public Vector2 BulletScale = Vector2.One;

    /// <summary>The last bullet created, if its template is a whole object.</summary>
    public BulletObject? LastBullet;

    /// <summary>Whether the visible part of a bullet spins as the bullet turns.</summary>
    public bool ShouldSpinVisual;

    /// <summary>Speed of that spin, as a multiple of the turn.</summary>
    public float VisualSpinFactor;
    public bool HasBurstingBullets;
    public int BurstBulletCountOverride;
    public float[] BurstDelayRange = [];
    public int MaxBounces;

    /// <summary>Where bullets start; null for the shot's own position.</summary>
    public Transform? Muzzle;
    public bool ShouldSpawnAtMuzzle;

    /// <summary>Name of the look or template for the next bullet.</summary>
    protected virtual string NextBulletTemplate => BulletTemplate;

    /// <summary>Creates a bullet and sets it up. Returns null if the gun has no bullet template.</summary>
    public PatternBullet? CreateBullet(Vector2 position, float rotation = 0)
    {
        string template = NextBulletTemplate;
        if (template == "")
        {
            Log.Warning($"{Name}: cannot make a bullet because BulletTemplate is not set.");
            return null;
        }
        if (Muzzle.IsAlive())
        {
            // Once a bullet has been requested at the shot's own position, all of them start at the muzzle.
            if (position == Transform.Position)
                ShouldSpawnAtMuzzle = true;
            if (ShouldSpawnAtMuzzle)
                position = Muzzle.Position;
        }
        PatternBullet bullet;
        if (BulletLooks.Find(template) is { } look)
        {
            bullet = PatternField.AddBullet(look, position, rotation);
            SetUpSpriteBullet(bullet);
        }
        else
        {
            bullet = SpawnBulletObject(template, position, rotation);
            SetUpBulletObject(LastBullet!);
        }
        PatternField.SteeringOf(bullet).SourceShot = this;
        PatternField.SteeringOf(bullet).FiringEnemy = FiringEnemy;
        BulletCreated.Raise(bullet);
        return bullet;
    }

    void SetUpSpriteBullet(PatternBullet bullet)
    {
        ref Bullet data = ref PatternField.BulletOf(bullet);
        data.Margin = Math.Max(0, VerticalMargin);
        if (ShouldSpinVisual)
            data.SpriteSpin += TurnSpeed * VisualSpinFactor;
    }

    PatternBullet SpawnBulletObject(string template, Vector2 position, float rotation)
    {
        GameObject pooledObject = PatternPool.Spawn(template, position, rotation);
        LastBullet = pooledObject.GetOrAdd<BulletObject>();
        LastBullet.SourceShot = this;
        if (HasBurstingBullets)
        {
            LastBullet.BurstingBullet ??= pooledObject.Get<BurstingBullet>();
            if (LastBullet.BurstingBullet != null && BurstDelayRange.Length > 0)
                LastBullet.BurstingBullet.BurstDelayRange = BurstDelayRange;
        }
        if (MaxBounces > 0)
        {
            LastBullet.BouncingBullet ??= pooledObject.Get<BouncingBullet>();
            if (LastBullet.BouncingBullet != null)
                LastBullet.BouncingBullet.MaxBounces = MaxBounces;
        }
        if (ShouldSpinVisual)
        {
            LastBullet.VisualContainer ??= pooledObject.GetInChildren<EnemyBullet>(inactive: true)?.Visual;
            LastBullet.VisualSpinFactor = VisualSpinFactor;
        }
        LastBullet.Handle = PatternField.AddBullet(LastBullet);
        return LastBullet.Handle;
    }

    void SetUpBulletObject(BulletObject bulletObject)
    {
        if (bulletObject.BurstingBullet is { } burstingBullet && BurstBulletCountOverride > 0)
            burstingBullet.BurstBulletCountOverride = BurstBulletCountOverride;
        EnemyBullet? enemyBullet = bulletObject.GetInChildren<EnemyBullet>(inactive: true);
        if (enemyBullet != null && VerticalMargin > float.MinValue)
            enemyBullet.ExtraMaxY = VerticalMargin;
        if (Damage != 0)
        {
            if (enemyBullet != null)
                enemyBullet.ConvoyDamage = Damage;
            bulletObject.GetInChildren<PlayerBullet>(inactive: true)?.SetDamage(Damage, true);
            BulletProcessor?.Process(bulletObject.GameObject, this);
        }
        if (FiringEnemy != null)
            bulletObject.FiringEnemy = FiringEnemy;
    }

    /// <summary>
    /// Launches a bullet from <see cref="CreateBullet"/>. The angle is in degrees, counter-clockwise; 0 is up.
    /// </summary>
    public void FireBullet(PatternBullet bullet, float speed, float angle, BulletSteering steering = default)
    {
        if (!bullet.IsAlive)
            return;
        BulletObject? bulletObject = bullet.Object;
        if (bulletObject is { IsFlying: true })
            return;
        if (Muzzle.IsAlive())
            bullet.Position = Muzzle.Position;
        if (bulletObject?.BurstingBullet is { } burstingBullet)
            burstingBullet.BurstSpeedFactor = SpeedFactor;
        TurnGun(angle);
        if (ShouldScaleBullets)
            Resize(bullet, bulletObject);
        BulletLaunching.Raise(bullet);
        if (!bullet.IsAlive)
            return;
        if (bulletObject != null && InstantHitRadius > 0)
            bulletObject.StartRoutine(bulletObject.HitInstantly(this));
        else
            Launch(bullet, speed, angle, steering, bulletObject);
        if (HasEffectsPerBullet)
            PlayShotEffects();
    }

    void Resize(PatternBullet bullet, BulletObject? bulletObject)
    {
        if (bulletObject != null)
        {
            bulletObject.Transform.LocalScale = BulletScale;
            return;
        }
        ref Bullet data = ref PatternField.BulletOf(bullet);
        data.Scale *= BulletScale.X;
        data.Radius *= BulletScale.X;
    }

    void Launch(
        PatternBullet bullet,
        float speed,
        float angle,
        in BulletSteering bulletSteering,
        BulletObject? bulletObject
    )
    {
        ref Bullet data = ref PatternField.BulletOf(bullet);
        ref SteeringState steering = ref PatternField.SteeringOf(bullet);
        data.MaxSpeed = MaximumSpeed > 0 ? MaximumSpeed : bulletObject?.MaxSpeed ?? 0;
        bulletSteering.WriteTo(ref data, ref steering, angle);
        if (bulletObject != null)
            steering.HomingIncrease = bulletObject.HomingSpeedIncrease;
        if (HasPause && PauseStartSeconds >= 0 && PauseStartSeconds < PauseEndSeconds)
        {
            data.Traits |= BulletTraits.Pausing;
            steering.PauseStart = PauseStartSeconds;
            steering.PauseEnd = PauseEndSeconds;
        }
        if (ShouldFlyUpWithoutTarget)
            data.Traits |= BulletTraits.TurnsUp;
        PatternField.Launch(bullet, speed * enemySlowFactor, angle, this);
    }

    /// <summary>Limits the lifetime of a bullet, but not that of the next bullet that reuses the same object.</summary>
    public void LimitBulletLifetime(PatternBullet bullet)
    {
        if (!HasMaxLifetime || MaxLifetimeSeconds < 0 || !bullet.IsAlive)
            return;
        if (MaxLifetimeSeconds == 0)
            bullet.End();
        else
            PatternField.BulletOf(bullet).MaxAge = MaxLifetimeSeconds;
    }
}
