namespace Vantorix.Game;

public abstract partial class SkarvelBaseShot
{
    /// <summary>
    /// Raised when a bullet has been created, and <see cref="onPreShot"/> just before it is launched.
    /// </summary>
    public Signal<PatternBullet> onGetBullet { get; } = new();
    public Signal<PatternBullet> onPreShot { get; } = new();

    /// <summary>Whether homing bullets without a target turn up the screen.</summary>
    public bool flyUpIfNoTarget;

    /// <summary>How much further above and below the field bullets may fly before they end. Unset by default.</summary>
    public float vertDesOffset = float.MinValue;
    public bool scaleBullets;
    public Vector2 bulletScale = Vector2.One;

    /// <summary>The last bullet created, if its template is a whole object.</summary>
    public SkarvelBullet? lastBullet;
    public bool hasVisualContainer;
    public float visualTurnSpin;
    public bool hasExplosiveBullet;
    public int expBullNumOverride;
    public float[] expBulletDelay = [];
    public int maxBounces;

    /// <summary>The muzzle.</summary>
    public Transform? shotOrigin;
    public bool shotOriginSpawnPos;

    /// <summary>Name of the look or template for the next bullet.</summary>
    protected virtual string BulletTemplate => _BulletTemplate;

    /// <summary>Creates a bullet and sets it up. Returns null if the gun has no bullet template.</summary>
    public PatternBullet? GetBullet(Vector2 position, float rotation = 0)
    {
        string template = BulletTemplate;
        if (template == "")
        {
            Log.Warning($"{Name}: cannot make a bullet because BulletTemplate is not set.");
            return null;
        }
        if (shotOrigin.IsAlive())
        {
            // Once a bullet has been requested at the shot's own position, all of them start at the muzzle.
            if (position == Transform.Position)
                shotOriginSpawnPos = true;
            if (shotOriginSpawnPos)
                position = shotOrigin.Position;
        }
        PatternBullet bullet;
        if (BulletLooks.Find(template) is { } look)
        {
            bullet = PatternField.AddBullet(look, position, rotation);
            SetUp(bullet);
        }
        else
        {
            bullet = SpawnBulletObject(template, position, rotation);
            SetUpObject(lastBullet!);
        }
        PatternField.SteeringOf(bullet).Owner = this;
        PatternField.SteeringOf(bullet).FireEnemy = FireEnemy;
        onGetBullet.Raise(bullet);
        return bullet;
    }

    void SetUp(PatternBullet bullet)
    {
        ref Bullet b = ref PatternField.BulletOf(bullet);
        b.Margin = Math.Max(0, vertDesOffset);
        if (hasVisualContainer)
            b.Spin += _AccelerationTurn * visualTurnSpin;
    }

    PatternBullet SpawnBulletObject(string template, Vector2 position, float rotation)
    {
        GameObject pooledObject = SkarvelObjectPool.GetPooledObject(template, position, rotation);
        lastBullet = pooledObject.GetOrAdd<SkarvelBullet>();
        lastBullet.owner = this;
        if (hasExplosiveBullet)
        {
            lastBullet.explosiveBullet ??= pooledObject.Get<MGEBull>();
            if (lastBullet.explosiveBullet != null && expBulletDelay.Length > 0)
                lastBullet.explosiveBullet.explodeDelayRange = expBulletDelay;
        }
        if (maxBounces > 0)
        {
            lastBullet.bouncingBullet ??= pooledObject.Get<MGBouncingBullet>();
            if (lastBullet.bouncingBullet != null)
                lastBullet.bouncingBullet.maxBounces = maxBounces;
        }
        if (hasVisualContainer)
        {
            lastBullet.visualContainer ??= pooledObject.GetInChildren<EBull>(inactive: true)?.visualContainer;
            lastBullet.visualTurnSpin = visualTurnSpin;
        }
        lastBullet.Handle = PatternField.AddBullet(lastBullet);
        return lastBullet.Handle;
    }

