using System.Collections;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// Reports frames that took too long to the report server, each with the latest log lines. During a battle, reports
/// wait, because sending them could slow down the next frames.
/// </summary>
public sealed class PerformanceMonitor : Component
{
    const int MaxLineLength = 128;
    const int MaxEntryLength = 512;

    /// <summary>The beginning of this class's own log lines, which its reports leave out.</summary>
    const string OwnLinePrefix = "[PERF]";

    public static PerformanceMonitor? Instance;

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
        Log.Written += ForwardLogLine;
        StartRoutine(SendReportsOutsideBattles());
    }

    protected override void OnDestroy() => Log.Written -= ForwardLogLine;

    /// <summary>Passes a line to the monitor. This may be called on any thread.</summary>
    static void ForwardLogLine(LogKind kind, string line)
    {
        // The stack trace of an exception follows its message.
        string[] parts = line.Split("\n   at ", 2);
        World.RunOnMainThread(() => Instance?.KeepLogLine(kind, parts[0], parts.ElementAtOrDefault(1) ?? ""));
    }

    /// <summary>
    /// Measures the time between two updates. Without a window it is not steady, so nothing is reported then.
    /// </summary>
    protected override void Update()
    {
        double now = Time.SecondsSinceLaunch;
        FrameSeconds = (float)(now - frameStartTime);
        bool isSlow = frameStartTime > 0 && FrameSeconds > SlowFrameSeconds && !World.IsHeadless;
        frameStartTime = now;
        if (isSlow)
            QueueReport();
    }

    /// <summary>Keeps a shortened copy of the line for the next report.</summary>
    /// <param name="stackTrace">Empty if there is none.</param>
    public void KeepLogLine(LogKind kind, string line, string stackTrace)
    {
        if (line.StartsWith(OwnLinePrefix, StringComparison.Ordinal))
            return;
        string kindName = kind == LogKind.Info ? "Log" : kind.ToString();
        string text = Shorten($"{kindName} :: {line.RemoveColorTags()}", MaxLineLength);
        if (stackTrace != "")
            text += "\n\n  at " + stackTrace;
        RecentLogs.Enqueue(Shorten(text, MaxEntryLength));
        while (RecentLogs.Count > LogLinesPerReport)
            RecentLogs.Dequeue();
    }

    static string Shorten(string text, int maxLength) => text.Length > maxLength ? text[..maxLength] + "..." : text;

    public string JoinRecentLogs()
    {
        StringBuilder text = new();
        foreach (string line in RecentLogs)
            text.Append(line).Append("\n----------\n");
        return text.ToString();
    }

    /// <summary>Queues a report about the last frame.</summary>
    public void QueueReport()
    {
        string report =
            $"{OwnLinePrefix} Frame time is greater than {SlowFrameSeconds}s! frameTime: {FrameSeconds}; nearby logs: \n\n{JoinRecentLogs()}";
        Log.Info(report);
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

    public void SendReport(string report, PerformanceIssue type) => ReportRequests.ReportProblem(report, type);
}
