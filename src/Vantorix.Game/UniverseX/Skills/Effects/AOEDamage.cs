namespace Vantorix.Game;

/// <summary>
/// Damage in a circle: once, several times, or in growing rings. After spawning it, set its values, then call <see
/// cref="Trigger"/> once. Its visuals are scaled in relation to the range in its template.
/// </summary>
public sealed class AOEDamage : Component
{
    public enum TYPE
    {
        SINGLE_EXPLODE,
        MULTIPLE_EXPLODE,
        INCREASE_MULTIPLE_EXPLODE,
        INCREASE_SINGLE_EXPLODE,
    }

    public enum EFFECT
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
        public EFFECT Type;
        public float Time = 1;
        public float Damage;
    }

    const int MaxTargets = 40;

    public TYPE type;
    public List<EffectData> effects = [];
    public int numOfExplode = 1;
    public float timeExplode;
    public float existTime = 1.5f;
    public IDamageable.HitImpactType hitImpactType = IDamageable.HitImpactType.None;

    /// <summary>Total damage that one trigger does to a target.</summary>
    public float Damage;
    public float AOERange = 1.5f;

    /// <summary>Chance from 0 to 1 that a target receives each of the status effects.</summary>
    public float EffectHit = 1;

    readonly List<IDamageable> oldTargets = [];
    float templateRange;
    int exploded;
    double begun;
    double ends;

    /// <summary>Targets of the latest explosion.</summary>
    public List<IDamageable> Targets { get; } = [];

    public float EffectTime
    {
        set
        {
            foreach (EffectData effect in effects)
                effect.Time = value;
        }
    }

    public float EffectDamage
    {
        set
        {
            foreach (EffectData effect in effects)
                effect.Damage = value / numOfExplode;
        }
    }

    protected override void Wake() => templateRange = AOERange;

    protected override void OnSpawned()
    {
        ends = double.MaxValue;
        exploded = int.MaxValue;
        EffectHit = 1;
        SetRange(templateRange);
        Targets.Clear();
        oldTargets.Clear();
    }

    public void SetRange(float range)
    {
        if (range <= 0)
            return;
        AOERange = range;
        Transform.LocalScale = new Vector2(range / templateRange);
    }

    public void Trigger()
    {
        begun = Time.Now;
        ends = Time.Now + existTime;
        exploded = 0;
        oldTargets.Clear();
        if (type == TYPE.SINGLE_EXPLODE)
        {
            exploded = int.MaxValue;
            DealDamage((int)Damage, AOERange);
        }
    }

    protected override void Update()
    {
        while (exploded < numOfExplode && Time.Now - begun >= timeExplode * (exploded + 1) / numOfExplode - 1e-4)
            Explode(exploded++);
        if (Time.Now >= ends)
            Pools.Despawn(GameObject);
    }

    void Explode(int turn)
    {
        float ring = AOERange * (turn + 1) / numOfExplode;
        switch (type)
        {
            case TYPE.MULTIPLE_EXPLODE:
                DealDamage((int)Damage / numOfExplode, AOERange);
                break;
            case TYPE.INCREASE_MULTIPLE_EXPLODE:
                DealDamage((int)(Damage / numOfExplode), ring);
                break;
            case TYPE.INCREASE_SINGLE_EXPLODE:
                DealDamage((int)Damage, ring);
                break;
        }
    }

    /// <summary>Status effects are applied even if there is no damage.</summary>
    void DealDamage(int damage, float range)
    {
        TargetDetection.InCircle(Transform.Position, range, Targets, MaxTargets);
        if (type == TYPE.INCREASE_SINGLE_EXPLODE)
        {
            Targets.RemoveAll(oldTargets.Contains);
            oldTargets.AddRange(Targets);
        }
        foreach (IDamageable target in Targets)
        {
            if (damage > 0)
                target.TakeDamage(damage);
            foreach (EffectData effect in effects)
            {
                if (Utilities.PercentRandom(EffectHit))
                    target.StartEffect(effect.Type, effect.Time, effect.Damage);
            }
            target.RunTakeDamageAnim(0.2f);
            target.SpawnHitImpact(hitImpactType, 1);
        }
    }
}
