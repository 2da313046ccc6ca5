/*
 * Passes each message to the log and, only while enableLog is set, adds it to a text on an overlay
 * canvas. Instance creates the logger on first use and again once the old one is gone, so callers
 * need no setup.
 */
namespace Vantorix.Game;

/// <summary>A log that developers can also show on the screen. It is destroyed with its scene.</summary>
public sealed class BPDebug : Component
{
    const int MaxLines = 50;

    static BPDebug? mInstance;

    public static BPDebug Instance =>
        mInstance.IsAlive() ? mInstance : mInstance = new GameObject("ScreenLogger").Add<BPDebug>();

    public string logMessage = "";
    public int lineCount;
    public bool enableLog;

    Text? shown;

    public void LogMessage(string msg, bool error = false) => LogMessage(msg, false, error);

    public void LogMessage(string msg, bool clearScreen, bool error)
    {
        if (error)
            Log.Error(msg);
        else
            Log.Info(msg);
        if (!enableLog)
            return;
        if (clearScreen)
            logMessage = msg;
        else
            Append(msg);
        Show();
    }

    void Append(string msg)
    {
        // Counts messages, not lines. The 50th empties the text and becomes its first entry, which
        // keeps the text from growing without end.
        if (++lineCount == MaxLines)
        {
            lineCount = 0;
            logMessage = "";
        }
        logMessage += "\n" + msg;
    }

    void Show()
    {
        // The canvas and text are built only when a message is first shown.
        if (!shown.IsAlive())
        {
            Canvas canvas = GameObject.Add<Canvas>();
            canvas.SortingLayer = "Overlay";
            shown = Transform.AddText("", Vector2.Zero, Vector2.Zero, 14, TextAnchor.UpperLeft);
            shown.Get<UIRect>()!.Stretch(10, 0, 10, 0);
        }
        shown.Value = Text.Escape(logMessage);
    }
}
