namespace Vantorix.Game;

/// <summary>
/// Provides an <see cref="EnemyBullet"/> for bullets that are only sprites, because the objects that they hit expect one. All
/// bullets of a look share one, which is never activated and stands for a single bullet at a time.
/// </summary>
static class PatternBulletProxy
{
    static readonly Dictionary<int, EnemyBullet> Proxies = [];

    static PatternBulletProxy() => World.OnReset(Proxies.Clear);

    public static EnemyBullet For(PatternBullet bullet)
    {
        ref Bullet b = ref PatternField.BulletOf(bullet);
        if (!Proxies.TryGetValue(b.Look, out EnemyBullet? proxy) || !proxy.IsAlive())
        {
            proxy = CreateProxy(BulletLooks.List[b.Look]);
            Proxies[b.Look] = proxy;
        }
        ref SteeringState steering = ref PatternField.SteeringOf(bullet);
        proxy.RepresentedBullet = bullet;
        proxy.Shooter = steering.FiringEnemy;
        proxy.ConvoyDamage = steering.SourceShot?.Damage ?? 0;
        proxy.Transform.Position = b.Position;
        proxy.Transform.Rotation = b.Heading;
        ((CircleCollider)proxy.HitCollider!).Radius = b.Radius;
        return proxy;
    }

    static EnemyBullet CreateProxy(BulletLook look)
    {
        GameObject proxyObject = new(look.Name, active: false) { Tag = "Ebull", Layer = CollisionLayers.EnemyBullet };
        proxyObject.KeepAcrossScenes();
        EnemyBullet proxy = proxyObject.Add<EnemyBullet>();
        proxy.HitCollider = proxyObject.Add<CircleCollider>();
        proxy.IsFreezing = look.CanFreezeShip;
        proxy.CanPierceShield = look.CanPierceShields;
        proxy.CanResistClearers = look.CanResistClearers;
        if (look.Element != ElementType.None)
        {
            proxy.ElementOnHit = proxyObject.Add<ElementalBullet>();
            proxy.ElementOnHit.Element = look.Element;
            proxy.ElementOnHit.TemperaturePerHit = look.TemperatureChange;
        }
        return proxy;
    }
}
