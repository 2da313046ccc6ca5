using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// There are 50 physics steps to 60 frames, so what moves in steps would be drawn standing still in every sixth frame.
/// Each such object remembers its last step, and is drawn as far ahead as time has gone on since.
/// </summary>
static class StepMotion
{
    /// <summary>Farther in one step is no flight, but a new place.</summary>
    const float Farthest = 1;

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
        if (mover.SteppedIn != step)
            (mover.SteppedIn, mover.LastStep) = (step, Vector2.Zero);
        mover.LastStep += way;
    }

    public static Vector2 Ahead(Transform drawn)
    {
        Vector2 ahead = Vector2.Zero;
        for (Transform? at = drawn; at != null; at = at.Parent)
        {
            if (at.SteppedIn == step && at.LastStep.LengthSquared() < Farthest)
                ahead += at.LastStep;
        }
        return ahead * Time.SinceStep;
    }
}

public sealed partial class Transform
{
    internal int SteppedIn;
    internal Vector2 LastStep;

    /// <summary>Where to draw it: its place, moved on evenly between two physics steps.</summary>
    public Vector2 DrawnPosition => Position + StepMotion.Ahead(this);
}
