/*
 * Runs images, texts, sprites and lines through World.RunFrame and checks the quads that arrive in
 * Graphics.DrawList. The constructor installs a loader that needs no image files and creates the
 * screen under which the UI objects are placed. Most checks go through Draw, which runs one frame
 * and returns a copy of the quads. The draw list covers the whole world, so anything else that a
 * test makes visible also counts in its result.
 */
using System.Numerics;
using Vantorix.Desktop;
using static Vantorix.Tests.TestScreen;

namespace Vantorix.Tests;

/// <summary>What is drawn for images, texts and other graphics.</summary>
public class GraphicTests : GameTest
{
    readonly Transform screen;

    public GraphicTests()
    {
        Graphics.SpriteLoader = new FakeGraphics();
        screen = Create();
    }

    sealed class FakeGraphics : ISpriteLoader
    {
        /// <summary>
        /// Every sprite gets the same region at every scale, so the number and place of quads
        /// depend only on the component under test.
        /// </summary>
        public TextureRegion Load(Sprite sprite, float scale) => new(1, new Vector4(0, 0, 1, 1));

        public void Preload(Sprite sprite) { }
    }

    [Fact]
    public void Full_progress_bar_keeps_its_rounded_ends()
    {
        Image bar = new GameObject("bar", parent: screen).Add<Image>();
        bar.Sprite = Sprite.Load("ui/bar-fill-gold");
        bar.DrawMode = ImageDrawMode.Filled;
        bar.Rect.SizeDelta = new Vector2(400, 20);
        // Counts the quads of the whole list, which works because the bar is the only graphic in
        // the world.
        int Pieces(float fill)
        {
            bar.Fill = fill;
            World.RunFrame();
            return Graphics.DrawList.Quads.Length;
        }
        int nearly = Pieces(0.95f);
        int full = Pieces(1);
        // Without this check, a bar drawn as one plain quad would pass the comparison below.
        Assert.True(nearly > 1);
        Assert.Equal(nearly, full);
    }

    [Fact]
    public void Parts_of_a_sliced_button_have_no_gaps_while_it_pulses()
    {
        Image button = new GameObject("button", parent: screen).Add<Image>();
        button.Sprite = Sprite.Load("ui/button-primary");
        button.DrawMode = ImageDrawMode.Sliced;
        button.Rect.SizeDelta = new Vector2(310, 87);
        // Small steps give about 86 scales, so the inner edges fall on many fractional positions
        // where rounding could pull neighbours apart.
        for (float scale = 0.97f; scale < 1.03f; scale += 0.0007f)
        {
            button.Transform.LocalScale = new Vector2(scale);
            Quad[] parts = Draw(button);
            // Three rows of parts have six upper and lower ends. If neighbours share exactly the
            // same number, four remain: the two outer edges and the two inner lines. Distinct
            // compares floats exactly, so even a tiny rounding difference would add a fifth.
            float[] ends =
            [
                .. parts
                    .SelectMany(static part => new[] { part.Center.Y - part.AxisY.Y, part.Center.Y + part.AxisY.Y })
                    .Distinct(),
            ];
            Assert.Equal(9, parts.Length);
            Assert.Equal(4, ends.Length);
        }
    }

    [Theory]
    [InlineData(310, 12)]
    [InlineData(12, 87)]
    public void Parts_of_a_button_that_is_smaller_than_its_borders_do_not_overlap(float width, float height)
    {
        Image button = new GameObject("button", parent: screen).Add<Image>();
        button.Sprite = Sprite.Load("ui/button-primary");
        button.DrawMode = ImageDrawMode.Sliced;
        button.Rect.SizeDelta = new Vector2(width, height);
        // The axes reach from the centre of a part to its edges, so its area is four times their
        // product. Overlapping parts would add up to more than the area of the button, and gaps to
        // less.
        float drawn = Draw(button).Sum(static part => 4 * part.AxisX.X * part.AxisY.Y);
        Assert.Equal(button.Rect.WorldBounds.Size.X * button.Rect.WorldBounds.Size.Y, drawn, 0.001f);
    }

