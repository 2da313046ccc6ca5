using System.Collections;
using System.Text;

namespace Vantorix.Game;

/// <summary>Reports slow frames together with the latest log lines.</summary>
public sealed class PerformanceMonitor : Component
{
    const int MaxLineLength = 128;
    const int MaxEntryLength = 512;

    /// <summary>The beginning of this class's own log lines, which its reports leave out.</summary>
    const string OwnLinePrefix = "[PERF]";

    /// <summary>Names of the log types. The type is the index.</summary>
    static readonly string[] TypeNames = ["Error", "Assert", "Warning", "Log", "Exception"];
    const int ErrorType = 0;
    const int WarningType = 2;
    const int LogType = 3;
    const int ExceptionType = 4;

    public static PerformanceMonitor? Instance;

    ProblemReportBehaviour? reportSender;
    double frameStartTime;

    public float FrameSeconds;
    public float SlowFrameSeconds = 0.1f;
    public int LogLinesPerReport = 20;
    public readonly Queue<string> RecentLogs = new();
    public readonly List<string> QueuedReports = [];

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        reportSender = GameObject.Add<ProblemReportBehaviour>();
        Log.Written += ForwardLogLine;
        StartRoutine(SendReportsOutsideBattles());
    }

    protected override void OnDestroy() => Log.Written -= ForwardLogLine;

    static void ForwardLogLine(LogKind kind, string line)
    {
        int type = kind switch
        {
            LogKind.Error => ErrorType,
            LogKind.Warning => WarningType,
            LogKind.Info => LogType,
            _ => ExceptionType,
        };
        World.RunOnMainThread(() => Instance?.KeepLogLine(line, "", type));
    }

    /// <summary>
    /// Measures the time between two updates. Without a window it is not steady, so nothing is reported then.
    /// </summary>
    protected override void Update()
    {
        double now = Time.SecondsSinceLaunch;
        FrameSeconds = (float)(now - frameStartTime);
        bool isSlow = frameStartTime > 0 && FrameSeconds > SlowFrameSeconds && !World.Headless;
        frameStartTime = now;
        if (isSlow)
            QueueReport();
    }

    /// <summary>Keeps a shortened copy of the message for the next report.</summary>
    /// <param name="type">0 error, 1 assert, 2 warning, 3 log, 4 exception.</param>
    public void KeepLogLine(string logString, string stackTrace, int type)
    {
        if (logString.StartsWith(OwnLinePrefix, StringComparison.Ordinal))
            return;
        string text = Shorten($"{TypeNames[type]} :: {logString.RemoveColorTags()}", MaxLineLength);
        int stackStart = text.IndexOf("\n  at ", StringComparison.Ordinal);
        if (stackStart >= 0)
            text = text[..stackStart];
        if (type != WarningType)
            text += "\n\n  at " + stackTrace;
        RecentLogs.Enqueue(Shorten(text, MaxEntryLength));
        while (RecentLogs.Count > LogLinesPerReport)
            RecentLogs.Dequeue();
    }

    static string Shorten(string text, int maxLength) => text.Length > maxLength ? text[..maxLength] + "..." : text;

    public string RecentLogsText()
    {
        StringBuilder text = new();
        foreach (string line in RecentLogs)
            text.Append(line).Append("\n----------\n");
        return text.ToString();
    }

    public void QueueReport()
    {
        string report =
            $"{OwnLinePrefix} Frame time is greater than {SlowFrameSeconds}s! frameTime: {FrameSeconds}; nearby logs: \n\n{RecentLogsText()}";
        Log.Info($"{OwnLinePrefix} A frame was slow: {report}");
        QueuedReports.Add(report);
    }

    public IEnumerator SendReportsOutsideBattles()
    {
        while (true)
        {
            if (QueuedReports.Count > 0 && !BattleManager.IsPlaying)
            {
                SendReport(QueuedReports[0], PerformanceIssue.ShortFreeze);
                QueuedReports.RemoveAt(0);
            }
            yield return null;
        }
    }

    public void SendReport(string report, PerformanceIssue type) => reportSender?.ReportProblem(report, type);
}
