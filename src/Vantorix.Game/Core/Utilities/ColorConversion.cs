namespace Vantorix.Game;

/// <summary>Converts and tints colours.</summary>
public static class ColorConversion
{
    /// <summary>Converts the first six hex digits to an opaque colour.</summary>
    public static Color FromHex(string hexColor)
    {
        float Channel(int index) =>
            (16 * TextEncoding.HexDigitToInt(hexColor[index]) + TextEncoding.HexDigitToInt(hexColor[index + 1])) / 255f;
        return new Color(Channel(0), Channel(2), Channel(4));
    }

    /// <summary>
    /// Returns the hue of <paramref name="toBaseColor"/> with the saturation, brightness and alpha of <paramref
    /// name="fromColor"/>.
    /// </summary>
    public static Color Tint(Color fromColor, Color toBaseColor)
    {
        (_, float s, float v) = ToHsv(fromColor);
        return FromHsv(ToHsv(toBaseColor).H, s, v, fromColor.A);
    }

    /// <param name="share">From 0, which changes nothing, to 1.</param>
    public static Color TintPartly(Color fromColor, Color toColor, float share)
    {
        share = Math.Clamp(share, 0, 1);
        (float h, float s, float v) = ToHsv(fromColor);
        (float toH, float toS, float toV) = ToHsv(toColor);
        return FromHsv(h + (toH - h) * share, s + (toS - s) * share, v + (toV - v) * share, fromColor.A);
    }

    static (float H, float S, float V) ToHsv(Color c)
    {
        float max = MathF.Max(c.R, MathF.Max(c.G, c.B));
        float range = max - MathF.Min(c.R, MathF.Min(c.G, c.B));
        if (range <= 0)
            return (0, 0, max);
        // The hue in sixths of the colour circle.
        float sector;
        if (max == c.R)
            sector = (c.G - c.B) / range;
        else if (max == c.G)
            sector = 2 + (c.B - c.R) / range;
        else
            sector = 4 + (c.R - c.G) / range;
        if (sector < 0)
            sector += 6;
        return (sector / 6, range / max, max);
    }

    /// <summary>The standard formula: all channels have the same curve, shifted along the colour circle.</summary>
    static Color FromHsv(float h, float s, float v, float alpha)
    {
        float Channel(float shift)
        {
            float k = (shift + h * 6) % 6;
            return v - v * s * Math.Clamp(MathF.Min(k, 4 - k), 0, 1);
        }
        return new Color(Channel(5), Channel(3), Channel(1), alpha);
    }
}
