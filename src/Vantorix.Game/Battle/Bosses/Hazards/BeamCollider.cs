namespace Vantorix.Game;

/// <summary>
/// Stretches a box collider, with the line and the beam that show it, from its object to a target. This lets a beam
/// between two objects hit the ship.
/// </summary>
public class BeamCollider : Component
{
    public LineBeamAnimator? Beam;
    public LineRenderer? VisibleLine;
    public BoxCollider? Box;
    public Transform? Target;
    public float Width = 0.5f;
    public float Length;

    protected override void Wake() => Box ??= Get<BoxCollider>();

    /// <summary>
    /// Switches the beam off until the next update, because the collider is still where it was when last used.
    /// </summary>
    protected override void OnEnable()
    {
        if (Box != null)
            Box.Enabled = false;
        if (VisibleLine != null)
            VisibleLine.Enabled = false;
    }

    protected override void Update() => StretchToTarget();

    public void StretchToTarget()
    {
        float scale = MathF.Abs(Box?.Transform.WorldScale.X ?? 0);
        bool canReachTarget = Box != null && scale > 0 && Target.Exists() && Target.GameObject.IsActive;
        if (Box != null)
            Box.Enabled = canReachTarget;
        if (VisibleLine != null)
            VisibleLine.Enabled = canReachTarget;
        if (!canReachTarget)
            return;
        Vector2 from = Box!.Transform.Position;
        Vector2 to = Target!.Position;
        if (Beam != null)
            Beam.EndAnchor = Target;
        if (VisibleLine != null)
        {
            VisibleLine.WorldSpace = true;
            VisibleLine.SetPoints(from, to);
        }
        Length = Vector2.Distance(from, to) / scale;
        Box.Transform.Rotation = Angles.FromDirection(to - from);
        Box.Size = new Vector2(Length, Width);
        Box.Offset = new Vector2(Length / 2, 0);
    }
}
