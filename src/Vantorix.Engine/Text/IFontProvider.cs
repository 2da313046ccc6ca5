using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A glyph of a font. Lengths are relative to the font size.</summary>
public struct Glyph
{
    /// <summary>Number of the font, which only the font provider understands.</summary>
    public int Font;
    public uint Id;

    /// <summary>Index of the first character that the glyph represents.</summary>
    public int CharacterIndex;
    public float Width;

    /// <summary>Offset from where the glyph would normally be, as for a mark above a letter.</summary>
    public Vector2 Offset;
}

/// <summary>A rendered glyph. Lengths are in UI units.</summary>
/// <param name="LowerLeft">Its lower left corner, relative to the position of the glyph on the baseline.</param>
public readonly record struct GlyphImage(TextureRegion Region, Vector2 LowerLeft, Vector2 Size);

/// <summary>Provides fonts. The engine itself takes care of lines, writing direction and wrapping.</summary>
public interface IFontProvider
{
    /// <summary>Screen pixels per UI unit.</summary>
    float PixelScale { get; }

    /// <summary>
    /// Adds the glyphs for a piece of text that runs in a single direction. They are in visual order, from left to
    /// right.
    /// </summary>
    void AddGlyphs(string text, int start, int length, bool bold, bool rightToLeft, List<Glyph> glyphs);

    /// <summary>
    /// Returns a white image of the glyph, to be tinted. An outline enlarges it by that width on all sides, and a blur
    /// turns it into a shadow.
    /// </summary>
    /// <param name="shiftQuarters">
    /// By how many quarters of a pixel the glyph is shifted to the right within its image. This keeps the spacing even,
    /// although the images are drawn at whole pixels.
    /// </param>
    GlyphImage RenderGlyph(int font, uint glyph, float size, float outline, float blur, int shiftQuarters);
}
