/*
 * Shows the lines that a subclass supplies, as a snapshot: the list is rebuilt when the window
 * opens, when editing of the filter ends and on Refresh, but not when new lines arrive. Build must
 * have created the filter field and the list before ShowLines runs.
 */
namespace Vantorix.Game;

/// <summary>A window with lines of text that can be filtered, newest first.</summary>
abstract class DevTextWindow : DevWindow
{
    const int MaxLines = 120;

    VerticalLayout list = null!;
    InputField filterField = null!;

    /// <summary>Oldest first.</summary>
    protected abstract IEnumerable<(string Line, Color Color)> Lines { get; }

    protected override void Build(Transform sheet)
    {
        filterField = Form.AddInputField(
            sheet,
            new Vector2(-80, Top - 52),
            new Vector2(Form.Width - 160, Form.RowHeight)
        );
        filterField.Hint = "containing…";
        filterField.EditingEnded.Add(_ => ShowLines());
        Form.AddButton(
            sheet,
            "Refresh",
            new Vector2(Form.Width / 2 - 74, Top - 52),
            new Vector2(148, Form.RowHeight),
            ShowLines
        );
        list = DevForm.AddScrollList(sheet, new Vector2(0, -46), new Vector2(Form.Width, Height - 120));
    }

    protected override void OnOpen() => ShowLines();

    void ShowLines()
    {
        while (list.Transform.ChildCount > 0)
            list.Transform.GetChild(0).GameObject.DestroyNow();
        IEnumerable<(string Line, Color Color)> matches = Lines.Where(row =>
            row.Line.Contains(filterField.Value, StringComparison.OrdinalIgnoreCase)
        );
        // The limit applies after the filter, so old matches are found too. Of 400 matches, this
        // shows number 400 first and number 281 last.
        foreach ((string line, Color color) in matches.TakeLast(MaxLines).Reverse())
        {
            // Escaped, so that markup within a line appears as plain text. The height is still 0
            // here, because it can be measured only once the width and font size are set.
            Text text = Form.AddText(list.Transform, Text.Escape(line), Vector2.Zero, new Vector2(Form.Width, 0));
            text.FontSize = 17;
            text.Color = color;
            text.Rect.SizeDelta = new Vector2(Form.Width, text.PreferredHeight + 4);
        }
    }
}
