using System.Numerics;

namespace Vantorix.Game;

/// <summary>Calculations with angles, which are in degrees, and with points.</summary>
public static class Geometry
{
    /// <summary>Clamps an angle to a range. Outside the range, the nearer bound on the circle wins.</summary>
    public static float ClampAngle(float angle, float min, float max)
    {
        bool IsOutside(float value) => value < min || value > max;
        if (!IsOutside(angle))
            return angle;
        bool containsZero = min < 0 && max > 0;
        if (!containsZero && min <= 0)
            return angle < min ? min : max;
        // With another full turn, the same direction may be inside the range.
        angle += containsZero ? -360 : 360;
        if (!IsOutside(angle))
            return angle;
        float distanceToMin = MathF.Abs(Angles.GetShortestTurn(angle, min));
        float distanceToMax = MathF.Abs(Angles.GetShortestTurn(angle, max));
        return distanceToMin < distanceToMax ? min : max;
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

    /// <summary>Desktops have no gyroscope.</summary>
    public static Quaternion GetGyroscopeRotation() => Quaternion.Identity;
}
