using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of layouts that place their active children in order.</summary>
public abstract class LayoutGroup : LayoutComponent
{
    /// <summary>Smaller changes, as squared distances in UI units, are ignored.</summary>
    internal const float SquaredTolerance = 1e-4f;

    /// <summary>The children to place. Filled by <see cref="FindItems"/>.</summary>
    private protected readonly List<UIRect> Items = [];

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    public Alignment ChildAlignment { get; set; } = Alignment.UpperLeft;

    /// <summary>The size needed to hold all children.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            FindItems();
            return MeasureItems();
        }
    }

    /// <summary>Returns the size needed to hold all items, including the padding.</summary>
    private protected abstract Vector2 MeasureItems();

    /// <summary>The padding of both sides together.</summary>
    private protected Vector2 Margins => new(Padding.Left + Padding.Right, Padding.Bottom + Padding.Top);

    /// <summary>Where the children are in the free space: 0,0 is the upper left, 1,1 the lower right.</summary>
    private protected Vector2 AlignmentFractions => ChildAlignment.ToFractions();

    /// <summary>Updates the list of items: all active children that do not ignore the layout.</summary>
    private protected void FindItems()
    {
        Items.Clear();
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            GameObject child = Transform.GetChild(i).GameObject;
            if (child.IsActiveSelf && child.Get<UIRect>() is { IgnoreLayout: false } item)
                Items.Add(item);
        }
    }

    /// <summary>
    /// Places an item and returns whether it has changed. Position and size are measured from the upper left corner of
    /// this box, y down.
    /// </summary>
    private protected static bool PlaceItem(UIRect item, Vector2 position, Vector2 size, Vector2 scale)
    {
        Vector2 scaledSize = size * scale;
        Vector2 pivot = new(position.X + scaledSize.X * item.Pivot.X, -position.Y - scaledSize.Y * (1 - item.Pivot.Y));
        bool moved = false;
        if (item.AnchorMin != Vector2.UnitY || item.AnchorMax != Vector2.UnitY)
        {
            item.Anchor = Vector2.UnitY;
            moved = true;
        }
        if (Vector2.DistanceSquared(item.SizeDelta, size) > SquaredTolerance)
        {
            item.SizeDelta = size;
            moved = true;
        }
        if (Vector2.DistanceSquared(item.AnchoredPosition, pivot) > SquaredTolerance)
        {
            item.AnchoredPosition = pivot;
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

    /// <summary>Returns the part of a vector that runs along the row or column.</summary>
    float Along(Vector2 vector) => isColumn ? vector.Y : vector.X;

    /// <summary>Returns the part of a vector at a right angle to the row or column.</summary>
    float Across(Vector2 vector) => isColumn ? vector.X : vector.Y;

    Vector2 ToVector(float along, float across) => isColumn ? new Vector2(across, along) : new Vector2(along, across);

    private protected override Vector2 MeasureItems()
    {
        float length = Math.Max(0, Items.Count - 1) * Spacing;
        float breadth = 0;
        foreach (UIRect item in Items)
        {
            Vector2 size = item.Size * item.Transform.LocalScale;
            length += Along(size);
            breadth = Math.Max(breadth, Across(size));
        }
        return ToVector(length, breadth) + Margins;
    }

    internal override bool Arrange()
    {
        FindItems();
        Vector2 neededSize = MeasureItems() - Margins;
        Vector2 room = Rect.Size - Margins;
        float sharedLength = 0;
        if (FillAlong && Items.Count > 0)
            sharedLength = (Along(room) - Spacing * (Items.Count - 1)) / Items.Count;
        float nextPosition = FillAlong ? 0 : (Along(room) - Along(neededSize)) * Along(AlignmentFractions);
        Vector2 start = new(Padding.Left, Padding.Top);
        bool moved = false;
        foreach (UIRect item in Items)
        {
            Vector2 itemSize = item.Size;
            Vector2 scale = item.Transform.LocalScale;
            float length = FillAlong ? sharedLength : Along(itemSize);
            float breadth = FillAcross ? Across(room) : Across(itemSize);
            Vector2 size = ToVector(length, breadth);
            float sideOffset = (Across(room) - Across(size * scale)) * Across(AlignmentFractions);
            moved |= PlaceItem(item, start + ToVector(nextPosition, sideOffset), size, scale);
            nextPosition += Along(size * scale) + Spacing;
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

    /// <summary>Number of columns; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    int ColumnCount
    {
        get
        {
            const float Tolerance = 0.01f;
            if (Columns > 0)
                return Columns;
            float room = Rect.Size.X - Margins.X + Spacing.X + Tolerance;
            return Math.Max(1, (int)(room / (CellSize.X + Spacing.X)));
        }
    }

    /// <summary>Returns the size of a grid without its padding.</summary>
    Vector2 CalculateSize(int columns, int rows) => new Vector2(columns, rows) * (CellSize + Spacing) - Spacing;

    private protected override Vector2 MeasureItems()
    {
        int columns = ColumnCount;
        int rows = (Items.Count + columns - 1) / columns;
        return rows == 0 ? Margins : CalculateSize(Math.Min(columns, Items.Count), rows) + Margins;
    }

    internal override bool Arrange()
    {
        FindItems();
        Vector2 neededSize = MeasureItems() - Margins;
        Vector2 room = Rect.Size - Margins;
        int columns = ColumnCount;
        Vector2 start = new Vector2(Padding.Left, Padding.Top) + (room - neededSize) * AlignmentFractions;
        bool moved = false;
        for (int i = 0; i < Items.Count; i++)
        {
            Vector2 cell = new(i % columns, i / columns);
            moved |= PlaceItem(Items[i], start + cell * (CellSize + Spacing), CellSize, Vector2.One);
        }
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
        Vector2 oldSize = Rect.Size;
        Vector2 newSize = oldSize;
        if (Get<LayoutGroup>() is { } group)
        {
            Vector2 preferredSize = group.PreferredSize;
            newSize = new Vector2(Horizontal ? preferredSize.X : oldSize.X, Vertical ? preferredSize.Y : oldSize.Y);
        }
        else if (Get<Text>() is { } text)
        {
            // Measuring a text takes time, so do it only for the directions that are needed.
            newSize = new Vector2(
                Horizontal ? text.PreferredWidth : oldSize.X,
                Vertical ? text.PreferredHeight : oldSize.Y
            );
        }
        if (Vector2.DistanceSquared(newSize, oldSize) < LayoutGroup.SquaredTolerance)
            return false;
        Rect.Resize(newSize);
        return true;
    }
}
