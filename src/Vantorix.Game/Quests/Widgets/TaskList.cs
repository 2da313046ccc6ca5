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
        rows.Fill(content, Row, shown, static (row, entry, _) => row.Show(entry));
    }

    public void ToTop() => scroll.Normalized = Vector2.One;
}
