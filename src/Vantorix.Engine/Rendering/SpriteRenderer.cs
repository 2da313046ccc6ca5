using System.Numerics;

namespace Vantorix.Engine;

public enum DrawMode
{
    Simple,
    Sliced,
    Tiled,
}

public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    /// <summary>
    /// Whether the sprite is continued beside the view if the window is wider (<see cref="Quad.MirroredOutside"/>).
    /// </summary>
    public bool IsMirroredOutside { get; set; }

    /// <summary>Whether the part outside the view is drawn if the window is wider.</summary>
    public bool IsDrawnOutside { get; set; }
    public DrawMode DrawMode { get; set; }

    /// <summary>Size of a sliced or tiled sprite, in world units; 0 uses the sprite's own.</summary>
    public Vector2 Size { get; set; }

    Vector2 DrawnSize => DrawMode == DrawMode.Simple || Size == default ? Sprite?.Size ?? default : Size;

    public override Bounds Bounds
    {
        get
        {
            Matrix3x2 matrix = Transform.Matrix;
            Vector2 extent = DrawnSize;
            Vector2 middle = Vector2.Transform(extent * (new Vector2(0.5f) - (Sprite?.Pivot ?? default)), matrix);
            Vector2 half = new(
                (MathF.Abs(matrix.M11) * extent.X + MathF.Abs(matrix.M21) * extent.Y) / 2,
                (MathF.Abs(matrix.M12) * extent.X + MathF.Abs(matrix.M22) * extent.Y) / 2
            );
            return new Bounds(middle - half, middle + half);
        }
    }

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        if (Sprite == null)
            return;
        Matrix3x2 matrix = Transform.Matrix * view;
        TextureRegion region = Graphics.RegionOf(Sprite, DrawMode == DrawMode.Simple ? Sprite.ScaleOf(matrix) : 1);
        Vector2 extent = DrawnSize;
        Vector2 low = -extent * Sprite.Pivot;
        QuadPainter painter = new(list, SortKey, region, matrix, Color.Packed, Effects);
        if (DrawMode == DrawMode.Simple || Size == default)
            painter.Add(low, low + extent, Flipped(region.Texture));
        else if (DrawMode == DrawMode.Sliced)
            painter.AddSliced(low, low + extent, Sprite);
        else
            painter.AddTiled(low, low + extent, Sprite);
        if (IsMirroredOutside)
            list.Last.Flags |= Quad.MirroredOutside;
        if (IsDrawnOutside)
            list.Last.Flags |= Quad.DrawnOutside;
    }

    Vector4 Flipped(Vector4 t) =>
        (FlipX, FlipY) switch
        {
            (false, false) => t,
            (true, false) => new Vector4(t.Z, t.Y, t.X, t.W),
            (false, true) => new Vector4(t.X, t.W, t.Z, t.Y),
            _ => new Vector4(t.Z, t.W, t.X, t.Y),
        };
}
