/*
 * Deals area damage on a schedule that starts with Trigger. Wake keeps the template's radius, and
 * OnSpawned puts the object in a waiting state in which Update does nothing. After Trigger, a
 * single explosion happens at once, while the other patterns explode from Update, until the
 * lifetime is over and the object returns to its pool. Each explosion goes through DealDamage,
 * which leaves its targets in Targets.
 */
namespace Vantorix.Game;

/// <summary>
/// Damage in a circle: once, several times, or in growing rings. After spawning it, set its values, then call <see
/// cref="Trigger"/> once. Its visuals are scaled in relation to the range in its template.
/// </summary>
public sealed class AreaDamage : Component
{
    public enum Type
    {
        SingleExplode,
        MultipleExplode,
        IncreaseMultipleExplode,
        IncreaseSingleExplode,
    }

    public enum StatusEffectType
    {
        FREEZE,
        WIND,
        BURN,
        ZAP,
        WOUND,
        WEAKEN,
        POISON,
    }

    /// <summary>A status effect that the targets may receive.</summary>
    public sealed class EffectData
    {
        public StatusEffectType Type;
        public float Time = 1;
        public float Damage;
    }

    const int MaxTargets = 40;

    public Type Pattern;
    public List<EffectData> Effects = [];
    public int ExplosionCount = 1;
    public float ExplodingSeconds;
    public float LifetimeSeconds = 1.5f;
    public IDamageable.HitImpactType HitImpactType = IDamageable.HitImpactType.None;

    /// <summary>Total damage that one trigger does to a target.</summary>
    public float Damage;
    public float Radius = 1.5f;

    /// <summary>Chance from 0 to 1 that a target receives each of the status effects.</summary>
    public float EffectChance = 1;

    readonly List<IDamageable> earlierTargets = [];
    float templateRadius;
    int explosionsDone;
    double startTime;
    double endTime;

    /// <summary>Targets of the latest explosion.</summary>
    public List<IDamageable> Targets { get; } = [];

    public float EffectSeconds
    {
        set
        {
            foreach (EffectData effect in Effects)
                effect.Time = value;
        }
    }

    /// <summary>
    /// Splits the total evenly over the explosions: 12 with 3 explosions gives 4 each. Set
    /// ExplosionCount and fill Effects first, because later changes to them don't update the
    /// shares.
    /// </summary>
    public float EffectDamage
    {
        set
        {
            foreach (EffectData effect in Effects)
                effect.Damage = value / ExplosionCount;
        }
    }

    protected override void Wake() => templateRadius = Radius;

    protected override void OnSpawned()
    {
        // These two values keep Update from exploding or despawning before Trigger. Pattern,
        // Damage, ExplosionCount and the entries of Effects aren't reset here, so a reused object
        // keeps them until they are set again.
        endTime = double.MaxValue;
        explosionsDone = int.MaxValue;
        EffectChance = 1;
        SetRadius(templateRadius);
        Targets.Clear();
        earlierTargets.Clear();
    }

    public void SetRadius(float range)
    {
        if (range <= 0)
            return;
        Radius = range;
        // A template radius of 1.5 and a range of 3 give a scale of 2.
        Transform.LocalScale = new Vector2(range / templateRadius);
    }

    public void Trigger()
    {
        startTime = Time.Now;
        endTime = Time.Now + LifetimeSeconds;
        explosionsDone = 0;
        earlierTargets.Clear();
        if (Pattern == Type.SingleExplode)
        {
            // Marks all explosions as done, so that Update adds none.
            explosionsDone = int.MaxValue;
            DealDamage((int)Damage, Radius);
        }
    }

    protected override void Update()
    {
        // The explosions are spread evenly, with the last at ExplodingSeconds: 4 in 1 s come at
        // 0.25, 0.5, 0.75 and 1. The loop catches up if a long frame covers several, and the small
        // tolerance keeps rounding from delaying one. Those due after the lifetime has ended are
        // lost.
        while (
            explosionsDone < ExplosionCount
            && Time.Now - startTime >= ExplodingSeconds * (explosionsDone + 1) / ExplosionCount - 1e-4
        )
            Explode(explosionsDone++);
        if (Time.Now >= endTime)
            Pools.Despawn(GameObject);
    }

    void Explode(int turn)
    {
        // A radius of 2 with 4 explosions gives rings of 0.5, 1, 1.5 and 2.
        float ring = Radius * (turn + 1) / ExplosionCount;
        switch (Pattern)
        {
            case Type.MultipleExplode:
                // The fraction is cut off: 10 damage in 4 explosions does 2 each, 8 in all.
                DealDamage((int)Damage / ExplosionCount, Radius);
                break;
            case Type.IncreaseMultipleExplode:
                DealDamage((int)(Damage / ExplosionCount), ring);
                break;
            case Type.IncreaseSingleExplode:
                DealDamage((int)Damage, ring);
                break;
        }
    }

    /// <summary>Status effects are applied even if there is no damage.</summary>
    void DealDamage(int damage, float range)
    {
        TargetDetection.InCircle(Transform.Position, range, Targets, MaxTargets);
        if (Pattern == Type.IncreaseSingleExplode)
        {
            // Each ring is a full circle that contains the smaller ones. Removing earlier targets
            // means that each is hit once, by the first ring that finds it.
            Targets.RemoveAll(earlierTargets.Contains);
            earlierTargets.AddRange(Targets);
        }
        foreach (IDamageable target in Targets)
        {
            if (damage > 0)
                target.TakeDamage(damage);
            foreach (EffectData effect in Effects)
            {
                // Each effect has its own roll, so a target may receive some and not others.
                if (UniverseXRandom.RollChance(EffectChance))
                    target.ApplyStatusEffect(effect.Type, effect.Time, effect.Damage);
            }
            target.PlayHitAnimation(0.2f);
            target.SpawnHitImpact(HitImpactType, 1);
        }
    }
}
