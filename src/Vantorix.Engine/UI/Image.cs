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
/// A sprite, or a plain box if only a colour is set. If neither is set, so that the colour is white, the image is
/// invisible: its sprite is probably still to come.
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
        bool isPlainBox = Sprite == null;
        bool hasDefaultColor = Color is { R: 1, G: 1, B: 1 };
        if (isPlainBox && hasDefaultColor || !IsVisible(state, Rect.WorldBounds))
            return;
        Sprite drawnSprite = Sprite ?? Sprite.WhitePixel;
        Bounds box = GetBox();
        SpriteEffects effects = Effects;
        effects.Grey = Math.Max(effects.Grey, state.Grey);
        effects.Flash = Math.Max(effects.Flash, state.Flash);
        Matrix3x2 matrix = Matrix3x2.CreateScale(Camera.PixelsPerUnit) * Transform.Matrix * state.View;
        bool isStretched = DrawMode is ImageDrawMode.Simple or ImageDrawMode.Filled;
        float scale = isStretched ? Sprite.GetScale(matrix) * box.Size.X / drawnSprite.Size.X : 1;
        TextureRegion region = Graphics.GetRegion(drawnSprite, scale);
        QuadPainter painter = new(state.DrawList, state.SortKey, region, matrix, tint.Packed, effects);
        switch (DrawMode)
        {
            case ImageDrawMode.Filled:
                ImageFill.Draw(painter, drawnSprite, box, FillMethod, Math.Clamp(Fill, 0, 1));
                break;
            case ImageDrawMode.Tiled when !isPlainBox:
                painter.AddTiled(box.Min, box.Max, drawnSprite);
                break;
            case ImageDrawMode.Sliced when drawnSprite.Border != default:
                painter.AddSliced(box.Min, box.Max, drawnSprite);
                break;
            default:
                painter.Add(box.Min, box.Max);
                break;
        }
    }

    /// <summary>
    /// Returns the area of the rectangle, or of the part that the sprite fills if it keeps its proportions. It is in
    /// world units, like sprites and their borders.
    /// </summary>
    Bounds GetBox()
    {
        Vector2 low = Rect.LowerLeft;
        Vector2 high = Rect.UpperRight;
        if (KeepAspect && Sprite?.Size is { X: > 0, Y: > 0 } spriteSize)
        {
            Vector2 size = high - low;
            Vector2 center = (low + high) / 2;
            Vector2 fittedSize = spriteSize * Math.Min(size.X / spriteSize.X, size.Y / spriteSize.Y);
            low = center - fittedSize / 2;
            high = center + fittedSize / 2;
        }
        return new Bounds(low / Camera.PixelsPerUnit, high / Camera.PixelsPerUnit);
    }
}
