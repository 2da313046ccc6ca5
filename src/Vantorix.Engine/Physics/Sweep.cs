using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Calculates how far a shape can move before it hits another.</summary>
static class Sweep
{
    /// <summary>
    /// Returns whether the moving shape hits the other one, and after what distance: 0 if they touch from the start.
    /// The direction must have length 1. Between boxes and capsules, the ends of a capsule count as square.
    /// </summary>
    public static bool Hits(in Shape moving, Vector2 direction, float distance, in Shape still, out float travel)
    {
        travel = 0;
        if (Shape.Touch(moving, still))
            return true;
        if (moving.IsRound)
            return Ray(moving.Center, direction, distance, still, moving.Radius, out travel);
        if (still.IsRound)
            return Ray(still.Center, -direction, distance, moving, still.Radius, out travel);
        float leave = distance;
        return Narrow(moving, direction, still, ref travel, ref leave)
            && Narrow(still, -direction, moving, ref travel, ref leave);
    }

    /// <summary>
    /// Casts a ray against a shape grown by a radius, which is the same as casting a circle of that radius.
    /// </summary>
    static bool Ray(Vector2 from, Vector2 direction, float distance, in Shape target, float thicker, out float travel)
    {
        travel = 0;
        float leave = distance;
        float radius = target.Radius + thicker;
        Vector2 start = target.ToLocal(from);
        Vector2 way = target.RotateToLocal(direction);
        Vector2 outer = target.HalfSize + new Vector2(radius);
        if (
            !Slab(start.X, way.X, outer.X, ref travel, ref leave)
            || !Slab(start.Y, way.Y, outer.Y, ref travel, ref leave)
        )
            return false;
        Vector2 entry = start + way * travel;
        Vector2 corner = Vector2.Clamp(entry, -target.HalfSize, target.HalfSize);
        if (radius <= 0 || corner.X == entry.X || corner.Y == entry.Y)
            return true;
        Vector2 toCorner = corner - start;
        float along = Vector2.Dot(toCorner, way);
        float inside = radius * radius - (toCorner.LengthSquared() - along * along);
        if (inside < 0)
            return false;
        travel = along - MathF.Sqrt(inside);
        return travel >= 0 && travel <= distance;
    }

    /// <summary>
    /// Limits the distance of contact to the part of the way where the two overlap along both axes of the first.
    /// </summary>
    static bool Narrow(in Shape a, Vector2 direction, in Shape b, ref float enter, ref float leave)
    {
        Vector2 start = a.ToLocal(b.Center);
        Vector2 way = -a.RotateToLocal(direction);
        Vector2 x = Vector2.Abs(a.RotateToLocal(b.Axis));
        Vector2 half = b.HalfSize + new Vector2(b.Radius);
        Vector2 reach =
            a.HalfSize + new Vector2(a.Radius) + new Vector2(x.X * half.X + x.Y * half.Y, x.Y * half.X + x.X * half.Y);
        return Slab(start.X, way.X, reach.X, ref enter, ref leave)
            && Slab(start.Y, way.Y, reach.Y, ref enter, ref leave);
    }

    static bool Slab(float start, float speed, float reach, ref float enter, ref float leave)
    {
        if (MathF.Abs(speed) < 1e-7f)
            return MathF.Abs(start) <= reach;
        float a = (-reach - start) / speed;
        float b = (reach - start) / speed;
        enter = Math.Max(enter, Math.Min(a, b));
        leave = Math.Min(leave, Math.Max(a, b));
        return enter <= leave;
    }
}
