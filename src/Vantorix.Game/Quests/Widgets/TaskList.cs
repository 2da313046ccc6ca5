namespace Vantorix.Game;

/// <summary>A scrolling list of tasks. Those that can be claimed come first, finished ones last.</summary>
public sealed class TaskList : Component
{
    const string RowTemplate = "UI/TaskRow";

    public ScrollRect Scroll = null!;
    public GameObject Content = null!;

    readonly List<TaskRow> rows = [];

    /// <summary>The index of the entry in each row.</summary>
    int[] entryIndexes = [];

    public void ShowTasks(IEnumerable<TaskEntry> entries, bool isSorted = true)
    {
        TaskEntry[] all = [.. entries];
        // Sort again only while there is something to claim. Otherwise a claimed entry keeps its place, so that no
        // button for another screen moves under the pointer.
        if (entryIndexes.Length != all.Length || Array.Exists(all, static entry => entry.State == TaskState.Claimable))
            entryIndexes = [.. Enumerable.Range(0, all.Length).OrderBy(i => isSorted ? all[i].State : default)];
        TaskEntry[] shown = [.. entryIndexes.Select(i => all[i])];
        bool hasButtons = Array.Exists(shown, static entry => entry.Press != null || entry.State == TaskState.Claimed);
        rows.Fill(Content, RowTemplate, shown, (row, entry, _) => row.Show(entry, hasButtons));
    }

    /// <summary>Scrolls to the top and sorts the entries again. Call this before showing another list.</summary>
    public void ScrollToTop()
    {
        entryIndexes = [];
        Scroll.ScrollPosition = Vector2.One;
    }
}
