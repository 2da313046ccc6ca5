using System.Numerics;

namespace Vantorix.Engine;

/// <summary>One shape of a font. Lengths are parts of the font size.</summary>
public struct Glyph
{
    public int Font;
    public uint Id;

    /// <summary>The first character that it stands for.</summary>
    public int Cluster;
    public float Advance;
    public Vector2 Offset;
}

/// <summary>A drawn shape: its lower left corner seen from the pen, and its size, in UI units.</summary>
public readonly record struct GlyphImage(Region Region, Vector2 Low, Vector2 Size);

/// <summary>Knows fonts. Lines, order and wrapping are the engine's own business.</summary>
public interface ITextBackend
{
    /// <summary>Screen pixels in a UI unit.</summary>
    float PixelScale { get; }

    /// <summary>Adds the shapes of a piece of text that runs in one direction, from left to right as they are seen.</summary>
    void Shape(string text, int start, int length, bool bold, bool rightToLeft, List<Glyph> into);

    /// <summary>
    /// White, to be tinted. With an outline it is the letter grown by that much on all sides; blurred it is its shadow.
    /// Quarters of a pixel move it to the right, so that letters on whole pixels keep their distances.
    /// </summary>
    GlyphImage Image(int font, uint glyph, float size, float outline, float blur, int quarter);
}

/// <summary>Without fonts texts are measured by their characters' usual widths, so that logic runs the same.</summary>
sealed class PlainText : ITextBackend
{
    public float PixelScale => 1;

    public void Shape(string text, int start, int length, bool bold, bool rightToLeft, List<Glyph> into)
    {
        for (int i = 0; i < length; i++)
        {
            int at = rightToLeft ? start + length - 1 - i : start + i;
            into.Add(new Glyph { Id = text[at], Cluster = at, Advance = WidthOf(text[at]) * (bold ? 1.06f : 1) });
        }
    }

    static float WidthOf(char c) =>
        Script.IsMark(c) || char.IsLowSurrogate(c) ? 0
        : Script.IsWide(c) || char.IsHighSurrogate(c) ? 1
        : c is ' ' or '.' or ',' or '\'' or ':' or 'i' or 'l' or 'I' or '|' or '!' ? 0.28f
        : char.IsUpper(c) || c is 'm' or 'w' ? 0.68f
        : 0.56f;

    public GlyphImage Image(int font, uint glyph, float size, float outline, float blur, int quarter) => default;
}
