namespace Vantorix.Engine;

/// <summary>
/// Used without a window, where there are no fonts. It measures texts by typical character widths, so that layouts and
/// scrolling work all the same.
/// </summary>
sealed class EstimatedFonts : IFontProvider
{
    const float BoldFactor = 1.06f;

    public float PixelScale => 1;

    public void AddGlyphs(string text, int start, int length, bool bold, bool rightToLeft, List<Glyph> glyphs)
    {
        for (int i = 0; i < length; i++)
        {
            int index = rightToLeft ? start + length - 1 - i : start + i;
            glyphs.Add(
                new Glyph
                {
                    Id = text[index],
                    CharacterIndex = index,
                    Width = EstimateWidth(text[index]) * (bold ? BoldFactor : 1),
                }
            );
        }
    }

    /// <summary>Returns a typical width, relative to the font size.</summary>
    static float EstimateWidth(char c)
    {
        if (UnicodeScript.IsMark(c) || char.IsLowSurrogate(c))
            return 0;
        if (UnicodeScript.IsWide(c) || char.IsHighSurrogate(c))
            return 1;
        if (c is ' ' or '.' or ',' or '\'' or ':' or 'i' or 'l' or 'I' or '|' or '!')
            return 0.28f;
        return char.IsUpper(c) || c is 'm' or 'w' ? 0.68f : 0.56f;
    }

    public GlyphImage RenderGlyph(int font, uint glyph, float size, float outline, float blur, int shiftQuarters) =>
        default;
}
