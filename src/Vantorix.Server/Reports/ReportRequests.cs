using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>What has already been counted for a player, so that nothing counts twice.</summary>
[StoredAs("HeardFare")]
public sealed class CountedPlayStatistics
{
    /// <summary>Id of the last report received. The game repeats a report until it is acknowledged.</summary>
    [JsonPropertyName("number")]
    public string LastReportId = "";

    /// <summary>Last day on which he was counted as a player.</summary>
    [JsonPropertyName("day")]
    public DateOnly LastPlayedDay;
}

/// <summary>Requests with which games report what their players do, for the statistics.</summary>
public sealed class ReportRequests(
    Store store,
    GameStatistics statistics,
    SettingsFiles files,
    PlayerCards cards,
    ServerClock clock
) : RequestGroup
{
    const int LevelCount = CampaignLevels.Count;
    const int DifficultyCount = 3;
    const int MaxWaves = 60;
    const int MaxEvents = 500;
    const int MaxEventNameLength = 100;
    const int MaxReportIdLength = 64;

    /// <summary>More than anybody can do between two reports, even after a month offline.</summary>
    const int MaxCount = 50_000;

    /// <summary>Events that cost as much as a minute of play.</summary>
    const double EventsPerMinute = 20;

    // Nobody can tell whether a report is true, so these limits keep a single sender from spoiling the statistics.

    /// <summary>Limits the reported minutes of play: several days at once, then three hours per hour.</summary>
    readonly RateLimit playedMinutesLimit = new(burst: 6000, perSecond: 3 / 60.0);

    /// <summary>Limits reports that count one thing, such as a new player or a start of the game.</summary>
    readonly RateLimit countLimit = new(burst: 200, perSecond: 1 / 30.0);

    /// <summary>Limits how many names of events a sender can add to those that were reported on that day.</summary>
    readonly RateLimit eventNameLimit = new(burst: 600, perSecond: 1 / 100.0);

    /// <summary>Player ids are free to create, so all players share the limits of their network address.</summary>
    static string GetLimitKey(Sender sender) => sender.Origin.IsThisMachine ? sender.PlayerId : sender.Origin.Name;

    public ReportBaseResponse CountFirstStart(Sender sender, ReportFirstStartRequest request) =>
        CountPlayer(sender, isFirst: true);

    public ReportBaseResponse CountSession(Sender sender, ReportSessionRequest request) =>
        Count(sender, static day => day.Sessions++);

    public ReportBaseResponse CountReturn(Sender sender, ReportReturnRequest request) =>
        CountPlayer(sender, isFirst: false);

    public ReportBaseResponse CountRevenue(Sender sender, ReportRevenueRequest request) =>
        Count(
            sender,
            day =>
            {
                if (request.RevenueType == RevenueType.Purchase)
                    day.Purchases++;
                else
                    day.FreeRewards++;
            }
        );

    public ReportBaseResponse CountPerformanceIssue(Sender sender, ReportPerformanceIssueRequest request) =>
        Count(
            sender,
            day =>
            {
                if (request.Issue == (int)PerformanceIssue.TooManyPendingChanges)
                    day.PendingChangesReports++;
                else
                    day.ShortFreezes++;
            }
        );

    /// <summary>
    /// Adds a report to the statistics. If its sender has reported more play than one can believe, it is accepted but
    /// ignored.
    /// </summary>
    public ReportBaseResponse AddStatistics(Sender sender, ReportPlayStatisticsRequest request)
    {
        // A newer version of the game may have more levels. The rest of its report still counts.
        request.LevelStatistics.RemoveAll(static stats => stats is { Level: > LevelCount });
        if (!IsValid(request))
            throw new Refusal(ReplyStatus.Refused);
        CountedPlayStatistics counted = store.Get<CountedPlayStatistics>(sender.PlayerId);
        if (counted.LastReportId == request.ReportId)
            return new();
        counted.LastReportId = request.ReportId;
        store.Put(sender.PlayerId, counted);
        if (playedMinutesLimit.Allow(GetLimitKey(sender), CalculateCost(request)))
            statistics.Add(request, () => eventNameLimit.Allow(GetLimitKey(sender)));
        return new();
    }

    /// <summary>Returns how much of the limit for minutes of play a report uses up.</summary>
    static double CalculateCost(ReportPlayStatisticsRequest report) =>
        report.PlayedMinutes
        + report.FreeRewardCount
        + report.RatingCounts.Sum()
        + report.EventCounts.Values.Sum() / EventsPerMinute
        + report.LevelStatistics.Sum(static stats => CalculateCost(stats));

    /// <summary>
    /// Each battle costs as much as a minute. Any of the counts may be forged, so the highest one decides.
    /// </summary>
    static int CalculateCost(LevelStatistics stats)
    {
        int[] counts = [stats.TryCount, stats.WinCount, stats.TriesUntilFirstWins, stats.DefeatsByWave.Sum()];
        return counts.Max();
    }

    static bool IsValid(ReportPlayStatisticsRequest report) =>
        report.ReportId.Length is > 0 and <= MaxReportIdLength
        && report.RatingCounts.Length == ReportPlayStatisticsRequest.MaxRating
        && report.LevelStatistics.Count <= LevelCount * DifficultyCount
        && report.EventCounts.Count <= MaxEvents
        && AreValidCounts([
            report.PlayedMinutes,
            report.BattleCount,
            report.FreeRewardCount,
            .. report.RatingCounts,
            .. report.EventCounts.Values,
        ])
        && report.EventCounts.Keys.All(static name => name.Length <= MaxEventNameLength)
        && report.LevelStatistics.TrueForAll(IsValid);

    static bool IsValid(LevelStatistics stats) =>
        stats
            is {
                Level: > 0 and <= LevelCount,
                Difficulty: >= 0 and < DifficultyCount,
                DefeatsByWave.Length: <= MaxWaves
            }
        && AreValidCounts([
            stats.TryCount,
            stats.WinCount,
            stats.FirstWinCount,
            stats.TriesUntilFirstWins,
            .. stats.DefeatsByWave,
        ]);

    static bool AreValidCounts(int[] numbers) =>
        Array.TrueForAll(numbers, static number => number is >= 0 and <= MaxCount);

    public ReadSourceAndSettingsResponse ReadSourceAndSettings(Sender sender, ReadSourceAndSettingsRequest request) =>
        new()
        {
            Source = new InstallSource { CountryCode = cards.Find(sender.PlayerId)?.CountryCode },
            RemoteSettingsJson = files.ToJson<ChangedSettings>(),
        };

    ReportBaseResponse Count(Sender sender, Action<DayStatistics> update)
    {
        if (countLimit.Allow(GetLimitKey(sender)))
            statistics.UpdateToday(update);
        return new();
    }

    /// <summary>Counts a player at most once a day, either as new or as returning.</summary>
    ReportBaseResponse CountPlayer(Sender sender, bool isFirst)
    {
        CountedPlayStatistics counted = store.Get<CountedPlayStatistics>(sender.PlayerId);
        DateOnly today = DateOnly.FromDateTime(clock.UtcNow);
        if (counted.LastPlayedDay == today)
            return new();
        bool hasPlayedBefore = counted.LastPlayedDay != default;
        counted.LastPlayedDay = today;
        store.Put(sender.PlayerId, counted);
        return Count(
            sender,
            day =>
            {
                if (isFirst && !hasPlayedBefore)
                    day.NewPlayers++;
                else
                    day.ReturningPlayers++;
            }
        );
    }
}
