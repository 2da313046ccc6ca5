namespace Vantorix.Tests;

/// <summary>What a player reads on his way through many screens. Rows that he already knows are left out.</summary>
sealed class ScreenJournal
{
    readonly HashSet<string> knownRows = [];
    int[] owned = OwnedItems.Count();

    public List<string> Lines { get; } = [];

    public void ReadScreen() => AddNewRows(ScreenText.Read());

    public void Read(Component part) => AddNewRows(ScreenText.ReadRows(part.Transform));

    void AddNewRows(IEnumerable<string> rows) => Lines.AddRange(rows.Where(knownRows.Add));

    /// <summary>Starts a paragraph with what has happened, and what the player has got and paid since the last one.</summary>
    public void AddTitle(string title)
    {
        Lines.Add($"=> {title}{OwnedItems.DescribeChange(owned)}");
        owned = OwnedItems.Count();
    }
}
