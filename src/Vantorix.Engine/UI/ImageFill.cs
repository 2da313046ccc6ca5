using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Draws a part of a sprite: from one side, or as a sector of a circle.</summary>
static class ImageFill
{
    /// <param name="box">The area of the whole sprite, of which only a part is filled.</param>
    /// <param name="fill">The visible share, from 0 to 1.</param>
    public static void Draw(in QuadPainter painter, Sprite sprite, Bounds box, FillMethod method, float fill)
    {
        if (fill <= 0)
            return;
        bool isRadial = method is FillMethod.Radial or FillMethod.RadialBackwards;
        Bounds part = GetVisiblePart(method, fill);
        if (sprite.Border != default && !isRadial)
            painter.AddSliced(box.Min + box.Size * part.Min, box.Min + box.Size * part.Max, sprite);
        else if (fill >= 1)
            painter.Add(box.Min, box.Max);
        else if (isRadial)
            painter.AddSector(box.Min, box.Max, fill, method == FillMethod.RadialBackwards);
        else
            painter.AddPart(box.Min, box.Max, part);
    }

    /// <summary>
    /// Returns which part of the box is visible. 0,0 is its lower left corner, and 1,1 its upper right one.
    /// </summary>
    static Bounds GetVisiblePart(FillMethod method, float fill) =>
        method switch
        {
            FillMethod.Horizontal => new Bounds(Vector2.Zero, new Vector2(fill, 1)),
            FillMethod.HorizontalFromRight => new Bounds(new Vector2(1 - fill, 0), Vector2.One),
            FillMethod.Vertical => new Bounds(Vector2.Zero, new Vector2(1, fill)),
            FillMethod.VerticalFromTop => new Bounds(new Vector2(0, 1 - fill), Vector2.One),
            _ => new Bounds(Vector2.Zero, Vector2.One),
        };
}
