using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of layouts that place their active children in order.</summary>
public abstract class LayoutGroup : LayoutComponent
{
    private protected readonly List<UIRect> Items = [];

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    public TextAnchor ChildAlign { get; set; } = TextAnchor.UpperLeft;

    /// <summary>The size needed to hold all children.</summary>
    public abstract Vector2 PreferredSize { get; }

    private protected Vector2 Margins => new(Padding.X + Padding.Z, Padding.Y + Padding.W);

    /// <summary>0,0 is the upper left.</summary>
    private protected Vector2 Align => new((int)ChildAlign % 3 / 2f, (int)ChildAlign / 3 / 2f);

    private protected void Collect()
    {
        Items.Clear();
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            GameObject child = Transform.Child(i).GameObject;
            if (child.ActiveSelf && child.Get<UIRect>() is { IgnoreLayout: false } item)
                Items.Add(item);
        }
    }

    /// <summary>
    /// Places an item and returns whether it has changed. Position and size are measured from the upper left corner of
    /// this box, y down.
    /// </summary>
    private protected static bool Put(UIRect item, Vector2 at, Vector2 size, Vector2 scale)
    {
        Vector2 corner = new(at.X + size.X * scale.X * item.Pivot.X, -at.Y - size.Y * scale.Y * (1 - item.Pivot.Y));
        bool moved = false;
        if (item.AnchorMin != Vector2.UnitY || item.AnchorMax != Vector2.UnitY)
        {
            item.Anchor = Vector2.UnitY;
            moved = true;
        }
        if (Vector2.DistanceSquared(item.SizeDelta, size) > 1e-4f)
        {
            item.SizeDelta = size;
            moved = true;
        }
        if (Vector2.DistanceSquared(item.AnchoredPosition, corner) > 1e-4f)
        {
            item.AnchoredPosition = corner;
            moved = true;
        }
        return moved;
    }
}

/// <summary>A row or a column.</summary>
public abstract class LinearLayout(bool isColumn) : LayoutGroup
{
    public float Spacing { get; set; }

    /// <summary>Whether children are stretched to the width of the column or the height of the row.</summary>
    public bool FillAcross { get; set; }

    /// <summary>Whether children share the whole length of the row or column evenly.</summary>
    public bool FillAlong { get; set; }

    float Along(Vector2 v) => isColumn ? v.Y : v.X;

    float Across(Vector2 v) => isColumn ? v.X : v.Y;

    Vector2 ToVector(float along, float across) => isColumn ? new Vector2(across, along) : new Vector2(along, across);

    public override Vector2 PreferredSize
    {
        get
        {
            Collect();
            float along = Math.Max(0, Items.Count - 1) * Spacing;
            float across = 0;
            foreach (UIRect item in Items)
            {
                Vector2 size = item.Size * item.Transform.LocalScale;
                along += Along(size);
                across = Math.Max(across, Across(size));
            }
            return ToVector(along, across) + Margins;
        }
    }

    internal override bool Arrange()
    {
        Vector2 needed = PreferredSize - Margins;
        Vector2 room = Rect.Size - Margins;
        float share = FillAlong && Items.Count > 0 ? (Along(room) - Spacing * (Items.Count - 1)) / Items.Count : 0;
        float pen = FillAlong ? 0 : (Along(room) - Along(needed)) * Along(Align);
        Vector2 start = new(Padding.X, Padding.W);
        bool moved = false;
        foreach (UIRect item in Items)
        {
            Vector2 size = item.Size;
            Vector2 scale = item.Transform.LocalScale;
            size = ToVector(FillAlong ? share : Along(size), FillAcross ? Across(room) : Across(size));
            float side = (Across(room) - Across(size * scale)) * Across(Align);
            moved |= Put(item, start + ToVector(pen, side), size, scale);
            pen += Along(size * scale) + Spacing;
        }
        return moved;
    }
}

public sealed class HorizontalLayout() : LinearLayout(isColumn: false);

public sealed class VerticalLayout() : LinearLayout(isColumn: true);

/// <summary>
/// A grid of equal cells. It ignores the scale of its children, so that an animated one grows or shrinks in the middle
/// of its cell.
/// </summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set; } = new(100);
    public Vector2 Spacing { get; set; }

    /// <summary>With 0, as many as fit.</summary>
    public int Columns { get; set; }

    int ColumnCount =>
        Columns > 0
            ? Columns
            : Math.Max(1, (int)((Rect.Size.X - Margins.X + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)));

    Vector2 SizeOf(int columns, int rows) => new Vector2(columns, rows) * (CellSize + Spacing) - Spacing;

    public override Vector2 PreferredSize
    {
        get
        {
            Collect();
            int columns = ColumnCount;
            int rows = (Items.Count + columns - 1) / columns;
            return rows == 0 ? Margins : SizeOf(Math.Min(columns, Items.Count), rows) + Margins;
        }
    }

    internal override bool Arrange()
    {
        Vector2 needed = PreferredSize - Margins;
        Vector2 room = Rect.Size - Margins;
        int columns = ColumnCount;
        Vector2 start = new Vector2(Padding.X, Padding.W) + (room - needed) * Align;
        bool moved = false;
        for (int i = 0; i < Items.Count; i++)
            moved |= Put(
                Items[i],
                start + new Vector2(i % columns, i / columns) * (CellSize + Spacing),
                CellSize,
                Vector2.One
            );
        return moved;
    }
}

/// <summary>Resizes its box to fit the content: a row, a column, a grid or a text.</summary>
public sealed class ContentFitter : LayoutComponent
{
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    internal override bool Arrange()
    {
        Vector2 size = Rect.Size;
        Vector2 wanted = size;
        if (Get<LayoutGroup>() is { } group)
            wanted = group.PreferredSize;
        else if (Get<Text>() is { } text)
            wanted = new Vector2(Horizontal ? text.PreferredWidth : size.X, Vertical ? text.PreferredHeight : size.Y);
        wanted = new Vector2(Horizontal ? wanted.X : size.X, Vertical ? wanted.Y : size.Y);
        if (Vector2.DistanceSquared(wanted, size) < 1e-4f)
            return false;
        Rect.Resize(wanted);
        return true;
    }
}
