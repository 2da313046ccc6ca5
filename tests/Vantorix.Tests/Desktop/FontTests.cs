/*
 * Checks how SystemFonts turns text into glyphs: characters without a glyph, joined Arabic
 * letters, and coverage of the supported languages. AddGlyphs appends to the list it is given, so
 * a new list is used for each text.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class FontTests
{
    [Fact]
    public void Character_missing_in_all_fonts_takes_no_space_and_does_not_affect_its_neighbours()
    {
        // A private-use character that takes two UTF-16 units. The mixed text is therefore 4 long,
        // and its "b" has index 3.
        const string Undrawable = "\U0010FFFD";
        SystemFonts fonts = new(static _ => default);
        List<Glyph> plain = [];
        List<Glyph> mixed = [];
        fonts.AddGlyphs("ab", 0, 2, bold: false, rightToLeft: false, plain);
        fonts.AddGlyphs($"a{Undrawable}b", 0, 4, bold: false, rightToLeft: false, mixed);
        Assert.Equal(plain.Sum(static glyph => glyph.Width), mixed.Sum(static glyph => glyph.Width), 0.02f);
        Assert.Equal([0, 1, 3], mixed.Select(static glyph => glyph.CharacterIndex));
        // Rendering the missing character gives an empty result and does not throw.
        Assert.Equal(default, fonts.RenderGlyph(mixed[1].Font, mixed[1].Id, 20, 0, 0, 0));
    }

    [Fact]
    public void Arabic_letters_are_joined()
    {
        SystemFonts fonts = new(static _ => default);
        List<Glyph> word = [];
        List<Glyph> alone = [];
        fonts.AddGlyphs("سسس", 0, 3, false, true, word);
        fonts.AddGlyphs("س", 0, 1, false, true, alone);
        Assert.Equal(3, word.Count);
        // The same letter has a different shape at the start, in the middle, at the end and alone,
        // which makes four glyphs.
        Assert.Equal(4, word.Concat(alone).Select(g => g.Id).Distinct().Count());
        // Glyphs are listed from left to right, so the last letter of the word comes first.
        Assert.Equal([2, 1, 0], word.Select(g => g.CharacterIndex));
    }

    [Fact]
    public void Fonts_have_glyphs_for_every_supported_language()
    {
        SystemFonts fonts = new(static _ => default);
        foreach (
            string sample in (string[])
                ["Ağız İğne", "Tiếng Việt ở", "Привет", "مرحبا", "นักบิน", "飞行员", "パイロット", "조종사"]
        )
        {
            List<Glyph> glyphs = [];
            fonts.AddGlyphs(sample, 0, sample.Length, true, sample == "مرحبا", glyphs);
            // Glyph 0 is the one a font shows for a character it lacks.
            Assert.DoesNotContain(glyphs, g => g.Id == 0);
        }
    }
}
