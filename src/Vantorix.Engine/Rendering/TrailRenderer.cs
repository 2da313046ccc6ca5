using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A ribbon where the object has been.</summary>
public sealed class TrailRenderer : Renderer
{
    const float LeastStep = 0.04f;

    readonly List<(Vector2 At, double When)> points = [];

    public float Seconds { get; set; } = 0.3f;
    public float StartWidth { get; set; } = 0.15f;
    public float EndWidth { get; set; }
    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White.WithAlpha(0);

    public IReadOnlyList<(Vector2 At, double When)> Points => points;

    public void Clear() => points.Clear();

    protected internal override void OnEnable()
    {
        Clear();
        base.OnEnable();
    }

    protected internal override void LateUpdate()
    {
        points.RemoveAll(p => Time.Now - p.When > Seconds);
        Vector2 here = Transform.Position;
        if (points.Count == 0 || Vector2.Distance(points[^1].At, here) > LeastStep)
            points.Add((here, Time.Now));
    }

    public override Bounds Bounds
    {
        get
        {
            Vector2 low = Transform.Position, high = low;
            foreach ((Vector2 at, _) in points)
                (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
            return new Bounds(low, high).Grown(StartWidth);
        }
    }

    protected override void Emit(DrawList list, Matrix3x2 view)
    {
        Region region = Graphics.RegionOf(Sprite.White);
        for (int i = 0; i < points.Count; i++)
        {
            Vector2 to = i + 1 < points.Count ? points[i + 1].At : Transform.Position;
            float age = Math.Clamp((float)(Time.Now - points[i].When) / Seconds, 0, 1);
            QuadPainter painter = new(list, Key, region, view, (Color * Color.Lerp(StartColor, EndColor, age)).Packed, Effects);
            painter.AddLine(points[i].At, to, StartWidth + (EndWidth - StartWidth) * age, region.Texture);
        }
    }
}
