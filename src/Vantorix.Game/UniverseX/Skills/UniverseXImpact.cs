using static Vantorix.Game.AOEDamage.EFFECT;

namespace Vantorix.Game;

/// <summary>
/// Lets the skills of the mode act on an enemy or a rock: damage, hit effects, and status effects, at most one of each
/// type.
/// </summary>
public sealed partial class UniverseXImpact : Component, IDamageable
{
    public static Action<Transform, Enemy>? _OnEnemyDie;
    public static Action<EffectReaction>? _OnEffectsReact;

    public Stone? stone;
    Enemy? enemy;
    EnemyFly? enemyFly;

    readonly List<StatusEffect> effects = [];

    static UniverseXImpact() => World.OnReset(static () => (_OnEnemyDie, _OnEffectsReact) = (null, null));

    /// <summary>Factor for all damage that it takes.</summary>
    public float MulDamage => HasEffect(WIND) ? StatusEffect.WIND_DAMAGE : 1;

    public IReadOnlyList<StatusEffect> Effects => effects;

    public bool HasEffect(AOEDamage.EFFECT type)
    {
        foreach (StatusEffect effect in effects)
        {
            if (effect.Type == type)
                return true;
        }
        return false;
    }

    public void Initialize(Enemy enemy, EnemyFly? enemyFly)
    {
        this.enemy = enemy;
        this.enemyFly = enemyFly;
    }

    bool IDamageable.IsTargetable => enemy is not { LetsShotsPass: true };

    public float Hp => enemy != null ? enemy.hp : stone?.hp ?? 0;

    public float TakeDamage(int damage)
    {
        damage = (int)(MulDamage * damage);
        if (stone != null)
            return stone.TakePureDamage(damage);
        if (enemy == null || enemy.hp <= 0)
            return 0;
        if (enemy.protectByShield)
            return enemy.hp;
        if (enemy.boss)
        {
            // This also handles the parts of a boss, which share its health.
            enemy.TakeDamageByLaser(damage, 0, DamageType.Beam, 1);
            return enemy.hp;
        }
        float scaledDamage = enemy.endurance?.ScaleDamage(damage, DamageType._NONE, enemy.maxHp) ?? damage;
        float remainingHp = enemy.TakePureDamage((int)MathF.Ceiling(scaledDamage));
        enemyFly?.Flinch();
        return remainingHp;
    }

    /// <summary>Returns true if the projectile pierces the enemy and flies on.</summary>
    public bool PenetrateImpact(BulletController projectile, Transform node)
    {
        if (projectile.typeBull != BulletController.UNIVERSEX_PENETRATE)
            return false;
        BulletController.SpawnImpact("EffHitBull8Skin1", node.Position, 0, ImpactType.BulletImpact, false);
        return true;
    }

    public void RunTakeDamageAnim(float intensity)
    {
        if (enemy is { boss: false, jumpOnHit: true })
            Hop(intensity);
        enemy?.look?.Flash();
    }

    public void SpawnHitImpact(IDamageable.HitImpactType type, float scale) =>
        HitImpacts.Show(type, Transform.Position, scale);

    /// <summary>Deals damage, and makes the enemy hop if it survives.</summary>
    internal void HurtAndHop(float damage, float hop)
    {
        if (TakeDamage((int)damage) > 0)
            RunTakeDamageAnim(hop);
    }

    /// <summary>Attaches a visual effect for some seconds. With -1, it stays until it is detached.</summary>
    internal MGEffectAttacher Attach(string visual, float seconds)
    {
        MGEffectAttacher attached = Pools.Spawn<MGEffectAttacher>(visual, Transform.Position);
        attached.target = Transform;
        attached.detachDelay = seconds;
        return attached;
    }

    internal void ShowIndicator(AOEDamage.EFFECT type) =>
        Pools.Spawn<UIEffectIndicator>(UIEffectIndicator.Template, Transform.Position).Play(type, Transform);
}
