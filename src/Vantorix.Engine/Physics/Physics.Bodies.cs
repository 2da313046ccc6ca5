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
            Body? struckBody = BodyOf(pair.Struck);
            Body? otherBody = BodyOf(pair.Other);
            float struckInverseMass = struckBody?.InverseMass ?? 0;
            float otherInverseMass = otherBody?.InverseMass ?? 0;
            float totalInverseMass = struckInverseMass + otherInverseMass;
            if (totalInverseMass <= 0)
                continue;
            ref readonly Shape struckShape = ref pair.Struck.CurrentShape;
            ref readonly Shape otherShape = ref pair.Other.CurrentShape;
            if (!Shape.Overlap(struckShape, otherShape, out Vector2 normal, out float depth))
                continue;
            if (struckInverseMass > 0)
                struckBody!.Transform.Position -= normal * (depth * struckInverseMass / totalInverseMass);
            if (otherInverseMass > 0)
                otherBody!.Transform.Position += normal * (depth * otherInverseMass / totalInverseMass);
            Vector2 relativeVelocity = (otherBody?.Velocity ?? default) - (struckBody?.Velocity ?? default);
            float separationSpeed = Vector2.Dot(relativeVelocity, normal);
            if (separationSpeed >= 0)
                continue;
            float bounce = Math.Max(pair.Struck.Bounce, pair.Other.Bounce);
            Vector2 impulse = normal * (-(1 + bounce) * separationSpeed / totalInverseMass);
            struckBody?.Push(-impulse);
            otherBody?.Push(impulse);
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
