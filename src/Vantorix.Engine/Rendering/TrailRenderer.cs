using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A ribbon along the object's recent path.</summary>
public sealed class TrailRenderer : Renderer
{
    const float MinStep = 0.04f;

    readonly List<(Vector2 At, double When)> points = [];
    readonly Ribbon ribbon = new();

    public float Seconds { get; set; } = 0.3f;
    public float StartWidth { get; set; } = 0.15f;
    public float EndWidth { get; set; }
    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White.WithAlpha(0);

    /// <summary>Stretched over the whole trail; null for a plain band.</summary>
    public Sprite? Texture { get; set; }

    public IReadOnlyList<(Vector2 At, double When)> Points => points;

    public void Clear() => points.Clear();

    protected internal override void OnEnable()
    {
        Clear();
        base.OnEnable();
    }

    protected internal override void LateUpdate()
    {
        int old = 0;
        while (old < points.Count && Time.Now - points[old].When > Seconds)
            old++;
        points.RemoveRange(0, old);
        Vector2 here = Transform.Position;
        if (points.Count == 0 || Vector2.Distance(points[^1].At, here) > MinStep)
            points.Add((here, Time.Now));
    }

    public override Bounds Bounds
    {
        get
        {
            Vector2 low = Transform.Position;
            Vector2 high = low;
            foreach ((Vector2 at, _) in points)
                (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
            return new Bounds(low, high).Grown(StartWidth);
        }
    }

    protected override bool MovesAsOne => false;

    protected override void Emit(DrawList list, Matrix3x2 view)
    {
        ribbon.Clear();
        for (int i = 0; i < points.Count; i++)
            Add(points[i].At, Math.Clamp((float)(Time.Now - points[i].When) / Seconds, 0, 1));
        Add(Transform.Position, 0);
        ribbon.Draw(list, Key, Graphics.RegionOf(Texture ?? Sprite.Band), view, Effects);
    }

    void Add(Vector2 at, float age) =>
        ribbon.Add(
            at,
            StartWidth + (EndWidth - StartWidth) * age,
            Color * Color.Lerp(StartColor, EndColor, age),
            1 - age
        );
}
