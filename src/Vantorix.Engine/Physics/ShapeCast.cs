using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Calculates how far a shape can move before it hits another. Two boxes hit each other as soon as they overlap on both
/// axes. For example, one box may overlap another in width after 4 to 6 units of its way, and in height after 3 to 5
/// units. From 4 to 5 units they overlap in both, so the hit comes after 4 units. The methods therefore begin with the
/// whole way, from "enter" to "leave", and narrow it axis by axis. If nothing remains, there is no hit.
/// </summary>
static class ShapeCast
{
    /// <summary>
    /// Returns whether the moving shape hits the target, and after what distance: 0 if they touch from the start. The
    /// direction must have length 1. Between boxes and capsules, the ends of a capsule count as square.
    /// </summary>
    public static bool Hits(in Shape moving, Vector2 direction, float distance, in Shape target, out float travel)
    {
        travel = 0;
        if (Shape.AreTouching(moving, target))
            return true;
        if (moving.IsCircle)
            return CastCircle(moving.Center, direction, distance, target, moving.CornerRadius, out travel);
        if (target.IsCircle)
            return CastCircle(target.Center, -direction, distance, moving, target.CornerRadius, out travel);
        float enter = 0;
        float leave = distance;
        bool hits =
            NarrowToOverlap(moving, direction, target, ref enter, ref leave)
            && NarrowToOverlap(target, -direction, moving, ref enter, ref leave);
        travel = enter;
        return hits;
    }

    /// <summary>
    /// Casts a circle against a shape. This is the same as casting a ray against the shape, grown by the circle's
    /// radius.
    /// </summary>
    static bool CastCircle(
        Vector2 from,
        Vector2 direction,
        float distance,
        in Shape target,
        float circleRadius,
        out float travel
    )
    {
        travel = 0;
        float enter = 0;
        float leave = distance;
        float radius = target.CornerRadius + circleRadius;
        Vector2 start = target.ToLocal(from);
        Vector2 localDirection = target.RotateToLocal(direction);

        // Find where the ray enters the grown shape, as if its corners were square.
        Vector2 reach = target.CoreHalfSize + new Vector2(radius);
        if (!NarrowToReach(start.X, localDirection.X, reach.X, ref enter, ref leave))
            return false;
        if (!NarrowToReach(start.Y, localDirection.Y, reach.Y, ref enter, ref leave))
            return false;
        travel = enter;
        Vector2 entry = start + localDirection * enter;
        Vector2 corner = Vector2.Clamp(entry, -target.CoreHalfSize, target.CoreHalfSize);
        bool entersThroughSide = corner.X == entry.X || corner.Y == entry.Y;
        if (radius <= 0 || entersThroughSide)
            return true;

        // It enters at a rounded corner, so find where it meets the circle around that corner. It is nearest to the
        // middle of the circle after the distance "along", and inside the circle for the same length before and after.
        Vector2 toCorner = corner - start;
        float along = Vector2.Dot(toCorner, localDirection);
        float nearestDistanceSquared = toCorner.LengthSquared() - along * along;
        float halfLengthInsideSquared = radius * radius - nearestDistanceSquared;
        if (halfLengthInsideSquared < 0)
            return false;
        travel = along - MathF.Sqrt(halfLengthInsideSquared);
        return travel >= 0 && travel <= distance;
    }

    /// <summary>
    /// Narrows the part of the way to where the moving shape and the target overlap on both axes of the moving one.
    /// Returns false if nothing remains.
    /// </summary>
    static bool NarrowToOverlap(in Shape moving, Vector2 direction, in Shape target, ref float enter, ref float leave)
    {
        Vector2 start = moving.ToLocal(target.Center);
        // Seen from the moving shape, the target comes towards it.
        Vector2 localDirection = -moving.RotateToLocal(direction);
        Vector2 targetHalfSize = Shape.GetEnclosingHalfSize(
            moving.RotateToLocal(target.Axis),
            target.CoreHalfSize + new Vector2(target.CornerRadius)
        );
        Vector2 reach = moving.CoreHalfSize + new Vector2(moving.CornerRadius) + targetHalfSize;
        return NarrowToReach(start.X, localDirection.X, reach.X, ref enter, ref leave)
            && NarrowToReach(start.Y, localDirection.Y, reach.Y, ref enter, ref leave);
    }

    /// <summary>
    /// Narrows the part of the way on a single axis. There, a point moves from <paramref name="start"/> and overlaps
    /// the other shape while its distance from 0 is within reach.
    /// </summary>
    static bool NarrowToReach(float start, float direction, float reach, ref float enter, ref float leave)
    {
        bool standsStill = MathF.Abs(direction) < 1e-7f;
        if (standsStill)
            return MathF.Abs(start) <= reach;
        float toLowEnd = (-reach - start) / direction;
        float toHighEnd = (reach - start) / direction;
        enter = Math.Max(enter, Math.Min(toLowEnd, toHighEnd));
        leave = Math.Min(leave, Math.Max(toLowEnd, toHighEnd));
        return enter <= leave;
    }
}
