/*
 * Builds two scrolling areas: a column of 40 rows, one of which scrolls sideways itself, and a
 * grid of 33 cells below it. BuildLists creates the containers and adds the children in the order
 * in which they should appear. The layouts place those children, which is why they are created at
 * position zero.
 */
namespace Vantorix.Game;

// The page with a long list, a grid, and a list within a list.
public static partial class ControlGallery
{
    /// <summary>The index of the row that is a list itself.</summary>
    const int HorizontalListRow = 3;

    static void BuildLists(Transform page)
    {
        (ScrollRect scroll, VerticalLayout rows) = page.AddList<VerticalLayout>(
            position: new Vector2(0, 190),
            size: new Vector2(680, 700)
        );
        scroll.Name = "Rows";
        rows.Spacing = 8;
        rows.FillAcross = true;
        for (int i = 0; i < 40; i++)
        {
            // The shelf takes the place of a row instead of being inserted, so the names go from
            // Row 2 to Row 4.
            if (i == HorizontalListRow)
                AddHorizontalList(rows.Transform);
            else
                AddRow(rows.Transform, i);
        }

        (_, GridLayout grid) = page.AddList<GridLayout>(position: new Vector2(0, -370), size: new Vector2(680, 380));
        // Five cells and their gaps take 5 * 120 + 4 * 10 = 640 of the 680 units; a sixth would
        // not fit. 33 cells then make 7 rows, 900 units high, which exceeds the 380 visible ones
        // and gives the grid something to scroll.
        grid.CellSize = new Vector2(120, 120);
        grid.Spacing = new Vector2(10, 10);
        grid.ChildAlignment = Alignment.UpperCenter;
        for (int i = 0; i < 33; i++)
        {
            Image cell = grid.Transform.AddImage("ui/panel-card", Vector2.Zero, Vector2.Zero);
            cell.Transform.AddText($"{i + 1}", position: Vector2.Zero, size: new Vector2(100, 60), 32);
            cell.GameObject.Add<Button>();
        }
    }

    static void AddRow(Transform list, int number)
    {
        Image row = list.AddImage("ui/panel-card", position: Vector2.Zero, size: new Vector2(600, 90));
        row.Name = $"Row {number}";
        Text text = row.Transform.AddText($"Row {number}", Vector2.Zero, Vector2.Zero, 26, Alignment.MiddleLeft);
        text.Rect.Stretch(30, 200);
        Button button = row.Transform.AddButton(
            "Take",
            position: Vector2.Zero,
            size: new Vector2(150, 70),
            () => text.Value = $"Row {number}: taken",
            "ui/button-success"
        );
        UIRect buttonRect = button.Rect;
        // Anchored to the right edge, so the button keeps its distance from it whatever width the
        // list gives the row.
        buttonRect.Anchor = new Vector2(1, 0.5f);
        buttonRect.AnchoredPosition = new Vector2(-100, 0);
    }

    /// <summary>
    /// Adds a horizontal list inside the vertical one. Each of them takes the drags in its own direction.
    /// </summary>
    static void AddHorizontalList(Transform list)
    {
        Image window = list.AddImage("ui/panel-inset", position: Vector2.Zero, size: new Vector2(600, 130));
        window.Name = "Shelf";
        window.GameObject.Add<Mask>();
        HorizontalLayout cards = window.Transform.AddPart<HorizontalLayout>(
            "Cards",
            position: Vector2.Zero,
            size: new Vector2(100, 130)
        );
        // Anchor and pivot are both on the left edge, so the strip grows to the right and its
        // first card stays in view.
        cards.Rect.Anchor = new Vector2(0, 0.5f);
        cards.Rect.Pivot = new Vector2(0, 0.5f);
        cards.Rect.AnchoredPosition = Vector2.Zero;
        cards.Padding = new System.Numerics.Vector4(10);
        cards.Spacing = 10;
        // Replaces the initial width of 100 by that of the content: 12 * 110 + 11 * 10 + 2 * 10 =
        // 1450, far more than the 600 of the window. The height stays 130, which is a card plus
        // its padding.
        ContentFitter fitter = cards.GameObject.Add<ContentFitter>();
        fitter.Horizontal = true;
        fitter.Vertical = false;
        for (int i = 0; i < 12; i++)
            cards.Transform.AddImage(
                i % 2 == 0 ? "ui/button-round-gold" : "ui/button-round-blue",
                position: Vector2.Zero,
                size: new Vector2(110, 110),
                ImageDrawMode.Simple
            );
        ScrollRect scroll = window.GameObject.Add<ScrollRect>();
        scroll.Horizontal = true;
        scroll.Vertical = false;
        scroll.Content = cards.Rect;
    }
}