    void SetUpObject(SkarvelBullet bulletObject)
    {
        if (bulletObject.explosiveBullet is { } explosive && expBullNumOverride > 0)
            explosive.expBullNumOverride = expBullNumOverride;
        EBull? enemyBullet = bulletObject.GetInChildren<EBull>(inactive: true);
        if (enemyBullet != null && vertDesOffset > float.MinValue)
            enemyBullet.vertDesOffset = vertDesOffset;
        if (damage != 0)
        {
            if (enemyBullet != null)
                enemyBullet.damage = damage;
            bulletObject.GetInChildren<BulletController>(inactive: true)?.SetDamage(damage, true);
            bulletProcessor?.Process(bulletObject.GameObject, this);
        }
        if (FireEnemy != null)
            bulletObject.FireEnemy = FireEnemy;
    }

    /// <summary>
    /// Launches a bullet from <see cref="GetBullet"/>. The angle is in degrees, counter-clockwise; 0 is up.
    /// </summary>
    public void ShotBullet(PatternBullet bullet, float speed, float angle, BulletSteering steering = default)
    {
        if (!bullet.IsAlive)
            return;
        SkarvelBullet? bulletObject = bullet.Object;
        if (bulletObject is { _Shooting: true })
            return;
        if (shotOrigin.IsAlive())
            bullet.Position = shotOrigin.Position;
        if (bulletObject?.explosiveBullet is { } explosive)
            explosive.speedMult = speedMult;
        TurnGun(angle);
        if (scaleBullets)
            Resize(bullet, bulletObject);
        onPreShot.Raise(bullet);
        if (!bullet.IsAlive)
            return;
        if (bulletObject != null && _InstantBulletRadius > 0)
            bulletObject.StartRoutine(bulletObject.HitInstantly(this));
        else
            Launch(bullet, speed, angle, steering, bulletObject);
        if (eachBulletHasFx)
            PlayFx();
    }

    void Resize(PatternBullet bullet, SkarvelBullet? bulletObject)
    {
        if (bulletObject != null)
        {
            bulletObject.Transform.LocalScale = bulletScale;
            return;
        }
        ref Bullet b = ref PatternField.BulletOf(bullet);
        b.Scale *= bulletScale.X;
        b.Radius *= bulletScale.X;
    }

    void Launch(
        PatternBullet bullet,
        float speed,
        float angle,
        in BulletSteering bulletSteering,
        SkarvelBullet? bulletObject
    )
    {
        ref Bullet b = ref PatternField.BulletOf(bullet);
        ref Steering steering = ref PatternField.SteeringOf(bullet);
        b.MaxSpeed = _MaximumSpeed > 0 ? _MaximumSpeed : bulletObject?.maxSpeed ?? 0;
        bulletSteering.Give(ref b, ref steering, angle);
        if (bulletObject != null)
            steering.HomingIncrease = bulletObject.homingAngleSpeedIncr;
        if (_UsePauseAndResume && _PauseTime >= 0 && _PauseTime < _ResumeTime)
        {
            b.Traits |= BulletTraits.Pausing;
            steering.PauseFrom = _PauseTime;
            steering.PauseTo = _ResumeTime;
        }
        if (flyUpIfNoTarget)
            b.Traits |= BulletTraits.TurnsUp;
        PatternField.Launch(bullet, speed * enemySlowFactor, angle, this);
    }

    /// <summary>
    /// Limits the lifetime of a bullet. The limit does not carry over to the next life of a pooled bullet.
    /// </summary>
    public void AutoReleaseBullet(PatternBullet bullet)
    {
        if (!_UseAutoRelease || _AutoReleaseTime < 0 || !bullet.IsAlive)
            return;
        if (_AutoReleaseTime == 0)
            bullet.End();
        else
            PatternField.BulletOf(bullet).ReleaseAt = _AutoReleaseTime;
    }
}
