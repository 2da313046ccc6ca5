/*
 * Measures the real time between updates and turns each frame above the threshold into a text
 * report that includes the latest log lines. Log lines arrive through Log.Written, move to the
 * main thread and are kept, shortened, in a queue of limited length. Update adds reports to a
 * list, and the routine started in Wake passes them on to PerfReportBehaviour, one per frame and
 * only while no game is being played.
 */
using System.Collections;
using System.Text;

namespace Vantorix.Game;

/// <summary>Reports slow frames together with the latest log lines.</summary>
public sealed class MGPerformanceMonitor : Component
{
    const int MaxLineLength = 128;
    const int MaxEntryLength = 512;

    public static MGPerformanceMonitor? instance;

    PerfReportBehaviour? perfReportBehaviour;
    double frameStartTime;

    public float frameTime;
    public float lagThreshold = 0.1f;
    public int nearbyLogRange = 20;
    public readonly Queue<string> logs = new();
    public readonly List<string> reports = [];

    /// <summary>Names of the log types. The type is the index.</summary>
    static readonly string[] TypeNames = ["Error", "Assert", "Warning", "Log", "Exception"];
    const int ErrorType = 0;
    const int WarningType = 2;
    const int LogType = 3;
    const int ExceptionType = 4;

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
        perfReportBehaviour = GameObject.Add<PerfReportBehaviour>();
        Log.Written += OnLogWritten;
        StartRoutine(CorReport());
    }

    protected override void OnDestroy() => Log.Written -= OnLogWritten;

    static void OnLogWritten(LogKind kind, string line)
    {
        int type = kind switch
        {
            LogKind.Error => ErrorType,
            LogKind.Warning => WarningType,
            LogKind.Info => LogType,
            _ => ExceptionType,
        };
        // The queue is not made for several threads and is read during updates, so the line is
        // added on the main thread. The instance is looked up when the action runs, not when the
        // line is written.
        World.RunOnMainThread(() => instance?.HandleLogMessage(line, "", type));
    }

    /// <summary>
    /// Measures the time between two updates. Without a window it is not steady, so nothing is reported then.
    /// </summary>
    protected override void Update()
    {
        double now = Time.RealSinceStart;
        // On the first update frameStartTime is still 0, so this is the whole time since the
        // start; the check for > 0 below keeps it from being reported.
        frameTime = (float)(now - frameStartTime);
        bool isSlow = frameStartTime > 0 && frameTime > lagThreshold && !World.Headless;
        frameStartTime = now;
        if (isSlow)
            QueueReport();
    }

    /// <summary>Keeps a shortened copy of the message for the next report.</summary>
    /// <param name="type">0 error, 1 assert, 2 warning, 3 log, 4 exception.</param>
    public void HandleLogMessage(string logString, string stackTrace, int type)
    {
        if (logString.StartsWith("[PERF]", StringComparison.Ordinal))
            return;
        // Cutting comes before the search for a stack trace, so only a trace that begins within
        // the first 128 characters, type name included, is found and removed below.
        string text = Cut($"{TypeNames[type]} :: {logString.RemoveColorTags()}", MaxLineLength);
        int stackStart = text.IndexOf("\n  at ", StringComparison.Ordinal);
        if (stackStart >= 0)
            text = text[..stackStart];
        if (type != WarningType)
            text += "\n\n  at " + stackTrace;
        logs.Enqueue(Cut(text, MaxEntryLength));
        // A loop, so that after nearbyLogRange is lowered, the next message shrinks the queue to
        // the new length at once.
        while (logs.Count > nearbyLogRange)
            logs.Dequeue();
    }

    /// <summary>
    /// The limit does not count the dots: a text of 600 characters cut at 512 comes out with 515.
    /// </summary>
    static string Cut(string text, int maxLength) => text.Length > maxLength ? text[..maxLength] + "..." : text;

    public string GetNearbyLogs()
    {
        StringBuilder text = new();
        foreach (string line in logs)
            text.Append(line).Append("\n----------\n");
        return text.ToString();
    }

    public void QueueReport()
    {
        string report =
            $"[PERF] Frame time is greater than {lagThreshold}s! frameTime: {frameTime}; nearby logs: \n\n{GetNearbyLogs()}";
        // The prefix makes HandleLogMessage skip this line. Without it, each report would end up
        // among the nearby logs of the next one.
        Log.Info("[PERF] Add perf report: " + report);
        reports.Add(report);
    }

    public IEnumerator CorReport()
    {
        while (true)
        {
            if (reports.Count > 0 && !GameManager.isPlaying)
            {
                SendReport(reports[0], PerfIssue.MiniFreeze);
                reports.RemoveAt(0);
            }
            yield return null;
        }
    }

    public void SendReport(string report, PerfIssue type) => perfReportBehaviour?.Request(report, type);
}
