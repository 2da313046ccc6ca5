namespace Vantorix.Game;

/// <summary>
/// An explosion that damages everything in a circle. After spawning it, set its values and call <see cref="Trigger"/>.
/// The visuals in its template fit the radius there, and are scaled for any other.
/// </summary>
public sealed class Blast : Component
{
    public enum ExplosionPattern
    {
        /// <summary>One explosion.</summary>
        SingleExplosion,

        /// <summary>Several explosions, which share the damage.</summary>
        RepeatedExplosions,

        /// <summary>Several growing explosions, which share the damage.</summary>
        GrowingExplosions,

        /// <summary>Several growing explosions. Each target takes the full damage, but only once.</summary>
        GrowingExplosionsHitOnce,
    }

    /// <summary>A status effect that the targets may receive.</summary>
    public sealed class EffectData
    {
        public StatusEffectType Type;
        public float Seconds = 1;
        public float Damage;
    }

    const int MaxTargets = 40;

    public ExplosionPattern Pattern;
    public List<EffectData> Effects = [];
    public int ExplosionCount = 1;

    /// <summary>Time from the trigger to the last explosion.</summary>
    public float SecondsToLastExplosion;
    public float LifetimeSeconds = 1.5f;
    public IDamageable.HitImpactType HitImpactType = IDamageable.HitImpactType.None;

    /// <summary>Total damage that a target takes from all explosions.</summary>
    public float Damage;
    public float Radius = 1.5f;

    /// <summary>Chance from 0 to 1 that a target receives each of the status effects.</summary>
    public float EffectChance = 1;

    readonly HashSet<RememberedTarget> earlierTargets = [];
    float templateRadius;

    /// <summary>Number of the explosions that are still to come.</summary>
    int explosionsLeft;
    double startTime;
    double endTime;

    /// <summary>Targets of the latest explosion.</summary>
    public List<IDamageable> Targets { get; } = [];

    /// <summary>Duration of all its status effects.</summary>
    public float EffectSeconds
    {
        set
        {
            foreach (EffectData effect in Effects)
                effect.Seconds = value;
        }
    }

    /// <summary>Damage of each of its status effects. All explosions share it.</summary>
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
        endTime = double.MaxValue;
        explosionsLeft = 0;
        EffectChance = 1;
        SetRadius(templateRadius);
        Targets.Clear();
        earlierTargets.Clear();
    }

    public void SetRadius(float radius)
    {
        if (radius <= 0)
            return;
        Radius = radius;
        Transform.LocalScale = new Vector2(radius / templateRadius);
    }

    public void Trigger()
    {
        startTime = Time.Now;
        endTime = Time.Now + LifetimeSeconds;
        earlierTargets.Clear();
        if (Pattern == ExplosionPattern.SingleExplosion)
        {
            explosionsLeft = 0;
            DealDamage((int)Damage, Radius);
        }
        else
        {
            explosionsLeft = ExplosionCount;
        }
    }

    protected override void Update()
    {
        while (explosionsLeft > 0)
        {
            int number = ExplosionCount - explosionsLeft + 1;
            if (!IsDue(number))
                break;
            explosionsLeft--;
            Explode(number);
        }
        if (Time.Now >= endTime)
            Pools.Despawn(GameObject);
    }

    /// <param name="number">Number of the explosion, counted from 1.</param>
    bool IsDue(int number)
    {
        // Rounding errors must not delay the explosion by a frame.
        const double Tolerance = 1e-4;
        return Time.Now - startTime >= SecondsToLastExplosion * number / ExplosionCount - Tolerance;
    }

    void Explode(int number)
    {
        int sharedDamage = (int)Damage / ExplosionCount;
        float growingRadius = Radius * number / ExplosionCount;
        switch (Pattern)
        {
            case ExplosionPattern.RepeatedExplosions:
                DealDamage(sharedDamage, Radius);
                break;
            case ExplosionPattern.GrowingExplosions:
                DealDamage(sharedDamage, growingRadius);
                break;
            case ExplosionPattern.GrowingExplosionsHitOnce:
                DealDamage((int)Damage, growingRadius);
                break;
        }
    }

    /// <summary>
    /// Damages everything in the circle. Targets may also receive the status effects, even if there is no damage.
    /// </summary>
    void DealDamage(int damage, float radius)
    {
        TargetDetection.FindInCircle(Transform.Position, radius, Targets, MaxTargets);
        if (Pattern == ExplosionPattern.GrowingExplosionsHitOnce)
        {
            Targets.RemoveAll(target => !earlierTargets.Add(new(target)));
        }
        foreach (IDamageable target in Targets)
        {
            if (damage > 0)
                target.TakeDamage(damage);
            foreach (EffectData effect in Effects)
            {
                if (UniverseXRandom.RollChance(EffectChance))
                    target.ApplyStatusEffect(effect.Type, effect.Seconds, effect.Damage);
            }
            target.PlayHitAnimation(0.2f);
            target.SpawnHitImpact(HitImpactType);
        }
    }
}
