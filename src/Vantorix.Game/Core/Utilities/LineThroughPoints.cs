namespace Vantorix.Game;

/// <summary>A line through two points.</summary>
public sealed class LineThroughPoints(Vector2 point1, Vector2 point2)
{
    readonly Vector2 direction = point1 - point2;

    /// <summary>Returns the x at which the line reaches a given y.</summary>
    public float GetXAt(float y) => point1.X + (y - point1.Y) / direction.Y * direction.X;

    /// <summary>Returns the y at which the line reaches a given x.</summary>
    public float GetYAt(float x) => point1.Y + (x - point1.X) / direction.X * direction.Y;
}
