namespace Vantorix.Game;

/// <summary>
/// Provides an <see cref="EBull"/> for bullets that are only sprites, because the objects that they hit expect one. All
/// bullets of a look share one, which is never activated and stands for a single bullet at a time.
/// </summary>
static class PatternBulletProxy
{
    static readonly Dictionary<int, EBull> Proxies = [];

    static PatternBulletProxy() => World.OnReset(Proxies.Clear);

    public static EBull For(PatternBullet bullet)
    {
        ref Bullet b = ref PatternField.BulletOf(bullet);
        if (!Proxies.TryGetValue(b.Look, out EBull? proxy) || !proxy.IsAlive())
        {
            proxy = CreateProxy(BulletLooks.List[b.Look]);
            Proxies[b.Look] = proxy;
        }
        ref Steering steering = ref PatternField.SteeringOf(bullet);
        proxy.representedBullet = bullet;
        proxy.fireEnemy = steering.FireEnemy;
        proxy.damage = steering.Owner?.damage ?? 0;
        proxy.Transform.Position = b.Position;
        proxy.Transform.Rotation = b.Heading;
        ((CircleCollider)proxy.col!).Radius = b.Radius;
        return proxy;
    }

    static EBull CreateProxy(BulletLook look)
    {
        GameObject proxyObject = new(look.Name, active: false) { Tag = "Ebull", Layer = Layers.EnemyBullet };
        proxyObject.Persist();
        EBull proxy = proxyObject.Add<EBull>();
        proxy.col = proxyObject.Add<CircleCollider>();
        proxy.isFrozenBull = look.Freezes;
        proxy.canPierceShield = look.PiercesShields;
        proxy.canIgnoreDestroyers = look.ResistsDestroyers;
        if (look.Element != ElementType.None)
        {
            proxy.elemental = proxyObject.Add<MGElementalParticle>();
            proxy.elemental.element = look.Element;
            proxy.elemental.tempPerHit = look.Heat;
        }
        return proxy;
    }
}
