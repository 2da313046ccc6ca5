namespace Vantorix.Game;

/// <summary>Rows that a list makes as it needs them, and hides while it doesn't.</summary>
static class RowPool
{
    public static void Fill<TRow, TItem>(this List<TRow> rows, GameObject parent, string template, IReadOnlyList<TItem> items, Action<TRow, TItem, int> show)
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

    /// <summary>Others come and go, and a list moves: a press that was on its way to who stood in this row does not reach who does now.</summary>
    public static void ShowName(this Component row, Text text, string name)
    {
        if (text.Value != name && text.Value != "")
            row.GameObject.GetOrAdd<CanvasGroup>().MissTaps();
        text.Value = name;
    }

    /// <summary>For lists of players, clans and letters.</summary>
    public static void Fill(this List<ClanRow> rows, GameObject parent, IReadOnlyList<ClanEntry> entries)
    {
        rows.Fill(parent, "UI/ClanRow", entries, static (row, entry, _) => row.Show(entry));
        if (parent.GetInParent<ScrollRect>() is not { Enabled: false } list)
            return;
        parent.Get<LayoutGroup>()!.RebuildNow();
        list.Enabled = true;
    }

    /// <summary>Until they are filled anew: each comes back to its place. Left empty, the list would slide to its top.</summary>
    public static void Hide(this List<ClanRow> rows, GameObject parent)
    {
        parent.GetInParent<ScrollRect>()?.Enabled = false;
        rows.ForEach(static row => row.GameObject.SetActive(false));
    }

    /// <summary>For another page of the same list.</summary>
    public static void ToTop(this GameObject rows) => rows.GetInParent<ScrollRect>()?.Normalized = Vector2.UnitY;
}
