using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Holds a point of this body on a point of another one. A row of them makes a chain.</summary>
public sealed class Hinge : Component
{
    Body? body;

    /// <summary>What it hangs on; with none, where it hung when it was switched on.</summary>
    public Transform? Connected { get; set; }

    /// <summary>The held point, seen from this object.</summary>
    public Vector2 Anchor { get; set; }

    /// <summary>The holding point, seen from the connected object, or in the world without one.</summary>
    public Vector2 ConnectedAnchor { get; set; }

    /// <summary>Finds the holding point by itself when the hinge is switched on.</summary>
    public bool AutoConnect { get; set; } = true;

    protected internal override void Start()
    {
        body = Get<Body>();
        if (AutoConnect)
            ConnectedAnchor = Connected.IsAlive() ? Connected.ToLocal(Transform.ToWorld(Anchor)) : Transform.ToWorld(Anchor);
    }

    protected internal override void OnEnable() => Physics.Hinges.Add(this);

    protected internal override void OnDisable() => Physics.Hinges.Remove(this);

    internal void Pull()
    {
        if (!Started || !body.IsAlive() || body.Lightness == 0)
            return;
        Body? holder = Connected.IsAlive() ? Connected.GameObject.Get<Body>() : null;
        Vector2 held = Transform.ToWorld(Anchor);
        Vector2 hold = Connected.IsAlive() ? Connected.ToWorld(ConnectedAnchor) : ConnectedAnchor;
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

    /// <summary>How readily that point of a body follows a pull: by moving, and by turning about its middle.</summary>
    static float Give(Body body, Vector2 point, Vector2 way, out float turn)
    {
        const float TurnEase = 4;
        Vector2 arm = point - body.Transform.Position;
        float lever = arm.X * way.Y - arm.Y * way.X;
        turn = body.Lightness * TurnEase * lever;
        return body.Lightness + turn * lever;
    }

    static void Shift(Body body, Vector2 by, float turn)
    {
        body.Transform.Position += by * body.Lightness;
        body.Transform.Rotation += turn / Angles.ToRadians;
    }
}
