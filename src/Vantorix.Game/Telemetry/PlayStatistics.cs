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
    const float Between = 180;

    readonly ReportQueue<FareRequest> reportQueue = new(
        QueueKey,
        static (report, onSent) => Instance.GameObject.GetOrAdd<Sender>().Send(report, onSent)
    );

    FareRequest open = new();
    float seconds;
    float untilNextReport = FirstReportDelay;
    bool isPaused;
    bool isSending;

    /// <summary>The current campaign battle, until it is won, lost or abandoned.</summary>
    (int Level, int Difficulty)? currentLevel;

    sealed class Sender : ARRequestBehaviour<FareRequest, ARBaseResponse>
    {
        public void Send(FareRequest report, Action<bool> onSent) =>
            SendRequest(report, reply => onSent(reply != null));
    }

    bool HasNews => open.minutes > 0 || open.levels.Count > 0 || open.events.Count > 0;

    protected override void Update()
    {
        seconds += isPaused ? 0 : Time.UnscaledDelta;
        if (seconds >= 60)
        {
            seconds -= 60;
            open.minutes++;
        }
        untilNextReport -= Time.UnscaledDelta;
        if (untilNextReport <= 0 && !GameManager.isPlaying)
            SendReports();
    }

    protected override void OnAppPause(bool paused) => isPaused = paused;

    protected override void OnAppQuit()
    {
        LeaveLevel();
        QueueReport();
    }

    public void SendReports()
    {
        untilNextReport = Between;
        if (isSending || !ServerLink.IsOpen)
            return;
        if (!GameManager.hasInstance)
            LeaveLevel();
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
        if (!HasNews || MGEncryptedData.encData == null || reportQueue.Count >= MaxQueuedReports)
            return;
        open.number = Guid.NewGuid().ToString("N");
        reportQueue.Enqueue(open);
        open = new();
    }

    /// <summary>
    /// Counts an event. Only enum values and the parameters in <see cref="IncludedParameters"/> are part of its name,
    /// so no amount, id or name is ever sent.
    /// </summary>
    internal void Count(AnalyticsEvent analyticsEvent)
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
        if (open.events.TryGetValue(name, out int times) || open.events.Count < MaxEvents)
            open.events[name] = times + 1;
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

    public void Rate(int star) => open.stars[star - 1]++;

    public void CountFreeReward() => open.videos++;

    public void BeginBattle() => open.battles++;

    public void BeginLevel(int level, int difficulty)
    {
        LeaveLevel();
        currentLevel = (level, difficulty);
    }

    void LeaveLevel()
    {
        if (currentLevel is { } abandoned)
            StatisticsOf(abandoned.Level, abandoned.Difficulty).tries++;
        currentLevel = null;
    }

    /// <param name="waves">Number of waves passed.</param>
    public void EndLevel(int level, int difficulty, bool isWon, int waves)
    {
        LeaveLevel();
        LevelFare statistics = StatisticsOf(level, difficulty);
        int tries = LevelTries.IsWon(level, difficulty) ? 0 : LevelTries.Add(level, difficulty);
        if (!isWon)
        {
            statistics.Lose(waves);
            return;
        }
        statistics.wins++;
        statistics.firstWins += tries > 0 ? 1 : 0;
        statistics.triesOfFirstWins += tries;
    }

    LevelFare StatisticsOf(int level, int difficulty)
    {
        LevelFare? statistics = open.levels.Find(entry => entry.level == level && entry.difficulty == difficulty);
        if (statistics == null)
        {
            statistics = new LevelFare { level = level, difficulty = difficulty };
            open.levels.Add(statistics);
        }
        return statistics;
    }
}
