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

    /// <summary>Number of the current physics step.</summary>
    static int step;

    public static void BeginStep() => step++;

    /// <summary>Runs the physics step of a component and remembers how far it has moved its object.</summary>
    public static void RunPhysicsStep(Component component)
    {
        Transform transform = component.Transform;
        Vector2 previousPosition = transform.Position;
        component.PhysicsStep();
        AddMotion(transform, transform.Position - previousPosition);
    }

    /// <summary>Remembers that the object has moved in this step, in addition to earlier moves in it.</summary>
    public static void AddMotion(Transform transform, Vector2 motion)
    {
        if (transform.LastStepNumber != step)
        {
            transform.LastStepNumber = step;
            transform.LastStepMotion = Vector2.Zero;
        }
        transform.LastStepMotion += motion;
    }

    /// <summary>
    /// Returns how far the object is to be drawn ahead of its position. It also moves along with its parents.
    /// </summary>
    public static Vector2 GetOffsetSinceStep(Transform transform)
    {
        const float MaxSquaredMotion = TeleportDistance * TeleportDistance;
        Vector2 motion = Vector2.Zero;
        for (Transform? current = transform; current != null; current = current.Parent)
        {
            if (current.LastStepNumber == step && current.LastStepMotion.LengthSquared() < MaxSquaredMotion)
                motion += current.LastStepMotion;
        }
        return motion * Time.StepFraction;
    }
}

public sealed partial class Transform
{
    /// <summary>Number of the last physics step that moved the object.</summary>
    internal int LastStepNumber;
    internal Vector2 LastStepMotion;

    /// <summary>Position at which to draw the object, extrapolated since the last physics step.</summary>
    public Vector2 DrawnPosition => Position + StepSmoothing.GetOffsetSinceStep(this);
}
