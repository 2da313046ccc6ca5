/*
 * Tests widgets on small trees of boxes built by hand, and checks the game's own templates for
 * layout mistakes. Box makes the elements, and the list test reads its result through Visible.
 * Where a list or a template is laid out, World.RunFrame has to run between the change and the
 * measurement. The background test creates no widgets but reads the XML of the templates.
 */
using System.Xml.Linq;

namespace Vantorix.Tests;

public class WidgetTests : GameTest
{
    sealed class Row : RecycledRow<string>
    {
        public string Shown => Entry!;
    }

    sealed class Rows : RecycledList<string>;

    /// <summary>
    /// A null parent makes the box a root of its own.
    /// </summary>
    static UIRect Box(string name, Transform? parent, Vector2 size)
    {
        GameObject made = new(name, parent: parent);
        UIRect box = made.Add<UIRect>();
        box.SizeDelta = size;
        return box;
    }

    /// <summary>
    /// Sorts by height on the screen, because rows are reused and their order in the tree does not
    /// tell their position. The highest row comes first.
    /// </summary>
    static string Visible(UIRect content) =>
        string.Join(
            ' ',
            content
                .GameObject.GetAllInChildren<Row>()
                .OrderByDescending(r => r.Get<UIRect>()!.AnchoredPosition.Y)
                .Select(r => r.Shown)
        );

    [Fact]
    public void Recyclable_list_has_only_as_many_rows_as_are_visible()
    {
        UIRect viewport = Box("Viewport", new GameObject("Screen").Add<Canvas>().Transform, new Vector2(600, 300));
        UIRect content = Box("Content", viewport.Transform, new Vector2(600, 300));
        // Anchors and pivot at the top centre keep the upper edge in place, so the content grows
        // downwards when its height changes.
        content.AnchorMin = new Vector2(0.5f, 1);
        content.AnchorMax = new Vector2(0.5f, 1);
        content.Pivot = new Vector2(0.5f, 1);
        Rows rows = viewport.GameObject.Add<Rows>();
        rows.ScrollView = viewport.GameObject.Add<ScrollRect>();
        rows.ScrollView.Content = content;
        rows.RowTemplate = Box("Row", content.Transform, new Vector2(600, 92));
        rows.RowTemplate.GameObject.Add<Row>();
        World.RunFrame();
        rows.ShowEntries([.. Enumerable.Range(0, 1000).Select(i => $"{i}")]);
        World.RunFrame();
        // Rows are 92 high and start 100 apart, so three fit into 300. Two more are kept for rows
        // that are partly in view.
        Assert.Equal("0 1 2 3 4", Visible(content));
        // Position 1 is the top and 0 the bottom. The content is 1000 * 100 - 8 high, as no gap
        // follows the last row, and less the 300 of the viewport 99692 can be scrolled. This moves
        // down by 250, where row 2 (200 to 292) is the first in view.
        rows.ScrollView.ScrollPosition = new Vector2(0, 1 - 250 / (1000 * 100f - 8 - 300));
        World.RunFrame();
        Assert.Equal("2 3 4 5 6", Visible(content));
        rows.ScrollView.ScrollPosition = Vector2.Zero;
        World.RunFrame();
        // Compares only the last 15 characters, the length of four numbers and three spaces, so an
        // extra row above them does not matter.
        Assert.Equal("996 997 998 999", Visible(content)[^15..]);
        // Shortens the list while it is scrolled to the end: surplus rows must go and the two
        // entries must come into view.
        rows.ShowEntries(["a", "b"]);
        World.RunFrame();
        Assert.Equal("a b", Visible(content));
    }

