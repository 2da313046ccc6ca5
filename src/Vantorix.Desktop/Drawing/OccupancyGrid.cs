using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>Marks which parts of the view are occupied, in cells of 0.2 view units.</summary>
sealed class OccupancyGrid
{
    const float CellSize = 0.2f;
    const int Columns = 36;
    const int Rows = 64;

    static readonly Bounds View = new(
        new(-Camera.ViewHalfWidth, -Camera.ViewHalfHeight),
        new(Camera.ViewHalfWidth, Camera.ViewHalfHeight)
    );

    /// <summary>The occupied cells, from the lowest row up. Each row has one bit for each column.</summary>
    readonly ulong[] rows = new ulong[Rows];

    public void Clear() => Array.Clear(rows);

    public void Add(Bounds box, float margin)
    {
        (int firstRow, int lastRow, ulong columns) = GetCells(box.Expand(margin));
        for (int row = firstRow; row <= lastRow; row++)
            rows[row] |= columns;
    }

    public void Add(OccupancyGrid other)
    {
        for (int row = 0; row < Rows; row++)
            rows[row] |= other.rows[row];
    }

    public bool Overlaps(Bounds box)
    {
        (int firstRow, int lastRow, ulong columns) = GetCells(box);
        for (int row = firstRow; row <= lastRow; row++)
        {
            if ((rows[row] & columns) != 0)
                return true;
        }
        return false;
    }

    /// <summary>Returns the area of a box that is in the view.</summary>
    public static float GetVisibleArea(Bounds box)
    {
        Vector2 visibleSize = Vector2.Max(box.Intersect(View).Size, Vector2.Zero);
        return visibleSize.X * visibleSize.Y;
    }

    /// <summary>Returns the cells that a box touches: its first and last row, and its columns as bits.</summary>
    static (int FirstRow, int LastRow, ulong Columns) GetCells(Bounds box)
    {
        Vector2 start = (box.Min - View.Min) / CellSize;
        Vector2 end = (box.Max - View.Min) / CellSize;
        (int left, int right) = GetRange(start.X, end.X, Columns);
        (int bottom, int top) = GetRange(start.Y, end.Y, Rows);
        int columnCount = Math.Max(0, right - left + 1);
        ulong columns = ((1UL << columnCount) - 1) << left;
        return (bottom, top, columns);
    }

    /// <summary>
    /// Returns the first and the last cell of a box along one axis. If the box is outside the view, the last cell is
    /// the one before the first, so that loops over the range do nothing.
    /// </summary>
    static (int First, int Last) GetRange(float start, float end, int cellCount)
    {
        int first = (int)Math.Clamp(MathF.Floor(start), 0, cellCount);
        int last = (int)Math.Clamp(MathF.Floor(end), -1, cellCount - 1);
        return (first, last);
    }
}
