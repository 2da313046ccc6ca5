using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Statistics of one day, summed over all players. Some names in the stored data say something else than the members,
/// because they cannot be changed.
/// </summary>
[StoredAs("DayReport")]
public sealed class DayStatistics : ISharedRecord
{
    /// <summary>Number of players who came for the first time.</summary>
    [JsonPropertyName("installs")]
    public int NewPlayers;

    /// <summary>How often the game was started.</summary>
    [JsonPropertyName("sessions")]
    public int Sessions;

    [JsonPropertyName("returns")]
    public int ReturningPlayers;

    [JsonPropertyName("videos")]
    public int FreeRewards;

    [JsonPropertyName("purchases")]
    public int Purchases;

    [JsonPropertyName("stalls")]
    public int ShortFreezes;

    /// <summary>How often a game had too many changes waiting to be sent.</summary>
    [JsonPropertyName("longLogs")]
    public int PendingChangesReports;

    [JsonPropertyName("minutes")]
    public int Minutes;

    [JsonPropertyName("battles")]
    public int Battles;

    /// <summary>Number of one-star ratings, two-star ratings and so on.</summary>
    [JsonPropertyName("stars")]
    public int[] RatingCounts = new int[ReportPlayStatisticsRequest.MaxRating];
}

/// <summary>How often each analytics event was reported on one day.</summary>
public sealed class DayEvents : ISharedRecord
{
    [JsonPropertyName("counts")]
    public Dictionary<string, int> Counts = [];
}

/// <summary>Anonymous statistics of all players: totals per day, and campaign levels per month.</summary>
public sealed class GameStatistics(Store store, ServerClock clock)
{
    const int MaxEventsPerDay = 3000;

    string Today => clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Length of "2027-01".</summary>
    const int MonthLength = 7;

    /// <summary>Returns the month of a day such as "2027-01-31", or of the id of a level's statistics.</summary>
    static string GetMonth(string dayOrLevelId) => dayOrLevelId[..MonthLength];

    /// <summary>Returns the id of a level's statistics for this month. For level 12, it is "2027-01 012 0".</summary>
    string CreateLevelId(LevelStatistics stats) =>
        string.Create(CultureInfo.InvariantCulture, $"{GetMonth(Today)} {stats.Level:000} {stats.Difficulty}");

    public void UpdateToday(Action<DayStatistics> update)
    {
        DayStatistics day = store.Get<DayStatistics>(Today);
        update(day);
        store.Put(Today, day);
    }

    /// <summary>Adds what a player has done since his game's last report.</summary>
    /// <param name="mayAddName">Called for each event name that is new today. Returns whether it may be added.</param>
    public void Add(ReportPlayStatisticsRequest report, Func<bool> mayAddName)
    {
        UpdateToday(day =>
        {
            day.Minutes += report.PlayedMinutes;
            day.Battles += report.BattleCount;
            day.FreeRewards += report.FreeRewardCount;
            for (int i = 0; i < day.RatingCounts.Length; i++)
                day.RatingCounts[i] += report.RatingCounts[i];
        });
        report.LevelStatistics.ForEach(AddLevel);
        if (report.EventCounts.Count > 0)
            AddEvents(report.EventCounts, mayAddName);
    }

    void AddLevel(LevelStatistics stats)
    {
        string id = CreateLevelId(stats);
        LevelStatistics total =
            store.Find<LevelStatistics>(id) ?? new() { Level = stats.Level, Difficulty = stats.Difficulty };
        total.Add(stats);
        store.Put(id, total);
    }

    void AddEvents(Dictionary<string, int> counts, Func<bool> mayAddName)
    {
        DayEvents events = store.Get<DayEvents>(Today);
        foreach ((string name, int count) in counts)
        {
            bool isKnown = events.Counts.TryGetValue(name, out int previousCount);
            if (isKnown || (events.Counts.Count < MaxEventsPerDay && mayAddName()))
                events.Counts[name] = previousCount + count;
        }
        store.Put(Today, events);
    }

    /// <summary>Returns all days, newest first.</summary>
    public IEnumerable<(string Day, DayStatistics Report)> ReadDays() => store.GetAll<DayStatistics>().Reverse();

    public DayEvents GetEvents(string day) => store.Get<DayEvents>(day);

    /// <summary>Returns the statistics of each level.</summary>
    /// <param name="month">A month, such as "2027-01". An empty text stands for all months together.</param>
    /// <param name="months">Receives all months for which there are statistics.</param>
    public IReadOnlyList<LevelStatistics> ReadLevels(string month, out string[] months)
    {
        IReadOnlyList<(string Id, LevelStatistics Stats)> all = store.GetAll<LevelStatistics>();
        months = [.. all.Select(static entry => GetMonth(entry.Id)).Distinct()];
        Dictionary<(int Level, int Difficulty), LevelStatistics> sums = [];
        foreach ((_, LevelStatistics stats) in all.Where(entry => entry.Id.StartsWith(month, StringComparison.Ordinal)))
        {
            if (!sums.TryAdd((stats.Level, stats.Difficulty), stats))
                sums[(stats.Level, stats.Difficulty)].Add(stats);
        }
        return [.. sums.Values.OrderBy(static stats => stats.Level).ThenBy(static stats => stats.Difficulty)];
    }
}
