namespace Vantorix.Game;

/// <summary>A log that developers can also show on the screen. It is destroyed with its scene.</summary>
public sealed class ScreenLog : Component
{
    const int MaxLines = 50;

    static ScreenLog? existingInstance;

    public static ScreenLog Instance =>
        existingInstance.IsAlive()
            ? existingInstance
            : existingInstance = new GameObject("ScreenLogger").Add<ScreenLog>();

    public string ShownLines = "";
    public int LineCount;
    public bool IsShownOnScreen;

    Text? logText;

    public void WriteLine(string msg, bool error = false) => WriteLine(msg, false, error);

    public void WriteLine(string msg, bool clearScreen, bool error)
    {
        if (error)
            Log.Error(msg);
        else
            Log.Info(msg);
        if (!IsShownOnScreen)
            return;
        if (clearScreen)
            ShownLines = msg;
        else
            Append(msg);
        Show();
    }

    void Append(string msg)
    {
        if (++LineCount == MaxLines)
        {
            LineCount = 0;
            ShownLines = "";
        }
        ShownLines += "\n" + msg;
    }

    void Show()
    {
        if (!logText.IsAlive())
        {
            Canvas canvas = GameObject.Add<Canvas>();
            canvas.SortingLayer = "Overlay";
            logText = Transform.AddText("", Vector2.Zero, Vector2.Zero, 14, TextAnchor.UpperLeft);
            logText.Get<UIRect>()!.Stretch(10, 0, 10, 0);
        }
        logText.Value = Text.Escape(ShownLines);
    }
}
