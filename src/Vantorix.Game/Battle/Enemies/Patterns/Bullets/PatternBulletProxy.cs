namespace Vantorix.Game;

/// <summary>
/// Provides an <see cref="EnemyBullet"/> for bullets that are only sprites, because the objects that they hit expect
/// one. There is one for each look. It is never active, and stands for one bullet at a time.
/// </summary>
static class PatternBulletProxy
{
    /// <summary>The proxies by the index of their look.</summary>
    static readonly Dictionary<int, EnemyBullet> Proxies = [];

    static PatternBulletProxy() => World.OnReset(Proxies.Clear);

    public static EnemyBullet GetProxy(BulletHandle bullet)
    {
        ref Bullet data = ref PatternField.GetBullet(bullet);
        if (!Proxies.TryGetValue(data.LookIndex, out EnemyBullet? proxy) || !proxy.Exists())
        {
            proxy = CreateProxy(BulletLooks.All[data.LookIndex]);
            Proxies[data.LookIndex] = proxy;
        }
        ref SteeringState steering = ref PatternField.GetSteering(bullet);
        proxy.RepresentedBullet = bullet;
        proxy.FiringEnemy = steering.FiringEnemy;
        proxy.ConvoyDamage = steering.SourceShot?.Damage ?? 0;
        proxy.Transform.Position = data.Position;
        proxy.Transform.Rotation = data.Heading;
        ((CircleCollider)proxy.HitCollider!).Radius = data.Radius;
        return proxy;
    }

    static EnemyBullet CreateProxy(BulletLook look)
    {
        GameObject proxyObject = new(look.Name, active: false)
        {
            Tag = ContactTags.DeadlyToShip,
            Layer = CollisionLayers.EnemyBullet,
        };
        proxyObject.KeepAcrossScenes();
        EnemyBullet proxy = proxyObject.Add<EnemyBullet>();
        proxy.HitCollider = proxyObject.Add<CircleCollider>();
        proxy.CanFreezeShip = look.CanFreezeShip;
        proxy.CanPierceShield = look.CanPierceShield;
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
