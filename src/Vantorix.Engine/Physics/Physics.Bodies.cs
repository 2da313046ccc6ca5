using System.Numerics;

namespace Vantorix.Engine;

public static partial class Physics
{
    const int HingePasses = 8;

    internal static readonly List<Body> Bodies = [];
    internal static readonly List<Hinge> Hinges = [];

    static void MoveBodies(float seconds)
    {
        foreach (Body body in Bodies)
            body.Move(seconds);
        if (Hinges.Count == 0 || seconds <= 0)
            return;
        for (int pass = 0; pass < HingePasses; pass++)
        {
            foreach (Hinge hinge in Hinges)
                hinge.Pull();
        }
        foreach (Hinge hinge in Hinges)
        {
            if (hinge.Get<Body>() is { InverseMass: > 0 } body)
            {
                body.Velocity = (body.Transform.Position - body.PreviousPosition) / seconds;
                body.Spin = Angles.Delta(body.PreviousRotation, body.Transform.Rotation) / seconds;
            }
        }
    }

    /// <summary>Separates solid colliders that overlap, and lets free bodies bounce.</summary>
    static void PushApart()
    {
        foreach (Pair pair in Pairs)
        {
            if (pair.Struck.IsTrigger || pair.Other.IsTrigger || !pair.IsLive)
                continue;
            Body? a = BodyOf(pair.Struck);
            Body? b = BodyOf(pair.Other);
            float lightA = a?.InverseMass ?? 0;
            float lightB = b?.InverseMass ?? 0;
            float give = lightA + lightB;
            if (
                give <= 0
                || !Shape.Overlap(
                    pair.Struck.CurrentShape,
                    pair.Other.CurrentShape,
                    out Vector2 normal,
                    out float depth
                )
            )
                continue;
            if (lightA > 0)
                a!.Transform.Position -= normal * (depth * lightA / give);
            if (lightB > 0)
                b!.Transform.Position += normal * (depth * lightB / give);
            float approach = Vector2.Dot((b?.Velocity ?? default) - (a?.Velocity ?? default), normal);
            if (approach >= 0)
                continue;
            Vector2 blow = normal * (-(1 + Math.Max(pair.Struck.Bounce, pair.Other.Bounce)) * approach / give);
            a?.Push(-blow);
            b?.Push(blow);
        }
    }

    /// <summary>
    /// Returns the body that a collider belongs to: the one on its own object or on the nearest parent.
    /// </summary>
    static Body? BodyOf(Collider collider)
    {
        Body? body = collider.GetInParent<Body>();
        return body is { IsActiveAndEnabled: true } ? body : null;
    }
}
