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

    /// <summary>Seconds until the first report. It also delivers those left over from the last run.</summary>
    const float FirstReportDelay = 10;

    /// <summary>Seconds between reports.</summary>
    const float ReportInterval = 180;

    /// <summary>Parameters of events that tell nothing about a particular player, and may be sent.</summary>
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

    readonly ReportQueue<ReportPlayStatisticsRequest> reportQueue = new(
        QueueKey,
        static (report, onSent) => ReportRequests.Send<ReportBaseResponse>(report, reply => onSent(reply != null))
    );

    ReportPlayStatisticsRequest currentReport = new();
    float secondsInCurrentMinute;
    float secondsUntilNextReport = FirstReportDelay;
    bool isPaused;
    bool isSending;

    /// <summary>
    /// The campaign level that is being played. The battle only counts as a try once it is over, because a report that
    /// is sent in between would tell of a try without a result.
    /// </summary>
    (int Level, int Difficulty)? currentTry;

    bool HasUnreportedData =>
        currentReport.PlayedMinutes > 0
        || currentReport.LevelStatistics.Count > 0
        || currentReport.EventCounts.Count > 0;

    protected override void Update()
    {
        if (!isPaused)
            secondsInCurrentMinute += Time.UnscaledDelta;
        if (secondsInCurrentMinute >= 60)
        {
            secondsInCurrentMinute -= 60;
            currentReport.PlayedMinutes++;
        }
        secondsUntilNextReport -= Time.UnscaledDelta;
        if (secondsUntilNextReport <= 0 && !BattleManager.IsPlaying)
            SendReports();
    }

    protected override void OnBackgroundChanged(bool paused) => isPaused = paused;

    protected override void OnQuit()
    {
        FinishCurrentTry();
        QueueReport();
    }

    public void SendReports()
    {
        secondsUntilNextReport = ReportInterval;
        if (isSending || !ServerLink.IsOpen)
            return;
        if (!BattleManager.HasInstance)
            FinishCurrentTry();
        QueueReport();
        isSending = true;
        reportQueue.SendAll(() => isSending = false);
    }

    /// <summary>Closes the current report and stores it for sending.</summary>
    void QueueReport()
    {
        // While too many reports are waiting, the current one grows further. It is lost if the game ends.
        if (!HasUnreportedData || SaveData.OpenStore == null || reportQueue.Count >= MaxQueuedReports)
            return;
        currentReport.ReportId = Guid.NewGuid().ToString("N");
        reportQueue.Enqueue(currentReport);
        currentReport = new();
    }

    /// <summary>
    /// Counts an event under its name and some of its parameters. Amounts, ids and names are left out, so they are
    /// never sent.
    /// </summary>
    internal void CountEvent(AnalyticsEvent analyticsEvent)
    {
        IEnumerable<string?> includedValues = analyticsEvent
            .Parameters.Where(static parameter => IsIncluded(parameter.Name, parameter.Value))
            .Select(static parameter => AnalyticsEvent.FormatValue(parameter.Value));
        string countedName = string.Join(' ', includedValues.Prepend(analyticsEvent.Name));
        Dictionary<string, int> counts = currentReport.EventCounts;
        if (counts.TryGetValue(countedName, out int count) || counts.Count < MaxEvents)
            counts[countedName] = count + 1;
    }

    static bool IsIncluded(string parameter, object? value)
    {
        if (value is Enum code)
            return Enum.IsDefined(code.GetType(), code);
        return IncludedParameters.Contains(parameter);
    }

    public void CountRating(int stars) => currentReport.RatingCounts[stars - 1]++;

    public void CountFreeReward() => currentReport.FreeRewardCount++;

    public void CountBattle() => currentReport.BattleCount++;

    public void BeginLevel(int level, int difficulty)
    {
        // The player may have left the last battle before its end.
        FinishCurrentTry();
        currentTry = (level, difficulty);
    }

    /// <param name="waves">Number of waves passed.</param>
    public void EndLevel(int level, int difficulty, bool isWon, int waves)
    {
        FinishCurrentTry();
        LevelStatistics statistics = GetOrAddStatistics(level, difficulty);
        if (isWon)
            statistics.WinCount++;
        else
            statistics.AddDefeats(waves);
        if (LevelTries.IsWon(level, difficulty))
            return;
        // This is 0 if the level does not exist.
        int triesSoFar = LevelTries.CountBattle(level, difficulty);
        if (!isWon || triesSoFar == 0)
            return;
        statistics.FirstWinCount++;
        statistics.TriesUntilFirstWins += triesSoFar;
    }

    void FinishCurrentTry()
    {
        if (currentTry is { } finished)
            GetOrAddStatistics(finished.Level, finished.Difficulty).TryCount++;
        currentTry = null;
    }

    LevelStatistics GetOrAddStatistics(int level, int difficulty)
    {
        int storedDifficulty = Difficulties.ToStored(difficulty);
        LevelStatistics? statistics = currentReport.LevelStatistics.Find(entry =>
            entry.Level == level && entry.Difficulty == storedDifficulty
        );
        if (statistics == null)
        {
            statistics = new LevelStatistics { Level = level, Difficulty = storedDifficulty };
            currentReport.LevelStatistics.Add(statistics);
        }
        return statistics;
    }
}
