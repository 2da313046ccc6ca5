namespace Vantorix.Game;

/// <summary>A row of a long list. It is reused for one entry after another.</summary>
public abstract class MGRecyclableListCell<T> : Component
{
    protected T? _data;
    protected int _cellIndex = -1;

    public virtual void ConfigureCell(T data, int cellIndex)
    {
        _data = data;
        _cellIndex = cellIndex;
    }
}

/// <summary>
/// A list of any length that only creates as many rows as fit on the screen. The rows have the template's width and
/// horizontal position.
/// </summary>
public abstract class MGRecyclableList<T> : Component
{
    /// <summary>Extra rows, so that no gap appears at either end while scrolling.</summary>
    const int ExtraRows = 2;

    readonly List<MGRecyclableListCell<T>> cells = [];
    readonly List<int> shown = [];

    public ScrollRect recyclableScrollRect = null!;

    /// <summary>The row that is copied for each entry. Hidden itself.</summary>
    public UIRect cellTemplate = null!;

    public float spacing = 8;
    public List<T> _dataList = [];

    float RowStep => cellTemplate.SizeDelta.Y + spacing;

    protected override void Start()
    {
        cellTemplate.GameObject.SetActive(false);
        recyclableScrollRect.OnScrolled.Add(_ => Refresh());
    }

    public virtual int GetItemCount() => _dataList.Count;

    public virtual void SetCell(MGRecyclableListCell<T> cell, int index) => cell.ConfigureCell(_dataList[index], index);

    /// <summary>Shows a list, scrolled to the top.</summary>
    public virtual void RenderList(List<T> dataList)
    {
        _dataList = dataList;
        // This method may be called before Start.
        cellTemplate.GameObject.SetActive(false);
        UIRect content = recyclableScrollRect.Content!;
        content.Resize(new Vector2(content.Width, Math.Max(0, GetItemCount() * RowStep - spacing)));
        MakeCells((int)(Viewport.Size.Y / RowStep) + ExtraRows);
        shown.Clear();
        shown.AddRange(Enumerable.Repeat(-1, cells.Count));
        recyclableScrollRect.NormalizedPosition = Vector2.UnitY;
        Refresh();
    }

    UIRect Viewport => recyclableScrollRect.Content!.Transform.Parent!.GameObject.Get<UIRect>()!;

    void MakeCells(int count)
    {
        while (cells.Count < count)
        {
            GameObject row = Templates.Clone(cellTemplate.GameObject, recyclableScrollRect.Content!.Transform);
            row.Name = $"Row ({cells.Count})";
            cells.Add(row.Get<MGRecyclableListCell<T>>()!);
        }
    }

    /// <summary>Updates the visible rows. With n rows, entry i uses row i % n.</summary>
    protected void Refresh()
    {
        if (cells.Count == 0)
            return;
        float hiddenHeight = recyclableScrollRect.Content!.Height - Viewport.Size.Y;
        float scrolledHeight = hiddenHeight * (1 - recyclableScrollRect.NormalizedPosition.Y);
        int first = Math.Max(0, (int)(Math.Max(0, scrolledHeight) / RowStep));
        for (int index = first; index < first + cells.Count; index++)
            Place(index % cells.Count, index);
    }

    void Place(int cell, int index)
    {
        GameObject row = cells[cell].GameObject;
        row.SetActive(index < GetItemCount());
        if (!row.ActiveSelf || shown[cell] == index)
            return;
        shown[cell] = index;
        UIRect rect = row.Get<UIRect>()!;
        rect.AnchorMin = new Vector2(cellTemplate.AnchorMin.X, 1);
        rect.AnchorMax = new Vector2(cellTemplate.AnchorMax.X, 1);
        rect.Pivot = new Vector2(rect.Pivot.X, 1);
        rect.AnchoredPosition = new Vector2(cellTemplate.AnchoredPosition.X, -index * RowStep);
        SetCell(cells[cell], index);
    }
}
