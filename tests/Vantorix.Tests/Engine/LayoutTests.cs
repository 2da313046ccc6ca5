/*
 * Checks how UIRect, the layouts and ContentFitter size and place elements on a test screen. Sizes
 * that follow from anchors can be read at once, while lists, grids and fitted texts are only up to
 * date after World.RunFrame. World positions are UI lengths divided by 100, with y pointing up.
 */
using static Vantorix.Tests.TestScreen;

namespace Vantorix.Tests;

public class LayoutTests : GameTest
{
    readonly Transform screen;

    public LayoutTests() => screen = Create();

    [Fact]
    public void UI_rectangles_follow_their_anchors_and_transforms()
    {
        UIRect panel = AddPart<UIRect>(screen, Vector2.Zero, new Vector2(400, 200));
        UIRect corner = AddPart<UIRect>(panel.Transform, Vector2.Zero, new Vector2(50, 50));
        corner.Anchor = corner.Pivot = Vector2.One;
        UIRect strip = AddPart<UIRect>(panel.Transform, Vector2.Zero, Vector2.Zero);
        strip.Stretch(left: 10, right: 30, top: 20, bottom: 40);
        // Changed after the children were set up, so they have to follow.
        panel.SizeDelta = new Vector2(600, 300);
        panel.Transform.LocalPosition += new Vector2(100, 0);

        Assert.Equal(new Vector2(100, 0), panel.AnchoredPosition);
        // The strip keeps its insets: 600 - 10 - 30 = 560 and 300 - 20 - 40 = 240. The corner lies
        // at half the panel plus the shift, (300 + 100, 150) / 100 = (4, 1.5).
        Assert.Equal(new Vector2(560, 240), strip.Size);
        Assert.Equal(new Vector2(4, 1.5f), corner.Transform.Position);
        Assert.True(Vector2.Distance(new Vector2(-1.9f, -1.1f), strip.WorldBounds.Min) < 1e-4f);

        corner.Transform.SetParent(screen, keepWorld: false);
        Assert.Equal(Vector2.Zero, corner.AnchoredPosition);
        World.RunFrame();
        Assert.Equal(new Vector2(720, 1280), screen.GameObject.Get<UIRect>()!.Size);
    }

    [Fact]
    public void List_grows_with_the_texts_in_its_rows()
    {
        VerticalLayout list = AddPart<VerticalLayout>(screen, Vector2.Zero, new Vector2(300, 10));
        list.Spacing = 10;
        list.FillAcross = true;
        list.GameObject.Add<ContentFitter>();
        Text[] rows = [.. "ab".Select(_ => AddPart<Text>(list.Transform, Vector2.Zero, new Vector2(10, 10)))];
        foreach (Text row in rows)
        {
            row.GameObject.Add<ContentFitter>();
            row.Value = "short";
        }
        World.RunFrame();
        // The height of a single line, measured while both rows are still short.
        float line = rows[0].Rect.Height;
        rows[0].Value = string.Join(' ', Enumerable.Repeat("words", 30));
        World.RunFrame();

        Assert.True(rows[0].LineCount > 3);
        Assert.Equal(rows[0].LineCount * line, rows[0].Rect.Height, 1f);
        Assert.Equal(rows[0].Rect.Height + 10 + line, list.Rect.Height, 1f);
        // The spacing of 10 is 0.1 in world units.
        Assert.Equal(rows[0].Rect.WorldBounds.Min.Y - 0.1f, rows[1].Rect.WorldBounds.Max.Y, 0.001f);
    }

    [Fact]
    public void Element_scaled_in_a_grid_stays_centred_in_its_cell()
    {
        GridLayout grid = AddPart<GridLayout>(screen, Vector2.Zero, new Vector2(210, 100));
        grid.Spacing = new Vector2(10);
        Transform[] cells =
        [
            .. "ab".Select(_ => AddPart<UIRect>(grid.Transform, Vector2.Zero, Vector2.Zero).Transform),
        ];
        World.RunFrame();
        Vector2[] places = [.. cells.Select(static cell => cell.Position)];
        cells[0].LocalScale = new Vector2(1.1f);
        cells[1].LocalScale = new Vector2(0.5f);
        // Makes the grid lay out its cells again now that they are scaled, without moving cells
        // that share a row.
        grid.Spacing += Vector2.UnitY;
        World.RunFrame();
        Assert.Equal(places, cells.Select(static cell => cell.Position));
    }

    [Fact]
    public void Setting_the_insets_of_a_stretched_box_resizes_it()
    {
        UIRect parent = AddPart<UIRect>(screen, default, new Vector2(400, 300));
        UIRect box = AddPart<UIRect>(parent.Transform, default, default);
        box.AnchorMin = Vector2.Zero;
        box.AnchorMax = Vector2.One;
        box.SetLeftRightTopBottom(10, 20, 30, 40);
        // 400 - 10 - 20 = 370 and 300 - 30 - 40 = 230.
        Assert.Equal(new Vector2(370, 230), box.Size);
        box.SetLeft(0);
        box.SetTop(0);
        Assert.Equal(
            (0, 20, 0, 40),
            ((int)box.GetLeft(), (int)box.GetRight(), (int)box.GetTop(), (int)box.GetBottom())
        );
        // Only the left and top edges move, so the size grows by their former insets of 10 and 30.
        Assert.Equal(new Vector2(380, 260), box.Size);
    }
}
