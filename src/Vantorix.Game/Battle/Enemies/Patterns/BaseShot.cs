namespace Vantorix.Game;

/// <summary>
/// One shot of a gun: a whole pattern of bullets. Each kind of pattern derives from it. Its numbers are set in the
/// templates. The difficulty, an angry boss or a slow may change them at any time.
/// </summary>
public abstract partial class BaseShot : Component
{
    const float IceSpeedFactor = 0.5f;

    /// <summary>Name of a bullet look in data/Patterns/Bullets.txt, or of a template for a whole object.</summary>
    public string BulletTemplate = "";
    public int BulletCount = 10;
    public float BulletSpeed = 2;

    /// <summary>Speed gained per second.</summary>
    public float Acceleration;

    /// <summary>Maximum speed; 0 means no limit.</summary>
    public float MaxSpeed;

    /// <summary>Degrees turned per second, counter-clockwise.</summary>
    public float TurnSpeed;

    /// <summary>Whether each bullet stops on its way. The times below count from when it appears.</summary>
    public bool HasPause;
    public float PauseStartSeconds;
    public float PauseEndSeconds;
    public bool HasMaxLifetime = true;
    public float MaxLifetimeSeconds = 10;

    /// <summary>Damage of the bullets; 0 keeps their own.</summary>
    public float Damage;

    /// <summary>
    /// Passes more than the damage on to each bullet, such as the damage of the burning ground that it carries. Only
    /// used if <see cref="Damage"/> is set and the bullets are whole objects.
    /// </summary>
    public BulletProcessor? BulletProcessor;

    /// <summary>Factor on every delay inside a pattern.</summary>
    public float DelayFactor = 1;
    public float SpeedFactor = 1;

    /// <summary>Speed of the bullets before any factor; below 0 until it is needed.</summary>
    public float OriginalBulletSpeed = -1;

    /// <summary>
    /// The enemy that counts as the shooter when a bullet hits something. It is set when the enemy finds its guns, so a
    /// gun that is added to it later has none.
    /// </summary>
    public Enemy? FiringEnemy;
    public bool IsPatternRunning;

    /// <summary>Factor on the speed of bullets. Talents of the player slow down those of ordinary enemies.</summary>
    float talentSpeedFactor = 1;

    /// <summary>How many times the gun is frozen: a boss and its part that carries the gun may both be.</summary>
    int iceCount;

    protected override void Wake()
    {
        if (BulletLooks.Find(BulletTemplate) is { } look)
            look.Preload();
        else if (BattleManager.HasInstance && BulletTemplate != "")
            PatternPool.Preload(BulletTemplate, BulletCount);
    }

    protected override void OnDisable() => IsPatternRunning = false;

    /// <summary>Fires the pattern once, unless the ship is dead or the enemy with the gun is silenced.</summary>
    public void FireShot()
    {
        Enemy? carrier = GetInParent<Enemy>();
        if (TheShip.Player is { IsDead: true } || carrier is { Guns.IsSilenced: true })
            return;
        talentSpeedFactor = carrier is { IsBossOrPart: false, IsMiniBoss: false }
            ? 1 - SlowdownTalents.TotalBulletSlowdown
            : 1;
        StartPattern();
    }

    public virtual void StartPattern()
    {
        if (!HasEffectsPerBullet)
            PlayShotEffects();
    }

    /// <summary>Scales the shot's original speed, not its current one.</summary>
    public virtual void SetSpeedFactor(float factor)
    {
        if (HasBurstingBullets)
            return;
        if (OriginalBulletSpeed < 0)
            OriginalBulletSpeed = BulletSpeed;
        BulletSpeed = OriginalBulletSpeed * (factor * (iceCount > 0 ? IceSpeedFactor : 1));
        SpeedFactor = factor;
    }

    /// <summary>Halves the speed of bullets until the last ice on the gun is gone.</summary>
    internal void SetSlowedByIce(bool isFrozen)
    {
        iceCount += isFrozen ? 1 : -1;
        SetSpeedFactor(SpeedFactor);
    }
}
