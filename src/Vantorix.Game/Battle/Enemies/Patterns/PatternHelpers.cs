using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Helpers for the angles of bullet patterns, and for their pauses. Angles are in degrees, counter-clockwise: 0 is
/// straight up the screen, and 180 is down, towards the ship.
/// </summary>
public static class PatternHelpers
{
    /// <summary>Returns the angle from one position to another, as a number from -360 to 0.</summary>
    public static float GetAngle(Vector2 from, Vector2 to)
    {
        float clockwise = MathF.Atan2(to.X - from.X, to.Y - from.Y) / Angles.RadiansPerDegree;
        return clockwise < 0 ? -clockwise - 360 : -clockwise;
    }

    /// <summary>Returns the angle from one object to another, or 0 if one of them is gone.</summary>
    public static float GetAngle(Transform? from, Transform? to) =>
        from.Exists() && to.Exists() ? GetAngle(from.Position, to.Position) : 0;

    /// <summary>
    /// Returns the direction of one bullet of a fan. Such a direction is called a way. The first way is in the middle,
    /// and the others alternate between left and right. With a first angle of 180 and 10 degrees between the ways, they
    /// are 180, 190, 170, 200, 160 and so on.
    /// </summary>
    public static float GetWayAngle(int wayIndex, float firstWayAngle, float degreesBetweenWays)
    {
        bool isLeft = wayIndex % 2 == 1;
        int stepsFromFirst = (wayIndex + 1) / 2;
        return firstWayAngle + (isLeft ? stepsFromFirst : -stepsFromFirst) * degreesBetweenWays;
    }

    /// <summary>Normalises an angle to a value from 0 to 360, both included.</summary>
    public static float NormalizeAngle(float angle)
    {
        while (angle < 0)
            angle += 360;
        while (angle > 360)
            angle -= 360;
        return angle;
    }

    /// <summary>
    /// Waits on the pattern clock, which has 60 frames a second. A wait of 0.1 seconds ends six frames after this one.
    /// </summary>
    /// <param name="delayFactor">Factor on the wait, read again in every frame.</param>
    public static IEnumerator WaitForSeconds(float seconds, Func<float>? delayFactor = null)
    {
        // Keeps a rounding error from adding a frame.
        const float Tolerance = 1e-4f;
        float elapsed = 0;
        while (elapsed < seconds - Tolerance)
        {
            yield return null;
            elapsed += PatternClock.DeltaTime / (delayFactor?.Invoke() ?? 1);
        }
    }

    /// <summary>Returns the vector of length 1 that points in the direction of the angle.</summary>
    public static Vector2 GetDirection(float angle)
    {
        (float sin, float cos) = MathF.SinCos(angle * Angles.RadiansPerDegree);
        return new Vector2(-sin, cos);
    }
}
