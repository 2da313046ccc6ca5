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
        while (rows.Count < shown.Length)
            rows.Add(Templates.Create(Row, parent: content.Transform).Get<TaskRow>()!);
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].GameObject.SetActive(i < shown.Length);
            if (i < shown.Length)
                rows[i].Show(shown[i]);
        }
    }

    public void ToTop() => scroll.Normalized = Vector2.One;
}
