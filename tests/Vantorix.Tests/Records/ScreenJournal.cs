namespace Vantorix.Tests;

/// <summary>What a player reads on his way through many screens. Rows that he already knows are left out.</summary>
sealed class ScreenJournal
{
    /// <summary>Pictures that tell the player something. What they mean depends on the screen.</summary>
    static readonly string[] Marks = ["icons/check", "ui/star-on", "ui/select-frame", "ui/panel-card-selected"];

    readonly HashSet<string> knownRows = [];
    int[] owned = OwnedItems.Count();

    public List<string> Lines { get; } = [];

    public void ReadScreen() => AddNewRows([.. ScreenText.Read(), CountMarks()]);

    public void Read(Component part) => AddNewRows(ScreenText.ReadRows(part.Transform));

    /// <summary>Returns a row such as "3 icons/check".</summary>
    static string CountMarks() =>
        string.Join(
            Record.Separator,
            GameObject
                .FindAll<Image>()
                .Where(static image => image.IsActiveAndEnabled && Marks.Contains(image.Sprite?.Name))
                .CountBy(static image => image.Sprite!.Name)
                .OrderBy(static mark => mark.Key, StringComparer.Ordinal)
                .Select(static mark => $"{mark.Value} {mark.Key}")
        );

    void AddNewRows(IEnumerable<string> rows) => Lines.AddRange(rows.Where(row => row != "" && knownRows.Add(row)));

    /// <summary>Starts a paragraph with what has happened, and what the player has got and paid since the last one.</summary>
    public void AddTitle(string title)
    {
        Lines.Add($"=> {title}{OwnedItems.DescribeChange(owned)}");
        owned = OwnedItems.Count();
    }
}
