using System.Numerics;

namespace Vantorix.Engine;

// Finds colliders at any time, not only during a physics step. A cast moves a point, a circle or a box in a direction
// and returns what it hits on its way. The Find methods return what lies at a place. The mask contains the layers to
// search.
public static partial class Physics
{
    public static CastHit? Raycast(Vector2 from, Vector2 direction, float distance, int mask = AllLayers) =>
        CastFirst(Shape.Circle(from, 0), direction, distance, mask);

    public static CastHit? CircleCast(
        Vector2 from,
        float radius,
        Vector2 direction,
        float distance,
        int mask = AllLayers
    ) => CastFirst(Shape.Circle(from, radius), direction, distance, mask);

    /// <summary>
    /// Fills the buffer with hits, nearest first, and returns their number. If the buffer is too small, the farthest
    /// are left out.
    /// </summary>
    public static int RaycastAll(
        Vector2 from,
        Vector2 direction,
        float distance,
        Span<CastHit> results,
        int mask = AllLayers
    ) => Cast(Shape.Circle(from, 0), direction, distance, results, mask);

    public static int CircleCastAll(
        Vector2 from,
        float radius,
        Vector2 direction,
        float distance,
        Span<CastHit> results,
        int mask = AllLayers
    ) => Cast(Shape.Circle(from, radius), direction, distance, results, mask);

    public static int BoxCastAll(
        Vector2 from,
        Vector2 size,
        float angle,
        Vector2 direction,
        float distance,
        Span<CastHit> results,
        int mask = AllLayers
    ) => Cast(Shape.Box(from, size, angle), direction, distance, results, mask);

    /// <summary>
    /// Fills the buffer with the colliders that touch the circle, oldest first, and returns their number.
    /// </summary>
    public static int FindInCircle(Vector2 center, float radius, Span<Collider> results, int mask = AllLayers) =>
        FindOverlapping(Shape.Circle(center, radius), null, results, mask);

    public static int FindInBox(
        Vector2 center,
        Vector2 size,
        float angle,
        Span<Collider> results,
        int mask = AllLayers
    ) => FindOverlapping(Shape.Box(center, size, angle), null, results, mask);

    public static int FindOverlapping(Collider collider, Span<Collider> results, int mask = AllLayers) =>
        FindOverlapping(collider.CurrentShape, collider, results, mask);

    /// <summary>Returns the oldest collider at that point, or null.</summary>
    public static Collider? FindAtPoint(Vector2 point, int mask = AllLayers) =>
        FindInCircle(point, 0, SingleResult, mask) > 0 ? SingleResult[0] : null;

    /// <summary>A buffer for <see cref="FindAtPoint"/>.</summary>
    static readonly Collider[] SingleResult = new Collider[1];

    static int FindOverlapping(in Shape shape, Collider? self, Span<Collider> results, int mask)
    {
        int count = 0;
        for (int i = 0; i < Colliders.Count && count < results.Length; i++)
        {
            if (
                Colliders[i] is { } other
                && CollisionLayers.IsInMask(other.GameObject.Layer, mask)
                && other != self
                && shape.Bounds.Overlaps(other.RoughBounds)
                && Shape.AreTouching(shape, other.CurrentShape)
            )
            {
                results[count] = other;
                count++;
            }
        }
        return count;
    }

    static CastHit? CastFirst(in Shape shape, Vector2 direction, float distance, int mask)
    {
        CastHit hit = default;
        Span<CastHit> roomForOne = new(ref hit);
        return Cast(shape, direction, distance, roomForOne, mask) > 0 ? hit : null;
    }

    /// <summary>Moves a shape along the direction, and collects what it hits on its way.</summary>
    static int Cast(in Shape shape, Vector2 direction, float distance, Span<CastHit> results, int mask)
    {
        // Without a direction, the shape stays where it is.
        float length = direction.Length();
        direction = length > 0 ? direction / length : Vector2.Zero;
        distance = length > 0 ? Math.Max(0, distance) : 0;
        Vector2 movement = direction * distance;
        Bounds sweptBounds = shape.Bounds.Union(new Bounds(shape.Bounds.Min + movement, shape.Bounds.Max + movement));
        int count = 0;
        for (int i = 0; i < Colliders.Count; i++)
        {
            if (Colliders[i] is not { } other || !CollisionLayers.IsInMask(other.GameObject.Layer, mask))
                continue;
            if (!sweptBounds.Overlaps(other.RoughBounds))
                continue;
            if (ShapeCast.Hits(shape, direction, distance, other.CurrentShape, out float travel))
                InsertByDistance(DescribeHit(other, shape.Center, direction, travel), shape.Center, results, ref count);
        }
        return count;
    }

    /// <summary>Finds the point and the normal at which a cast has hit a collider.</summary>
    /// <param name="travel">How far the cast has come.</param>
    static CastHit DescribeHit(Collider hit, Vector2 from, Vector2 direction, float travel)
    {
        Vector2 centerAtHit = from + direction * travel;
        Vector2 point = hit.GetNearestPoint(centerAtHit);
        Vector2 offset = centerAtHit - point;
        Vector2 normal = offset.LengthSquared() > 1e-10f ? Vector2.Normalize(offset) : -direction;
        return new CastHit(hit, point, travel, normal);
    }

    /// <summary>
    /// Inserts a hit at its place: by distance travelled, then by distance of the hit from the start of the cast, then
    /// by age of the collider. If there is no room left, the last one drops out.
    /// </summary>
    static void InsertByDistance(in CastHit hit, Vector2 castStart, Span<CastHit> results, ref int count)
    {
        int index = count;
        while (index > 0 && IsBefore(hit, results[index - 1], castStart))
            index--;
        bool isBufferFull = index >= results.Length;
        if (isBufferFull)
            return;
        count = Math.Min(count + 1, results.Length);
        for (int i = count - 1; i > index; i--)
            results[i] = results[i - 1];
        results[index] = hit;
    }

    static bool IsBefore(in CastHit a, in CastHit b, Vector2 castStart) =>
        a.Distance != b.Distance
            ? a.Distance < b.Distance
            : Vector2.DistanceSquared(a.Point, castStart) < Vector2.DistanceSquared(b.Point, castStart);
}
