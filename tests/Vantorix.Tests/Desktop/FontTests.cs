using Vantorix.Desktop;

namespace Vantorix.Tests;

public class FontTests
{
    [Fact]
    public void Character_missing_in_all_fonts_takes_no_space_and_does_not_affect_its_neighbours()
    {
        const string Undrawable = "\U0010FFFD";
        SystemFonts fonts = new(static _ => default);
        List<Glyph> plain = [];
        List<Glyph> mixed = [];
        fonts.AddGlyphs("ab", 0, 2, bold: false, rightToLeft: false, plain);
        fonts.AddGlyphs($"a{Undrawable}b", 0, 4, bold: false, rightToLeft: false, mixed);
        Assert.Equal(plain.Sum(static glyph => glyph.Width), mixed.Sum(static glyph => glyph.Width), 0.02f);
        Assert.Equal([0, 1, 3], mixed.Select(static glyph => glyph.CharacterIndex));
        Assert.Equal(default, fonts.RenderGlyph(mixed[1].Font, mixed[1].Id, 20, 0, 0, 0));
    }
}
