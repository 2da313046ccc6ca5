using System.Numerics;

namespace Vantorix.Game;

/// <summary>Calculations with angles, which are in degrees, and with points.</summary>
public static class Geometry
{
    /// <summary>
    /// Clamps an angle to a range. If the direction is inside the range after another full turn, returns that angle:
    /// 350 becomes -10 in the range from -30 to 30. Otherwise returns the nearer bound on the circle: 200 becomes -30.
    /// </summary>
    /// <remarks>
    /// Ranges that begin at 0 or have no positive angle are clamped like ordinary numbers: 350 becomes 90 in the range
    /// from 0 to 90.
    /// </remarks>
    public static float ClampAngle(float angle, float min, float max)
    {
        if (IsInside(angle))
            return angle;
        bool containsZero = min < 0 && max > 0;
        bool isPositive = min > 0;
        if (!containsZero && !isPositive)
            return angle < min ? min : max;
        float afterFullTurn = containsZero ? angle - 360 : angle + 360;
        if (IsInside(afterFullTurn))
            return afterFullTurn;
        float distanceToMin = MathF.Abs(Angles.GetShortestTurn(afterFullTurn, min));
        float distanceToMax = MathF.Abs(Angles.GetShortestTurn(afterFullTurn, max));
        return distanceToMin < distanceToMax ? min : max;

        bool IsInside(float value) => value >= min && value <= max;
    }

    /// <summary>Returns the same direction as an angle from 0 up to 360.</summary>
    public static float NormalizeAngle(float fullAngle)
    {
        if (fullAngle < 0)
            return fullAngle % 360 + 360;
        return fullAngle >= 360 ? fullAngle % 360 : fullAngle;
    }

    /// <summary>Returns the rotation at which an object's up direction points at the target.</summary>
    public static float GetRotationToward(Vector2 targetPos, Vector2 fromPos) =>
        Angles.FromDirection(targetPos - fromPos) - 90;

    /// <summary>
    /// Returns the angle between the front and the direction to the target, from 0 to 180. The default front is down.
    /// </summary>
    public static float GetAngleFromFront(Transform origin, Transform target, Vector2 front = default)
    {
        if (front.LengthSquared() < 1e-10f)
            front = -origin.Up;
        return MathF.Abs(
            Angles.GetShortestTurn(Angles.FromDirection(front), Angles.FromDirection(target.Position - origin.Position))
        );
    }

    /// <summary>Returns a point on a circle around the origin. 0 degrees is up, 90 is right.</summary>
    public static Vector2 GetPointOnArc(float radius, float angle)
    {
        (float sin, float cos) = MathF.SinCos(angle * Angles.RadiansPerDegree);
        return new Vector2(radius * sin, radius * cos);
    }

    /// <summary>Returns the points to the right and to the left of a line's start, seen in its direction.</summary>
    public static Vector2[] GetLineSidePoints(Vector2 start, Vector2 end, float width)
    {
        Vector2 side = Vector2.Normalize(new Vector2(end.Y - start.Y, start.X - end.X)) * width;
        return [start + side, start - side];
    }

    /// <summary>Returns how the device is held. Always the same on a desktop, which has no gyroscope.</summary>
    public static Quaternion GetGyroscopeRotation() => Quaternion.Identity;
}
