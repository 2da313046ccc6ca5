using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A line through several points, optionally with a texture.</summary>
public sealed class LineRenderer : Renderer
{
    readonly Ribbon ribbon = new();

    public List<Vector2> Points { get; set; } = [];

    /// <summary>Whether the points are in world coordinates instead of those of the object.</summary>
    public bool WorldSpace { get; set; }

    /// <summary>Factor for the width of the whole line.</summary>
    public float WidthFactor { get; set; } = 1;
    public float StartWidth { get; set; } = 0.1f;
    public float EndWidth { get; set; } = 0.1f;

    /// <summary>Additional width factors, one per point. Missing ones count as 1.</summary>
    public List<float> PointWidthFactors { get; } = [];
    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White;

    public Sprite? Texture { get; set; }

    /// <summary>How often the texture repeats per unit of length; 0 stretches it over the whole line.</summary>
    public float TextureRepeat { get; set; }
    public float TextureOffset { get; set; }

    public void SetPoints(Vector2 from, Vector2 to)
    {
        Points.Clear();
        Points.Add(from);
        Points.Add(to);
    }

    protected internal override void OnSpawned() => TextureOffset = 0;

    public override Bounds Bounds
    {
        get
        {
            if (Points.Count == 0)
                return new Bounds(Transform.Position, Transform.Position);
            Vector2 low = new(float.MaxValue);
            Vector2 high = new(float.MinValue);
            foreach (Vector2 point in Points)
            {
                Vector2 position = WorldSpace ? point : Transform.ToWorld(point);
                low = Vector2.Min(low, position);
                high = Vector2.Max(high, position);
            }
            return new Bounds(low, high).Expand(WidthFactor * Math.Max(StartWidth, EndWidth));
        }
    }

    protected override bool MovesAsOne => !WorldSpace;

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        if (Points.Count < 2 || WidthFactor <= 0)
            return;
        float length = MeasureLength();
        if (length <= 0)
            return;
        // A texture that does not repeat is stretched over the whole line.
        bool textureRepeats = Texture != null && TextureRepeat > 0;
        float repeatsPerUnit = textureRepeats ? TextureRepeat : 1 / length;
        float textureStart = textureRepeats ? TextureOffset - MathF.Floor(TextureOffset) : 0;
        ribbon.Clear();
        float distance = 0;
        for (int i = 0; i < Points.Count; i++)
        {
            if (i > 0)
                distance += Vector2.Distance(Points[i - 1], Points[i]);
            float progress = distance / length;
            float pointFactor = i < PointWidthFactors.Count ? PointWidthFactors[i] : 1;
            float width = WidthFactor * (StartWidth + (EndWidth - StartWidth) * progress) * pointFactor;
            Color tint = Color * Color.Lerp(StartColor, EndColor, progress);
            ribbon.Add(Points[i], width, tint, textureStart + distance * repeatsPerUnit);
        }
        TextureRegion region = Graphics.GetRegion(Texture ?? Sprite.SoftBand);
        ribbon.Draw(list, SortKey, region, WorldSpace ? view : Transform.Matrix * view, Effects);
    }

    float MeasureLength()
    {
        float length = 0;
        for (int i = 1; i < Points.Count; i++)
            length += Vector2.Distance(Points[i - 1], Points[i]);
        return length;
    }
}
