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
    /// Returns the hue of <paramref name="hueSource"/> with the saturation, brightness and alpha of <paramref
    /// name="color"/>.
    /// </summary>
    public static Color Tint(Color color, Color hueSource)
    {
        (_, float saturation, float brightness) = ToHsv(color);
        return FromHsv(ToHsv(hueSource).Hue, saturation, brightness, color.A);
    }

    /// <summary>Moves hue, saturation and brightness towards those of another colour.</summary>
    /// <param name="share">From 0, which changes nothing, to 1.</param>
    public static Color TintPartly(Color color, Color target, float share)
    {
        share = Math.Clamp(share, 0, 1);
        (float h, float s, float v) = ToHsv(color);
        (float targetH, float targetS, float targetV) = ToHsv(target);
        return FromHsv(h + (targetH - h) * share, s + (targetS - s) * share, v + (targetV - v) * share, color.A);
    }

    /// <summary>
    /// The hue is a place on the colour circle, from 0 to 1. The circle has six sectors, which begin with red, yellow,
    /// green, cyan, blue and magenta.
    /// </summary>
    static (float Hue, float Saturation, float Brightness) ToHsv(Color color)
    {
        float max = MathF.Max(color.R, MathF.Max(color.G, color.B));
        float range = max - MathF.Min(color.R, MathF.Min(color.G, color.B));
        if (range <= 0)
            return (0, 0, max);
        float sector;
        if (max == color.R)
            sector = (color.G - color.B) / range;
        else if (max == color.G)
            sector = 2 + (color.B - color.R) / range;
        else
            sector = 4 + (color.R - color.G) / range;
        if (sector < 0)
            sector += 6;
        return (sector / 6, range / max, max);
    }

    static Color FromHsv(float hue, float saturation, float brightness, float alpha)
    {
        // Red, for example, fades in the sector that begins with yellow, which is sector 1. It is missing for two
        // sectors, returns in the next one, and is full for the last two. The other channels do the same later.
        float GetChannel(float firstFadingSector)
        {
            float sectorsSinceFading = (6 - firstFadingSector + hue * 6) % 6;
            float missingShare = Math.Clamp(MathF.Min(sectorsSinceFading, 4 - sectorsSinceFading), 0, 1);
            return brightness - brightness * saturation * missingShare;
        }
        return new Color(GetChannel(1), GetChannel(3), GetChannel(5), alpha);
    }
}
