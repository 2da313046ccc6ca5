using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Collects play statistics and sends them to the server every few minutes. Reports that could not be sent are kept for
/// the next run.
/// </summary>
public sealed class PlayStatistics : PersistentSingleton<PlayStatistics>
{
    const string QueueKey = "fareReports";
    const int MaxQueuedReports = 20;
    const int MaxEvents = 500;

    /// <summary>
    /// Seconds until the first report, which also delivers those of the last run, and between reports.
    /// </summary>
    const float FirstReportDelay = 10;
    const float ReportInterval = 180;

    readonly ReportQueue<PlayStatisticsRequest> reportQueue = new(
        QueueKey,
        static (report, onSent) => Instance.GameObject.GetOrAdd<Sender>().Send(report, onSent)
    );

    PlayStatisticsRequest currentReport = new();
    float secondsInCurrentMinute;
    float secondsUntilNextReport = FirstReportDelay;
    bool isPaused;
    bool isSending;

    /// <summary>The current campaign battle, until it is won, lost or abandoned.</summary>
    (int Level, int Difficulty)? currentLevel;

    sealed class Sender : ReportBehaviour<PlayStatisticsRequest, ReportBaseResponse>
    {
        public void Send(PlayStatisticsRequest report, Action<bool> onSent) =>
            SendRequest(report, reply => onSent(reply != null));
    }

    bool HasUnreportedData =>
        currentReport.PlayedMinutes > 0
        || currentReport.LevelStatistics.Count > 0
        || currentReport.EventCounts.Count > 0;

    protected override void Update()
    {
        secondsInCurrentMinute += isPaused ? 0 : Time.DeltaIncludingPauses;
        if (secondsInCurrentMinute >= 60)
        {
            secondsInCurrentMinute -= 60;
            currentReport.PlayedMinutes++;
        }
        secondsUntilNextReport -= Time.DeltaIncludingPauses;
        if (secondsUntilNextReport <= 0 && !BattleManager.IsPlaying)
            SendReports();
    }

    protected override void OnAppPause(bool paused) => isPaused = paused;

    protected override void OnAppQuit()
    {
        CountAbandonedLevel();
        QueueReport();
    }

    public void SendReports()
    {
        secondsUntilNextReport = ReportInterval;
        if (isSending || !ServerLink.IsOpen)
            return;
        if (!BattleManager.HasInstance)
            CountAbandonedLevel();
        QueueReport();
        isSending = true;
        reportQueue.SendAll(() => isSending = false);
    }

    /// <summary>
    /// Closes the current report and stores it for sending. When too many are waiting, the statistics stay in memory
    /// instead, and are lost when the game ends.
    /// </summary>
    void QueueReport()
    {
        if (!HasUnreportedData || SaveData.OpenStore == null || reportQueue.Count >= MaxQueuedReports)
            return;
        currentReport.ReportId = Guid.NewGuid().ToString("N");
        reportQueue.Enqueue(currentReport);
        currentReport = new();
    }

    /// <summary>
    /// Counts an event. Only enum values and the parameters in <see cref="IncludedParameters"/> are part of its name,
    /// so no amount, id or name is ever sent.
    /// </summary>
    internal void CountEvent(AnalyticsEvent analyticsEvent)
    {
        static bool IsIncluded((string Name, object? Value) parameter) =>
            parameter.Value is Enum code
                ? Enum.IsDefined(code.GetType(), code)
                : IncludedParameters.Contains(parameter.Name);
        string name = string.Join(
            ' ',
            analyticsEvent
                .Parameters.Where(IsIncluded)
                .Select(static parameter => Convert.ToString(parameter.Value, CultureInfo.InvariantCulture))
                .Prepend(analyticsEvent.Name)
        );
        if (currentReport.EventCounts.TryGetValue(name, out int times) || currentReport.EventCounts.Count < MaxEvents)
            currentReport.EventCounts[name] = times + 1;
    }

    static readonly HashSet<string> IncludedParameters =
    [
        "mode",
        "sku",
        "Sku",
        "typeClick",
        "typeOpen",
        "Action",
        "BossRushLv",
        "XChapter",
        "pos",
        "result",
    ];

    public void CountRating(int star) => currentReport.RatingCounts[star - 1]++;

    public void CountFreeReward() => currentReport.FreeRewardCount++;

    public void CountBattle() => currentReport.BattleCount++;

    public void BeginLevel(int level, int difficulty)
    {
        CountAbandonedLevel();
        currentLevel = (level, difficulty);
    }

    void CountAbandonedLevel()
    {
        if (currentLevel is { } abandoned)
            StatisticsOf(abandoned.Level, abandoned.Difficulty).TryCount++;
        currentLevel = null;
    }

    /// <param name="waves">Number of waves passed.</param>
    public void EndLevel(int level, int difficulty, bool isWon, int waves)
    {
        CountAbandonedLevel();
        LevelStatistics statistics = StatisticsOf(level, difficulty);
        int tries = LevelTries.IsWon(level, difficulty) ? 0 : LevelTries.CountBattle(level, difficulty);
        if (!isWon)
        {
            statistics.AddDefeats(waves);
            return;
        }
        statistics.WinCount++;
        statistics.FirstWinCount += tries > 0 ? 1 : 0;
        statistics.TriesUntilFirstWins += tries;
    }

    LevelStatistics StatisticsOf(int level, int difficulty)
    {
        LevelStatistics? statistics = currentReport.LevelStatistics.Find(entry =>
            entry.Level == level && entry.Difficulty == difficulty
        );
        if (statistics == null)
        {
            statistics = new LevelStatistics { Level = level, Difficulty = difficulty };
            currentReport.LevelStatistics.Add(statistics);
        }
        return statistics;
    }
}
