using System.Numerics;
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class DrawListTests : GameTest
{
    [Fact]
    public void Quads_are_sorted_from_back_to_front_and_equal_keys_keep_their_order()
    {
        DrawList list = new();
        (string Layer, int Order)[] added =
        [
            ("EnemyBullets", 0),
            ("Default", 5),
            ("Default", -3),
            ("Background", 900),
            ("Default", 5),
            ("Screen", -100),
        ];
        foreach ((string layer, int order) in added)
            list.Add(SortingLayers.CreateSortKey(SortingLayers.IndexOf(layer), order), 1);
        Assert.Equal([3, 2, 1, 4, 0, 5], list.Sort().ToArray());
    }

    /// <summary>Each key differs from the next one in a single part, by a little or by a lot.</summary>
    [Fact]
    public void Quads_are_sorted_by_layer_then_order_then_group_then_order_in_the_group()
    {
        ulong[] fromBackToFront =
        [
            SortingLayers.CreateSortKey(1, -300, 2, 5),
            SortingLayers.CreateSortKey(1, 4, 2, -300),
            SortingLayers.CreateSortKey(1, 4, 2, -1),
            SortingLayers.CreateSortKey(1, 4, 2, 0),
            SortingLayers.CreateSortKey(1, 4, 2, 300),
            SortingLayers.CreateSortKey(1, 4, 3, -5),
            SortingLayers.CreateSortKey(1, 4, 600, -6),
            SortingLayers.CreateSortKey(1, 5, 1, -7),
            SortingLayers.CreateSortKey(2, -8, 0, -8),
        ];
        DrawList list = new();
        foreach (ulong key in fromBackToFront.Reverse())
            list.Add(key, 1);
        Assert.Equal(Enumerable.Range(0, fromBackToFront.Length).Reverse(), list.Sort().ToArray());
    }

    [Theory]
    [InlineData("PlayerBullets")]
    [InlineData("Enemies")]
    [InlineData("Player")]
    [InlineData("Effects")]
    [InlineData("Pickups")]
    public void Nothing_in_a_battle_hides_the_bullets_of_enemies(string layer) =>
        Assert.True(SortingLayers.IndexOf(layer) < SortingLayers.IndexOf("EnemyBullets"));

    [Fact]
    public void Draw_list_allocates_no_memory_after_the_first_frames()
    {
        DrawList list = new();
        void Frame()
        {
            list.Clear();
            for (int i = 0; i < 5000; i++)
                list.Add(SortingLayers.CreateSortKey(i % 7, i * 31 % 100), 1);
            list.Sort();
        }
        Frame();
        Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    sealed class FakeGraphics : ISpriteLoader
    {
        public TextureRegion Load(Sprite sprite, float scale) => new(1, new Vector4(0, 0, 1, 1));

        public void Preload(Sprite sprite) { }
    }

    [Fact]
    public void Full_progress_bar_keeps_its_rounded_ends()
    {
        Graphics.SpriteLoader = new FakeGraphics();
        Image bar = new GameObject("bar", parent: new GameObject("canvas").Add<Canvas>().Transform).Add<Image>();
        bar.Sprite = Sprite.Load("ui/bar-fill-gold");
        bar.DrawMode = ImageDrawMode.Filled;
        bar.Rect.SizeDelta = new Vector2(400, 20);
        int Pieces(float fill)
        {
            bar.Fill = fill;
            World.RunFrame();
            return Graphics.DrawList.Quads.Length;
        }
        int nearly = Pieces(0.95f);
        int full = Pieces(1);
        Graphics.SpriteLoader = null;
        Assert.True(nearly > 1);
        Assert.Equal(nearly, full);
    }

    [Fact]
    public void Parts_of_a_sliced_button_have_no_gaps_while_it_pulses()
    {
        Image button = new GameObject("button", parent: new GameObject("canvas").Add<Canvas>().Transform).Add<Image>();
        button.Sprite = Sprite.Load("ui/button-primary");
        button.DrawMode = ImageDrawMode.Sliced;
        button.Rect.SizeDelta = new Vector2(310, 87);
        for (float scale = 0.97f; scale < 1.03f; scale += 0.0007f)
        {
            button.Transform.LocalScale = new Vector2(scale);
            Quad[] parts = Draw(button);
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
        Image button = new GameObject("button", parent: new GameObject("canvas").Add<Canvas>().Transform).Add<Image>();
        button.Sprite = Sprite.Load("ui/button-primary");
        button.DrawMode = ImageDrawMode.Sliced;
        button.Rect.SizeDelta = new Vector2(width, height);
        float drawn = Draw(button).Sum(static part => 4 * part.AxisX.X * part.AxisY.Y);
        Assert.Equal(button.Rect.WorldBounds.Size.X * button.Rect.WorldBounds.Size.Y, drawn, 0.001f);
    }

    static Quad[] Draw(Component shown)
    {
        Graphics.SpriteLoader = new FakeGraphics();
        World.RunFrame();
        Quad[] quads = [.. Graphics.DrawList.Quads];
        Graphics.SpriteLoader = null;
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
        Mask list = new GameObject("list", parent: new GameObject("canvas").Add<Canvas>().Transform).Add<Mask>();
        list.GameObject.GetOrAdd<UIRect>().SizeDelta = new Vector2(ListSize);
        GameObject row = new("row", parent: list.Transform);
        UIGraphic graphic = isText ? row.Add<Text>() : row.Add<Image>();
        graphic.Color = Color.Black;
        graphic.Rect.SizeDelta = new Vector2(GraphicSize);
        if (graphic is Text text)
            text.Value = "Text";
        Text.Fonts = new SystemFonts(static _ => new TextureRegion(1, default));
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
        Vector2 screen = new(7.2f, 12.8f);
        Assert.All(
            Directions,
            direction =>
            {
                sprite.Transform.Position = direction * (screen + size / 2) / 2;
                Assert.NotEmpty(Draw(sprite));
                sprite.Transform.Position = direction * (screen + 2 * size);
                Assert.Empty(Draw(sprite));
            }
        );
    }

    [Theory]
    [InlineData(null, "#FFFFFF", false)]
    [InlineData(null, "#FFFFFF80", false)]
    [InlineData(null, "#050A1C", true)]
    [InlineData("icons/gold", "#FFFFFF", true)]
    public void White_image_without_a_sprite_is_not_drawn(string? picture, string colour, bool isSeen)
    {
        Image image = new GameObject("image", parent: new GameObject("canvas").Add<Canvas>().Transform).Add<Image>();
        image.Sprite = picture == null ? null : Sprite.Load(picture);
        image.Color = Color.FromHex(colour);
        image.Rect.SizeDelta = new Vector2(90, 90);
        Assert.Equal(isSeen, Draw(image).Length > 0);
    }

    [Fact]
    public void Caret_of_an_empty_field_is_visible()
    {
        InputField field = new GameObject(
            "field",
            parent: new GameObject("canvas").Add<Canvas>().Transform
        ).Add<InputField>();
        field.Rect.SizeDelta = new Vector2(300, 60);
        World.RunFrame();
        field.Focus();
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
        GameObject window = new("window", parent: new GameObject("canvas").Add<Canvas>().Transform);
        window.Add<ControlGroup>().Interactable = isWindowOpen;
        Image image = new GameObject("button", parent: window.Transform).Add<Image>();
        image.Sprite = Sprite.Load("ui/button-primary");
        image.Rect.SizeDelta = new Vector2(90, 90);
        image.GameObject.Add<Button>().Interactable = isUsable;
        Assert.All(Draw(image), quad => Assert.Equal(isGrey, quad.Effects != 0));
    }

    [Fact]
    public void Line_has_no_gaps_at_bends_and_where_its_texture_repeats()
    {
        Graphics.SpriteLoader = new FakeGraphics();
        LineRenderer line = new GameObject("line").Add<LineRenderer>();
        line.Points.AddRange([new(-2, 0), new(0, 1), new(1, -2), new(1, 3)]);
        line.StartWidth = 0.5f;
        line.EndWidth = 0.1f;
        line.Texture = Sprite.WhitePixel;
        line.TextureRepeat = 0.7f;
        World.RunFrame();
        ReadOnlySpan<Quad> quads = Graphics.DrawList.Quads;
        Graphics.SpriteLoader = null;

        Assert.True(quads.Length > 6);
        for (int i = 1; i < quads.Length; i++)
        {
            foreach (int side in new[] { -1, 1 })
                Assert.True(
                    Vector2.Distance(Corner(quads[i - 1], side, 1), Corner(quads[i], side, -1)) < 1e-4f,
                    $"piece {i}"
                );
        }

        static Vector2 Corner(Quad quad, int x, int y) =>
            quad.Center + quad.AxisX * x + quad.AxisY * y + quad.CornerOffset * x * y;
    }
}
