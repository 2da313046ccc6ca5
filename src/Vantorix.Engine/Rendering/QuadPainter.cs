using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Adds sprites to a draw list: whole, nine-sliced or tiled. Positions are in local units.</summary>
public readonly ref struct QuadPainter(
    DrawList list,
    ulong key,
    TextureRegion region,
    Matrix3x2 matrix,
    uint tint,
    SpriteEffects effects = default
)
{
    /// <summary>The texture rectangle is given as left, bottom, right, top.</summary>
    public void Add(Vector2 low, Vector2 high, Vector4 texture)
    {
        ref Quad quad = ref list.Add(key, region.Page);
        Vector2 half = (high - low) / 2;
        quad.Center = Vector2.Transform(low + half, matrix);
        quad.AxisX = new Vector2(matrix.M11, matrix.M12) * half.X;
        quad.AxisY = new Vector2(matrix.M21, matrix.M22) * half.Y;
        quad.Texture = texture;
        quad.Tint = tint;
        effects.Apply(ref quad);
    }

    public void Add(Vector2 low, Vector2 high) => Add(low, high, region.Texture);

    /// <summary>
    /// Adds one of several parts of a sprite. Neighbouring parts need exactly the same edge, or the graphics card
    /// sometimes leaves a gap between them.
    /// </summary>
    void AddPart(Vector2 low, Vector2 high, Vector4 texture)
    {
        Add(low, high, texture);
        if (matrix.M12 != 0 || matrix.M21 != 0)
            return;
        Vector2 from = SnapToGrid(Vector2.Transform(low, matrix));
        Vector2 half = (SnapToGrid(Vector2.Transform(high, matrix)) - from) / 2;
        ref Quad quad = ref list.Last;
        quad.Center = from + half;
        quad.AxisX.X = half.X;
        quad.AxisY.Y = half.Y;
    }

    /// <summary>Rounds to a grid much finer than pixels, on which sums are exact.</summary>
    static Vector2 SnapToGrid(Vector2 position)
    {
        const float Steps = 1 << 14;
        return Vector2.Round(position * Steps) / Steps;
    }

    public void AddSliced(Vector2 low, Vector2 high, Sprite sprite)
    {
        Vector4 border = sprite.Border;
        Vector2 size = high - low;
        // If the borders do not fit, they shrink.
        float squeezeX = size.X / Math.Max(1e-4f, border.X + border.Z);
        float squeezeY = size.Y / Math.Max(1e-4f, border.Y + border.W);
        float squeeze = Math.Min(1, Math.Min(squeezeX, squeezeY));
        Span<float> x = [low.X, low.X + border.X * squeeze, high.X - border.Z * squeeze, high.X];
        Span<float> y = [low.Y, low.Y + border.Y * squeeze, high.Y - border.W * squeeze, high.Y];
        Vector4 t = region.Texture;
        Vector2 perUnit = new Vector2(t.Z - t.X, t.W - t.Y) / sprite.Size;
        Span<float> u = [t.X, t.X + border.X * perUnit.X, t.Z - border.Z * perUnit.X, t.Z];
        Span<float> v = [t.Y, t.Y + border.Y * perUnit.Y, t.W - border.W * perUnit.Y, t.W];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                if (x[column + 1] - x[column] > 1e-5f && y[row + 1] - y[row] > 1e-5f)
                    AddPart(
                        new Vector2(x[column], y[row]),
                        new Vector2(x[column + 1], y[row + 1]),
                        new Vector4(u[column], v[row], u[column + 1], v[row + 1])
                    );
            }
        }
    }

    public void AddTiled(Vector2 low, Vector2 high, Sprite sprite)
    {
        Vector4 t = region.Texture;
        for (float y = low.Y; y < high.Y - 1e-4f; y += sprite.Size.Y)
        {
            for (float x = low.X; x < high.X - 1e-4f; x += sprite.Size.X)
            {
                Vector2 start = new(x, y);
                Vector2 end = Vector2.Min(high, start + sprite.Size);
                Vector2 visible = (end - start) / sprite.Size;
                Vector4 texture = new(t.X, t.Y, t.X + (t.Z - t.X) * visible.X, t.Y + (t.W - t.Y) * visible.Y);
                AddPart(start, end, texture);
            }
        }
    }

    /// <summary>
    /// Adds a sector of the sprite, clockwise from the top, or anticlockwise if backwards. A share of 1 is the whole
    /// sprite.
    /// </summary>
    public void AddSector(Vector2 low, Vector2 high, float share, bool backwards)
    {
        Add(low, high);
        ref Quad quad = ref list.Last;
        quad.Flags |= Quad.Sector | (backwards ? Quad.SectorBackwards : 0);
        // The shader expects the higher byte of the share first.
        uint shareInBytes = (uint)(Math.Clamp(share, 0, 1) * 255 * 256);
        quad.TopTintOrSectorShare = shareInBytes >> 8 | (shareInBytes & 255) << 8;
    }
}
