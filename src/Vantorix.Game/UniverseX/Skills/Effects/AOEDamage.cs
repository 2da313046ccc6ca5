namespace Vantorix.Game;

/// <summary>
/// Strikes everything in a circle: once, several times, or in rings that grow. One life is one strike; whoever spawns it sets its
/// values and then triggers it. Its look is drawn for the range that its template states.
/// </summary>
public sealed class AOEDamage : Component
{
    public enum TYPE { SINGLE_EXPLODE, MULTIPLE_EXPLODE, INCREASE_MULTIPLE_EXPLODE, INCREASE_SINGLE_EXPLODE }

    public enum EFFECT { FREEZE, WIND, BURN, ZAP, WOUND, WEAKEN, POISON }

    /// <summary>A state that it may leave behind.</summary>
    public sealed class EffectData
    {
        public EFFECT Type;
        public float Time = 1, Damage;
    }

    const int MostTargets = 40;

    public TYPE type;
    public List<EffectData> effects = [];
    public int numOfExplode = 1;
    public float timeExplode, existTime = 1.5f;
    public IDamageable.HitImpactType hitImpactType = IDamageable.HitImpactType.None;

    /// <summary>All of one trigger.</summary>
    public float Damage;
    public float AOERange = 1.5f;

    /// <summary>By which chance, 0 to 1, each state reaches a target.</summary>
    public float EffectHit = 1;

    readonly List<IDamageable> oldTargets = [];
    float drawnFor;
    int exploded;
    double begun, ends;

    /// <summary>Whom its latest strike reached.</summary>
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

    protected override void Wake() => drawnFor = AOERange;

    protected override void OnSpawned()
    {
        (ends, exploded, EffectHit) = (double.MaxValue, int.MaxValue, 1);
        Reach(drawnFor);
        Targets.Clear();
        oldTargets.Clear();
    }

    public void Reach(float range)
    {
        if (range <= 0)
            return;
        AOERange = range;
        Transform.LocalScale = new Vector2(range / drawnFor);
    }

    public void Trigger()
    {
        (begun, ends, exploded) = (Time.Now, Time.Now + existTime, 0);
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

    /// <summary>States come even without damage.</summary>
    void DealDamage(int damage, float range)
    {
        TargetDetection.InCircle(Transform.Position, range, Targets, MostTargets);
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
