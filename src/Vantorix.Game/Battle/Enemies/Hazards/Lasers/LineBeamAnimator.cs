namespace Vantorix.Game;

/// <summary>
/// Stretches a beam between two positions, while its texture runs along it. An end with an anchor follows that.
/// </summary>
public partial class LineBeamAnimator : Component
{
    const float TextureScrollSpeed = 8;

    public Transform? StartAnchor;
    public Transform? EndAnchor;

    /// <summary>Where the beam ends. Without an anchor, that place stays the same.</summary>
    public Vector2 EndPosition;

    /// <summary>World units covered by one repeat of the texture; 0 keeps the line's own setting.</summary>
    public float TextureLength = 3;

    public float Width = 1.5f;
    public LineRenderer Line = null!;

    protected override void Wake() => Line ??= Get<LineRenderer>()!;

    protected override void OnEnable() => UpdateBeam();

    protected override void LateUpdate() => UpdateBeam();

    public void UpdateBeam()
    {
        if (StartAnchor.Exists())
            Transform.Position = StartAnchor.Position;
        if (EndAnchor.Exists())
            EndPosition = EndAnchor.Position;
        Line.WorldSpace = true;
        Line.SetPoints(Transform.Position, EndPosition);
        Line.StartWidth = Line.EndWidth = Width;
        if (TextureLength > 0)
            Line.TextureRepeat = 1 / TextureLength;
        Line.TextureOffset -= TextureScrollSpeed * Time.Delta;
    }
}
