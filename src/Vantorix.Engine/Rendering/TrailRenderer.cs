using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A ribbon along the object's recent path.</summary>
public sealed class TrailRenderer : Renderer
{
    /// <summary>How far the object must move before another point is added, in world units.</summary>
    const float MinStep = 0.04f;

    /// <summary>Where the object was at what time, from the oldest point to the newest.</summary>
    readonly List<(Vector2 Position, double Time)> points = [];
    readonly Ribbon ribbon = new();

    /// <summary>How long each point of the trail stays visible.</summary>
    public float Seconds { get; set; } = 0.3f;

    /// <summary>Width at the object.</summary>
    public float StartWidth { get; set; } = 0.15f;
    public float EndWidth { get; set; }
    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White.WithAlpha(0);

    /// <summary>Stretched over the whole trail; null for a plain band.</summary>
    public Sprite? Texture { get; set; }

    public IReadOnlyList<(Vector2 Position, double Time)> Points => points;

    public void Clear() => points.Clear();

    protected internal override void OnEnable()
    {
        Clear();
        base.OnEnable();
    }

    protected internal override void LateUpdate()
    {
        int expired = 0;
        while (expired < points.Count && Time.Now - points[expired].Time > Seconds)
            expired++;
        points.RemoveRange(0, expired);
        Vector2 position = Transform.Position;
        if (points.Count == 0 || Vector2.Distance(points[^1].Position, position) > MinStep)
            points.Add((position, Time.Now));
    }

    public override Bounds Bounds
    {
        get
        {
            Vector2 low = Transform.Position;
            Vector2 high = low;
            foreach ((Vector2 position, _) in points)
            {
                low = Vector2.Min(low, position);
                high = Vector2.Max(high, position);
            }
            return new Bounds(low, high).Expand(StartWidth);
        }
    }

    protected override bool MovesAsOne => false;

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        ribbon.Clear();
        foreach ((Vector2 position, double time) in points)
            Add(position, Math.Clamp((float)(Time.Now - time) / Seconds, 0, 1));
        Add(Transform.Position, 0);
        ribbon.Draw(list, SortKey, Graphics.GetRegion(Texture ?? Sprite.SoftBand), view, Effects);
    }

    /// <summary>Adds a point of the ribbon. Its age is 0 at the object and 1 at the end of the trail.</summary>
    void Add(Vector2 position, float age)
    {
        float width = StartWidth + (EndWidth - StartWidth) * age;
        Color tint = Color * Color.Lerp(StartColor, EndColor, age);
        ribbon.Add(position, width, tint, 1 - age);
    }
}
