using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Pins a point of this body to a point of another object. Several in a row make a chain.</summary>
public sealed class Hinge : Component
{
    Body? body;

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
        body = Get<Body>();
        if (AutoConnect)
            ConnectedAnchor = ConnectedObject.IsAlive()
                ? ConnectedObject.ToLocal(Transform.ToWorld(Anchor))
                : Transform.ToWorld(Anchor);
    }

    protected internal override void OnEnable() => Physics.Hinges.Add(this);

    protected internal override void OnDisable() => Physics.Hinges.Remove(this);

    internal void Pull()
    {
        if (!Started || !body.IsAlive() || body.InverseMass == 0)
            return;
        Body? holder = ConnectedObject.IsAlive() ? ConnectedObject.GameObject.Get<Body>() : null;
        Vector2 held = Transform.ToWorld(Anchor);
        Vector2 hold = ConnectedObject.IsAlive() ? ConnectedObject.ToWorld(ConnectedAnchor) : ConnectedAnchor;
        Vector2 gap = hold - held;
        float length = gap.Length();
        if (length < 1e-6f)
            return;
        Vector2 way = gap / length;
        float ownGive = Give(body, held, way, out float ownTurn);
        float holderTurn = 0;
        float holderGive = holder is { IsActiveAndEnabled: true } ? Give(holder, hold, way, out holderTurn) : 0;
        float pull = length / (ownGive + holderGive);
        Shift(body, way * pull, pull * ownTurn);
        if (holderGive > 0)
            Shift(holder!, -way * pull, -pull * holderTurn);
    }

    /// <summary>
    /// Returns how far a point of the body moves per unit of pull, by translation and rotation together.
    /// </summary>
    static float Give(Body body, Vector2 point, Vector2 way, out float turn)
    {
        const float TurnEase = 4;
        Vector2 arm = point - body.Transform.Position;
        float lever = arm.X * way.Y - arm.Y * way.X;
        turn = body.InverseMass * TurnEase * lever;
        return body.InverseMass + turn * lever;
    }

    static void Shift(Body body, Vector2 by, float turn)
    {
        body.Transform.Position += by * body.InverseMass;
        body.Transform.Rotation += turn / Angles.ToRadians;
    }
}
