using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// There are 50 physics steps for 60 frames, so an object moved in physics steps would seem to stop in every sixth
/// frame. Each such object therefore remembers its last step and is drawn ahead by the time elapsed since.
/// </summary>
static class StepMotion
{
    /// <summary>A longer move within one step counts as a teleport and is not extrapolated. In world units.</summary>
    const float TeleportDistance = 1;

    static int step;

    public static void Begin() => step++;

    public static void Run(Component component)
    {
        Transform mover = component.Transform;
        Vector2 before = mover.Position;
        component.PhysicsStep();
        Add(mover, mover.Position - before);
    }

    public static void Add(Transform mover, Vector2 way)
    {
        if (mover.LastStepNumber != step)
        {
            mover.LastStepNumber = step;
            mover.LastStepMotion = Vector2.Zero;
        }
        mover.LastStepMotion += way;
    }

    public static Vector2 OffsetSinceStep(Transform drawn)
    {
        Vector2 ahead = Vector2.Zero;
        for (Transform? at = drawn; at != null; at = at.Parent)
        {
            if (at.LastStepNumber == step && at.LastStepMotion.LengthSquared() < TeleportDistance)
                ahead += at.LastStepMotion;
        }
        return ahead * Time.SinceStep;
    }
}

public sealed partial class Transform
{
    internal int LastStepNumber;
    internal Vector2 LastStepMotion;

    /// <summary>Position at which to draw the object, extrapolated since the last physics step.</summary>
    public Vector2 DrawnPosition => Position + StepMotion.OffsetSinceStep(this);
}
