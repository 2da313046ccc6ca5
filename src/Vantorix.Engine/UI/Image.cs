using System.Numerics;

namespace Vantorix.Engine;

public enum ImageKind
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

public enum FillMethod
{
    Horizontal,
    HorizontalFromRight,
    Vertical,
    VerticalFromTop,

    /// <summary>Clockwise or anticlockwise, from the top.</summary>
    Radial,
    RadialBackwards,
}

/// <summary>
/// A sprite, or a plain box if only a colour is set. A white image without a sprite is invisible, because its sprite
/// has not been set yet.
/// </summary>
public sealed class Image : UIGraphic
{
    public Image() => TakesTaps = true;

    public Sprite? Sprite { get; set; }
    public ImageKind Kind { get; set; }
    public FillMethod FillMethod { get; set; }

    /// <summary>Visible share of a filled image, 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    /// <summary>Whether the sprite keeps its proportions within the box.</summary>
    public bool KeepAspect { get; set; }

    public SpriteEffects Effects;

    public void ResizeToSprite()
    {
        if (Sprite != null)
            Rect.SizeDelta = Sprite.Size * Camera.PixelsPerUnit;
    }

    protected override void AddQuads(in UIDrawState pen, Color tint)
    {
        if ((Sprite == null && Color is { R: 1, G: 1, B: 1 }) || !IsVisible(pen, Rect.WorldBounds))
            return;
        Sprite sprite = Sprite ?? Sprite.White;
        (Vector2 low, Vector2 high) = Box(sprite);
        SpriteEffects effects = Effects;
        effects.Grey = Math.Max(effects.Grey, pen.Grey);
        effects.Flash = Math.Max(effects.Flash, pen.Flash);
        // The painter works in world units, like sprites and their borders.
        Matrix3x2 matrix = Matrix3x2.CreateScale(Camera.PixelsPerUnit) * Transform.Matrix * pen.View;
        low /= Camera.PixelsPerUnit;
        high /= Camera.PixelsPerUnit;
        bool isStretched = Kind is ImageKind.Simple or ImageKind.Filled;
        float scale = isStretched ? Sprite.ScaleOf(matrix) * (high.X - low.X) / sprite.Size.X : 1;
        TextureRegion region = Graphics.RegionOf(sprite, scale);
        QuadPainter painter = new(pen.DrawList, pen.SortKey, region, matrix, tint.Packed, effects);
        ImageKind kind = Sprite == null && Kind != ImageKind.Filled ? ImageKind.Simple : Kind;
        switch (kind)
        {
            case ImageKind.Sliced when sprite.Border != default:
                painter.AddSliced(low, high, sprite);
                break;
            case ImageKind.Tiled:
                painter.AddTiled(low, high, sprite);
                break;
            case ImageKind.Filled:
                ImageFill.Draw(painter, region.Texture, low, high, sprite, FillMethod, Math.Clamp(Fill, 0, 1));
                break;
            default:
                painter.Add(low, high);
                break;
        }
    }

    /// <summary>Returns the corners of the box, or of the part that the sprite fills if it keeps its aspect.</summary>
    (Vector2 Low, Vector2 High) Box(Sprite sprite)
    {
        Vector2 low = Rect.LowerLeft;
        Vector2 high = Rect.UpperRight;
        if (!KeepAspect || Sprite == null || sprite.Size is not { X: > 0, Y: > 0 })
            return (low, high);
        Vector2 size = high - low;
        Vector2 middle = (low + high) / 2;
        Vector2 fitted = sprite.Size * Math.Min(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        return (middle - fitted / 2, middle + fitted / 2);
    }
}
