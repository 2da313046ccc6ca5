using System.Collections;

namespace Vantorix.Game;

/// <summary>Angles of patterns: degrees, 0 straight up the screen, counter-clockwise; 180 is down, at the ship.</summary>
public static class SkarvelUtil
{
    /// <summary>The turn that points an object's up at the target: -360 to 0.</summary>
    public static float GetZAngleFromTwoPositions(Vector2 from, Vector2 to)
    {
        float clockwise = MathF.Atan2(to.X - from.X, to.Y - from.Y) / Angles.ToRadians;
        return clockwise < 0 ? -clockwise - 360 : -clockwise;
    }

    public static float GetZAngleFromTwoPositions(Transform? from, Transform? to) =>
        from.IsAlive() && to.IsAlive() ? GetZAngleFromTwoPositions(from.Position, to.Position) : 0;

    /// <summary>Ways fan out to both sides in turn: the middle, one left, one right, the next left…</summary>
    public static float GetShiftedAngle(int wayIndex, float baseAngle, float betweenAngle) =>
        wayIndex % 2 == 0 ? baseAngle - betweenAngle * (wayIndex / 2) : baseAngle + betweenAngle * ((wayIndex + 1) / 2);

    /// <summary>0 to 360, both included.</summary>
    public static float Get360Angle(float angle)
    {
        while (angle < 0)
            angle += 360;
        while (angle > 360)
            angle -= 360;
        return angle;
    }

    public static Transform? GetTargetFromTagName(string tag) =>
        tag == "" ? null : tag == "Player" && TheShip.Transform is { } ship ? ship : GameObject.FindTag(tag)?.Transform;

    /// <summary>Waits on the pattern clock. The frame in which the wait begins counts.</summary>
    /// <param name="stretch">Counts only for as long as it lasts.</param>
    public static IEnumerator WaitForSeconds(float seconds, Func<float>? stretch = null)
    {
        const float Grain = 1e-4f;
        for (float elapsed = 0; elapsed < seconds - Grain; elapsed += SkarvelTimer.DeltaTime / (stretch?.Invoke() ?? 1))
            yield return null;
    }

    public static Vector2 Direction(float heading)
    {
        (float sin, float cos) = MathF.SinCos(heading * Angles.ToRadians);
        return new Vector2(-sin, cos);
    }
}
