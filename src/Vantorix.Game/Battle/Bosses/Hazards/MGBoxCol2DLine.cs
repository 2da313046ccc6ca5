namespace Vantorix.Game;

/// <summary>Keeps a box, and the line and beam that show it, stretched from its object to another, so that a beam between two things can hit.</summary>
public class MGBoxCol2DLine : Component
{
    public LineBeamAnimator? lba;
    public LineRenderer? lr;
    public BoxCollider? box;
    public Transform? target;
    public float width = 0.5f, length;

    protected override void Wake() => box ??= Get<BoxCollider>();

    /// <summary>Until it is stretched anew it would lie, and hit, where it was the last time.</summary>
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
        Vector2 from = box!.Transform.Position, to = target!.Position;
        if (lba != null)
            lba.endObj = target;
        if (lr != null)
        {
            lr.WorldSpace = true;
            lr.SetPoints(from, to);
        }
        length = Vector2.Distance(from, to) / scale;
        box.Transform.Rotation = Angles.Of(to - from);
        (box.Size, box.Offset) = (new Vector2(length, width), new Vector2(length / 2, 0));
    }
}
