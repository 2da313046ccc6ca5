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
        PullEffect ownEffect = CalculatePullEffect(body, ownPoint, direction);
        PullEffect connectedEffect = default;
        if (connectedBody is { IsActiveAndEnabled: true })
            connectedEffect = CalculatePullEffect(connectedBody, connectedPoint, direction);
        // Just strong enough for both points to meet.
        float pull = length / (ownEffect.Distance + connectedEffect.Distance);
        MoveBody(body, direction * pull, pull * ownEffect.Turn);
        if (connectedEffect.Distance > 0)
            MoveBody(connectedBody!, -direction * pull, -pull * connectedEffect.Turn);
    }

    /// <summary>What happens to a body if one of its points is pulled with a strength of 1.</summary>
    /// <param name="Distance">How far the point moves, because the body moves and because it turns.</param>
    /// <param name="Turn">How far the body turns, in radians.</param>
    readonly record struct PullEffect(float Distance, float Turn);

    static PullEffect CalculatePullEffect(PhysicsBody body, Vector2 point, Vector2 direction)
    {
        // Turning a body is four times as easy as moving it: the moment of inertia is a quarter of the mass.
        const float InverseInertiaFactor = 4;
        Vector2 arm = point - body.Transform.Position;
        // A pull that goes past the centre of the body at this distance turns the body.
        float lever = arm.X * direction.Y - arm.Y * direction.X;
        float turn = body.InverseMass * InverseInertiaFactor * lever;
        return new PullEffect(Distance: body.InverseMass + turn * lever, turn);
    }

    static void MoveBody(PhysicsBody body, Vector2 offset, float turn)
    {
        body.Transform.Position += offset * body.InverseMass;
        body.Transform.Rotation += turn / Angles.RadiansPerDegree;
    }
}
