using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Draws a part of a picture: from one side, or as a slice of a clock's face.</summary>
static class ImageFill
{
    /// <summary>A slice is put together from rows of this height, in world units.</summary>
    const float Row = 0.015f;

    public static void Draw(in QuadPainter painter, Vector4 texture, Vector2 low, Vector2 high, Sprite sprite, FillMethod method, float fill)
    {
        if (fill <= 0)
            return;
        Vector2 size = high - low;
        if (fill >= 1)
            painter.Add(low, high);
        else if (method is FillMethod.Radial or FillMethod.RadialBackwards)
            Radial(painter, texture, low, high, fill, method == FillMethod.RadialBackwards);
        else if (sprite.Border != default)
            painter.AddSliced(low + size * Start(method, fill), low + size * End(method, fill), sprite);
        else
            Part(painter, texture, low, high, Start(method, fill), End(method, fill));
    }

    static Vector2 Start(FillMethod method, float fill) => method switch
    {
        FillMethod.HorizontalFromRight => new Vector2(1 - fill, 0),
        FillMethod.VerticalFromTop => new Vector2(0, 1 - fill),
        _ => Vector2.Zero,
    };

    static Vector2 End(FillMethod method, float fill) => method switch
    {
        FillMethod.Horizontal => new Vector2(fill, 1),
        FillMethod.Vertical => new Vector2(1, fill),
        _ => Vector2.One,
    };

    /// <summary>From and to are parts of the box, 0 to 1.</summary>
    static void Part(in QuadPainter painter, Vector4 t, Vector2 low, Vector2 high, Vector2 from, Vector2 to)
    {
        Vector2 size = high - low, corner = new(t.X, t.Y), span = new Vector2(t.Z, t.W) - corner;
        Vector2 a = corner + span * from, b = corner + span * to;
        painter.Add(low + size * from, low + size * to, new Vector4(a, b.X, b.Y));
    }

    static void Radial(in QuadPainter painter, Vector4 texture, Vector2 low, Vector2 high, float fill, bool backwards)
    {
        Vector2 size = high - low;
        int rows = Math.Clamp((int)(size.Y / Row), 2, 100);
        for (int i = 0; i < rows; i++)
        {
            float y = ((i + 0.5f) / rows - 0.5f) * size.Y;
            // The left half is the right one turned by half a circle.
            (float from, float to) right = Half(y, size.X / 2, fill), left = Half(-y, size.X / 2, fill - 0.5f);
            foreach ((float from, float to) in (ReadOnlySpan<(float, float)>)[right, (-left.to, -left.from)])
            {
                if (to - from < 1e-4f)
                    continue;
                float start = (backwards ? -to : from) / size.X + 0.5f;
                Part(painter, texture, low, high, new Vector2(start, (float)i / rows), new Vector2(start + (to - from) / size.X, (i + 1f) / rows));
            }
        }
    }

    /// <summary>Which part of a row right of the middle lies inside, when that much of the circle is filled from the top.</summary>
    static (float From, float To) Half(float y, float width, float fill)
    {
        if (fill <= 0)
            return (0, 0);
        if (fill >= 0.5f)
            return (0, width);
        float slope = MathF.Tan(fill * MathF.Tau);
        return fill <= 0.25f
            ? y <= 0 ? (0, 0) : (0, Math.Min(width, fill == 0.25f ? width : y * slope))
            : y >= 0 ? (0, width) : (Math.Min(width, y * slope), width);
    }
}
