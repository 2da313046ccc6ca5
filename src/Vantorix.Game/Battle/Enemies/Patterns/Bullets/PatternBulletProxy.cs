namespace Vantorix.Game;

/// <summary>
/// Provides an object that represents a bullet without one while its contact is reported. All bullets of a look share
/// one such object, which is never activated.
/// </summary>
static class PatternBulletProxy
{
    static readonly Dictionary<int, EBull> Proxies = [];

    static PatternBulletProxy() => World.OnReset(Proxies.Clear);

    public static EBull For(PatternBullet bullet)
    {
        ref Bullet b = ref PatternField.BulletOf(bullet);
        if (!Proxies.TryGetValue(b.Look, out EBull? stand) || !stand.IsAlive())
            Proxies[b.Look] = stand = Make(BulletLooks.List[b.Look]);
        ref Steering steering = ref PatternField.SteeringOf(bullet);
        stand.representedBullet = bullet;
        stand.fireEnemy = steering.FireEnemy;
        stand.damage = steering.Owner?.damage ?? 0;
        stand.Transform.Position = b.Position;
        stand.Transform.Rotation = b.Heading;
        ((CircleCollider)stand.col!).Radius = b.Radius;
        return stand;
    }

    static EBull Make(BulletLook look)
    {
        GameObject thing = new(look.Name, active: false) { Tag = "Ebull", Layer = Layers.EnemyBullet };
        thing.Persist();
        EBull stand = thing.Add<EBull>();
        stand.col = thing.Add<CircleCollider>();
        stand.isFrozenBull = look.Freezes;
        stand.canPierceShield = look.PiercesShields;
        stand.canIgnoreDestroyers = look.ResistsDestroyers;
        if (look.Element != ElementType.None)
        {
            stand.elemental = thing.Add<MGElementalParticle>();
            stand.elemental.element = look.Element;
            stand.elemental.tempPerHit = look.Heat;
        }
        return stand;
    }
}
