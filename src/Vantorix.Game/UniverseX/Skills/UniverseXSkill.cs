namespace Vantorix.Game;

/// <summary>
/// A skill that the ship can learn in a run. Weapons and active skills act repeatedly, with a cooldown. Passive skills
/// change the ship's stats with their level. Levels go from 1 to 5; 0 means that the ship does not have the skill.
/// </summary>
public abstract class UniverseXSkill : Component
{
    public enum SkillCategory
    {
        None,
        Active,
        Passive,
        Weapon,
        Talent,
    }

    public const int MaxLevel = 5;

    /// <summary>Converts a skill's speed to units per second.</summary>
    public const float UnitsPerSpeed = 0.5f;

    const float ShotSoundIntervalSeconds = 0.05f;

    /// <summary>Number of shot sounds at each activation.</summary>
    static readonly int[] ShotSoundsByLevel = [1, 1, 2, 2, 3];

    /// <summary>The lowest and the highest pitch.</summary>
    static readonly float[] ShotSoundPitch = [0.9f, 1.1f];

    PooledTimer? cooldownTimer;
    Action? cooldownAction;

    public UniverseXSkillData Data { get; private set; } = null!;

    public abstract SkillCategory Category { get; }

    /// <summary>Number of the skill in the report of a run.</summary>
    public virtual int Id => 0;

    public virtual CardData CardData => new(Data, Category);

    public int SkillLevel { get; private set; }

    /// <summary>
    /// Whether the level or the cooldown has changed. The current cooldown still ends as planned, and the next
    /// activation then starts the new one.
    /// </summary>
    public bool ShouldRestartCooldown { get; set; }

    protected virtual float HitsPerActivation => 1;

    public float DamagePerSecond => Data.Cooldown > 0 ? Data.Damage * HitsPerActivation / Data.Cooldown : 0;

    protected static Vector2 ShipPosition => PlayerShip.Instance.Transform.Position;

    /// <summary>Returns the name under which the skill's data is stored.</summary>
    public static string GetDataName(Type skillClass) => skillClass.Name.Replace("Weapon", "").Replace("Skill", "");

    protected override void Wake() => Data = SkillBook.Find(GetDataName(GetType()));

    /// <summary>Called once at the start of a run, before anything else.</summary>
    public virtual void Initialize() => SetLevel(0);

    public void SetLevel(int level)
    {
        ShouldRestartCooldown = level != SkillLevel;
        SkillLevel = level;
        Data.LevelIndex = Math.Max(0, level - 1);
        ApplyLevel();
    }

    protected virtual void ApplyLevel() { }

    /// <summary>Starts the cooldown. The skill acts each time the cooldown ends.</summary>
    public virtual void StartSkill()
    {
        cooldownTimer ??= TimerManager.Instance.TakeTimer();
        cooldownAction ??= PlaySoundAndActivate;
        cooldownTimer.Start(Data.Cooldown, cooldownAction, isLoop: true);
    }

    public void PlaySoundAndActivate()
    {
        if (Data.Sounds.Length > 0)
            SoundManager.Instance.PlayBurst(
                Data.Sounds,
                ShotSoundsByLevel[Math.Clamp(Data.LevelIndex, 0, MaxLevel - 1)],
                ShotSoundIntervalSeconds,
                ShotSoundPitch
            );
        if (ShouldRestartCooldown)
        {
            ShouldRestartCooldown = false;
            StartSkill();
        }
        if (Category == SkillCategory.Weapon)
            UniverseXShipLook.Instance?.PlayAnimation(UniverseXShipLook.Animation.Fire);
        Activate();
    }

    protected virtual void Activate() { }

    /// <summary>Called when the run is over, or when the skill is paused.</summary>
    public virtual void Stop() => cooldownTimer?.Stop();

    /// <summary>Called when a shot of this skill touches a target.</summary>
    public virtual void OnTargetHit(SkillShot shot, IDamageable target) { }

    /// <summary>Called when a shot of this skill touches an enemy's projectile.</summary>
    public virtual void OnBulletHit(SkillShot shot, IEnemyProjectile bullet) { }

    /// <summary>Called when a shot of this skill leaves the screen.</summary>
    public virtual void OnLeftScreen(SkillShot shot) => shot.End();

    protected void Hurt(IDamageable target, IDamageable.HitImpactType impact, float hop = 0.2f)
    {
        target.TakeDamage((int)Data.Damage);
        target.SpawnHitImpact(impact);
        target.PlayHitAnimation(hop);
    }

    /// <summary>Applies a status effect, with a chance from 0 to 1.</summary>
    protected void RollEffect(IDamageable target, StatusEffectType effect, float chance, float damageFactor = 1)
    {
        if (UniverseXRandom.RollChance(chance))
            target.ApplyStatusEffect(effect, Data.EffectDuration, Data.Damage * damageFactor);
    }

    /// <summary>Fires a shot from data/UniverseX/Shots, at the skill's speed. An angle of 0° is straight up.</summary>
    protected SkillShot Shoot(string template, Vector2 position, float angle)
    {
        SkillShot shot = PlaceShot(template, position, angle);
        shot.Fly(Data.Speed * UnitsPerSpeed);
        return shot;
    }

    /// <summary>Spawns a shot that the skill moves by itself.</summary>
    protected SkillShot PlaceShot(string template, Vector2 position, float angle = 0, float size = 1)
    {
        SkillShot shot = Pools.Spawn<SkillShot>(template, position, angle);
        shot.Transform.LocalScale = new Vector2(size);
        shot.Owner = this;
        shot.ShowLevelSprite(Data.SkillSprite);
        return shot;
    }

    /// <summary>
    /// Causes an explosion from data/UniverseX/Blasts with the skill's damage, range and status effects. Each target
    /// receives the effects with the skill's chance, or always if <paramref name="alwaysCausesEffects"/> is set.
    /// </summary>
    protected Blast CauseBlast(
        string template,
        Vector2 position,
        float damageFactor = 1,
        bool alwaysCausesEffects = false
    )
    {
        Blast blast = Pools.Spawn<Blast>(template, position);
        blast.Damage = Data.Damage * damageFactor;
        // A skill without chances of its own causes no effects, even if the ship has a bonus for them.
        float skillChance = Data.EffectChances.Length == 0 ? 0 : Data.EffectChancePercent / 100;
        blast.EffectChance = alwaysCausesEffects ? 1 : skillChance;
        blast.EffectSeconds = Data.EffectDuration;
        blast.EffectDamage = Data.Damage;
        blast.SetRadius(Data.EffectRange);
        blast.Trigger();
        return blast;
    }

    /// <summary>
    /// Fires a normal bullet of the player. Its damage does not need <see cref="OnTargetHit"/>. An angle of 0° is
    /// straight up.
    /// </summary>
    protected PlayerBullet FireBullet(
        Vector2 position,
        float angle,
        int type = PlayerBulletType.OrdinaryBullet,
        UniverseXSkillData? stats = null
    )
    {
        stats ??= Data;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.ColliderHitHandler = null;
        bullet.Initialise(BulletHitShape.Bolt, stats.Damage, stats.Speed, type: type);
        bullet.SetSprite(stats.SkillSprite);
        return bullet;
    }

    protected override void OnDestroy() => Stop();
}
