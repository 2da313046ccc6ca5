namespace Vantorix.Game;

/// <summary>Finds targets for skills and writes them to the caller's list, the oldest first.</summary>
public static class TargetDetection
{
    const int MaxTargets = 50;

    static readonly Collider[] FoundColliders = new Collider[MaxTargets];
    static readonly int EnemyLayerMask = 1 << CollisionLayers.Enemy;

    public static void FindInCircle(
        Vector2 center,
        float radius,
        List<IDamageable> results,
        int maxCount = MaxTargets,
        IDamageable? except = null
    ) =>
        CollectTargets(Physics.FindInCircle(center, radius, FoundColliders, EnemyLayerMask), results, maxCount, except);

    public static void FindInBox(
        Vector2 center,
        Vector2 size,
        float angle,
        List<IDamageable> results,
        int maxCount = MaxTargets
    ) =>
        CollectTargets(
            Physics.FindInBox(center, size, angle, FoundColliders, EnemyLayerMask),
            results,
            maxCount,
            except: null
        );

    /// <summary>Targets that cannot be damaged do not count towards the limit.</summary>
    static void CollectTargets(int count, List<IDamageable> results, int maxCount, IDamageable? except)
    {
        results.Clear();
        for (int i = 0; i < count && results.Count < maxCount; i++)
        {
            if (IDamageable.FindTarget(FoundColliders[i]) is { } target && target != except)
                results.Add(target);
        }
        Array.Clear(FoundColliders, 0, count);
    }

    /// <summary>Returns the nearest target; of two at the same distance, the first.</summary>
    public static IDamageable? FindNearest(Vector2 position, List<IDamageable> targets)
    {
        IDamageable? nearest = null;
        float minDistance = float.MaxValue;
        foreach (IDamageable target in targets)
        {
            float distance = Vector2.DistanceSquared(target.Transform.Position, position);
            if (distance < minDistance)
            {
                nearest = target;
                minDistance = distance;
            }
        }
        return nearest;
    }

    /// <summary>Returns the rotation at which an object's up axis points at the other position.</summary>
    public static float GetAngle(Vector2 from, Vector2 to) =>
        Angles.GetShortestTurn(0, Angles.FromDirection(to - from) - 90);
}
