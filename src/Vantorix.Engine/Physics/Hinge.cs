using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Pins a point of this body to a point of another object. Several in a row make a chain.</summary>
public sealed class Hinge : Component
{
    PhysicsBody? body;

    /// <summary>The object from which the body hangs, or null for a fixed point in the world.</summary>
    public Transform? ConnectedObject { get; set; }

    /// <summary>The pinned point, in this object's local coordinates.</summary>
    public Vector2 Anchor { get; set; }

    /// <summary>
    /// The point to which it is pinned, in local coordinates of the connected object, or in world coordinates without
    /// one.
    /// </summary>
    public Vector2 ConnectedAnchor { get; set; }

    /// <summary>Whether the connected anchor is computed from the current position when the hinge starts.</summary>
    public bool AutoConnect { get; set; } = true;

    protected internal override void Start()
    {
        body = Get<PhysicsBody>();
        if (!AutoConnect)
            return;
        Vector2 point = Transform.ToWorld(Anchor);
        ConnectedAnchor = ConnectedObject.Exists() ? ConnectedObject.ToLocal(point) : point;
    }

    protected internal override void OnEnable() => Physics.Hinges.Add(this);

    protected internal override void OnDisable() => Physics.Hinges.Remove(this);

    /// <summary>Moves and turns both bodies until the pinned points meet. The lighter one moves farther.</summary>
    internal void Pull()
    {
        const float MinGap = 1e-6f;
        if (!HasStarted || !body.Exists() || body.InverseMass == 0)
            return;
        PhysicsBody? connectedBody = ConnectedObject.Exists() ? ConnectedObject.GameObject.Get<PhysicsBody>() : null;
        Vector2 ownPoint = Transform.ToWorld(Anchor);
        Vector2 connectedPoint = ConnectedObject.Exists() ? ConnectedObject.ToWorld(ConnectedAnchor) : ConnectedAnchor;
        Vector2 gap = connectedPoint - ownPoint;
        float length = gap.Length();
        if (length < MinGap)
            return;
        Vector2 direction = gap / length;
        float ownInverseMass = CalculateInverseMass(body, ownPoint, direction, out float ownTurn);
        float connectedInverseMass = 0;
        float connectedTurn = 0;
        if (connectedBody is { IsActiveAndEnabled: true })
            connectedInverseMass = CalculateInverseMass(connectedBody, connectedPoint, direction, out connectedTurn);
        float pull = length / (ownInverseMass + connectedInverseMass);
        MoveBody(body, direction * pull, pull * ownTurn);
        if (connectedInverseMass > 0)
            MoveBody(connectedBody!, -direction * pull, -pull * connectedTurn);
    }

    /// <summary>
    /// Returns the effective inverse mass of a body at one of its points: how far the point moves per unit of pull, by
    /// translation and rotation together. <paramref name="turn"/> is the rotation per unit of pull.
    /// </summary>
    static float CalculateInverseMass(PhysicsBody body, Vector2 point, Vector2 direction, out float turn)
    {
        // The moment of inertia is a quarter of the mass.
        const float InverseInertiaFactor = 4;
        Vector2 arm = point - body.Transform.Position;
        float lever = arm.X * direction.Y - arm.Y * direction.X;
        turn = body.InverseMass * InverseInertiaFactor * lever;
        return body.InverseMass + turn * lever;
    }

    static void MoveBody(PhysicsBody body, Vector2 offset, float turn)
    {
        body.Transform.Position += offset * body.InverseMass;
        body.Transform.Rotation += turn / Angles.RadiansPerDegree;
    }
}