    /// <summary>
    /// Copies the quads so that they stay valid after the next frame. The check on the component
    /// makes sure that an empty result means "not drawn" and not "switched off".
    /// </summary>
    static Quad[] Draw(Component shown)
    {
        World.RunFrame();
        Quad[] quads = [.. Graphics.DrawList.Quads];
        Assert.True(shown.IsActiveAndEnabled);
        return quads;
    }

    /// <summary>From the middle of a box to each of its edges and corners.</summary>
    static readonly Vector2[] Directions =
    [
        new(-1, -1),
        new(-1, 0),
        new(-1, 1),
        new(0, -1),
        new(0, 1),
        new(1, -1),
        new(1, 0),
        new(1, 1),
    ];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Graphic_is_drawn_while_any_part_of_it_is_inside_its_list(bool isText)
    {
        const float ListSize = 200;
        const float GraphicSize = 80;
        Mask list = new GameObject("list", parent: screen).Add<Mask>();
        list.GameObject.GetOrAdd<UIRect>().SizeDelta = new Vector2(ListSize);
        GameObject row = new("row", parent: list.Transform);
        UIGraphic graphic = isText ? row.Add<Text>() : row.Add<Image>();
        // A white image without a sprite is not drawn at all, so the image case needs another
        // colour.
        graphic.Color = Color.Black;
        graphic.Rect.SizeDelta = new Vector2(GraphicSize);
        if (graphic is Text text)
            text.Value = "Text";
        Text.Fonts = new SystemFonts(static _ => new TextureRegion(1, default));
        // The list reaches 100 from its middle and the graphic 40 from its own. At an offset of
        // (200 + 40) / 2 = 120 the graphic spans 80 to 160, so a strip of 20 is still inside. At
        // 280 it starts at 240 and must be gone.
        Assert.All(
            Directions,
            direction =>
            {
                // The middle of the graphic is outside.
                graphic.Rect.AnchoredPosition = direction * (ListSize + GraphicSize / 2) / 2;
                Assert.NotEmpty(Draw(graphic));
                graphic.Rect.AnchoredPosition = direction * (ListSize + GraphicSize);
                Assert.Empty(Draw(graphic));
            }
        );
    }

    [Fact]
    public void Sprite_is_drawn_while_any_part_of_it_is_on_the_screen()
    {
        SpriteRenderer sprite = new GameObject("sprite").Add<SpriteRenderer>();
        sprite.Sprite = Sprite.Load("icons/gold");
        Vector2 size = sprite.Bounds.Size;
        // The visible area in world units, 720 by 1280 UI units at 100 per world unit. It hides
        // the field of the same name.
        Vector2 screen = new(7.2f, 12.8f);
        Assert.All(
            Directions,
            direction =>
            {
                // The centre lies a quarter of the sprite's size beyond the edge, so another
                // quarter still reaches into the screen.
                sprite.Transform.Position = direction * (screen + size / 2) / 2;
                Assert.NotEmpty(Draw(sprite));
                sprite.Transform.Position = direction * (screen + 2 * size);
                Assert.Empty(Draw(sprite));
            }
        );
    }

    /// <summary>
    /// Without a sprite the colour decides: white stays undrawn with either alpha, while a dark
    /// colour gives a plain box. With a sprite, white is drawn as usual.
    /// </summary>
    [Theory]
    [InlineData(null, "#FFFFFF", false)]
    [InlineData(null, "#FFFFFF80", false)]
    [InlineData(null, "#050A1C", true)]
    [InlineData("icons/gold", "#FFFFFF", true)]
    public void White_image_without_a_sprite_is_not_drawn(string? picture, string colour, bool isSeen)
    {
        Image image = new GameObject("image", parent: screen).Add<Image>();
        image.Sprite = picture == null ? null : Sprite.Load(picture);
        image.Color = Color.FromHex(colour);
        image.Rect.SizeDelta = new Vector2(90, 90);
        Assert.Equal(isSeen, Draw(image).Length > 0);
    }

