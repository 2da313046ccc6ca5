using System.Globalization;

namespace Vantorix.Server;

/// <summary>Statistics of one day, summed over all players.</summary>
public sealed class DayReport : IShared
{
    public int installs,
        sessions,
        returns,
        videos,
        purchases,
        stalls,
        longLogs,
        minutes,
        battles;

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
    const int MostEventsOfDay = 3000;

    string Today => clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public void Count(Action<DayReport> add)
    {
        DayReport day = store.Get<DayReport>(Today);
        add(day);
        store.Put(Today, day);
    }

    /// <param name="mayName">Called for each event name that is new today. Returns whether it may be added.</param>
    public void Add(FareRequest told, Func<bool> mayName)
    {
        Count(day =>
        {
            day.minutes += told.minutes;
            day.battles += told.battles;
            day.videos += told.videos;
            for (int i = 0; i < day.stars.Length; i++)
                day.stars[i] += told.stars[i];
        });
        foreach (LevelFare fare in told.levels)
        {
            string place = string.Create(
                CultureInfo.InvariantCulture,
                $"{Today[..7]} {fare.level:000} {fare.difficulty}"
            );
            LevelFare all = store.Find<LevelFare>(place) ?? new() { level = fare.level, difficulty = fare.difficulty };
            all.Add(fare);
            store.Put(place, all);
        }
        if (told.events.Count == 0)
            return;
        DayEvents events = store.Get<DayEvents>(Today);
        foreach ((string name, int times) in told.events)
        {
            if (events.counts.TryGetValue(name, out int before) || events.counts.Count < MostEventsOfDay && mayName())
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
        months = [.. all.Select(static one => one.Id[..7]).Distinct()];
        Dictionary<(int, int), LevelFare> sums = [];
        foreach ((_, LevelFare fare) in all.Where(one => one.Id.StartsWith(month, StringComparison.Ordinal)))
        {
            if (!sums.TryAdd((fare.level, fare.difficulty), fare))
                sums[(fare.level, fare.difficulty)].Add(fare);
        }
        return [.. sums.Values.OrderBy(static fare => fare.level).ThenBy(static fare => fare.difficulty)];
    }
}
