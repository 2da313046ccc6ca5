using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Angles in degrees, counter-clockwise, with 0 to the right.</summary>
public static class Angles
{
    public const float RadiansPerDegree = MathF.PI / 180;

    public static Vector2 ToDirection(float degrees)
    {
        (float sin, float cos) = MathF.SinCos(degrees * RadiansPerDegree);
        return new Vector2(cos, sin);
    }

    public static float FromDirection(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) / RadiansPerDegree;

    /// <summary>Returns the shortest turn from one angle to another, from -180 to 180.</summary>
    public static float GetShortestTurn(float from, float to)
    {
        float turn = (to - from) % 360;
        if (turn > 180)
            return turn - 360;
        return turn < -180 ? turn + 360 : turn;
    }

    /// <summary>Turns one angle towards another, by at most <paramref name="maxTurn"/>.</summary>
    public static float TurnTowards(float from, float to, float maxTurn)
    {
        float turn = GetShortestTurn(from, to);
        return from + Math.Clamp(turn, -maxTurn, maxTurn);
    }

    /// <summary>Returns the same angle in the range from 0 to below 360.</summary>
    public static float Wrap(float degrees)
    {
        float wrapped = degrees % 360;
        return wrapped < 0 ? wrapped + 360 : wrapped;
    }
}
