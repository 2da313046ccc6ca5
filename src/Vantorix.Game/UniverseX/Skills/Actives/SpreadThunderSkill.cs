namespace Vantorix.Game;

/// <summary>
/// Lightning that jumps from the ship to the nearest enemy, and from each enemy on to one or two others.
/// </summary>
sealed class SpreadThunderSkill : ActiveSkill
{
    const float FirstRadius = 12;

    /// <summary>How long a bolt is visible. It strikes at the end of that time.</summary>
    const float HopSeconds = 0.18f;
    const int FromShip = -1;

    /// <summary>By level: how many enemies it strikes at most, and to how many each of them passes it on.</summary>
    static readonly (int MaxTargets, int Spread)[] ChainsByLevel = [(8, 1), (12, 1), (16, 1), (24, 2), (36, 2)];

    /// <param name="From">Index of the hop from whose target the bolt comes, or <see cref="FromShip"/>.</param>
    readonly record struct Hop(RememberedTarget To, int From, double StartTime)
    {
        public IDamageable Target => To.Target;
    }

    readonly List<IDamageable> nearbyTargets = [];

    /// <summary>Sorted by time.</summary>
    readonly List<Hop> hops = [];
    int shownHopCount;
    int struckHopCount;

    public override int Id => 10;

    protected override void Activate()
    {
        ClearHops();
        TargetDetection.FindInCircle(ShipPosition, FirstRadius, nearbyTargets);
        if (TargetDetection.FindNearest(ShipPosition, nearbyTargets) is not { } first)
            return;
        (int maxTargets, int spread) = ChainsByLevel[Data.LevelIndex];
        AddHop(first, FromShip, Time.Now);
        for (int i = 0; i < hops.Count && hops.Count < maxTargets; i++)
            SpreadFrom(i, Math.Min(spread, maxTargets - hops.Count));
    }

    /// <summary>Continues the chain from the target of a hop to enemies around it.</summary>
    void SpreadFrom(int hop, int maxCount)
    {
        IDamageable source = hops[hop].Target;
        TargetDetection.FindInCircle(source.Transform.Position, Data.EffectRange, nearbyTargets, except: source);
        int count = 0;
        foreach (IDamageable next in nearbyTargets)
        {
            if (count == maxCount)
                return;
            if (IsInChain(next))
                continue;
            AddHop(next, hop, hops[hop].StartTime + HopSeconds);
            count++;
        }
    }

    void AddHop(IDamageable target, int from, double startTime) =>
        hops.Add(new Hop(new RememberedTarget(target), from, startTime));

    bool IsInChain(IDamageable target)
    {
        foreach (Hop hop in hops)
        {
            if (hop.Target == target)
                return true;
        }
        return false;
    }

    protected override void Update()
    {
        while (shownHopCount < hops.Count && hops[shownHopCount].StartTime <= Time.Now)
        {
            ShowBolt(hops[shownHopCount]);
            shownHopCount++;
        }
        while (struckHopCount < hops.Count && hops[struckHopCount].StartTime + HopSeconds <= Time.Now)
        {
            Strike(hops[struckHopCount]);
            struckHopCount++;
        }
    }

    void ShowBolt(Hop hop)
    {
        bool isFromShip = hop.From == FromShip;
        bool hasSource = isFromShip || hops[hop.From].To.IsPresent;
        if (!hop.To.IsAlive || !hasSource)
            return;
        Transform source = isFromShip ? PlayerShip.Instance.Transform : hops[hop.From].Target.Transform;
        LightningBolt.ShowBetween(source, hop.Target.Transform, HopSeconds);
    }

    void Strike(Hop hop)
    {
        if (!hop.To.IsAlive)
            return;
        // The damage is part of the status effect, so without it the bolt does no harm.
        if (UniverseXRandom.RollChance(Data.EffectChancePercent / 100))
            hop.Target.ApplyStatusEffect(StatusEffectType.Zap, seconds: 1, Data.Damage);
        PlaySound("thunder", 0.5f, 1.5f);
    }

    void ClearHops()
    {
        hops.Clear();
        shownHopCount = 0;
        struckHopCount = 0;
    }

    public override void Stop()
    {
        base.Stop();
        ClearHops();
    }
}
