namespace Vantorix.Game;

/// <summary>
/// Extension methods for lists on the screen. Their rows are created on demand, and hidden while they are not in use.
/// </summary>
static class ListRows
{
    /// <summary>Shows one row for each item.</summary>
    /// <param name="show">Shows an item in a row; the number is the index of both.</param>
    public static void Fill<TRow, TItem>(
        this List<TRow> rows,
        GameObject parent,
        string template,
        IReadOnlyList<TItem> items,
        Action<TRow, TItem, int> show
    )
        where TRow : Component
    {
        while (rows.Count < items.Count)
            rows.Add(Templates.Create(template, parent: parent.Transform).Get<TRow>()!);
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].GameObject.SetActive(i < items.Count);
            if (i < items.Count)
                show(rows[i], items[i], i);
        }
    }

    /// <summary>Fills a list of players, clans or mails.</summary>
    public static void Fill(this List<ListRow> rows, GameObject parent, IReadOnlyList<ListEntry> entries)
    {
        rows.Fill(parent, "UI/ListRow", entries, static (row, entry, _) => row.Show(entry));
        // HideUntilFilled has locked the scroll position until the list has its length again.
        if (parent.GetInParent<ScrollRect>() is { Enabled: false } lockedList)
        {
            parent.Get<LayoutGroup>()!.RebuildNow();
            lockedList.Enabled = true;
        }
    }

    /// <summary>
    /// Hides the rows until they are filled again, and keeps the scroll position. Otherwise the empty list would scroll
    /// to the top.
    /// </summary>
    public static void HideUntilFilled(this List<ListRow> rows, GameObject parent)
    {
        parent.GetInParent<ScrollRect>()?.Enabled = false;
        rows.ForEach(static row => row.GameObject.SetActive(false));
    }

    /// <summary>Scrolls to the top. Used when the list shows another page.</summary>
    /// <param name="parent">The parent of the rows.</param>
    public static void ScrollToTop(this GameObject parent) =>
        parent.GetInParent<ScrollRect>()?.ScrollPosition = Vector2.UnitY;

    /// <summary>
    /// Shows the name of a row's player or clan. The list may change by itself, so taps are ignored for a moment if the
    /// row had another name before.
    /// </summary>
    public static void ShowName(this Component row, Text text, string name)
    {
        if (text.Value != name && text.Value != "")
            row.GameObject.GetOrAdd<ControlGroup>().IgnoreClicksBriefly();
        text.Value = name;
    }
}
