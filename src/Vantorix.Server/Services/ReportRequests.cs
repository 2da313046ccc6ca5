/*
 * Keeps one DayReport per UTC day and answers a request for player information. Each counting
 * handler gives Count an action that raises one counter; Count loads today's record, applies the
 * action and stores the record again. PlayerInfo bypasses this and only reads.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>A day in numbers: who came, who came back, what was bought. Seen by the operator in the state file.</summary>
public sealed class DayReport
{
    public int installs, sessions, returns, videos, purchases, stalls;
}

public sealed class ReportRequests(Store store, ServerClock clock, SettingsFiles files, PlayerCards cards) : Requests
{
    public ARBaseResponse FirstOpen(Call call, FirstOpenRequest request) => Count(static day => day.installs++);

    public ARBaseResponse SessionStart(Call call, SessionStartRequest request) => Count(static day => day.sessions++);

    public ARBaseResponse Retention(Call call, UserRetentionRequest request) => Count(static day => day.returns++);

    public ARBaseResponse Activity(Call call, UserActivityRequest request) => Count(day =>
    {
        // Any type other than IAP counts as a video.
        if (request.actType == ActivityType.IAP)
            day.purchases++;
        else
            day.videos++;
    });

    public ARBaseResponse Performance(Call call, PerfReportRequest request) => Count(static day => day.stalls++);

    /// <summary>
    /// The country is null if no card is found for the caller.
    /// </summary>
    public ReadAppsflyerUserInfoResponse PlayerInfo(Call call, ReadAppsflyerUserInfoRequest request) => new()
    {
        info = new AppsflyerUserInfo { country_code = cards.Find(call.Id)?.idCountry },
        remoteCfg = files.Tell<TunedValues>(),
    };

    /// <summary>
    /// Counts requests, not players: two session starts by one player add 2 to sessions.
    /// </summary>
    ARBaseResponse Count(Action<DayReport> add)
    {
        // The invariant culture keeps the key in one form, such as "2027-01-31", whatever calendar
        // the system uses.
        string today = clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        DayReport day = store.Get<DayReport>(today);
        add(day);
        store.Put(today, day);
        return new();
    }
}
