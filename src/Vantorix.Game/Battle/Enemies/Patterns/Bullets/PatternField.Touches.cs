namespace Vantorix.Game;

/// <summary>What a bullet is touching. Each contact is reported once, when it begins.</summary>
[Flags]
enum Touches : byte
{
    None = 0,
    Ship = 1,
    Shield = 2,
    Ally = 4,
    Shot = 8,
    Other = 16,
    Zone = 32,
}

public static partial class PatternField
{
    /// <summary>Margin around a target's bounds, larger than the radius of any bullet.</summary>
    const float TargetMargin = 0.6f;

    readonly record struct BulletTarget(Collider Collider, Bounds Reach, Touches Kind);

    readonly record struct BulletContact(PatternBullet Bullet, Collider Collider, int Life);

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
    static Bounds targetBounds;

    /// <summary>Collects the few objects in the field that a bullet can hit, and one box around them all.</summary>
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
            Touches kind = KindOf(collider.GameObject);
            if (kind == Touches.None)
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

    static Touches KindOf(GameObject target) =>
        target.Tag switch
        {
            "Player" => Touches.Ship,
            "shield" => Touches.Shield,
            "bull" => EnemyBullet.CanBeRemovedBy(target.Get<PlayerBullet>()) ? Touches.Shot : Touches.None,
            "destroyall" or "BombDrone9Explose" or "flore" => Touches.Other,
            _ when target.Layer == CollisionLayers.Ally => Touches.Ally,
            _ when target.Layer == CollisionLayers.Zone => Touches.Zone,
            _ => Touches.None,
        };

    static void CheckContacts(ref Bullet b)
    {
        Touches touching = Touches.None;
        foreach (BulletTarget target in Targets)
        {
            if (!target.Reach.Contains(b.Position) || !target.Collider.Touches(b.Position, b.Radius))
                continue;
            bool isNewContact = ((b.Touching | touching) & target.Kind) == 0;
            if (isNewContact)
            {
                PatternBullet bullet = new(b.Id, lives[b.Id]);
                NewContacts.Add(new BulletContact(bullet, target.Collider, target.Collider.GameObject.SpawnCount));
            }
            touching |= target.Kind;
        }
        b.Touching = touching;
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
            Bullet b = bullets[i];
            if (
                (b.Traits & (BulletTraits.Ended | BulletTraits.HasObject)) != 0
                || BulletLooks.List[b.Look].CanResistClearers
            )
                continue;
            float distanceAlong = Math.Clamp(Vector2.Dot(b.Position - from, direction), 0, length);
            Vector2 closestPoint = from + direction * distanceAlong;
            float reach = radius + b.Radius;
            if (Vector2.DistanceSquared(closestPoint, b.Position) <= reach * reach)
                PatternBulletProxy.For(new PatternBullet(b.Id, lives[b.Id])).ClearWithEffect();
        }
    }

    /// <summary>
    /// Reports each contact, first to the object that was hit and then to the bullet. Skips it if an earlier contact
    /// has ended either of them.
    /// </summary>
    static void ReportContacts()
    {
        for (int i = 0; i < NewContacts.Count; i++)
        {
            (PatternBullet bullet, Collider collider, int life) = NewContacts[i];
            bool isTargetAlive =
                collider.IsAlive() && collider.IsActiveAndEnabled && collider.GameObject.SpawnCount == life;
            if (!bullet.IsAlive || !isTargetAlive)
                continue;
            EnemyBullet proxy = PatternBulletProxy.For(bullet);
            GameObject target = collider.GameObject;
            Physics.ReportToStruck(collider, proxy.HitCollider!, bullet.Position);
            if (bullet.IsAlive)
                proxy.HandleContact(target);
        }
        NewContacts.Clear();
    }
}
