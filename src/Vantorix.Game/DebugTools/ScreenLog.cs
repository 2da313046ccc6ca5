namespace Vantorix.Game;

/// <summary>A log that developers can also show on the screen. It is destroyed with its scene.</summary>
public sealed class ScreenLog : Component
{
    const int MaxLines = 50;

    static ScreenLog? existingInstance;

    public static ScreenLog Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance = new GameObject("ScreenLogger").Add<ScreenLog>();

    public bool IsShownOnScreen;

    Text? logText;
    string shownText = "";

    /// <summary>Number of lines that were added since the screen was last full.</summary>
    int addedLineCount;

    /// <summary>Writes to the game's log, and to the screen if developers have the log there.</summary>
    public void WriteLine(string message, bool isError = false, bool clearsScreen = false)
    {
        if (isError)
            Log.Error(message);
        else
            Log.Info(message);
        if (!IsShownOnScreen)
            return;
        if (clearsScreen)
            shownText = message;
        else
            Append(message);
        Show();
    }

    /// <summary>Adds the line below the others. Once the screen is full, it is cleared first.</summary>
    void Append(string message)
    {
        addedLineCount++;
        if (addedLineCount == MaxLines)
        {
            addedLineCount = 0;
            shownText = "";
        }
        shownText += "\n" + message;
    }

    void Show()
    {
        if (!logText.Exists())
        {
            Canvas canvas = GameObject.Add<Canvas>();
            canvas.SortingLayer = "Overlay";
            logText = Transform.AddText("", Vector2.Zero, Vector2.Zero, 14, Alignment.UpperLeft);
            logText.Get<UIRect>()!.Stretch(10, 0, 10, 0);
        }
        logText.Value = Text.Escape(shownText);
    }
}
