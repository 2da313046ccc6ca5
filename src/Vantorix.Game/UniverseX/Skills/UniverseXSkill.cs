namespace Vantorix.Game;

/// <summary>
/// A skill that the ship can learn in a run. Weapons and active skills act repeatedly, with a cooldown. Passive skills
/// change the ship's stats with their level. Levels go from 1 to 5; 0 means that the ship does not have the skill.
/// </summary>
public abstract class UniverseXSkill : Component
{
    public enum TYPE
    {
        NONE,
        ACTIVE,
        PASSIVE,
        WEAPON,
        TALENT,
    }

    public const int MAX_LEVEL = 5;

    /// <summary>Converts a skill's speed to units per second.</summary>
    public const float AMPLIFY_SPEED = 0.5f;

    /// <summary>Number of shot sounds at each activation, by level, and the seconds between them.</summary>
    static readonly int[] ShotSoundsByLevel = [1, 1, 2, 2, 3];
    const float ShotSoundInterval = 0.05f;
    static readonly float[] ShotSoundPitch = [0.9f, 1.1f];

    STimer? cooldown;
    Action? activation;

    public UniverseXSkillSO Data { get; private set; } = null!;

    public abstract TYPE SkillType { get; }

    /// <summary>Number of the skill in the report of a run.</summary>
    public virtual int Id => 0;

    public virtual CardData CardData => new(Data, SkillType);

    public int SkillLevel { get; private set; }

    /// <summary>Whether the next activation has to apply a new level or cooldown.</summary>
    public bool IsCoolDownChange { get; set; }

    /// <summary>Number of hits per activation.</summary>
    protected virtual float amplifyDamage => 1;

    public float DPS => Data.CoolDown > 0 ? Data.Damage * amplifyDamage / Data.CoolDown : 0;

    protected static Vector2 ShipPosition => Player.Instance.Transform.Position;

    /// <summary>Returns the name under which the skill's data is stored.</summary>
    public static string NameOf(Type kind) => kind.Name.Replace("Weapon", "").Replace("Skill", "");

    protected override void Wake() => Data = SkillBook.Of(NameOf(GetType()));

    /// <summary>Called once at the start of a run, before anything else.</summary>
    public virtual void Initialize() => SetLevel(0);

    public void SetLevel(int level)
    {
        IsCoolDownChange = level != SkillLevel;
        SkillLevel = level;
        Data.Level = Math.Max(0, level - 1);
        OnLevel();
    }

    /// <summary>Applies the current level.</summary>
    protected virtual void OnLevel() { }

    /// <summary>Starts the cooldown. The skill acts each time the cooldown ends.</summary>
    public virtual void SkillExecute()
    {
        cooldown ??= TimerManager.Inst.PopSTimer();
        activation ??= SkillActivation;
        cooldown.Start(Data.CoolDown, activation, isLoop: true);
    }

    public void SkillActivation()
    {
        if (Data.Sounds.Length > 0)
            SoundManager.Instance.PlayBurstSfx(
                Data.Sounds,
                ShotSoundsByLevel[Math.Clamp(Data.Level, 0, MAX_LEVEL - 1)],
                ShotSoundInterval,
                ShotSoundPitch
            );
        if (IsCoolDownChange)
        {
            IsCoolDownChange = false;
            SkillExecute();
        }
        if (SkillType == TYPE.WEAPON)
            ShipTransformController.Instance?.PlayAnim(ShipTransformController.ANIM.FIRE);
        Activate();
    }

    protected virtual void Activate() { }

    /// <summary>Called when the run is over, or when the skill is paused.</summary>
    public virtual void Stop() => cooldown?.Stop();

    /// <summary>Called when a shot of this skill touches a target.</summary>
    public virtual void OnHit(SkillShot shot, IDamageable target) { }

    /// <summary>Called when a shot of this skill touches an enemy's projectile.</summary>
    public virtual void OnBullet(SkillShot shot, IDealDamageable bullet) { }

    /// <summary>Called when a shot of this skill leaves the screen.</summary>
    public virtual void OnLeftScreen(SkillShot shot) => shot.End();

    protected void Hurt(IDamageable target, IDamageable.HitImpactType impact, float hop = 0.2f)
    {
        target.TakeDamage((int)Data.Damage);
        target.SpawnHitImpact(impact, 1);
        target.RunTakeDamageAnim(hop);
    }

    /// <summary>Applies a status effect, with a chance from 0 to 1.</summary>
    protected void TryApplyEffect(IDamageable target, AOEDamage.EFFECT effect, float chance, float damageFactor = 1)
    {
        if (Utilities.PercentRandom(chance))
            target.StartEffect(effect, Data.EffectTime, Data.Damage * damageFactor);
    }

    /// <summary>Fires a shot from data/UniverseX/Shots, at the skill's speed. An angle of 0° is straight up.</summary>
    protected SkillShot Shoot(string template, Vector2 at, float angle)
    {
        SkillShot shot = Place(template, at, angle);
        shot.Fly(Data.Speed * AMPLIFY_SPEED);
        return shot;
    }

    /// <summary>Spawns a shot that the skill moves by itself.</summary>
    protected SkillShot Place(string template, Vector2 at, float angle = 0, float size = 1)
    {
        SkillShot shot = Pools.Spawn<SkillShot>(template, at, angle);
        shot.Transform.LocalScale = new Vector2(size);
        shot.Owner = this;
        shot.SetSprite(Data.SkillSprite);
        return shot;
    }

    /// <summary>
    /// Causes an explosion from data/UniverseX/Blasts with the skill's damage, range and status effects. Each target
    /// receives the effects with the skill's chance, or always if <paramref name="isSure"/> is set.
    /// </summary>
    protected AOEDamage Blast(string template, Vector2 at, float damageFactor = 1, bool isSure = false)
    {
        AOEDamage blast = Pools.Spawn<AOEDamage>(template, at);
        blast.Damage = Data.Damage * damageFactor;
        if (isSure)
            blast.EffectHit = 1;
        else
            blast.EffectHit = Data.EffectHits.Length == 0 ? 0 : Data.EffectHIT / 100;
        blast.EffectTime = Data.EffectTime;
        blast.EffectDamage = Data.Damage;
        blast.SetRange(Data.AOERange);
        blast.Trigger();
        return blast;
    }

    /// <summary>
    /// Fires a normal bullet of the player. The enemy itself handles its damage. An angle of 0° is straight up.
    /// </summary>
    protected BulletController Bullet(
        Vector2 at,
        float angle,
        int type = BulletController.BULLET_DEFAULT,
        UniverseXSkillSO? stats = null
    )
    {
        stats ??= Data;
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", at, angle);
        bullet._OnHitContact = null;
        bullet._OnBulletDisabled = null;
        bullet.setBull(BulletBox.Bolt, stats.Damage, stats.Speed, type: type);
        bullet.SetSprite(stats.SkillSprite);
        return bullet;
    }

    protected override void OnDestroy() => Stop();
}
