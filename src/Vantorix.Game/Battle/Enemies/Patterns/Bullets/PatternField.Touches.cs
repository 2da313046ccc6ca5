namespace Vantorix.Game;

/// <summary>
/// What a bullet is touching. Each kind is reported once, when the contact begins. While a bullet touches one ally, it
/// therefore does not react to a second one.
/// </summary>
[Flags]
enum ContactKinds : byte
{
    None = 0,
    Ship = 1,
    Shield = 2,
    Ally = 4,

    /// <summary>A shot of the player that can destroy bullets.</summary>
    BulletClearer = 8,

    /// <summary>Something that ends every bullet.</summary>
    Ending = 16,
    Zone = 32,
}

// What the bullets hit.
public static partial class PatternField
{
    /// <summary>Margin around a target's bounds, larger than the radius of any bullet.</summary>
    const float TargetMargin = 0.6f;

    readonly record struct BulletTarget(Collider Collider, Bounds Reach, ContactKinds Kind);

    /// <param name="SpawnCount">Shows whether the pooled object that was hit has been reused since.</param>
    readonly record struct BulletContact(BulletHandle Bullet, Collider Collider, int SpawnCount);

    static readonly int TargetLayers =
        1 << CollisionLayers.Player
        | 1 << CollisionLayers.Ally
        | 1 << CollisionLayers.Shield
        | 1 << CollisionLayers.Skill
        | 1 << CollisionLayers.PlayerBullet
        | 1 << CollisionLayers.Wall
        | 1 << CollisionLayers.Zone;
    static readonly Collider[] OverlapBuffer = new Collider[512];
    static readonly List<BulletTarget> Targets = [];
    static readonly List<BulletContact> NewContacts = [];

    /// <summary>One box around all targets, as most bullets are far from all of them.</summary>
    static Bounds targetBounds;

    /// <summary>Collects the few objects in the field that a bullet can hit.</summary>
    static void CollectTargets()
    {
        Targets.Clear();
        targetBounds = new Bounds(new Vector2(float.MaxValue), new Vector2(float.MinValue));
        int foundCount = Physics.FindInBox(
            Vector2.Zero,
            new Vector2(2 * Side, 2 * Top),
            0,
            OverlapBuffer,
            TargetLayers
        );
        for (int i = 0; i < foundCount; i++)
        {
            Collider collider = OverlapBuffer[i];
            ContactKinds kind = GetContactKind(collider.GameObject);
            if (kind == ContactKinds.None)
                continue;
            Bounds reach = new(
                collider.Bounds.Min - new Vector2(TargetMargin),
                collider.Bounds.Max + new Vector2(TargetMargin)
            );
            Targets.Add(new BulletTarget(collider, reach, kind));
            targetBounds = new Bounds(
                Vector2.Min(targetBounds.Min, reach.Min),
                Vector2.Max(targetBounds.Max, reach.Max)
            );
        }
    }

    static ContactKinds GetContactKind(GameObject target) =>
        target.Tag switch
        {
            ContactTags.Ship => ContactKinds.Ship,
            ContactTags.ShipShield => ContactKinds.Shield,
            ContactTags.PlayerShot => EnemyBullet.CanBeRemovedBy(target.Get<PlayerBullet>())
                ? ContactKinds.BulletClearer
                : ContactKinds.None,
            ContactTags.DroneBombExplosion or ContactTags.ClearingBlast or ContactTags.Floor => ContactKinds.Ending,
            _ when target.Layer == CollisionLayers.Ally => ContactKinds.Ally,
            _ when target.Layer == CollisionLayers.Zone => ContactKinds.Zone,
            _ => ContactKinds.None,
        };

    static void CheckContacts(ref Bullet bullet)
    {
        ContactKinds touching = ContactKinds.None;
        foreach (BulletTarget target in Targets)
        {
            if (!target.Reach.Contains(bullet.Position) || !target.Collider.Touches(bullet.Position, bullet.Radius))
                continue;
            bool isNewKind = ((bullet.CurrentContacts | touching) & target.Kind) == 0;
            if (isNewKind)
            {
                int spawnCount = target.Collider.GameObject.SpawnCount;
                NewContacts.Add(new BulletContact(GetHandle(bullet), target.Collider, spawnCount));
            }
            touching |= target.Kind;
        }
        bullet.CurrentContacts = touching;
    }

    /// <summary>
    /// Destroys the bullets in the path of a moving circle, except those that resist bullet clearers.
    /// </summary>
    public static void DestroyAlong(Vector2 from, float radius, Vector2 motion)
    {
        float length = Math.Max(motion.Length(), 1e-4f);
        Vector2 direction = motion / length;
        for (int i = 0; i < storedCount; i++)
        {
            Bullet bullet = bullets[i];
            if (!bullet.IsFlyingSprite || BulletLooks.All[bullet.LookIndex].CanResistClearers)
                continue;
            float distanceAlong = Math.Clamp(Vector2.Dot(bullet.Position - from, direction), 0, length);
            Vector2 closestPoint = from + direction * distanceAlong;
            float reach = radius + bullet.Radius;
            if (Vector2.DistanceSquared(closestPoint, bullet.Position) <= reach * reach)
                PatternBulletProxy.GetProxy(GetHandle(bullet)).ClearWithEffect();
        }
    }

    /// <summary>
    /// Reports each contact, first to the object that was hit and then to the bullet. An earlier contact may already
    /// have ended one of them.
    /// </summary>
    static void ReportContacts()
    {
        for (int i = 0; i < NewContacts.Count; i++)
        {
            (BulletHandle bullet, Collider collider, int spawnCount) = NewContacts[i];
            bool isTargetAlive =
                collider.Exists() && collider.IsActiveAndEnabled && collider.GameObject.SpawnCount == spawnCount;
            if (!bullet.IsAlive || !isTargetAlive)
                continue;
            EnemyBullet proxy = PatternBulletProxy.GetProxy(bullet);
            GameObject target = collider.GameObject;
            Physics.ReportToStruck(collider, proxy.HitCollider!, bullet.Position);
            if (bullet.IsAlive)
                proxy.HandleContact(target);
        }
        NewContacts.Clear();
    }
}
