/*
 * Takes in what games report and answers with an empty response, except for player info, which
 * reads from the cards and settings. Simple events go through Count, which hands the book a change
 * to a day's totals. A fare report is checked as a whole first, then compared with the last number
 * stored for that caller, and only then added to the book.
 */
namespace Vantorix.Server;

/// <summary>The last sum that a player's game has told: heard twice it counts once.</summary>
public sealed class HeardFare
{
    public string number = "";
}

public sealed class ReportRequests(Store store, FareBook book, SettingsFiles files, PlayerCards cards) : Requests
{
    const int Levels = 180, Difficulties = 3, MostWaves = 60, MostEvents = 500, LongestWord = 100;

    /// <summary>More than anybody does between two reports, were he away from the server for a month.</summary>
    const int Most = 50_000;

    public ARBaseResponse FirstOpen(Call call, FirstOpenRequest request) => Count(static day => day.installs++);

    public ARBaseResponse SessionStart(Call call, SessionStartRequest request) => Count(static day => day.sessions++);

    public ARBaseResponse Retention(Call call, UserRetentionRequest request) => Count(static day => day.returns++);

    public ARBaseResponse Activity(Call call, UserActivityRequest request) => Count(day =>
    {
        // Every type other than IAP counts as a video.
        if (request.actType == ActivityType.IAP)
            day.purchases++;
        else
            day.videos++;
    });

    public ARBaseResponse Performance(Call call, PerfReportRequest request) => Count(static day => day.stalls++);

    public ARBaseResponse Fare(Call call, FareRequest request)
    {
        // Checked before anything is stored, so a refused report leaves its number unused.
        if (!IsSound(request))
            throw new Refusal(ReplyStatus.Refused);
        if (store.Get<HeardFare>(call.Id).number == request.number)
            return new();
        // Stored before the sum is added, so that a repeat after a failure in between cannot count
        // twice.
        store.Put(call.Id, new HeardFare { number = request.number });
        book.Add(request);
        return new();
    }

    /// <summary>
    /// At most 180 * 3 = 540 level entries pass. One bad entry refuses the whole report.
    /// </summary>
    static bool IsSound(FareRequest told) =>
        told.number.Length is > 0 and <= 64 && told.stars.Length == FareRequest.Stars && told.levels.Count <= Levels * Difficulties && told.events.Count <= MostEvents
        && AreCounts([told.minutes, told.battles, told.videos, .. told.stars, .. told.events.Values]) && told.events.Keys.All(static word => word.Length <= LongestWord) && told.levels.TrueForAll(IsSound);

    static bool IsSound(LevelFare fare) =>
        fare is { level: > 0 and <= Levels, difficulty: >= 0 and < Difficulties, ends.Length: <= MostWaves } && AreCounts([fare.tries, fare.wins, fare.firstWins, fare.triesOfFirstWins, .. fare.ends]);

    /// <summary>
    /// Both ends are allowed: 0 and 50,000 pass, -1 and 50,001 do not.
    /// </summary>
    static bool AreCounts(int[] numbers) => Array.TrueForAll(numbers, static number => number is >= 0 and <= Most);

    /// <summary>
    /// The country is null for a caller without a card.
    /// </summary>
    public ReadAppsflyerUserInfoResponse PlayerInfo(Call call, ReadAppsflyerUserInfoRequest request) => new()
    {
        info = new AppsflyerUserInfo { country_code = cards.Find(call.Id)?.idCountry },
        remoteCfg = files.Tell<TunedValues>(),
    };

    ARBaseResponse Count(Action<DayReport> add)
    {
        book.Count(add);
        return new();
    }
}
