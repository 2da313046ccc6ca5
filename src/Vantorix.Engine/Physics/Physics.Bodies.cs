using System.Numerics;

namespace Vantorix.Engine;

public static partial class Physics
{
    /// <summary>
    /// How often all hinges are pulled in a step. Once is not enough, because each hinge also moves what the others
    /// have put in place.
    /// </summary>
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
        // The speed of a hanging body follows from where the hinges have put it.
        foreach (Hinge hinge in Hinges)
        {
            if (hinge.Get<PhysicsBody>() is { InverseMass: > 0 } body)
            {
                body.Velocity = (body.Transform.Position - body.PreviousPosition) / seconds;
                body.Spin = Angles.GetShortestTurn(body.PreviousRotation, body.Transform.Rotation) / seconds;
            }
        }
    }

    /// <summary>Separates solid colliders that overlap, and lets free bodies bounce.</summary>
    static void PushApart()
    {
        foreach (ContactPair pair in ContactPairs)
        {
            bool isSolid = !pair.Struck.IsPassable && !pair.Other.IsPassable;
            if (isSolid && pair.IsLive)
                PushApart(pair.Struck, pair.Other);
        }
    }

    static void PushApart(Collider a, Collider b)
    {
        PhysicsBody? bodyA = FindBody(a);
        PhysicsBody? bodyB = FindBody(b);
        float inverseMassA = bodyA?.InverseMass ?? 0;
        float inverseMassB = bodyB?.InverseMass ?? 0;
        float totalInverseMass = inverseMassA + inverseMassB;
        bool canMove = totalInverseMass > 0;
        if (!canMove || !Shape.MeasureOverlap(a.CurrentShape, b.CurrentShape, out Vector2 normal, out float depth))
            return;
        if (inverseMassA > 0)
            bodyA!.Transform.Position -= normal * (depth * inverseMassA / totalInverseMass);
        if (inverseMassB > 0)
            bodyB!.Transform.Position += normal * (depth * inverseMassB / totalInverseMass);
        Vector2 relativeVelocity = (bodyB?.Velocity ?? default) - (bodyA?.Velocity ?? default);
        float separationSpeed = Vector2.Dot(relativeVelocity, normal);
        bool isSeparating = separationSpeed >= 0;
        if (isSeparating)
            return;
        float bounce = Math.Max(a.Bounce, b.Bounce);
        Vector2 impulse = normal * (-(1 + bounce) * separationSpeed / totalInverseMass);
        bodyA?.ApplyImpulse(-impulse);
        bodyB?.ApplyImpulse(impulse);
    }

    /// <summary>
    /// Returns the body that a collider belongs to: the one on its own object or on the nearest parent.
    /// </summary>
    static PhysicsBody? FindBody(Collider collider)
    {
        PhysicsBody? body = collider.GetInParent<PhysicsBody>();
        return body is { IsActiveAndEnabled: true } ? body : null;
    }
}
