using Vantorix.Desktop;

namespace Vantorix.Tests;

public class WindowTests
{
    [Theory]
    [InlineData(720, 1280, 360, 640, 360, 640)]
    [InlineData(1920, 1080, 960, 540, 360, 640)]
    [InlineData(1920, 1080, 656, 1080, 0, 0)]
    [InlineData(500, 1280, 250, 640, 360, 640)]
    public void The_finger_meets_what_the_eye_sees_in_any_window(int width, int height, float x, float y, float viewX, float viewY)
    {
        Vector2 at = Letterbox.For(width, height).ToView(new Vector2(x, y));
        Assert.True(Vector2.Distance(new Vector2(viewX, viewY), at) < 1.5f, $"{at}");
    }

    [Fact]
    public void A_palette_changes_what_it_names_and_leaves_the_rest()
    {
        Dictionary<string, Dictionary<string, string>> palettes = Palettes.Read("# skins\nskin-1 main=#112233 glow=#445566\n\nplain x=1");
        Assert.Equal("#112233", palettes["skin-1"]["main"]);
        Assert.Equal("<p fill=\"#abc\" stroke=\"#def\"/>", Palettes.Apply("<p fill=\"var(--main, #abc)\" stroke=\"var(--rim-2,#def)\"/>", ""));
    }
}
