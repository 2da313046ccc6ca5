using System.Globalization;

namespace Vantorix.Server;

/// <summary>A day in numbers: who came, who came back, what was done.</summary>
public sealed class DayReport : IShared
{
    public int installs, sessions, returns, videos, purchases, stalls, longLogs, minutes, battles;

    /// <summary>How often the game was given one star, two stars and so on.</summary>
    public int[] stars = new int[FareRequest.Stars];
}

/// <summary>What features told of themselves on a day, and how often.</summary>
public sealed class DayEvents : IShared
{
    public Dictionary<string, int> counts = [];
}

/// <summary>How all players together fare: days, and the campaign's levels month by month. Nobody in it has a name.</summary>
public sealed class FareBook(Store store, ServerClock clock)
{
    const int MostEventsOfDay = 3000;

    string Today => clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public void Count(Action<DayReport> add)
    {
        DayReport day = store.Get<DayReport>(Today);
        add(day);
        store.Put(Today, day);
    }

    /// <param name="mayName">Asked for each event that nobody has told of today.</param>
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
            string place = string.Create(CultureInfo.InvariantCulture, $"{Today[..7]} {fare.level:000} {fare.difficulty}");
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

    /// <summary>The newest first.</summary>
    public IEnumerable<(string Day, DayReport Report)> Days() => store.All<DayReport>().Reverse();

    public DayEvents EventsOf(string day) => store.Get<DayEvents>(day);

    /// <summary>The levels of a month, "2027-01", or of all that begin so.</summary>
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
