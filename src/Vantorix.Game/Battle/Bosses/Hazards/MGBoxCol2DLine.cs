namespace Vantorix.Game;

/// <summary>
/// Stretches a box collider, with the line and the beam that show it, from its object to a target. This lets a beam
/// between two objects hit the ship.
/// </summary>
public class MGBoxCol2DLine : Component
{
    public LineBeamAnimator? lba;
    public LineRenderer? lr;
    public BoxCollider? box;
    public Transform? target;
    public float width = 0.5f;
    public float length;

    protected override void Wake() => box ??= Get<BoxCollider>();

    /// <summary>Disabled until the next update, because the collider is still where it was when last used.</summary>
    protected override void OnEnable()
    {
        if (box != null)
            box.Enabled = false;
        if (lr != null)
            lr.Enabled = false;
    }

    protected override void Update() => UpdateLine();

    public void UpdateLine()
    {
        float scale = MathF.Abs(box?.Transform.WorldScale.X ?? 0);
        bool isStretched = box != null && scale > 0 && target.IsAlive() && target.GameObject.Active;
        if (box != null)
            box.Enabled = isStretched;
        if (lr != null)
            lr.Enabled = isStretched;
        if (!isStretched)
            return;
        Vector2 from = box!.Transform.Position;
        Vector2 to = target!.Position;
        if (lba != null)
            lba.endObj = target;
        if (lr != null)
        {
            lr.WorldSpace = true;
            lr.SetPoints(from, to);
        }
        length = Vector2.Distance(from, to) / scale;
        box.Transform.Rotation = Angles.Of(to - from);
        box.Size = new Vector2(length, width);
        box.Offset = new Vector2(length / 2, 0);
    }
}
