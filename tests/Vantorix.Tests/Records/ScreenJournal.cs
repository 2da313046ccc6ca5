namespace Vantorix.Tests;

/// <summary>What a player reads on his way through many screens. Rows that he already knows are left out.</summary>
sealed class ScreenJournal
{
    const string Arrow = "=>";

    readonly HashSet<string> knownRows = [];
    int[] owned = OwnedItems.Count();

    public List<string> Lines { get; } = [];

    public void ReadScreen() => AddNewRows(ScreenText.Read());

    public void Read(Component part) => AddNewRows(ScreenText.ReadRows(part.Transform));

    void AddNewRows(IEnumerable<string> rows) => Lines.AddRange(rows.Where(knownRows.Add));

    /// <summary>Starts a paragraph with what has happened, and what the player has got and paid since the last one.</summary>
    public void AddTitle(string title) => Lines.Add(DescribeStep(title));

    /// <summary>Does the same, but stays in the last line if nothing new has been read since.</summary>
    public void AddStep(string title)
    {
        if (Lines[^1].StartsWith(Arrow, StringComparison.Ordinal))
            Lines[^1] += Record.Separator + DescribeStep(title);
        else
            AddTitle(title);
    }

    string DescribeStep(string title)
    {
        int[] before = owned;
        owned = OwnedItems.Count();
        return $"{Arrow} {title}{OwnedItems.DescribeChange(before)}";
    }
}
