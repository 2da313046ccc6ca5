using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Calculates how far a shape can move before it hits another.</summary>
static class ShapeCast
{
    /// <summary>
    /// Returns whether the moving shape hits the other one, and after what distance: 0 if they touch from the start.
    /// The direction must have length 1. Between boxes and capsules, the ends of a capsule count as square.
    /// </summary>
    public static bool Hits(in Shape moving, Vector2 direction, float distance, in Shape target, out float travel)
    {
        travel = 0;
        if (Shape.Touch(moving, target))
            return true;
        if (moving.IsRound)
            return CastCircle(moving.Center, direction, distance, target, moving.Radius, out travel);
        if (target.IsRound)
            return CastCircle(target.Center, -direction, distance, moving, target.Radius, out travel);
        float leave = distance;
        return LimitToOverlap(moving, direction, target, ref travel, ref leave)
            && LimitToOverlap(target, -direction, moving, ref travel, ref leave);
    }

    /// <summary>
    /// Casts a ray against a shape grown by a radius, which is the same as casting a circle of that radius.
    /// </summary>
    static bool CastCircle(
        Vector2 from,
        Vector2 direction,
        float distance,
        in Shape target,
        float extraRadius,
        out float travel
    )
    {
        travel = 0;
        float leave = distance;
        float radius = target.Radius + extraRadius;
        Vector2 start = target.ToLocal(from);
        Vector2 localDirection = target.RotateToLocal(direction);
        Vector2 outer = target.HalfSize + new Vector2(radius);
        if (!LimitToReach(start.X, localDirection.X, outer.X, ref travel, ref leave))
            return false;
        if (!LimitToReach(start.Y, localDirection.Y, outer.Y, ref travel, ref leave))
            return false;
        Vector2 entry = start + localDirection * travel;
        Vector2 corner = Vector2.Clamp(entry, -target.HalfSize, target.HalfSize);
        if (radius <= 0 || corner.X == entry.X || corner.Y == entry.Y)
            return true;
        Vector2 toCorner = corner - start;
        float along = Vector2.Dot(toCorner, localDirection);
        float halfChordSquared = radius * radius - (toCorner.LengthSquared() - along * along);
        if (halfChordSquared < 0)
            return false;
        travel = along - MathF.Sqrt(halfChordSquared);
        return travel >= 0 && travel <= distance;
    }

    /// <summary>
    /// Limits the distance of contact to the part of the way where the two overlap along both axes of the first.
    /// </summary>
    static bool LimitToOverlap(in Shape a, Vector2 direction, in Shape b, ref float enter, ref float leave)
    {
        Vector2 start = a.ToLocal(b.Center);
        Vector2 localDirection = -a.RotateToLocal(direction);
        Vector2 halfSize = Shape.EnclosingHalfSize(a.RotateToLocal(b.Axis), b.HalfSize + new Vector2(b.Radius));
        Vector2 reach = a.HalfSize + new Vector2(a.Radius) + halfSize;
        return LimitToReach(start.X, localDirection.X, reach.X, ref enter, ref leave)
            && LimitToReach(start.Y, localDirection.Y, reach.Y, ref enter, ref leave);
    }

    /// <summary>
    /// Limits the distance of contact to the part of the way where the centres are within reach along one axis.
    /// </summary>
    static bool LimitToReach(float start, float speed, float reach, ref float enter, ref float leave)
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