    [Fact]
    public void Caret_of_an_empty_field_is_visible()
    {
        InputField field = new GameObject("field", parent: screen).Add<InputField>();
        field.Rect.SizeDelta = new Vector2(300, 60);
        World.RunFrame();
        field.Focus();
        // The field has neither text nor an image of its own, so the single quad can only be the
        // caret.
        Assert.Single(Draw(field));
    }

    [Theory]
    [InlineData(false, true, false)]
    [InlineData(true, false, true)]
    public void Button_is_grey_if_it_is_disabled_itself_but_not_if_only_its_window_is(
        bool isWindowOpen,
        bool isUsable,
        bool isGrey
    )
    {
        GameObject window = new("window", parent: screen);
        window.Add<ControlGroup>().Interactable = isWindowOpen;
        Image image = new GameObject("button", parent: window.Transform).Add<Image>();
        image.Sprite = Sprite.Load("ui/button-primary");
        image.Rect.SizeDelta = new Vector2(90, 90);
        image.GameObject.Add<Button>().Interactable = isUsable;
        // Grey shows as a non-zero Effects value on the quads of the button.
        Assert.All(Draw(image), quad => Assert.Equal(isGrey, quad.Effects != 0));
    }

    [Fact]
    public void Line_has_no_gaps_at_bends_and_where_its_texture_repeats()
    {
        LineRenderer line = new GameObject("line").Add<LineRenderer>();
        line.Points.AddRange([new(-2, 0), new(0, 1), new(1, -2), new(1, 3)]);
        line.StartWidth = 0.5f;
        line.EndWidth = 0.1f;
        line.Texture = Sprite.WhitePixel;
        line.TextureRepeat = 0.7f;
        World.RunFrame();
        ReadOnlySpan<Quad> quads = Graphics.DrawList.Quads;

        // Four points make three segments, so more than six quads show that the line is cut into
        // further pieces, as the repeating texture requires.
        Assert.True(quads.Length > 6);
        // On both sides of the line, the end of each piece must meet the start of the next within
        // 0.0001 units.
        for (int i = 1; i < quads.Length; i++)
        {
            foreach (int side in new[] { -1, 1 })
                Assert.True(
                    Vector2.Distance(Corner(quads[i - 1], side, 1), Corner(quads[i], side, -1)) < 1e-4f,
                    $"piece {i}"
                );
        }

        // Takes -1 or 1 for each direction, with y running along the line. CornerOffset is added
        // at two opposite corners and subtracted at the other two, which lets a piece be wider at
        // one end or slanted at a bend.
        static Vector2 Corner(Quad quad, int x, int y) =>
            quad.Center + quad.AxisX * x + quad.AxisY * y + quad.CornerOffset * x * y;
    }

    [Fact]
    public void Screen_without_changes_allocates_almost_no_memory()
    {
        for (int i = 0; i < 20; i++)
        {
            AddButton(screen, new Vector2(0, i * 10));
            Text text = AddPart<Text>(screen, Vector2.Zero, new Vector2(200, 50));
            text.Value = $"<b>Text</b> {i}";
            text.AutoSize = true;
            text.Outline = Color.Black;
        }
        AddPart<VerticalLayout>(screen, Vector2.Zero, new Vector2(100, 100)).GameObject.Add<ContentFitter>();
        // Lets layouts, texts and buffers settle, so that only the cost of an unchanged screen is
        // measured.
        RunFrames(60);
        // The runtime itself allocates memory now and then, so the lowest of three measurements counts.
        long each = Enumerable
            .Range(0, 3)
            .Min(static _ =>
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                RunFrames(200);
                // An average per frame, rounded down by the integer division: 6199 bytes in 200
                // frames still count as 30.
                return (GC.GetAllocatedBytesForCurrentThread() - before) / 200;
            });
        Assert.InRange(each, 0, 30);
        // Makes sure that the low figure does not come from a screen on which nothing is drawn.
        Assert.True(Graphics.DrawList.Count >= 20);
    }
}
