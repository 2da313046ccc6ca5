namespace Vantorix.Game;

/// <summary>
/// Lightning that jumps from the ship to the nearest enemy, and from each enemy on to one or two others.
/// </summary>
sealed class SpreadThunderSkill : ActiveSkill
{
    const float FirstRadius = 12;
    const float HopSeconds = 0.18f;

    /// <summary>By level: how many enemies it strikes at most, and to how many each of them passes it on.</summary>
    static readonly (int MaxTargets, int Spread)[] ChainsByLevel = [(8, 1), (12, 1), (16, 1), (24, 2), (36, 2)];

    /// <param name="From">Index of the hop that it came from; -1 for the ship.</param>
    readonly record struct Hop(IDamageable Target, int Generation, int From, double StrikeTime)
    {
        public bool IsAlive => TargetDetection.IsStillAlive(Target, Generation);
    }

    readonly List<IDamageable> nearbyTargets = [];
    readonly List<Hop> hops = [];
    int shownHopCount;
    int struckHopCount;

    public override int Id => 10;

    protected override void Activate()
    {
        hops.Clear();
        shownHopCount = struckHopCount = 0;
        TargetDetection.InCircle(ShipPosition, FirstRadius, nearbyTargets);
        if (TargetDetection.Nearest(ShipPosition, nearbyTargets) is not { } first)
            return;
        (int maxTargets, int spread) = ChainsByLevel[Data.LevelIndex];
        Join(first, -1, Time.Now);
        for (int i = 0; i < hops.Count && hops.Count < maxTargets; i++)
        {
            TargetDetection.InCircle(
                hops[i].Target.Transform.Position,
                Data.EffectRange,
                nearbyTargets,
                except: hops[i].Target
            );
            int budget = spread;
            foreach (IDamageable next in nearbyTargets)
            {
                if (budget == 0 || hops.Count >= maxTargets)
                    break;
                if (IsInChain(next))
                    continue;
                Join(next, i, hops[i].StrikeTime + HopSeconds);
                budget--;
            }
        }
    }

    void Join(IDamageable target, int from, double at) =>
        hops.Add(new Hop(target, target.GameObject.SpawnCount, from, at));

    bool IsInChain(IDamageable target)
    {
        foreach (Hop hop in hops)
        {
            if (hop.Target == target)
                return true;
        }
        return false;
    }

    /// <summary>Hops are sorted by time. A bolt is shown first, and strikes when it disappears.</summary>
    protected override void Update()
    {
        for (; shownHopCount < hops.Count && hops[shownHopCount].StrikeTime <= Time.Now; shownHopCount++)
        {
            Hop hop = hops[shownHopCount];
            bool isFromShip = hop.From < 0;
            bool hasSource = isFromShip || hops[hop.From].Target.GameObject is { IsDestroyed: false, Active: true };
            if (!hop.IsAlive || !hasSource)
                continue;
            Transform source = isFromShip ? PlayerShip.Instance.Transform : hops[hop.From].Target.Transform;
            LightningBolt.ShowBetween(source, hop.Target.Transform, HopSeconds);
        }
        for (
            ;
            struckHopCount < hops.Count && hops[struckHopCount].StrikeTime + HopSeconds <= Time.Now;
            struckHopCount++
        )
        {
            if (!hops[struckHopCount].IsAlive)
                continue;
            if (UniverseXRandom.RollChance(Data.EffectChance / 100))
                hops[struckHopCount].Target.ApplyStatusEffect(AreaDamage.StatusEffectType.ZAP, 1, Data.Damage);
            PlaySound("thunder", 0.5f, 1.5f);
        }
    }

    public override void Stop()
    {
        base.Stop();
        hops.Clear();
        shownHopCount = struckHopCount = 0;
    }
}
