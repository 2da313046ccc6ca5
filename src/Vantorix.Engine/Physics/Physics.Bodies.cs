using System.Numerics;

namespace Vantorix.Engine;

public static partial class Physics
{
    const int HingePasses = 8;

    internal static readonly List<PhysicsBody> Bodies = [];
    internal static readonly List<Hinge> Hinges = [];

    static void MoveBodies(float seconds)
    {
        foreach (PhysicsBody body in Bodies)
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
            if (hinge.Get<PhysicsBody>() is { InverseMass: > 0 } body)
            {
                body.Velocity = (body.Transform.Position - body.PreviousPosition) / seconds;
                body.Spin = Angles.ShortestTurn(body.PreviousRotation, body.Transform.Rotation) / seconds;
            }
        }
    }

    /// <summary>Separates solid colliders that overlap, and lets free bodies bounce.</summary>
    static void PushApart()
    {
        foreach (ContactPair pair in Pairs)
        {
            if (pair.Struck.IsPassable || pair.Other.IsPassable || !pair.IsLive)
                continue;
            PhysicsBody? struckBody = BodyOf(pair.Struck);
            PhysicsBody? otherBody = BodyOf(pair.Other);
            float struckInverseMass = struckBody?.InverseMass ?? 0;
            float otherInverseMass = otherBody?.InverseMass ?? 0;
            float totalInverseMass = struckInverseMass + otherInverseMass;
            if (totalInverseMass <= 0)
                continue;
            ref readonly Shape struckShape = ref pair.Struck.CurrentShape;
            ref readonly Shape otherShape = ref pair.Other.CurrentShape;
            if (!Shape.MeasureOverlap(struckShape, otherShape, out Vector2 normal, out float depth))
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
            struckBody?.ApplyImpulse(-impulse);
            otherBody?.ApplyImpulse(impulse);
        }
    }

    /// <summary>
    /// Returns the body that a collider belongs to: the one on its own object or on the nearest parent.
    /// </summary>
    static PhysicsBody? BodyOf(Collider collider)
    {
        PhysicsBody? body = collider.GetInParent<PhysicsBody>();
        return body is { IsActiveAndEnabled: true } ? body : null;
    }
}
