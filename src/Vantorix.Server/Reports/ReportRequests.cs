namespace Vantorix.Server;

/// <summary>What has already been counted for a player, so that nothing counts twice.</summary>
public sealed class HeardFare
{
    /// <summary>Id of the last report received. The game repeats a report until it is acknowledged.</summary>
    public string number = "";

    /// <summary>Last day on which he was counted as a player.</summary>
    public DateOnly day;
}

public sealed class ReportRequests(
    Store store,
    GameStatistics statistics,
    SettingsFiles files,
    PlayerCards cards,
    ServerClock clock
) : Requests
{
    const int Levels = 180;
    const int Difficulties = 3;
    const int MaxWaves = 60;
    const int MaxEvents = 500;
    const int MaxEventNameLength = 100;

    /// <summary>More than anybody can do between two reports, even after a month offline.</summary>
    const int MaxCount = 50_000;

    /// <summary>
    /// Reports cannot be verified, so each network address has a budget: several days of play at once, then three hours
    /// per hour. Player ids are free to create, so they share the budget of their address.
    /// </summary>
    readonly RateLimit minutes = new(burst: 6000, perSecond: 3 / 60.0);
    readonly RateLimit countLimit = new(burst: 200, perSecond: 1 / 30.0);
    readonly RateLimit names = new(burst: 600, perSecond: 1 / 100.0);

    static string LimitKeyOf(Call call) => call.From.IsHere ? call.Id : call.From.Name;

    public ARBaseResponse FirstOpen(Call call, FirstOpenRequest request) => CountPlayer(call, isFirst: true);

    public ARBaseResponse SessionStart(Call call, SessionStartRequest request) =>
        Count(call, static day => day.sessions++);

    public ARBaseResponse Retention(Call call, UserRetentionRequest request) => CountPlayer(call, isFirst: false);

    public ARBaseResponse Activity(Call call, UserActivityRequest request) =>
        Count(
            call,
            day =>
            {
                if (request.actType == ActivityType.IAP)
                    day.purchases++;
                else
                    day.videos++;
            }
        );

    public ARBaseResponse Performance(Call call, PerfReportRequest request) =>
        Count(
            call,
            day =>
            {
                if (request.lT == (int)PerfIssue.Cache_TooManyMsgs)
                    day.longLogs++;
                else
                    day.stalls++;
            }
        );

    public ARBaseResponse AddStatistics(Call call, FareRequest request)
    {
        if (!IsValid(request))
            throw new Refusal(ReplyStatus.Refused);
        HeardFare counted = store.Get<HeardFare>(call.Id);
        if (counted.number == request.number)
            return new();
        counted.number = request.number;
        store.Put(call.Id, counted);
        if (minutes.Allow(LimitKeyOf(call), CostOf(request)))
            statistics.Add(request, () => names.Allow(LimitKeyOf(call)));
        return new();
    }

    /// <summary>Approximate cost in minutes of play.</summary>
    static double CostOf(FareRequest report) =>
        report.minutes
        + report.videos
        + report.stars.Sum()
        + report.events.Values.Sum() / 20.0
        + report.levels.Sum(static stats =>
            Math.Max(stats.tries, Math.Max(stats.wins, Math.Max(stats.triesOfFirstWins, stats.ends.Sum())))
        );

    static bool IsValid(FareRequest report) =>
        report.number.Length is > 0 and <= 64
        && report.stars.Length == FareRequest.Stars
        && report.levels.Count <= Levels * Difficulties
        && report.events.Count <= MaxEvents
        && AreCounts([report.minutes, report.battles, report.videos, .. report.stars, .. report.events.Values])
        && report.events.Keys.All(static name => name.Length <= MaxEventNameLength)
        && report.levels.TrueForAll(IsValid);

    static bool IsValid(LevelFare stats) =>
        stats is { level: > 0 and <= Levels, difficulty: >= 0 and < Difficulties, ends.Length: <= MaxWaves }
        && AreCounts([stats.tries, stats.wins, stats.firstWins, stats.triesOfFirstWins, .. stats.ends]);

    static bool AreCounts(int[] numbers) => Array.TrueForAll(numbers, static number => number is >= 0 and <= MaxCount);

    public ReadAppsflyerUserInfoResponse PlayerInfo(Call call, ReadAppsflyerUserInfoRequest request) =>
        new()
        {
            info = new AppsflyerUserInfo { country_code = cards.Find(call.Id)?.idCountry },
            remoteCfg = files.ToJson<TunedValues>(),
        };

    ARBaseResponse Count(Call call, Action<DayReport> add)
    {
        if (countLimit.Allow(LimitKeyOf(call)))
            statistics.Count(add);
        return new();
    }

    /// <summary>Counts a player at most once a day, either as new or as returning.</summary>
    ARBaseResponse CountPlayer(Call call, bool isFirst)
    {
        HeardFare counted = store.Get<HeardFare>(call.Id);
        DateOnly lastDay = counted.day;
        counted.day = DateOnly.FromDateTime(clock.UtcNow);
        if (lastDay == counted.day)
            return new();
        store.Put(call.Id, counted);
        return Count(
            call,
            day =>
            {
                if (isFirst && lastDay == default)
                    day.installs++;
                else
                    day.returns++;
            }
        );
    }
}
