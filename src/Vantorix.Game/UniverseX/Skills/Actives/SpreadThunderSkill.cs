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
    readonly record struct Hop(IDamageable Target, int Life, int From, double At)
    {
        public bool IsAlive => TargetDetection.IsStillAlive(Target, Life);
    }

    readonly List<IDamageable> near = [];
    readonly List<Hop> hops = [];
    int shown;
    int struck;

    public override int Id => 10;

    protected override void Activate()
    {
        hops.Clear();
        shown = struck = 0;
        TargetDetection.InCircle(ShipPosition, FirstRadius, near);
        if (TargetDetection.Nearest(ShipPosition, near) is not { } first)
            return;
        (int maxTargets, int spread) = ChainsByLevel[Data.Level];
        Join(first, -1, Time.Now);
        for (int i = 0; i < hops.Count && hops.Count < maxTargets; i++)
        {
            TargetDetection.InCircle(hops[i].Target.Transform.Position, Data.AOERange, near, except: hops[i].Target);
            int budget = spread;
            foreach (IDamageable next in near)
            {
                if (budget == 0 || hops.Count >= maxTargets)
                    break;
                if (IsInChain(next))
                    continue;
                Join(next, i, hops[i].At + HopSeconds);
                budget--;
            }
        }
    }

    void Join(IDamageable target, int from, double at) =>
        hops.Add(new Hop(target, target.GameObject.Generation, from, at));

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
        for (; shown < hops.Count && hops[shown].At <= Time.Now; shown++)
        {
            Hop hop = hops[shown];
            bool isFromShip = hop.From < 0;
            bool hasSource = isFromShip || hops[hop.From].Target.GameObject is { IsDestroyed: false, Active: true };
            if (!hop.IsAlive || !hasSource)
                continue;
            Transform source = isFromShip ? Player.Instance.Transform : hops[hop.From].Target.Transform;
            ThunderLightning.Between(source, hop.Target.Transform, HopSeconds);
        }
        for (; struck < hops.Count && hops[struck].At + HopSeconds <= Time.Now; struck++)
        {
            if (!hops[struck].IsAlive)
                continue;
            if (Utilities.PercentRandom(Data.EffectHIT / 100))
                hops[struck].Target.StartEffect(AOEDamage.EFFECT.ZAP, 1, Data.Damage);
            Play("thunder", 0.5f, 1.5f);
        }
    }

    public override void Stop()
    {
        base.Stop();
        hops.Clear();
        shown = struck = 0;
    }
}
