namespace Vantorix.Game;

/// <summary>Finds what skills can hurt, the oldest first, into a list of the caller.</summary>
public static class TargetDetection
{
    const int Most = 50;

    static readonly Collider[] Found = new Collider[Most];
    static readonly int Enemies = 1 << Layers.Enemy;

    public static void InCircle(Vector2 at, float radius, List<IDamageable> into, int most = Most, IDamageable? except = null) =>
        Take(Physics.OverlapCircle(at, radius, Found, Enemies), into, most, except);

    public static void InBox(Vector2 middle, Vector2 size, float angle, List<IDamageable> into, int most = Most) =>
        Take(Physics.OverlapBox(middle, size, angle, Found, Enemies), into, most, null);

    /// <summary>What cannot be hurt takes nobody's place.</summary>
    static void Take(int count, List<IDamageable> into, int most, IDamageable? except)
    {
        into.Clear();
        for (int i = 0; i < count && into.Count < most; i++)
        {
            if (IDamageable.Of(Found[i]) is { } target && target != except)
                into.Add(target);
        }
        Array.Clear(Found, 0, count);
    }

    /// <summary>Still in the life in which it was found, and not dead.</summary>
    public static bool IsThere(IDamageable target, int life) => target.GameObject is { IsDestroyed: false, Active: true } thing && thing.Life == life && target.Hp > 0;

    /// <summary>Of two equally near the first.</summary>
    public static IDamageable? Nearest(Vector2 to, List<IDamageable> of)
    {
        IDamageable? nearest = null;
        float least = float.MaxValue;
        foreach (IDamageable target in of)
        {
            float distance = Vector2.DistanceSquared(target.Transform.Position, to);
            if (distance < least)
                (nearest, least) = (target, distance);
        }
        return nearest;
    }

    /// <summary>By which an object at one place turns its up towards another.</summary>
    public static float AngleTo(Vector2 from, Vector2 to) => Angles.Delta(0, Angles.Of(to - from) - 90);
}