    /// <summary>
    /// In the last case both ends are the same, so both arrows are hidden from the start and the
    /// value stays 5 without a click.
    /// </summary>
    [Theory]
    [InlineData(0, 3000, 1000)]
    [InlineData(1, 180, 1)]
    [InlineData(5, 5, 1)]
    public void Arrows_of_a_stepper_lead_to_both_ends_of_its_range(int min, int max, int step)
    {
        Stepper stepper = new GameObject("Stepper").Add<Stepper>();
        stepper.ValueText = Box("Value", stepper.Transform, default).GameObject.Add<Text>();
        stepper.LessButton = Box("Less", stepper.Transform, default).GameObject.Add<Button>();
        stepper.MoreButton = Box("More", stepper.Transform, default).GameObject.Add<Button>();
        stepper.Show(min, min, max, step, static value => $"{value}");
        // The elements are evaluated in order, each going on from where the one before stopped.
        // The third shows that the upper arrow comes back after it was hidden at the maximum.
        Assert.Equal(
            [max, min, max],
            [
                ClickUntilHidden(stepper.MoreButton),
                ClickUntilHidden(stepper.LessButton),
                ClickUntilHidden(stepper.MoreButton),
            ]
        );

        int ClickUntilHidden(Button arrow)
        {
            // Only the hiding of the arrow at the end of the range ends this loop.
            while (arrow.IsActiveAndEnabled)
                arrow.Click();
            return stepper.Value;
        }
    }

    /// <summary>The pointer is often between two rows, so a list needs a background that receives input.</summary>
    [Fact]
    public void Every_scrollable_list_has_a_background_image_that_receives_input()
    {
        // Components are child elements of their object, so the Image is looked for beside the
        // ScrollRect. The result holds file paths, one per file however many lists in it fail.
        IEnumerable<string> deaf = Directory
            .EnumerateFiles(Assets.DataFolder, "*.xml", SearchOption.AllDirectories)
            .Where(static file =>
                XDocument
                    .Load(file)
                    .Descendants(nameof(ScrollRect))
                    .Any(static list => list.Parent!.Element(nameof(Image)) == null)
            );
        Assert.Empty(deaf);
    }

    [Fact]
    public void Setting_the_insets_of_a_stretched_box_resizes_it()
    {
        UIRect parent = Box("Parent", null, new Vector2(400, 300));
        UIRect box = Box("Box", parent.Transform, default);
        box.AnchorMin = Vector2.Zero;
        box.AnchorMax = Vector2.One;
        box.SetLeftRightTopBottom(10, 20, 30, 40);
        // 400 - 10 - 20 = 370 and 300 - 30 - 40 = 230. Setting left and top to 0 below leaves the
        // other two insets alone, which gives 380 by 260.
        Assert.Equal(new Vector2(370, 230), box.Size);
        box.SetLeft(0);
        box.SetTop(0);
        Assert.Equal(
            (0, 20, 0, 40),
            ((int)box.GetLeft(), (int)box.GetRight(), (int)box.GetTop(), (int)box.GetBottom())
        );
        Assert.Equal(new Vector2(380, 260), box.Size);
    }

    /// <summary>Text shrinks to fit its box, so it cannot overlap in any language if the boxes do not.</summary>
    [Theory]
    [InlineData("Scenes/Hangar", "Options/Costume/Text", "Options/Merge/Text")]
    [InlineData("Popups/LanguagePopup", "Panel/Grid/Language (0)/Name", "Panel/Grid/Language (0)/Mark/Check")]
    [InlineData("Popups/CampaignPassPopup", "Panel/Description", "Panel/Close")]
    [InlineData("Battle/MatchResultScreen", "Panel/Title", "Panel/Share")]
    public void Text_boxes_do_not_overlap_the_elements_next_to_them(string template, string words, string neighbour)
    {
        Transform root = Templates.Create(template).Transform;
        World.RunFrame();
        // The neighbour is shrunk a little so that boxes which merely touch do not count as
        // overlapping.
        Assert.False(BoxOf(root, words).Overlaps(BoxOf(root, neighbour).Expand(-0.001f)));
    }

    /// <summary>
    /// A path that is not found fails the test with an exception, so renaming an element in a
    /// template means changing the test data too.
    /// </summary>
    static Bounds BoxOf(Transform root, string path) => root.Find(path)!.GameObject.Get<UIRect>()!.WorldBounds;
}
