using System.Globalization;

namespace Vantorix.Server;

/// <summary>Statistics of one day, summed over all players.</summary>
public sealed class DayReport : IShared
{
    public int installs;
    public int sessions;
    public int returns;
    public int videos;
    public int purchases;
    public int stalls;
    public int longLogs;
    public int minutes;
    public int battles;

    /// <summary>Number of one-star ratings, two-star ratings and so on.</summary>
    public int[] stars = new int[FareRequest.Stars];
}

/// <summary>How often each analytics event was reported on one day.</summary>
public sealed class DayEvents : IShared
{
    public Dictionary<string, int> counts = [];
}

/// <summary>Anonymous statistics of all players: totals per day, and campaign levels per month.</summary>
public sealed class GameStatistics(Store store, ServerClock clock)
{
    const int MaxEventsPerDay = 3000;

    string Today => clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public void Count(Action<DayReport> add)
    {
        DayReport day = store.Get<DayReport>(Today);
        add(day);
        store.Put(Today, day);
    }

    /// <param name="mayAddName">Called for each event name that is new today. Returns whether it may be added.</param>
    public void Add(FareRequest report, Func<bool> mayAddName)
    {
        Count(day =>
        {
            day.minutes += report.minutes;
            day.battles += report.battles;
            day.videos += report.videos;
            for (int i = 0; i < day.stars.Length; i++)
                day.stars[i] += report.stars[i];
        });
        foreach (LevelFare stats in report.levels)
        {
            string id = string.Create(
                CultureInfo.InvariantCulture,
                $"{Today[..7]} {stats.level:000} {stats.difficulty}"
            );
            LevelFare total = store.Find<LevelFare>(id) ?? new() { level = stats.level, difficulty = stats.difficulty };
            total.Add(stats);
            store.Put(id, total);
        }
        if (report.events.Count == 0)
            return;
        DayEvents events = store.Get<DayEvents>(Today);
        foreach ((string name, int times) in report.events)
        {
            bool isKnown = events.counts.TryGetValue(name, out int before);
            if (isKnown || (events.counts.Count < MaxEventsPerDay && mayAddName()))
                events.counts[name] = before + times;
        }
        store.Put(Today, events);
    }

    /// <summary>Returns all days, newest first.</summary>
    public IEnumerable<(string Day, DayReport Report)> Days() => store.All<DayReport>().Reverse();

    public DayEvents EventsOf(string day) => store.Get<DayEvents>(day);

    /// <summary>
    /// Returns the level statistics of a month such as "2027-01", or of all months that begin with this text.
    /// </summary>
    public IReadOnlyList<LevelFare> Levels(string month, out string[] months)
    {
        IReadOnlyList<(string Id, LevelFare Fare)> all = store.All<LevelFare>();
        months = [.. all.Select(static entry => entry.Id[..7]).Distinct()];
        Dictionary<(int, int), LevelFare> sums = [];
        foreach ((_, LevelFare stats) in all.Where(entry => entry.Id.StartsWith(month, StringComparison.Ordinal)))
        {
            if (!sums.TryAdd((stats.level, stats.difficulty), stats))
                sums[(stats.level, stats.difficulty)].Add(stats);
        }
        return [.. sums.Values.OrderBy(static stats => stats.level).ThenBy(static stats => stats.difficulty)];
    }
}
