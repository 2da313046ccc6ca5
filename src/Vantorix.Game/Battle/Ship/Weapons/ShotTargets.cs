using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Finds out what the player's fire hits, and damages it. All weapons use it, so that the same rules apply to beams,
/// explosions and homing bullets.
/// </summary>
public static class ShotTargets
{
    static readonly int Mask = CollisionLayers.GetMask("Enemy", "Wall");
    static readonly CastHit[] HitBuffer = new CastHit[64];
    static readonly Collider[] CircleBuffer = new Collider[128];

    // Homing fire ignores targets that are further from the middle of the field than this.
    const float TopEdge = 7.2f;
    const float SideEdge = 5;

    // The sweep that looks for targets of homing fire. It is wide enough for the whole field.
    const float SweepRadius = 7.2f;
    const float SweepLength = 12.8f;

    /// <summary>Whether shots pass through the object, such as the parts of a boss whose phase has not begun.</summary>
    static bool CanShotsPassThrough(GameObject target) => target.GetInParent<Enemy>() is { IsPassableByShots: true };

    /// <summary>Whether the object is a wall or a mirror. It is no target even if it belongs to an enemy.</summary>
    static bool IsObstacle(GameObject target) =>
        target.Layer == CollisionLayers.Wall || target.Get<BossArmour>() != null;

    /// <summary>
    /// Whether homing fire may aim at the object. It must be possible to damage it, because missiles would circle
    /// anything else forever.
    /// </summary>
    public static bool IsTarget(GameObject target)
    {
        bool isEnemy =
            !IsObstacle(target)
            && target.GetInParent<Enemy>()
                is { Health: > 0, IsPassableByShots: false, IsImmuneToOrdinaryDamage: false };
        return isEnemy || target.Get<Rock>() is { Health: > 0, IsIron: false };
    }

    /// <summary>Returns the first thing that stops a beam, or null if it reaches its full length.</summary>
    public static CastHit? FindFirst(Vector2 from, float radius, Vector2 direction, float length)
    {
        int count = FindAll(from, radius, direction, length, HitBuffer);
        return count > 0 ? HitBuffer[0] : null;
    }

    /// <summary>
    /// Fills the buffer with everything that a wide beam hits, nearest first, and returns the number.
    /// </summary>
    public static int FindAll(Vector2 from, float radius, Vector2 direction, float length, CastHit[] buffer)
    {
        int count = Physics.CircleCastAll(from, radius, direction, length, buffer, Mask);
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            if (!CanShotsPassThrough(buffer[i].Object))
                buffer[kept++] = buffer[i];
        }
        return kept;
    }

    /// <summary>
    /// Fills the buffer with everything in a circle, and returns the number. The oldest objects come first.
    /// </summary>
    public static int FindAround(Vector2 center, float radius, Collider[] buffer) =>
        Physics.FindInCircle(center, radius, buffer, Mask);

    /// <summary>Returns the first enemy or rock in a wide sweep ahead; null if there is none.</summary>
    /// <param name="seeker">Where the sweep starts. It goes in the direction of this object.</param>
    /// <param name="preferredSide">
    /// -1 starts the sweep a little further left, where it first meets targets on that side. 1 does the same on the
    /// right, and 0 prefers no side.
    /// </param>
    public static Transform? FindNearest(Transform seeker, int preferredSide, float radius = SweepRadius)
    {
        Vector2 origin = seeker.Position + new Vector2(Math.Sign(preferredSide), 0);
        int count = FindAll(origin, radius, seeker.Up, SweepLength, HitBuffer);
        for (int i = 0; i < count; i++)
        {
            CastHit hit = HitBuffer[i];
            bool isOnField = Math.Abs(hit.Point.X) < SideEdge && Math.Abs(hit.Point.Y) < TopEdge;
            if (isOnField && hit.Object.IsActive && IsTarget(hit.Object))
                return hit.Object.Transform;
        }
        return null;
    }

    /// <summary>Returns the live enemy nearest to a position, or null if there is none.</summary>
    /// <param name="side">-1 for only those on the left of the position, 1 for those on the right, 0 for all.</param>
    public static Enemy? FindNearestEnemy(Vector2 position, int side, bool onlyOnScreen)
    {
        Enemy? closest = null;
        float closestSquared = float.MaxValue;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (!enemy.IsTargetable || (onlyOnScreen && !enemy.IsInsideScreen))
                continue;
            Vector2 offset = enemy.Transform.Position - position;
            bool isOnOtherSide = offset.X * side < 0;
            float distanceSquared = offset.LengthSquared();
            if (isOnOtherSide || distanceSquared >= closestSquared)
                continue;
            closest = enemy;
            closestSquared = distanceSquared;
        }
        return closest;
    }

    /// <summary>Damages all enemies and rocks in a circle.</summary>
    /// <inheritdoc cref="TryDamage"/>
    public static void DamageAround(
        Vector2 center,
        float radius,
        float damage,
        DamageType damageType,
        float bossHealthPercent = 0,
        float bossDamageFactor = 1
    )
    {
        int count = FindAround(center, radius, CircleBuffer);
        for (int i = 0; i < count; i++)
            TryDamage(CircleBuffer[i].GameObject, damage, damageType, bossHealthPercent, bossDamageFactor);
    }

    /// <summary>Damages an enemy, a rock or an egg. Returns false if the object is none of them.</summary>
    /// <param name="bossHealthPercent">
    /// If this is above 0, a boss loses this percentage of its health instead of the damage.
    /// </param>
    /// <param name="bossDamageFactor">Factor on the damage of bosses.</param>
    public static bool TryDamage(
        GameObject target,
        float damage,
        DamageType damageType = DamageType.Laser,
        float bossHealthPercent = 0,
        float bossDamageFactor = 1
    )
    {
        if (target.Get<Enemy>() is { } enemy)
            enemy.TakeAreaDamage(damage, damageType, bossHealthPercent, bossDamageFactor);
        else if (target.Get<Rock>() is { } rock)
            rock.TakeAreaDamage(damage, damageType);
        else if (target.Get<FallingEgg>() is { } egg)
            egg.TakeDamage(damage);
        else
            return false;
        return true;
    }
}
