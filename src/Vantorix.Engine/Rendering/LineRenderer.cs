using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A line through points, with a picture along it if wanted.</summary>
public sealed class LineRenderer : Renderer
{
    public List<Vector2> Points { get; set; } = [];
    public bool WorldSpace { get; set; }

    /// <summary>Multiplies the widths at both ends.</summary>
    public float Width { get; set; } = 1;
    public float StartWidth { get; set; } = 0.1f;
    public float EndWidth { get; set; } = 0.1f;
    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White;

    public Sprite? Texture { get; set; }

    /// <summary>How often the picture repeats in a unit of length; 0 stretches it over each piece.</summary>
    public float TextureRepeat { get; set; }
    public float TextureOffset { get; set; }

    public void SetPoints(Vector2 from, Vector2 to)
    {
        Points.Clear();
        Points.Add(from);
        Points.Add(to);
    }

    public override Bounds Bounds
    {
        get
        {
            if (Points.Count == 0)
                return new Bounds(Transform.Position, Transform.Position);
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (Vector2 point in Points)
            {
                Vector2 at = WorldSpace ? point : Transform.ToWorld(point);
                (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
            }
            return new Bounds(low, high).Grown(Width * Math.Max(StartWidth, EndWidth));
        }
    }

    protected override void Emit(DrawList list, Matrix3x2 view)
    {
        if (Points.Count < 2 || Width <= 0)
            return;
        Region region = Graphics.RegionOf(Texture ?? Sprite.White);
        Matrix3x2 matrix = WorldSpace ? view : Transform.Matrix * view;
        for (int i = 1; i < Points.Count; i++)
        {
            float t = Points.Count == 2 ? 0.5f : (i - 0.5f) / (Points.Count - 1);
            Color color = Color * Color.Lerp(StartColor, EndColor, t);
            QuadPainter painter = new(list, Key, region, matrix, color.Packed, Effects);
            AddPiece(painter, Points[i - 1], Points[i], Width * (StartWidth + (EndWidth - StartWidth) * t), region.Texture);
        }
    }

    void AddPiece(QuadPainter painter, Vector2 from, Vector2 to, float width, Vector4 texture)
    {
        float length = Vector2.Distance(from, to);
        if (Texture == null || TextureRepeat <= 0 || length <= 0)
        {
            painter.AddLine(from, to, width, texture);
            return;
        }
        float each = 1 / TextureRepeat;
        float start = -(TextureOffset - MathF.Floor(TextureOffset)) * each;
        for (float at = start; at < length; at += each)
        {
            float a = Math.Max(0, at), b = Math.Min(length, at + each);
            float low = (a - at) / each, high = (b - at) / each, rise = texture.W - texture.Y;
            painter.AddLine(
                Vector2.Lerp(from, to, a / length), Vector2.Lerp(from, to, b / length), width,
                new Vector4(texture.X, texture.Y + rise * low, texture.Z, texture.Y + rise * high));
        }
    }
}
