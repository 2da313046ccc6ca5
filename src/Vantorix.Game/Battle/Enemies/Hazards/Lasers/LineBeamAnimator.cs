namespace Vantorix.Game;

/// <summary>Stretches an animated beam between two positions, or along a chain of them.</summary>
public partial class LineBeamAnimator : Component
{
    public bool reversed;
    public bool updateStartPos = true;
    public bool updateEndPos = true;
    public bool updateSize = true;
    public List<Transform> chainNodes = [];

    /// <summary>Whether to arrange the chain's nodes in half an ellipse.</summary>
    public bool autoArc;

    /// <summary>Effect at the far end of the beam.</summary>
    public Transform? impact;
    public float textureScrollSpeed = 8;

    /// <summary>World units covered by one repeat of the texture; 0 keeps the line's own setting.</summary>
    public float textureLengthScale = 3;
    public Vector2 startPos;
    public Vector2 endPos;
    public Transform? startObj;
    public Transform? endObj;
    public float widthMult = 1;
    public float maxMult = 3;
    public float minWidth = 1.5f;
    public float maxWidth = 3;
    public LineRenderer line = null!;

    protected override void Wake() => line ??= Get<LineRenderer>()!;

    protected override void OnEnable()
    {
        chainNodes.ForEach(static node => node.GameObject.SetActive(true));
        UpdateBeam();
    }

    protected override void OnDisable()
    {
        foreach (Transform node in chainNodes)
        {
            if (node.IsAlive())
                node.GameObject.SetActive(false);
        }
    }

    protected override void LateUpdate() => UpdateBeam();

    public void UpdateBeam()
    {
        if (startObj.IsAlive())
            Transform.Position = startObj.Position;
        if (updateStartPos)
            startPos = Transform.Position;
        if (updateEndPos && endObj.IsAlive())
            endPos = endObj.Position;
        if (updateSize)
        {
            float widthPerMult = maxMult > 1 ? (maxWidth - minWidth) / (maxMult - 1) : 0;
            line.StartWidth = line.EndWidth = minWidth + widthPerMult * (widthMult - 1);
        }
        line.WorldSpace = true;
        if (chainNodes.Count >= 2)
            FollowChain();
        else
            line.SetPoints(reversed ? endPos : startPos, reversed ? startPos : endPos);
        if (impact.IsAlive())
            impact.Position = endPos;
        if (textureLengthScale > 0)
            line.TextureRepeat = 1 / textureLengthScale;
        line.TextureOffset -= textureScrollSpeed * Time.Delta;
    }

    void FollowChain()
    {
        int degreesPerNode = 180 / (chainNodes.Count - 1);
        line.Points.Clear();
        for (int i = 0; i < chainNodes.Count; i++)
        {
            if (autoArc)
            {
                (float sin, float cos) = MathF.SinCos(i * degreesPerNode * Angles.ToRadians);
                chainNodes[i].LocalPosition = new Vector2(sin, 2 * cos);
            }
            line.Points.Add(chainNodes[i].Position);
        }
    }
}
