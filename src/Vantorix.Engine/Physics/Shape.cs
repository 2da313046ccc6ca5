using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A rotated box with rounded corners, in world coordinates. Circles, boxes and capsules are all special cases of it.
/// </summary>
readonly struct Shape
{
    public readonly Vector2 Center;

    /// <summary>Unit vector along the box's x axis.</summary>
    public readonly Vector2 Axis;

    /// <summary>Half the size of the box, without the corner radius around it.</summary>
    public readonly Vector2 HalfSize;
    public readonly float Radius;
    public readonly Bounds Bounds;

    public Shape(Vector2 center, Vector2 axis, Vector2 half, float radius)
    {
        Center = center;
        Axis = axis;
        HalfSize = half;
        Radius = radius;
        Vector2 reach =
            new Vector2(
                MathF.Abs(axis.X) * half.X + MathF.Abs(axis.Y) * half.Y,
                MathF.Abs(axis.Y) * half.X + MathF.Abs(axis.X) * half.Y
            ) + new Vector2(radius);
        Bounds = new Bounds(center - reach, center + reach);
    }

    public static Shape Circle(Vector2 center, float radius) => new(center, Vector2.UnitX, Vector2.Zero, radius);

    public static Shape Box(Vector2 center, Vector2 size, float angle) =>
        new(center, Angles.Direction(angle), Vector2.Abs(size) / 2, 0);

    public bool IsRound => HalfSize == Vector2.Zero;

    public Vector2 ToLocal(Vector2 world) => RotateToLocal(world - Center);

    public Vector2 RotateToLocal(Vector2 way) => new(Vector2.Dot(way, Axis), way.Y * Axis.X - way.X * Axis.Y);

    public Vector2 RotateToWorld(Vector2 way) => new(way.X * Axis.X - way.Y * Axis.Y, way.X * Axis.Y + way.Y * Axis.X);

    /// <summary>
    /// Returns the point of this shape that is nearest to another point, or that point itself if it lies inside.
    /// </summary>
    public Vector2 Nearest(Vector2 to)
    {
        Vector2 local = ToLocal(to);
        Vector2 core = Vector2.Clamp(local, -HalfSize, HalfSize);
        Vector2 away = local - core;
        float distance = away.Length();
        return distance <= Radius ? to : Center + RotateToWorld(core + away * (Radius / distance));
    }

    float CoreDistanceSquared(Vector2 from)
    {
        Vector2 local = ToLocal(from);
        return Vector2.DistanceSquared(local, Vector2.Clamp(local, -HalfSize, HalfSize));
    }

    public static bool Touch(in Shape a, in Shape b)
    {
        if (!a.Bounds.Overlaps(b.Bounds))
            return false;
        float reach = a.Radius + b.Radius;
        if (a.IsRound)
            return b.CoreDistanceSquared(a.Center) <= reach * reach;
        if (b.IsRound)
            return a.CoreDistanceSquared(b.Center) <= reach * reach;
        if (!HasSeparatingAxis(a, b) && !HasSeparatingAxis(b, a))
            return true;
        return reach > 0 && (CornerNear(a, b, reach) || CornerNear(b, a, reach));
    }

    /// <summary>
    /// Whether one of the first box's axes separates the two boxes, leaving aside their corner radius.
    /// </summary>
    static bool HasSeparatingAxis(in Shape a, in Shape b)
    {
        Vector2 way = Vector2.Abs(a.ToLocal(b.Center));
        Vector2 x = Vector2.Abs(a.RotateToLocal(b.Axis));
        Vector2 reach =
            a.HalfSize + new Vector2(x.X * b.HalfSize.X + x.Y * b.HalfSize.Y, x.Y * b.HalfSize.X + x.X * b.HalfSize.Y);
        return way.X > reach.X || way.Y > reach.Y;
    }

    static bool CornerNear(in Shape of, in Shape to, float reach)
    {
        for (int corner = 0; corner < 4; corner++)
        {
            Vector2 local = new(
                (corner & 1) == 0 ? of.HalfSize.X : -of.HalfSize.X,
                (corner & 2) == 0 ? of.HalfSize.Y : -of.HalfSize.Y
            );
            if (to.CoreDistanceSquared(of.Center + of.RotateToWorld(local)) <= reach * reach)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Returns how deeply two shapes overlap, and the direction in which the second one gets out by the shortest way.
    /// </summary>
    public static bool Overlap(in Shape a, in Shape b, out Vector2 normal, out float depth)
    {
        if (b.IsRound)
            return OverlapRound(a, b.Center, a.Radius + b.Radius, out normal, out depth);
        if (a.IsRound)
        {
            bool sunk = OverlapRound(b, a.Center, a.Radius + b.Radius, out normal, out depth);
            normal = -normal;
            return sunk;
        }
        normal = Vector2.UnitY;
        depth = float.MaxValue;
        KeepSmallerDepth(a, b, 1, ref normal, ref depth);
        KeepSmallerDepth(b, a, -1, ref normal, ref depth);
        return depth > 0;
    }

    static bool OverlapRound(in Shape box, Vector2 point, float reach, out Vector2 normal, out float depth)
    {
        Vector2 local = box.ToLocal(point);
        Vector2 away = local - Vector2.Clamp(local, -box.HalfSize, box.HalfSize);
        float distance = away.Length();
        if (distance > 1e-6f)
        {
            normal = box.RotateToWorld(away / distance);
            depth = reach - distance;
            return depth > 0;
        }
        Vector2 left = box.HalfSize - Vector2.Abs(local);
        normal = box.RotateToWorld(
            left.X < left.Y ? new Vector2(local.X < 0 ? -1 : 1, 0) : new Vector2(0, local.Y < 0 ? -1 : 1)
        );
        depth = reach + Math.Min(left.X, left.Y);
        return true;
    }

    static void KeepSmallerDepth(in Shape a, in Shape b, float sign, ref Vector2 normal, ref float depth)
    {
        Vector2 way = a.ToLocal(b.Center);
        Vector2 x = Vector2.Abs(a.RotateToLocal(b.Axis));
        Vector2 reach =
            a.HalfSize
            + new Vector2(x.X * b.HalfSize.X + x.Y * b.HalfSize.Y, x.Y * b.HalfSize.X + x.X * b.HalfSize.Y)
            + new Vector2(a.Radius + b.Radius);
        Vector2 sunk = reach - Vector2.Abs(way);
        if (sunk.X < depth)
        {
            normal = a.RotateToWorld(new Vector2(way.X < 0 ? -sign : sign, 0));
            depth = sunk.X;
        }
        if (sunk.Y < depth)
        {
            normal = a.RotateToWorld(new Vector2(0, way.Y < 0 ? -sign : sign));
            depth = sunk.Y;
        }
    }
}
