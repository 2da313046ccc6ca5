namespace Vantorix.Game;

/// <summary>A row of a long list. It is reused for one entry after another.</summary>
public abstract class RecycledRow<T> : Component
{
    protected T? Entry;
    protected int EntryIndex = -1;

    public virtual void ShowEntry(T entry, int index)
    {
        Entry = entry;
        EntryIndex = index;
    }
}

/// <summary>
/// A list of any length that only creates as many rows as fit on the screen. The rows have the template's width and
/// horizontal position.
/// </summary>
public abstract class RecycledList<T> : Component
{
    /// <summary>Extra rows, so that no gap appears at either end while scrolling.</summary>
    const int ExtraRows = 2;

    readonly List<RecycledRow<T>> rows = [];

    /// <summary>The entry that each row shows, or -1 for none yet.</summary>
    readonly List<int> shownEntryIndices = [];

    public ScrollRect ScrollView = null!;

    /// <summary>The row that is copied for each entry. Hidden itself.</summary>
    public UIRect RowTemplate = null!;

    public float Spacing = 8;
    public List<T> Entries = [];

    float RowStep => RowTemplate.SizeDelta.Y + Spacing;
    UIRect Viewport => ScrollView.Content!.Transform.Parent!.GameObject.Get<UIRect>()!;

    protected override void Start()
    {
        RowTemplate.GameObject.SetActive(false);
        ScrollView.Scrolled.Add(_ => RefreshVisibleRows());
    }

    public virtual int GetEntryCount() => Entries.Count;

    public virtual void FillRow(RecycledRow<T> row, int index) => row.ShowEntry(Entries[index], index);

    /// <summary>Shows a list, scrolled to the top.</summary>
    public virtual void ShowEntries(List<T> entries)
    {
        Entries = entries;
        // This method may be called before Start.
        RowTemplate.GameObject.SetActive(false);
        UIRect content = ScrollView.Content!;
        content.Resize(new Vector2(content.Width, Math.Max(0, GetEntryCount() * RowStep - Spacing)));
        CreateRows((int)(Viewport.Size.Y / RowStep) + ExtraRows);
        shownEntryIndices.Clear();
        shownEntryIndices.AddRange(Enumerable.Repeat(-1, rows.Count));
        ScrollView.ScrollPosition = Vector2.UnitY;
        RefreshVisibleRows();
    }

    void CreateRows(int count)
    {
        while (rows.Count < count)
        {
            GameObject row = Templates.Clone(RowTemplate.GameObject, ScrollView.Content!.Transform);
            row.Name = $"Row ({rows.Count})";
            rows.Add(row.Get<RecycledRow<T>>()!);
        }
    }

    /// <summary>
    /// Updates the visible rows. Entries take turns in using them: with 10 rows, entries 3, 13 and 23 use the same one.
    /// </summary>
    protected void RefreshVisibleRows()
    {
        if (rows.Count == 0)
            return;
        float hiddenHeight = ScrollView.Content!.Height - Viewport.Size.Y;
        // The scroll position is 1 at the top and 0 at the bottom.
        float scrolledHeight = hiddenHeight * (1 - ScrollView.ScrollPosition.Y);
        int first = Math.Max(0, (int)(Math.Max(0, scrolledHeight) / RowStep));
        for (int index = first; index < first + rows.Count; index++)
            PlaceRow(index % rows.Count, index);
    }

    void PlaceRow(int rowIndex, int entryIndex)
    {
        GameObject row = rows[rowIndex].GameObject;
        row.SetActive(entryIndex < GetEntryCount());
        if (!row.IsActiveSelf || shownEntryIndices[rowIndex] == entryIndex)
            return;
        shownEntryIndices[rowIndex] = entryIndex;
        UIRect rect = row.Get<UIRect>()!;
        rect.AnchorMin = new Vector2(RowTemplate.AnchorMin.X, 1);
        rect.AnchorMax = new Vector2(RowTemplate.AnchorMax.X, 1);
        rect.Pivot = new Vector2(rect.Pivot.X, 1);
        rect.AnchoredPosition = new Vector2(RowTemplate.AnchoredPosition.X, -entryIndex * RowStep);
        FillRow(rows[rowIndex], entryIndex);
    }
}
