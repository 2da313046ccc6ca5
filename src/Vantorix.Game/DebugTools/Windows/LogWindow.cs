/*
 * Collects log messages in a static queue and shows them as coloured lines. StartListening
 * subscribes one static handler to Log.Written, so messages are kept even while no window exists.
 * The handler and Lines lock the same queue, and Lines returns a copy, so a message logged from
 * another thread cannot disturb the enumeration.
 */
namespace Vantorix.Game;

/// <summary>The latest log messages since the developer tools were started.</summary>
sealed class LogWindow : DevTextWindow
{
    const int MaxMessages = 400;
    const int MaxLineLength = 300;

    static readonly Queue<(LogKind Kind, string Line)> Messages = [];
    static readonly Color WarningColor = Color.FromHex("#FFD75A");
    static readonly Color ErrorColor = Color.FromHex("#FF8A7A");

    static bool isListening;

    protected override string Title => "Log";

    protected override IEnumerable<(string Line, Color Color)> Lines
    {
        get
        {
            lock (Messages)
                return [.. Messages.Select(static message => (message.Line, GetColor(message.Kind)))];
        }
    }

    static Color GetColor(LogKind kind) =>
        kind switch
        {
            LogKind.Info => DevForm.TextColor,
            LogKind.Warning => WarningColor,
            _ => ErrorColor,
        };

    /// <summary>Starts to keep messages. Nothing happens if it has started before.</summary>
    public static void StartListening()
    {
        if (isListening)
            return;
        isListening = true;
        Log.Written += static (kind, line) =>
        {
            lock (Messages)
            {
                // A line of 301 characters is cut to 300 plus the ellipsis. The 401st message
                // pushes out the oldest.
                Messages.Enqueue((kind, line.Length > MaxLineLength ? line[..MaxLineLength] + "…" : line));
                if (Messages.Count > MaxMessages)
                    Messages.Dequeue();
            }
        };
    }
}
