/*
 * Checks that a recycled list makes do with a few row objects for a thousand entries. The test
 * builds a viewport of 300 units over rows 92 high, scrolls it, and reads which entries the rows
 * show after each frame.
 */
using static Vantorix.Tests.TestScreen;

namespace Vantorix.Tests;

public class RecycledListTests : GameTest
{
    sealed class Row : RecycledRow<string>
    {
        public string Shown => Entry!;
    }

    sealed class Rows : RecycledList<string>;

    /// <summary>
    /// Sorted by height, since a reused row can stand anywhere among its siblings.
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
    public void List_has_only_as_many_rows_as_are_visible()
    {
        UIRect viewport = AddPart<UIRect>(Create(), default, new Vector2(600, 300));
        UIRect content = AddPart<UIRect>(viewport.Transform, default, new Vector2(600, 300));
        content.AnchorMin = new Vector2(0.5f, 1);
        content.AnchorMax = new Vector2(0.5f, 1);
        content.Pivot = new Vector2(0.5f, 1);
        Rows rows = viewport.GameObject.Add<Rows>();
        rows.ScrollView = viewport.GameObject.Add<ScrollRect>();
        rows.ScrollView.Content = content;
        rows.RowTemplate = AddPart<UIRect>(content.Transform, default, new Vector2(600, 92));
        rows.RowTemplate.GameObject.Add<Row>();
        World.RunFrame();
        rows.ShowEntries([.. Enumerable.Range(0, 1000).Select(i => $"{i}")]);
        World.RunFrame();
        Assert.Equal("0 1 2 3 4", Visible(content));
        // Scrolls down by 250 units. Rows lie 100 apart and the last has no gap of 8 below it, so
        // the content is 99,992 high, of which 99,692 can be scrolled.
        rows.ScrollView.ScrollPosition = new Vector2(0, 1 - 250 / (1000 * 100f - 8 - 300));
        World.RunFrame();
        Assert.Equal("2 3 4 5 6", Visible(content));
        rows.ScrollView.ScrollPosition = Vector2.Zero;
        World.RunFrame();
        Assert.Equal("996 997 998 999", Visible(content)[^15..]);
        rows.ShowEntries(["a", "b"]);
        World.RunFrame();
        Assert.Equal("a b", Visible(content));
    }
}
