namespace Vantorix.Game;

/// <summary>Finds targets for skills and writes them to the caller's list, the oldest first.</summary>
public static class TargetDetection
{
    const int MaxTargets = 50;

    static readonly Collider[] Found = new Collider[MaxTargets];
    static readonly int Enemies = 1 << Layers.Enemy;

    public static void InCircle(
        Vector2 at,
        float radius,
        List<IDamageable> into,
        int most = MaxTargets,
        IDamageable? except = null
    ) => CollectTargets(Physics.OverlapCircle(at, radius, Found, Enemies), into, most, except);

    public static void InBox(
        Vector2 middle,
        Vector2 size,
        float angle,
        List<IDamageable> into,
        int most = MaxTargets
    ) => CollectTargets(Physics.OverlapBox(middle, size, angle, Found, Enemies), into, most, null);

    /// <summary>Targets that cannot be damaged do not count towards the limit.</summary>
    static void CollectTargets(int count, List<IDamageable> into, int most, IDamageable? except)
    {
        into.Clear();
        for (int i = 0; i < count && into.Count < most; i++)
        {
            if (IDamageable.Of(Found[i]) is { } target && target != except)
                into.Add(target);
        }
        Array.Clear(Found, 0, count);
    }

    /// <summary>
    /// Returns whether the target is alive, and its object has not been reused by the pool since it was found.
    /// </summary>
    public static bool IsStillAlive(IDamageable target, int life) =>
        target.GameObject is { IsDestroyed: false, Active: true } thing && thing.Generation == life && target.Hp > 0;

    /// <summary>Returns the nearest target; of two at the same distance, the first.</summary>
    public static IDamageable? Nearest(Vector2 to, List<IDamageable> of)
    {
        IDamageable? nearest = null;
        float least = float.MaxValue;
        foreach (IDamageable target in of)
        {
            float distance = Vector2.DistanceSquared(target.Transform.Position, to);
            if (distance < least)
            {
                nearest = target;
                least = distance;
            }
        }
        return nearest;
    }

    /// <summary>Returns the rotation at which an object's up axis points at the other position.</summary>
    public static float AngleTo(Vector2 from, Vector2 to) => Angles.Delta(0, Angles.Of(to - from) - 90);
}
