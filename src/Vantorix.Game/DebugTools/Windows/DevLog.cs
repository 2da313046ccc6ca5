/*
 * Collects log messages in a static queue from the moment Listen is called, whether or not the
 * window exists, and hands them to the window as coloured lines.
 */
namespace Vantorix.Game;

/// <summary>The latest log messages since the developer tools were started.</summary>
sealed class DevLog : DevLines
{
    const int Most = 400, Longest = 300;

    static readonly Queue<(LogKind Kind, string Line)> Said = [];
    /// <summary>
    /// Indexed by the number of the LogKind, so the order must match that enum.
    /// </summary>
    static readonly Color[] Colors = [DevForm.Words, Color.Hex("#FFD75A"), Color.Hex("#FF8A7A"), Color.Hex("#FF8A7A")];

    static bool isListening;

    protected override string Title => "Log";

    protected override IEnumerable<(string Line, Color Color)> Lines
    {
        get
        {
            // Copies the lines, so that the caller can go through them after the lock is released.
            lock (Said)
                return [.. Said.Select(static l => (l.Line, Colors[(int)l.Kind]))];
        }
    }

    public static void Listen()
    {
        if (isListening)
            return;
        isListening = true;
        Log.Written += static (kind, line) =>
        {
            lock (Said)
            {
                Said.Enqueue((kind, line.Length > Longest ? line[..Longest] + "…" : line));
                if (Said.Count > Most)
                    Said.Dequeue();
            }
        };
    }
}
