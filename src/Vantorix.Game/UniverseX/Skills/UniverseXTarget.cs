namespace Vantorix.Game;

/// <summary>
/// Lets the skills of the mode act on an enemy or a rock. They can damage it, play hit effects, and give it status
/// effects, of which it can have one of each type.
/// </summary>
public sealed partial class UniverseXTarget : Component, IDamageable
{
    public static Action<EffectReaction>? OnEffectsReact;

    Rock? rock;
    Enemy? enemy;
    EnemyFlight? flight;

    readonly List<StatusEffect> effects = [];

    static UniverseXTarget() => World.OnReset(static () => OnEffectsReact = null);

    /// <summary>Factor for all damage that it takes.</summary>
    public float DamageFactor => HasEffect(StatusEffectType.Wind) ? StatusEffect.WindDamageFactor : 1;

    public IReadOnlyList<StatusEffect> Effects => effects;

    public bool HasEffect(StatusEffectType type)
    {
        foreach (StatusEffect effect in effects)
        {
            if (effect.Type == type)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Returns this component of an enemy or a rock, and adds it if there is none yet. Returns null for anything else.
    /// </summary>
    public static UniverseXTarget? FindOrAdd(GameObject target)
    {
        bool canBeHit = target.Get<Enemy>() != null || target.Get<Rock>() != null;
        return canBeHit ? target.GetOrAdd<UniverseXTarget>() : null;
    }

    protected override void Wake()
    {
        enemy = Get<Enemy>();
        flight = Get<EnemyFlight>();
        rock = Get<Rock>();
    }

    bool IDamageable.IsTargetable => enemy is not { IsPassableByShots: true };

    public float Health => enemy != null ? enemy.Health : rock?.Health ?? 0;

    /// <summary>Returns the remaining health, which is 0 or less if the target is dead.</summary>
    public float TakeDamage(int damage)
    {
        damage = (int)(DamageFactor * damage);
        if (rock != null)
            return rock.TakePureDamage(damage);
        if (enemy == null || enemy.Health <= 0)
            return 0;
        return enemy.Shield.IsUp ? enemy.Health : DamageEnemy(enemy, damage);
    }

    float DamageEnemy(Enemy enemy, int damage)
    {
        if (enemy.IsBossOrPart)
        {
            // This also handles the parts of a boss, which share its health.
            enemy.TakeAreaDamage(damage, DamageType.Laser);
            return enemy.Health;
        }
        float scaledDamage = enemy.Endurance?.AdaptDamage(damage, DamageType.None, enemy.MaxHealth) ?? damage;
        float remainingHealth = enemy.TakePureDamage((int)MathF.Ceiling(scaledDamage));
        flight?.Jump.ReactToHit();
        return remainingHealth;
    }

    public void PlayHitAnimation(float intensity)
    {
        if (enemy is { IsBossOrPart: false, ShouldHopOnHit: true })
            Hop(intensity);
        enemy?.Look?.FlashRarely();
    }

    public void SpawnHitImpact(IDamageable.HitImpactType type, float scale = 1) =>
        HitImpacts.Show(type, Transform.Position, scale);

    /// <summary>Deals damage, and makes the enemy hop if it survives.</summary>
    internal void HurtAndHop(float damage, float hop)
    {
        if (TakeDamage((int)damage) > 0)
            PlayHitAnimation(hop);
    }

    /// <param name="seconds">How long the effect stays. -1 if it stays until it is detached.</param>
    internal FollowingEffect AttachVisual(string template, float seconds)
    {
        FollowingEffect effect = Pools.Spawn<FollowingEffect>(template, Transform.Position);
        effect.Target = Transform;
        effect.DetachAfter(seconds);
        return effect;
    }

    internal void ShowEffectIcon(StatusEffectType type) =>
        Pools.Spawn<StatusEffectIcon>(StatusEffectIcon.Template, Transform.Position).Play(type, Transform);
}
