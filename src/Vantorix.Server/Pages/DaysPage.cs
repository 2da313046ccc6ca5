using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page that shows how many players came on each day, and what they did.</summary>
sealed class DaysPage(GameStatistics statistics, ServerClock clock)
{
    const int MaxDays = 60;

    static readonly string[] Headings =
    [
        "Day",
        "Players",
        "New",
        "Returned",
        "Starts",
        "Battles",
        "Minutes",
        "Minutes per player",
        "Free rewards",
        "Bought",
        "Rating",
        "Stutters",
        "Long logs",
    ];

    public IEnumerable<PageTable> Read(Func<string, string> getParameter)
    {
        if (getParameter("day") is { Length: > 0 } day)
            return [EventsOf(day)];
        (string Day, DayReport Report)[] days = [.. statistics.Days().Take(MaxDays)];
        int maxPlayers = days.Select(static day => PlayersOf(day.Report)).DefaultIfEmpty().Max();
        return
        [
            new(
                "Days",
                "Each player counts once a day. Click a day to see what players did. Days begin at midnight UTC. Stutters are only reported by games whose developers' panel measures updates.",
                Headings,
                [.. days.Select(day => Row(day.Day, day.Report, maxPlayers))]
            ),
        ];
    }

    static int PlayersOf(DayReport day) => day.Installs + day.ReturningPlayers;

    Cell[] Row(string day, DayReport report, int maxPlayers)
    {
        int players = PlayersOf(report);
        int stars = report.RatingCounts.Sum();
        string name = DateTime
            .ParseExact(day, "yyyy-MM-dd", CultureInfo.InvariantCulture)
            .ToString("ddd d MMM yyyy", CultureInfo.InvariantCulture);
        double average = report.RatingCounts.Select(static (times, i) => (i + 1.0) * times).Sum() / Math.Max(1, stars);
        return
        [
            new(
                day == clock.UtcNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) ? "Today" : name,
                Link: "/days?day=" + day
            ),
            new(players.ToString("N0", CultureInfo.InvariantCulture), (double)players / Math.Max(1, maxPlayers)),
            report.Installs,
            report.ReturningPlayers,
            report.Sessions,
            report.Battles,
            report.Minutes,
            players == 0 ? 0 : report.Minutes / players,
            report.FreeRewards,
            report.Purchases,
            stars == 0 ? 0 : new Cell(string.Create(CultureInfo.InvariantCulture, $"{average:0.0} ★ from {stars}")),
            report.ShortFreezes,
            report.WaitingChangesReports,
        ];
    }

    PageTable EventsOf(string day)
    {
        (string Name, int Times)[] events =
        [
            .. statistics
                .EventsOf(day)
                .Counts.Select(static pair => (pair.Key, pair.Value))
                .OrderByDescending(static pair => pair.Value)
                .ThenBy(static pair => pair.Key, StringComparer.Ordinal),
        ];
        int maxTimes = events.Select(static counted => counted.Times).DefaultIfEmpty().Max();
        return new(
            $"What players did on {day}",
            "The names of events in the game, and how often each happened.",
            ["What", "Times"],
            [
                .. events.Select(counted =>
                    new Cell[]
                    {
                        counted.Name,
                        new(
                            counted.Times.ToString("N0", CultureInfo.InvariantCulture),
                            (double)counted.Times / maxTimes
                        ),
                    }
                ),
            ]
        );
    }
}
