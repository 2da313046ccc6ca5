using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vantorix.Engine;

/// <summary>
/// A rotated box with rounded corners, in world coordinates. It consists of a box with sharp corners, the core, and of
/// everything within the corner radius around it. Circles, boxes and capsules are all special cases of this.
/// </summary>
readonly struct Shape
{
    public readonly Vector2 Center;

    /// <summary>Unit vector along the x axis of the core.</summary>
    public readonly Vector2 Axis;

    /// <summary>Half the size of the core.</summary>
    public readonly Vector2 CoreHalfSize;
    public readonly float CornerRadius;

    /// <summary>The upright box around the whole shape.</summary>
    public readonly Bounds Bounds;

    public Shape(Vector2 center, Vector2 axis, Vector2 halfSize, float radius)
    {
        Center = center;
        Axis = axis;
        CoreHalfSize = halfSize;
        CornerRadius = radius;
        Vector2 reach = GetEnclosingHalfSize(axis, halfSize) + new Vector2(radius);
        Bounds = new Bounds(center - reach, center + reach);
    }

    public static Shape Circle(Vector2 center, float radius) => new(center, Vector2.UnitX, Vector2.Zero, radius);

    public static Shape Box(Vector2 center, Vector2 size, float angle) =>
        new(center, Angles.ToDirection(angle), Vector2.Abs(size) / 2, 0);

    /// <summary>
    /// Returns half the size of the upright box around a rotated one, whose x axis and half size are given.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector2 GetEnclosingHalfSize(Vector2 axis, Vector2 halfSize)
    {
        axis = Vector2.Abs(axis);
        return new Vector2(axis.X * halfSize.X + axis.Y * halfSize.Y, axis.Y * halfSize.X + axis.X * halfSize.Y);
    }

    /// <summary>Whether the shape is a circle: its core is a single point.</summary>
    public bool IsCircle => CoreHalfSize == Vector2.Zero;

    public Vector2 ToLocal(Vector2 world) => RotateToLocal(world - Center);

    public Vector2 RotateToLocal(Vector2 vector) =>
        new(Vector2.Dot(vector, Axis), vector.Y * Axis.X - vector.X * Axis.Y);

    public Vector2 RotateToWorld(Vector2 vector) =>
        new(vector.X * Axis.X - vector.Y * Axis.Y, vector.X * Axis.Y + vector.Y * Axis.X);

    /// <summary>
    /// Returns the point of this shape that is nearest to another point, or that point itself if it lies inside.
    /// </summary>
    public Vector2 GetNearestPoint(Vector2 point)
    {
        Vector2 local = ToLocal(point);
        Vector2 nearestInCore = Vector2.Clamp(local, -CoreHalfSize, CoreHalfSize);
        Vector2 fromCore = local - nearestInCore;
        float distance = fromCore.Length();
        if (distance <= CornerRadius)
            return point;
        return Center + RotateToWorld(nearestInCore + fromCore * (CornerRadius / distance));
    }

    /// <summary>Returns the squared distance between a point and the core, or 0 if the point lies inside.</summary>
    float GetCoreDistanceSquared(Vector2 point)
    {
        Vector2 local = ToLocal(point);
        return Vector2.DistanceSquared(local, Vector2.Clamp(local, -CoreHalfSize, CoreHalfSize));
    }

    /// <summary>Two shapes touch if the distance between their cores is not greater than both radii together.</summary>
    public static bool AreTouching(in Shape a, in Shape b)
    {
        if (!a.Bounds.Overlaps(b.Bounds))
            return false;
        float reach = a.CornerRadius + b.CornerRadius;
        if (a.IsCircle)
            return b.GetCoreDistanceSquared(a.Center) <= reach * reach;
        if (b.IsCircle)
            return a.GetCoreDistanceSquared(b.Center) <= reach * reach;
        bool coresOverlap = !HasSeparatingAxis(a, b) && !HasSeparatingAxis(b, a);
        if (coresOverlap)
            return true;
        // Two boxes that do not overlap are nearest to each other at a corner of one of them.
        return reach > 0 && (HasCornerNear(a, b, reach) || HasCornerNear(b, a, reach));
    }

    /// <summary>Whether there is a gap between the two cores along one of the axes of the first one.</summary>
    static bool HasSeparatingAxis(in Shape a, in Shape b)
    {
        Vector2 offset = Vector2.Abs(a.ToLocal(b.Center));
        Vector2 reach = a.CoreHalfSize + GetEnclosingHalfSize(a.RotateToLocal(b.Axis), b.CoreHalfSize);
        return offset.X > reach.X || offset.Y > reach.Y;
    }

    /// <summary>Whether a corner of the first core is within reach of the second core.</summary>
    static bool HasCornerNear(in Shape box, in Shape other, float reach)
    {
        for (int corner = 0; corner < 4; corner++)
        {
            Vector2 local = new(
                (corner & 1) == 0 ? box.CoreHalfSize.X : -box.CoreHalfSize.X,
                (corner & 2) == 0 ? box.CoreHalfSize.Y : -box.CoreHalfSize.Y
            );
            if (other.GetCoreDistanceSquared(box.Center + box.RotateToWorld(local)) <= reach * reach)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Returns whether two shapes overlap. If so, also returns how deeply, and the direction in which the second one
    /// gets out by the shortest way.
    /// </summary>
    public static bool MeasureOverlap(in Shape a, in Shape b, out Vector2 normal, out float depth)
    {
        if (b.IsCircle)
            return MeasureRoundOverlap(a, b.Center, a.CornerRadius + b.CornerRadius, out normal, out depth);
        if (a.IsCircle)
        {
            bool overlaps = MeasureRoundOverlap(b, a.Center, a.CornerRadius + b.CornerRadius, out normal, out depth);
            normal = -normal;
            return overlaps;
        }
        // The shortest way out of a box runs along one of its own axes, or along one of the other box.
        normal = Vector2.UnitY;
        depth = float.MaxValue;
        KeepSmallerDepth(a, b, normalSign: 1, ref normal, ref depth);
        KeepSmallerDepth(b, a, normalSign: -1, ref normal, ref depth);
        return depth > 0;
    }

    /// <summary>
    /// Measures the overlap of a box and a circle, which is given by its centre. The reach is the sum of both radii.
    /// The normal points from the box to the circle.
    /// </summary>
    static bool MeasureRoundOverlap(in Shape box, Vector2 center, float reach, out Vector2 normal, out float depth)
    {
        Vector2 local = box.ToLocal(center);
        Vector2 fromCore = local - Vector2.Clamp(local, -box.CoreHalfSize, box.CoreHalfSize);
        float distance = fromCore.Length();
        bool isOutsideCore = distance > 1e-6f;
        if (isOutsideCore)
        {
            normal = box.RotateToWorld(fromCore / distance);
            depth = reach - distance;
            return depth > 0;
        }
        // The shortest way out of the core is through its nearest side.
        Vector2 toSide = box.CoreHalfSize - Vector2.Abs(local);
        Vector2 wayOut =
            toSide.X < toSide.Y ? new Vector2(local.X < 0 ? -1 : 1, 0) : new Vector2(0, local.Y < 0 ? -1 : 1);
        normal = box.RotateToWorld(wayOut);
        depth = reach + Math.Min(toSide.X, toSide.Y);
        return true;
    }

    /// <summary>
    /// Measures the overlap along both axes of the first shape, and keeps the depth and normal of the smallest overlap
    /// so far.
    /// </summary>
    /// <param name="normalSign">1 for a normal that points from a to b, -1 for the opposite one.</param>
    static void KeepSmallerDepth(in Shape a, in Shape b, float normalSign, ref Vector2 normal, ref float depth)
    {
        Vector2 offset = a.ToLocal(b.Center);
        Vector2 halfSize = GetEnclosingHalfSize(a.RotateToLocal(b.Axis), b.CoreHalfSize);
        Vector2 reach = a.CoreHalfSize + halfSize + new Vector2(a.CornerRadius + b.CornerRadius);
        Vector2 overlap = reach - Vector2.Abs(offset);
        if (overlap.X < depth)
        {
            normal = a.RotateToWorld(new Vector2(offset.X < 0 ? -normalSign : normalSign, 0));
            depth = overlap.X;
        }
        if (overlap.Y < depth)
        {
            normal = a.RotateToWorld(new Vector2(0, offset.Y < 0 ? -normalSign : normalSign));
            depth = overlap.Y;
        }
    }
}
