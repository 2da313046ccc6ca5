using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Vantorix.Desktop;

/// <summary>One font of the system, ready to shape text and to draw letters.</summary>
sealed class FontFace
{
    readonly HarfBuzzSharp.Font shaper;
    readonly int unitsPerEm;
    readonly SKFont font;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        font = new SKFont(typeface);
        using Blob blob = typeface.OpenStream(out int index).ToHarfBuzzBlob();
        using Face face = new(blob, index);
        unitsPerEm = Math.Max(1, typeface.UnitsPerEm);
        shaper = new HarfBuzzSharp.Font(face);
        shaper.SetFunctionsOpenType();
        shaper.SetScale(unitsPerEm, unitsPerEm);
    }

    public SKTypeface Typeface { get; }

    public bool Has(int codepoint) => font.ContainsGlyph(codepoint);

    /// <summary>Replaces the text in the buffer with glyphs. Returns the unit of their lengths.</summary>
    public float ConvertToGlyphs(HarfBuzzSharp.Buffer buffer)
    {
        shaper.Shape(buffer);
        return 1f / unitsPerEm;
    }
}
