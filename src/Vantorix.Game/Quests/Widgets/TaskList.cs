namespace Vantorix.Game;

/// <summary>A list of tasks that scrolls. What can be claimed stands first, what is done last.</summary>
public sealed class TaskList : Component
{
    const string Row = "UI/TaskRow";

    public ScrollRect scroll = null!;
    public GameObject content = null!;

    readonly List<TaskRow> rows = [];

    /// <summary>Where the entries stand.</summary>
    int[] order = [];

    public void Fill(IEnumerable<TaskEntry> entries, bool isSorted = true)
    {
        TaskEntry[] all = [.. entries];
        // What was claimed makes room only for what can be claimed: no way out of here comes under the hand that still lies there.
        if (order.Length != all.Length || Array.Exists(all, static entry => entry.State == TaskState.Reached))
            order = [.. Enumerable.Range(0, all.Length).OrderBy(i => isSorted ? all[i].State : default)];
        TaskEntry[] shown = [.. order.Select(i => all[i])];
        bool hasButtons = Array.Exists(shown, static entry => entry.Press != null || entry.State == TaskState.Done);
        rows.Fill(content, Row, shown, (row, entry, _) => row.Show(entry, hasButtons));
    }

    /// <summary>For another list in the same place.</summary>
    public void ToTop() => (order, scroll.Normalized) = ([], Vector2.One);
}
