using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Moves the target to a position in one or more arcs.</summary>
sealed class JumpTween(Transform target, Vector2 to, float height, int jumps, float seconds, bool local)
    : Tween(target, seconds)
{
    Vector2 from;

    protected override float Distance => Vector2.Distance(from, to);

    protected override void Begin() => from = local ? target.LocalPosition : target.Position;

    protected override void Apply(float progress)
    {
        float jumpsSoFar = progress * Math.Max(1, jumps);
        float jumpProgress = jumpsSoFar - MathF.Floor(jumpsSoFar);
        // A parabola that is 0 at both ends and has its full height in the middle.
        Vector2 lift = new(0, height * 4 * jumpProgress * (1 - jumpProgress));
        Vector2 position = Vector2.Lerp(from, to, progress) + lift;
        if (local)
            target.LocalPosition = position;
        else
            target.Position = position;
    }
}
