using System.Xml.Linq;

namespace Vantorix.Tests;

public class WidgetTests
{
    public WidgetTests() => TestProfile.Fresh();

    sealed class Row : MGRecyclableListCell<string>
    {
        public string Shown => _data!;
    }

    sealed class Rows : MGRecyclableList<string>;

    static UIRect Box(string name, Transform? parent, Vector2 size)
    {
        GameObject made = new(name, parent: parent);
        UIRect box = made.Add<UIRect>();
        box.SizeDelta = size;
        return box;
    }

    static string Visible(UIRect content) => string.Join(' ', content.GameObject.GetAllInChildren<Row>()
        .OrderByDescending(r => r.Get<UIRect>()!.AnchoredPosition.Y).Select(r => r.Shown));

    [Fact]
    public void A_long_list_has_only_the_rows_that_can_be_seen()
    {
        UIRect window = Box("Window", new GameObject("Screen").Add<Canvas>().Transform, new Vector2(600, 300));
        UIRect content = Box("Content", window.Transform, new Vector2(600, 300));
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1), new Vector2(0.5f, 1));
        Rows rows = window.GameObject.Add<Rows>();
        rows.recyclableScrollRect = window.GameObject.Add<ScrollRect>();
        rows.recyclableScrollRect.Content = content;
        rows.cellTemplate = Box("Row", content.Transform, new Vector2(600, 92));
        rows.cellTemplate.GameObject.Add<Row>();
        World.Tick();
        rows.RenderList([.. Enumerable.Range(0, 1000).Select(i => $"{i}")]);
        World.Tick();
        Assert.Equal("0 1 2 3 4", Visible(content));
        rows.recyclableScrollRect.Normalized = new Vector2(0, 1 - 250 / (1000 * 100f - 8 - 300));
        World.Tick();
        Assert.Equal("2 3 4 5 6", Visible(content));
        rows.recyclableScrollRect.Normalized = Vector2.Zero;
        World.Tick();
        Assert.Equal("996 997 998 999", Visible(content)[^15..]);
        rows.RenderList(["a", "b"]);
        World.Tick();
        Assert.Equal("a b", Visible(content));
    }

    /// <summary>The hand and the wheel are seldom exactly on a row: behind the rows lies something to touch.</summary>
    [Fact]
    public void A_list_is_moved_between_its_rows_as_well()
    {
        IEnumerable<string> deaf = Directory.EnumerateFiles(Assets.Root, "*.xml", SearchOption.AllDirectories)
            .Where(static file => XDocument.Load(file).Descendants(nameof(ScrollRect)).Any(static list => list.Parent!.Element(nameof(Image)) == null));
        Assert.Empty(deaf);
    }

    [Fact]
    public void Insets_of_a_stretched_box()
    {
        UIRect parent = Box("Parent", null, new Vector2(400, 300)), box = Box("Box", parent.Transform, default);
        (box.AnchorMin, box.AnchorMax) = (Vector2.Zero, Vector2.One);
        box.SetLeftRightTopBottom(10, 20, 30, 40);
        Assert.Equal(new Vector2(370, 230), box.Size);
        box.SetLeft(0);
        box.SetTop(0);
        Assert.Equal((0, 20, 0, 40), ((int)box.GetLeft(), (int)box.GetRight(), (int)box.GetTop(), (int)box.GetBottom()));
        Assert.Equal(new Vector2(380, 260), box.Size);
    }

    /// <summary>Letters shrink into their boxes, so boxes that keep apart keep the words apart in every language.</summary>
    [Theory]
    [InlineData("Scenes/Upgrade", "Side/Costume/Words", "Side/Merge/Words")]
    [InlineData("PopUps/UIChooseLanguage", "Panel/Grid/Language (0)/Name", "Panel/Grid/Language (0)/Mark/Check")]
    [InlineData("PopUps/UIClearedCampaign", "Panel/About", "Panel/Close")]
    [InlineData("MG/MatchResult", "Panel/Title", "Panel/Share")]
    public void Words_keep_clear_of_their_neighbours(string template, string words, string neighbour)
    {
        MGEncryptedData.OpenWithoutBoot();
        Transform root = Templates.Create(template).Transform;
        World.Tick();
        Assert.False(BoxOf(root, words).Overlaps(BoxOf(root, neighbour).Grown(-0.001f)));
    }

    static Bounds BoxOf(Transform root, string path) => root.Find(path)!.GameObject.Get<UIRect>()!.WorldBounds;
}
