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

    protected override void Wake() => Box ??= Get<BoxCollider>();

    /// <summary>
    /// Switches the beam off until the next update, because the collider is still where it was when last used.
    /// </summary>
    protected override void OnEnable() => SetBeamEnabled(false);

    void SetBeamEnabled(bool isOn)
    {
        Box?.Enabled = isOn;
        VisibleLine?.Enabled = isOn;
    }

    protected override void Update()
    {
        // A box without a size in the world cannot be stretched.
        if (Box is { Transform.WorldScale.X: not 0 } box && Target.Exists() && Target.GameObject.IsActive)
        {
            SetBeamEnabled(true);
            Stretch(box, Target);
        }
        else
        {
            SetBeamEnabled(false);
        }
    }

    void Stretch(BoxCollider box, Transform target)
    {
        Vector2 from = box.Transform.Position;
        Vector2 to = target.Position;
        Beam?.EndAnchor = target;
        VisibleLine?.WorldSpace = true;
        VisibleLine?.SetPoints(from, to);
        float length = Vector2.Distance(from, to) / MathF.Abs(box.Transform.WorldScale.X);
        box.Transform.Rotation = Angles.FromDirection(to - from);
        box.Size = new Vector2(length, Width);
        box.Offset = new Vector2(length / 2, 0);
    }
}
