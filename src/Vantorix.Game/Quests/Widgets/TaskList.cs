namespace Vantorix.Game;

/// <summary>A list of tasks that scrolls. What can be claimed stands first, what is done last.</summary>
public sealed class TaskList : Component
{
    const string Row = "UI/TaskRow";

    public ScrollRect scroll = null!;
    public GameObject content = null!;

    readonly List<TaskRow> rows = [];

    public void Fill(IEnumerable<TaskEntry> entries, bool isSorted = true)
    {
        TaskEntry[] shown = [.. isSorted ? entries.OrderBy(static entry => entry.State) : entries];
        bool hasButtons = Array.Exists(shown, static entry => entry.Press != null || entry.State == TaskState.Done);
        rows.Fill(content, Row, shown, (row, entry, _) => row.Show(entry, hasButtons));
    }

    public void ToTop() => scroll.Normalized = Vector2.One;
}
