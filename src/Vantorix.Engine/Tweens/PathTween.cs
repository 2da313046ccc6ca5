using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Moves the target through several points, starting from its current position.</summary>
/// <param name="facesForward">Whether the target turns in the direction in which it moves.</param>
sealed class PathTween(Transform target, Vector2[] points, float seconds, PathKind kind, bool facesForward)
    : Tween(target, seconds)
{
    MotionPath? path;

    protected override float Distance => path!.Length;

    protected override void Begin() => path = new MotionPath([target.Position, .. points], kind);

    protected override void Apply(float progress)
    {
        target.Position = path!.GetPosition(progress);
        // An object that is not rotated faces up.
        if (facesForward)
            target.Rotation = Angles.FromDirection(path.GetHeading(progress)) - 90;
    }
}
