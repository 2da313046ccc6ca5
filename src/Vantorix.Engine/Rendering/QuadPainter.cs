using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Adds sprites to a draw list: whole, in part, nine-sliced or tiled. The arguments low and high are the corners of the
/// drawn area, in local units.
/// </summary>
/// <param name="key">Decides what covers what; see <see cref="SortingLayers"/>.</param>
/// <param name="matrix">Converts local units to those of the view.</param>
public readonly ref struct QuadPainter(
    DrawList list,
    ulong key,
    TextureRegion region,
    Matrix3x2 matrix,
    uint tint,
    SpriteEffects effects = default
)
{
    public void Add(Vector2 low, Vector2 high) => Add(low, high, region.TextureArea);

    /// <param name="texture">Part of the texture: left, bottom, right, top.</param>
    public void Add(Vector2 low, Vector2 high, Vector4 texture)
    {
        Vector2 half = (high - low) / 2;
        AddQuad(
            center: Vector2.Transform(low + half, matrix),
            axisX: new Vector2(matrix.M11, matrix.M12) * half.X,
            axisY: new Vector2(matrix.M21, matrix.M22) * half.Y,
            texture
        );
    }

    void AddQuad(Vector2 center, Vector2 axisX, Vector2 axisY, Vector4 texture)
    {
        ref Quad quad = ref list.Add(key, region.Page);
        quad.Center = center;
        quad.AxisX = axisX;
        quad.AxisY = axisY;
        quad.TextureArea = texture;
        quad.Tint = tint;
        effects.Apply(ref quad);
    }

    /// <summary>Adds only a part of the sprite, in the place that it has in the whole.</summary>
    /// <param name="part">With the lower left corner of the sprite at 0,0 and the upper right one at 1,1.</param>
    public void AddPart(Vector2 low, Vector2 high, Bounds part)
    {
        Vector2 size = high - low;
        Vector4 texture = region.TextureArea;
        Vector2 textureLow = new(texture.Left, texture.Bottom);
        Vector2 textureSize = new Vector2(texture.Right, texture.Top) - textureLow;
        Vector2 partLow = textureLow + textureSize * part.Min;
        Vector2 partHigh = textureLow + textureSize * part.Max;
        Add(low + size * part.Min, low + size * part.Max, new Vector4(partLow, partHigh.X, partHigh.Y));
    }

    /// <summary>
    /// Adds a part that has others beside it. Neighbours need exactly the same edge, or the graphics card sometimes
    /// leaves a gap between them.
    /// </summary>
    void AddAdjoining(Vector2 low, Vector2 high, Vector4 texture)
    {
        bool isUpright = matrix.M12 == 0 && matrix.M21 == 0;
        if (!isUpright)
        {
            Add(low, high, texture);
            return;
        }
        Vector2 from = SnapToGrid(Vector2.Transform(low, matrix));
        Vector2 half = (SnapToGrid(Vector2.Transform(high, matrix)) - from) / 2;
        AddQuad(center: from + half, axisX: new Vector2(half.X, 0), axisY: new Vector2(0, half.Y), texture);
    }

    /// <summary>Rounds to a grid much finer than pixels. Sums of such numbers have no rounding errors.</summary>
    static Vector2 SnapToGrid(Vector2 position)
    {
        const float Steps = 1 << 14;
        return Vector2.Round(position * Steps) / Steps;
    }

    /// <summary>
    /// Adds the sprite in nine parts, so that its borders keep their width while the rest is stretched.
    /// </summary>
    public void AddSliced(Vector2 low, Vector2 high, Sprite sprite)
    {
        const float InvisibleSize = 1e-5f;
        Vector4 border = sprite.Border;
        Vector2 size = high - low;
        // If the borders do not fit, they shrink.
        float shrinkX = size.X / Math.Max(1e-4f, border.Left + border.Right);
        float shrinkY = size.Y / Math.Max(1e-4f, border.Bottom + border.Top);
        float shrink = Math.Min(1, Math.Min(shrinkX, shrinkY));

        // Where the columns and rows of parts begin and end: x and y in local units, u and v in the texture.
        Span<float> x = [low.X, low.X + border.Left * shrink, high.X - border.Right * shrink, high.X];
        Span<float> y = [low.Y, low.Y + border.Bottom * shrink, high.Y - border.Top * shrink, high.Y];
        Vector4 texture = region.TextureArea;
        Vector2 texturePerUnit = new Vector2(texture.Right - texture.Left, texture.Top - texture.Bottom) / sprite.Size;
        Span<float> u =
        [
            texture.Left,
            texture.Left + border.Left * texturePerUnit.X,
            texture.Right - border.Right * texturePerUnit.X,
            texture.Right,
        ];
        Span<float> v =
        [
            texture.Bottom,
            texture.Bottom + border.Bottom * texturePerUnit.Y,
            texture.Top - border.Top * texturePerUnit.Y,
            texture.Top,
        ];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                bool isVisible = x[column + 1] - x[column] > InvisibleSize && y[row + 1] - y[row] > InvisibleSize;
                if (!isVisible)
                    continue;
                AddAdjoining(
                    new Vector2(x[column], y[row]),
                    new Vector2(x[column + 1], y[row + 1]),
                    new Vector4(u[column], v[row], u[column + 1], v[row + 1])
                );
            }
        }
    }

    /// <summary>Repeats the sprite in its own size. At the right and upper edges it is cut off.</summary>
    public void AddTiled(Vector2 low, Vector2 high, Sprite sprite)
    {
        // Without this, a rounding error could begin another row or column at the end.
        const float Tolerance = 1e-4f;
        Vector4 whole = region.TextureArea;
        for (float y = low.Y; y < high.Y - Tolerance; y += sprite.Size.Y)
        {
            for (float x = low.X; x < high.X - Tolerance; x += sprite.Size.X)
            {
                Vector2 start = new(x, y);
                Vector2 end = Vector2.Min(high, start + sprite.Size);
                Vector2 visibleShare = (end - start) / sprite.Size;
                Vector4 visiblePart = new(
                    whole.Left,
                    whole.Bottom,
                    whole.Left + (whole.Right - whole.Left) * visibleShare.X,
                    whole.Bottom + (whole.Top - whole.Bottom) * visibleShare.Y
                );
                AddAdjoining(start, end, visiblePart);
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
        // The share has two bytes, and the shader expects the higher one first.
        uint shareAsNumber = (uint)(Math.Clamp(share, 0, 1) * 255 * 256);
        uint highByte = shareAsNumber >> 8;
        uint lowByte = shareAsNumber & 255;
        quad.TopTintOrSectorShare = highByte | lowByte << 8;
    }
}
