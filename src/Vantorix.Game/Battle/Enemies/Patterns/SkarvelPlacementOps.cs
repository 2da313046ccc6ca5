namespace Vantorix.Game;

/// <summary>Small operations on an object's place.</summary>
public static class SkarvelPlacementOps
{
    /// <summary>Turns the object's right axis at the target, and on by the angle.</summary>
    public static void LookAt2D(this Transform node, Vector2 target, float angle = 0) => node.Rotation = Angles.Of(target - node.Position) + angle;

    public static void LookAt2D(this Transform node, Transform target, float angle = 0) => node.LookAt2D(target.Position, angle);
}
