using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// There are 50 physics steps for 60 frames, so an object moved in physics steps would seem to stop in every sixth
/// frame. Each such object therefore remembers its last step and is drawn ahead by the time elapsed since.
/// </summary>
static class StepSmoothing
{
    /// <summary>A longer move within one step counts as a teleport and is not extrapolated. In world units.</summary>
    const float TeleportDistance = 1;

    static int step;

    public static void Begin() => step++;

    public static void Run(Component component)
    {
        Transform transform = component.Transform;
        Vector2 previousPosition = transform.Position;
        component.PhysicsStep();
        Add(transform, transform.Position - previousPosition);
    }

    public static void Add(Transform transform, Vector2 motion)
    {
        if (transform.LastStepNumber != step)
        {
            transform.LastStepNumber = step;
            transform.LastStepMotion = Vector2.Zero;
        }
        transform.LastStepMotion += motion;
    }

    public static Vector2 OffsetSinceStep(Transform transform)
    {
        const float MaxSquared = TeleportDistance * TeleportDistance;
        Vector2 motion = Vector2.Zero;
        for (Transform? current = transform; current != null; current = current.Parent)
        {
            if (current.LastStepNumber == step && current.LastStepMotion.LengthSquared() < MaxSquared)
                motion += current.LastStepMotion;
        }
        return motion * Time.StepFraction;
    }
}

public sealed partial class Transform
{
    internal int LastStepNumber;
    internal Vector2 LastStepMotion;

    /// <summary>Position at which to draw the object, extrapolated since the last physics step.</summary>
    public Vector2 DrawnPosition => Position + StepSmoothing.OffsetSinceStep(this);
}
