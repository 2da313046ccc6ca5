namespace Vantorix.Game;

/// <summary>Draws a line through a series of objects.</summary>
[Priority(30)]
public class LineThroughObjects : Component
{
    public Transform[] LinkedObjects = [];

    LineRenderer line = null!;

    protected override void Wake() => line = Get<LineRenderer>()!;

    protected override void LateUpdate()
    {
        line.Points.Clear();
        foreach (Transform point in LinkedObjects)
            line.Points.Add(line.WorldSpace ? point.Position : line.Transform.ToLocal(point.Position));
    }
}

/// <summary>Scrolls the texture along a line.</summary>
public class LineScroller : Component
{
    /// <summary>In texture lengths per second.</summary>
    public float ScrollSpeed = 8;

    /// <summary>In world units; 0 keeps the line's own length.</summary>
    public float TextureLength = 3;

    LineRenderer line = null!;

    protected override void Wake()
    {
        line = Get<LineRenderer>()!;
        if (TextureLength > 0)
            line.TextureRepeat = 1 / TextureLength;
    }

    protected override void Update() => line.TextureOffset -= ScrollSpeed * Time.Delta;
}

/// <summary>Makes a line thinner, and restores its width when it is activated again.</summary>
public class LineThinner : Component
{
    public float FullWidth = 1;
    public float ThinWidth;
    public float Duration = 0.2f;

    public Signal Completed { get; } = new();

    LineRenderer line = null!;
    Tween? widthTween;

    protected override void Wake() => line = Get<LineRenderer>()!;

    protected override void OnEnable() => Restore();

    public void Play()
    {
        GameUtilities.KillTween(widthTween);
        widthTween = line.TweenWidth(ThinWidth, Duration).OnComplete(Completed.Raise);
    }

    public void Restore()
    {
        GameUtilities.KillTween(widthTween);
        line.WidthFactor = FullWidth;
    }
}

/// <summary>Draws another line again with a different width, as a glow around it or a core inside it.</summary>
[Priority(40)]
public class LineCopy : Component
{
    public LineRenderer Original = null!;
    public float WidthFactor = 1;

    LineRenderer copy = null!;

    protected override void Wake() => copy = Get<LineRenderer>()!;

    protected override void LateUpdate()
    {
        copy.Points.Clear();
        copy.Points.AddRange(Original.Points);
        copy.WorldSpace = Original.WorldSpace;
        copy.StartWidth = Original.StartWidth;
        copy.EndWidth = Original.EndWidth;
        copy.WidthFactor = Original.WidthFactor * WidthFactor;
        copy.TextureRepeat = Original.TextureRepeat;
        copy.TextureOffset = Original.TextureOffset;
    }
}
