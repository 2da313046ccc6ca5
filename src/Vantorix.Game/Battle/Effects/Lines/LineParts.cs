namespace Vantorix.Game;

/// <summary>Draws a line through a series of objects.</summary>
[Priority(30)]
public class MGLineRendererPoints : Component
{
    public Transform[] points = [];
    public LineRenderer? lr;

    protected override void Wake() => lr ??= Get<LineRenderer>();

    protected override void LateUpdate()
    {
        lr!.Points.Clear();
        foreach (Transform point in points)
            lr.Points.Add(lr.WorldSpace ? point.Position : lr.Transform.ToLocal(point.Position));
    }
}

/// <summary>Scrolls the texture along a line.</summary>
public class MGSimpleLineScroller : Component
{
    /// <summary>
    /// Speed in texture lengths per second, and length of the texture in world units; 0 keeps the line's own length.
    /// </summary>
    public float textureScrollSpeed = 8;
    public float textureLengthScale = 3;

    LineRenderer line = null!;

    protected override void Wake()
    {
        line = Get<LineRenderer>()!;
        if (textureLengthScale > 0)
            line.TextureRepeat = 1 / textureLengthScale;
    }

    protected override void Update() => line.TextureOffset -= textureScrollSpeed * Time.Delta;
}

/// <summary>Makes a line thinner, and restores its width when it is activated again.</summary>
public class MGTweenLineWidth : Component
{
    public float from = 1;
    public float to;
    public float duration = 0.2f;

    public Signal onComplete { get; } = new();

    LineRenderer lr = null!;
    Tween? twn;

    protected override void Wake() => lr = Get<LineRenderer>()!;

    protected override void OnEnable() => Restore();

    public void Play()
    {
        MGUtils.KillTween(twn);
        twn = lr.TweenWidth(to, duration).OnComplete(onComplete.Raise);
    }

    public void Restore()
    {
        MGUtils.KillTween(twn);
        lr.Width = from;
    }
}

/// <summary>Draws another line again with a different width, as a glow around it or a core inside it.</summary>
[Priority(40)]
public class MGCloneLineRenderer : Component
{
    public LineRenderer from = null!;
    public float widthMult = 1;
    public float scrollMult = 1;
    public float texScaleMultX = 1;

    LineRenderer to = null!;

    protected override void Wake() => to = Get<LineRenderer>()!;

    protected override void LateUpdate()
    {
        to.Points.Clear();
        to.Points.AddRange(from.Points);
        to.WorldSpace = from.WorldSpace;
        to.StartWidth = from.StartWidth;
        to.EndWidth = from.EndWidth;
        to.Width = from.Width * widthMult;
        to.TextureRepeat = from.TextureRepeat * texScaleMultX;
        to.TextureOffset = from.TextureOffset * scrollMult;
    }
}
