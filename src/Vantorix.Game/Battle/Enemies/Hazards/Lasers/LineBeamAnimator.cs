namespace Vantorix.Game;

/// <summary>Stretches an animated beam between two positions, or along a chain of them.</summary>
public partial class LineBeamAnimator : Component
{
    public bool IsReversed;
    public bool ShouldUpdateStart = true;
    public bool ShouldUpdateEnd = true;
    public bool ShouldUpdateWidth = true;
    public List<Transform> ChainNodes = [];

    /// <summary>Whether to arrange the chain's nodes in half an ellipse.</summary>
    public bool ShouldArrangeInArc;

    /// <summary>Effect at the far end of the beam.</summary>
    public Transform? ImpactEffect;
    public float TextureScrollSpeed = 8;

    /// <summary>World units covered by one repeat of the texture; 0 keeps the line's own setting.</summary>
    public float TextureLength = 3;
    public Vector2 StartPosition;
    public Vector2 EndPosition;
    public Transform? StartAnchor;
    public Transform? EndAnchor;
    public float WidthFactor = 1;

    /// <summary>Width of the beam while <see cref="WidthFactor"/> is 1.</summary>
    public float MinWidth = 1.5f;

    /// <summary>Width of the beam while <see cref="WidthFactor"/> is <see cref="MaxWidthFactor"/>.</summary>
    public float MaxWidth = 3;
    public float MaxWidthFactor = 3;
    public LineRenderer Line = null!;

    protected override void Wake() => Line ??= Get<LineRenderer>()!;

    protected override void OnEnable()
    {
        ChainNodes.ForEach(static node => node.GameObject.SetActive(true));
        UpdateBeam();
    }

    protected override void OnDisable()
    {
        foreach (Transform node in ChainNodes)
        {
            if (node.IsAlive())
                node.GameObject.SetActive(false);
        }
    }

    protected override void LateUpdate() => UpdateBeam();

    public void UpdateBeam()
    {
        if (StartAnchor.IsAlive())
            Transform.Position = StartAnchor.Position;
        if (ShouldUpdateStart)
            StartPosition = Transform.Position;
        if (ShouldUpdateEnd && EndAnchor.IsAlive())
            EndPosition = EndAnchor.Position;
        if (ShouldUpdateWidth)
        {
            float widthPerFactor = MaxWidthFactor > 1 ? (MaxWidth - MinWidth) / (MaxWidthFactor - 1) : 0;
            Line.StartWidth = Line.EndWidth = MinWidth + widthPerFactor * (WidthFactor - 1);
        }
        Line.WorldSpace = true;
        if (ChainNodes.Count >= 2)
            FollowChain();
        else if (IsReversed)
            Line.SetPoints(EndPosition, StartPosition);
        else
            Line.SetPoints(StartPosition, EndPosition);
        if (ImpactEffect.IsAlive())
            ImpactEffect.Position = EndPosition;
        if (TextureLength > 0)
            Line.TextureRepeat = 1 / TextureLength;
        Line.TextureOffset -= TextureScrollSpeed * Time.Delta;
    }

    void FollowChain()
    {
        int degreesPerNode = 180 / (ChainNodes.Count - 1);
        Line.Points.Clear();
        for (int i = 0; i < ChainNodes.Count; i++)
        {
            if (ShouldArrangeInArc)
            {
                (float sin, float cos) = MathF.SinCos(i * degreesPerNode * Angles.ToRadians);
                ChainNodes[i].LocalPosition = new Vector2(sin, 2 * cos);
            }
            Line.Points.Add(ChainNodes[i].Position);
        }
    }
}
