/*
 * Checks how palettes are read from text, put into SVG markup in place of its colour variables,
 * and asked for the main colour of a loaded sprite.
 */
namespace Vantorix.Tests;

public class PaletteTests
{
    /// <summary>
    /// A variable without an entry falls back to its own default: "rim-2" is not named and becomes
    /// #def, with or without a space after the comma.
    /// </summary>
    [Fact]
    public void Palette_replaces_only_the_colours_that_it_names() =>
        Assert.Equal(
            """<p fill="#112233" stroke="#def"/>""",
            Palettes.Apply("""<p fill="var(--main, #abc)" stroke="var(--rim-2,#def)"/>""", "main=#112233")
        );

    [Fact]
    public void Each_line_of_the_file_is_a_palette_unless_it_is_a_comment()
    {
        // The blank line yields no palette either.
        Dictionary<string, Dictionary<string, string>> palettes = Palettes.Read(
            "# skins\nskin-1 main=#112233 glow=#445566\n\nplain x=1"
        );
        Assert.Equal(["skin-1", "plain"], palettes.Keys);
        Assert.Equal("#112233", palettes["skin-1"]["main"]);
    }

    [Fact]
    public void Enemy_breaks_into_fragments_in_the_main_colour_of_its_current_palette()
    {
        const string Colour = "#112233";
        Sprite enemy = Sprite.Load("enemies/e01-body", $"main={Colour}");
        Assert.Equal(Color.FromHex(Colour), Palettes.GetMainColor(enemy));
    }
}
