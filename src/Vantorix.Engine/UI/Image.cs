using System.Numerics;

namespace Vantorix.Engine;

public enum ImageDrawMode
{
    /// <summary>Stretched to the size of the box.</summary>
    Simple,

    /// <summary>Stretched, but the borders of the sprite keep their width.</summary>
    Sliced,

    /// <summary>Repeated to fill the box.</summary>
    Tiled,

    /// <summary>Only a part is visible, as in a progress bar.</summary>
    Filled,
}

public enum FillMethod
{
    Horizontal,
    HorizontalFromRight,
    Vertical,
    VerticalFromTop,

    /// <summary>Clockwise from the top.</summary>
    Radial,

    /// <summary>Anticlockwise from the top.</summary>
    RadialBackwards,
}

/// <summary>
/// A sprite, or a plain box if only a colour is set. If neither is set, the image is invisible, because its sprite is
/// still to come.
/// </summary>
public sealed class Image : UIGraphic
{
    public Image() => ReceivesClicks = true;

    public Sprite? Sprite { get; set; }
    public ImageDrawMode DrawMode { get; set; }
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

    protected override void AddQuads(in UIDrawState state, Color tint)
    {
        bool isUnset = Sprite == null && Color is { R: 1, G: 1, B: 1 };
        if (isUnset || !IsVisible(state, Rect.WorldBounds))
            return;
        Sprite sprite = Sprite ?? Sprite.WhitePixel;
        (Vector2 low, Vector2 high) = GetBox(sprite);
        SpriteEffects effects = Effects;
        effects.Grey = Math.Max(effects.Grey, state.Grey);
        effects.Flash = Math.Max(effects.Flash, state.Flash);
        // The painter works in world units, like sprites and their borders.
        Matrix3x2 matrix = Matrix3x2.CreateScale(Camera.PixelsPerUnit) * Transform.Matrix * state.View;
        low /= Camera.PixelsPerUnit;
        high /= Camera.PixelsPerUnit;
        bool isStretched = DrawMode is ImageDrawMode.Simple or ImageDrawMode.Filled;
        float scale = isStretched ? Sprite.GetScale(matrix) * (high.X - low.X) / sprite.Size.X : 1;
        TextureRegion region = Graphics.GetRegion(sprite, scale);
        QuadPainter painter = new(state.DrawList, state.SortKey, region, matrix, tint.Packed, effects);
        ImageDrawMode kind = Sprite == null && DrawMode != ImageDrawMode.Filled ? ImageDrawMode.Simple : DrawMode;
        switch (kind)
        {
            case ImageDrawMode.Sliced when sprite.Border != default:
                painter.AddSliced(low, high, sprite);
                break;
            case ImageDrawMode.Tiled:
                painter.AddTiled(low, high, sprite);
                break;
            case ImageDrawMode.Filled:
                ImageFill.Draw(painter, region.TextureArea, low, high, sprite, FillMethod, Math.Clamp(Fill, 0, 1));
                break;
            default:
                painter.Add(low, high);
                break;
        }
    }

    /// <summary>Returns the corners of the box, or of the part that the sprite fills if it keeps its aspect.</summary>
    (Vector2 Low, Vector2 High) GetBox(Sprite sprite)
    {
        Vector2 low = Rect.LowerLeft;
        Vector2 high = Rect.UpperRight;
        if (!KeepAspect || Sprite == null || sprite.Size is not { X: > 0, Y: > 0 })
            return (low, high);
        Vector2 size = high - low;
        Vector2 center = (low + high) / 2;
        Vector2 fittedSize = sprite.Size * Math.Min(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        return (center - fittedSize / 2, center + fittedSize / 2);
    }
}
