using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page that shows how many players came on each day, and what they did.</summary>
sealed class DaysPage(GameStatistics statistics, ServerClock clock)
{
    const int MaxDays = 60;

    /// <summary>How the statistics write a date.</summary>
    const string DayFormat = "yyyy-MM-dd";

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

    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter)
    {
        if (getParameter("day") is { Length: > 0 } day)
            return [CreateEventTable(day)];
        (string Day, DayStatistics Report)[] days = [.. statistics.ReadDays().Take(MaxDays)];
        int maxPlayers = days.Select(static day => CountPlayers(day.Report)).DefaultIfEmpty().Max();
        return
        [
            new(
                "Days",
                "Each player counts once a day. Click a day to see what players did. Days begin at midnight UTC. Stutters are only reported by games whose developers' panel measures updates.",
                Headings,
                [.. days.Select(day => CreateRow(day.Day, day.Report, maxPlayers))]
            ),
        ];
    }

    static int CountPlayers(DayStatistics day) => day.NewPlayers + day.ReturningPlayers;

    Cell[] CreateRow(string day, DayStatistics report, int maxPlayers)
    {
        int players = CountPlayers(report);
        string today = clock.UtcNow.ToString(DayFormat, CultureInfo.InvariantCulture);
        string date = DateTime
            .ParseExact(day, DayFormat, CultureInfo.InvariantCulture)
            .ToString("ddd d MMM yyyy", CultureInfo.InvariantCulture);
        return
        [
            new(day == today ? "Today" : date, Link: $"{ServerEndpoints.DaysPage}?day={day}"),
            new(players.ToString("N0", CultureInfo.InvariantCulture), (double)players / Math.Max(1, maxPlayers)),
            report.NewPlayers,
            report.ReturningPlayers,
            report.Sessions,
            report.Battles,
            report.Minutes,
            players == 0 ? 0 : report.Minutes / players,
            report.FreeRewards,
            report.Purchases,
            CreateRatingCell(report.RatingCounts),
            report.ShortFreezes,
            report.PendingChangesReports,
        ];
    }

    /// <param name="counts">Number of one-star ratings, two-star ratings and so on.</param>
    static Cell CreateRatingCell(int[] counts)
    {
        int ratingCount = counts.Sum();
        if (ratingCount == 0)
            return 0;
        double starCount = counts.Select(static (count, i) => (i + 1.0) * count).Sum();
        return string.Create(CultureInfo.InvariantCulture, $"{starCount / ratingCount:0.0} ★ from {ratingCount}");
    }

    PageTable CreateEventTable(string day)
    {
        (string Name, int Times)[] events =
        [
            .. statistics
                .GetEvents(day)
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
