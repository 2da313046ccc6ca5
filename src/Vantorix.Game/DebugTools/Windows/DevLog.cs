namespace Vantorix.Game;

/// <summary>What the game has said since the developers' tools are there, newest last.</summary>
sealed class DevLog : DevWindow
{
    const int Most = 400, Longest = 300;

    static readonly Queue<(LogKind Kind, string Line)> Lines = [];
    static readonly Color[] Colors = [DevForm.Words, Color.Hex("#FFD75A"), Color.Hex("#FF8A7A"), Color.Hex("#FF8A7A")];

    VerticalLayout list = null!;
    InputField filter = null!;

    static bool isListening;

    protected override string Title => "Log";

    public static void Listen()
    {
        if (isListening)
            return;
        isListening = true;
        Log.Written += static (kind, line) =>
        {
            lock (Lines)
            {
                Lines.Enqueue((kind, line.Length > Longest ? line[..Longest] + "…" : line));
                if (Lines.Count > Most)
                    Lines.Dequeue();
            }
        };
    }

    protected override void Build(Transform sheet)
    {
        filter = Form.AddField(sheet, new Vector2(-80, Top - 52), new Vector2(Form.Width - 160, Form.RowHeight));
        filter.Hint = "containing…";
        filter.OnEndEdit.Add(_ => Render());
        Form.AddButton(sheet, "Refresh", new Vector2(Form.Width / 2 - 74, Top - 52), new Vector2(148, Form.RowHeight), Render);
        list = DevForm.AddColumn(sheet, new Vector2(0, -46), new Vector2(Form.Width, Height - 120));
    }

    protected override void OnOpen() => Render();

    void Render()
    {
        while (list.Transform.ChildCount > 0)
            list.Transform.Child(0).GameObject.DestroyNow();
        (LogKind Kind, string Line)[] shown;
        lock (Lines)
            shown = [.. Lines.Where(l => l.Line.Contains(filter.Value, StringComparison.OrdinalIgnoreCase)).TakeLast(120).Reverse()];
        foreach ((LogKind kind, string line) in shown)
        {
            Text text = Form.AddText(list.Transform, Text.Escape(line), Vector2.Zero, new Vector2(Form.Width, 0));
            (text.FontSize, text.Color) = (17, Colors[(int)kind]);
            text.Rect.SizeDelta = new Vector2(Form.Width, text.PreferredHeight + 4);
        }
    }
}
