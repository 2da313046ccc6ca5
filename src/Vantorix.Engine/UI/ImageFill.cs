using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Draws a part of a sprite: from one side, or as a sector of a circle.</summary>
static class ImageFill
{
    public static void Draw(
        in QuadPainter painter,
        Vector4 texture,
        Vector2 low,
        Vector2 high,
        Sprite sprite,
        FillMethod method,
        float fill
    )
    {
        if (fill <= 0)
            return;
        Vector2 size = high - low;
        bool isRadial = method is FillMethod.Radial or FillMethod.RadialBackwards;
        if (sprite.Border != default && !isRadial)
            painter.AddSliced(
                low + size * GetLowCorner(method, fill),
                low + size * GetHighCorner(method, fill),
                sprite
            );
        else if (fill >= 1)
            painter.Add(low, high);
        else if (isRadial)
            painter.AddSector(low, high, fill, method == FillMethod.RadialBackwards);
        else
            DrawPart(painter, texture, low, high, GetLowCorner(method, fill), GetHighCorner(method, fill));
    }

    /// <summary>Returns the lower left corner of the visible part, as a position of 0 to 1 within the box.</summary>
    static Vector2 GetLowCorner(FillMethod method, float fill) =>
        method switch
        {
            FillMethod.HorizontalFromRight => new Vector2(1 - fill, 0),
            FillMethod.VerticalFromTop => new Vector2(0, 1 - fill),
            _ => Vector2.Zero,
        };

    /// <summary>Returns the upper right corner of the visible part.</summary>
    static Vector2 GetHighCorner(FillMethod method, float fill) =>
        method switch
        {
            FillMethod.Horizontal => new Vector2(fill, 1),
            FillMethod.Vertical => new Vector2(1, fill),
            _ => Vector2.One,
        };

    /// <summary>Draws a part of the sprite. From and to are positions within the box, 0 to 1.</summary>
    static void DrawPart(in QuadPainter painter, Vector4 texture, Vector2 low, Vector2 high, Vector2 from, Vector2 to)
    {
        Vector2 size = high - low;
        Vector2 textureLow = new(texture.Left, texture.Bottom);
        Vector2 textureSize = new Vector2(texture.Right, texture.Top) - textureLow;
        Vector2 partLow = textureLow + textureSize * from;
        Vector2 partHigh = textureLow + textureSize * to;
        painter.Add(low + size * from, low + size * to, new Vector4(partLow, partHigh.X, partHigh.Y));
    }
}
