namespace Vantorix.Game;

/// <summary>Helpers for placing objects.</summary>
public static class ObjectPlacement
{
    /// <summary>
    /// Points the object's local right direction at the target, and then turns it further by the angle.
    /// </summary>
    public static void PointRightSideAt(this Transform node, Vector2 target, float angle = 0) =>
        node.Rotation = Angles.Of(target - node.Position) + angle;

    public static void PointRightSideAt(this Transform node, Transform target, float angle = 0) =>
        node.PointRightSideAt(target.Position, angle);
}
