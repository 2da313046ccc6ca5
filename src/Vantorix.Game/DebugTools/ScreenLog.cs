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

    public void WriteLine(string message, bool error = false) => WriteLine(message, false, error);

    public void WriteLine(string message, bool clearScreen, bool error)
    {
        if (error)
            Log.Error(message);
        else
            Log.Info(message);
        if (!IsShownOnScreen)
            return;
        if (clearScreen)
            ShownLines = message;
        else
            Append(message);
        Show();
    }

    void Append(string message)
    {
        LineCount++;
        if (LineCount == MaxLines)
        {
            LineCount = 0;
            ShownLines = "";
        }
        ShownLines += "\n" + message;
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
