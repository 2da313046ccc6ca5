namespace Vantorix.Game;

/// <summary>A scrolling list of tasks. Those that can be claimed come first, finished ones last.</summary>
public sealed class TaskList : Component
{
    const string RowTemplate = "UI/TaskRow";

    public ScrollRect Scroll = null!;
    public GameObject Content = null!;

    readonly List<TaskRow> rows = [];

    /// <summary>For each row, the index of the entry that it shows.</summary>
    int[] entryIndices = [];

    public void ShowTasks(IEnumerable<TaskEntry> entries, bool isSorted = true)
    {
        TaskEntry[] all = [.. entries];
        bool isNewList = entryIndices.Length != all.Length;
        bool canClaim = Array.Exists(all, static entry => entry.State == TaskState.Claimable);
        // After the last claim, keep the order. Otherwise a button for another screen could move under the pointer.
        if (isNewList || canClaim)
        {
            IEnumerable<int> indices = Enumerable.Range(0, all.Length);
            entryIndices = isSorted ? [.. indices.OrderBy(i => all[i].State)] : [.. indices];
        }
        TaskEntry[] shownEntries = [.. entryIndices.Select(i => all[i])];
        bool hasButtons = Array.Exists(
            shownEntries,
            static entry => entry.OnClick != null || entry.State == TaskState.Claimed
        );
        rows.Fill(Content, RowTemplate, shownEntries, (row, entry, _) => row.Show(entry, hasButtons));
    }

    /// <summary>Scrolls to the top and sorts the entries again. Call this before showing another list.</summary>
    public void ScrollToTop()
    {
        entryIndices = [];
        Scroll.ScrollPosition = Vector2.One;
    }
}
