/*
 * Turns the daily statistics into tables for the operator. CreateTables chooses between two views
 * by the query parameter "day": without it, the result is one row per day, and with it, the events
 * of that day. Each day's row links back to this page with the same parameter, in the same date
 * format that the statistics use. Both views find the largest count first, because the rows also
 * express their count as a share of it.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page that shows how many players came on each day, and what they did.</summary>
sealed class DaysPage(GameStatistics statistics, ServerClock clock)
{
    /// <summary>
    /// The limit counts from the start of what ReadDays returns, so the order there decides which
    /// days are shown.
    /// </summary>
    const int MaxDays = 60;

    /// <summary>How the statistics write a date.</summary>
    const string DayFormat = "yyyy-MM-dd";

    /// <summary>The columns that follow the day and the number of players.</summary>
    static readonly (string Heading, Func<DayStatistics, Cell> GetCell)[] Columns =
    [
        ("New", static day => day.NewPlayers),
        ("Returned", static day => day.ReturningPlayers),
        ("Starts", static day => day.Sessions),
        ("Battles", static day => day.Battles),
        ("Minutes", static day => day.Minutes),
        ("Minutes per player", static day => CountPlayers(day) == 0 ? 0 : day.Minutes / CountPlayers(day)),
        ("Free rewards", static day => day.FreeRewards),
        ("Bought", static day => day.Purchases),
        ("Rating", static day => CreateRatingCell(day.RatingCounts)),
        ("Stutters", static day => day.ShortFreezes),
        ("Long logs", static day => day.PendingChangesReports),
    ];

    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter)
    {
        if (getParameter("day") is { Length: > 0 } day)
            return [CreateEventTable(day)];
        (string Day, DayStatistics Report)[] days = [.. statistics.ReadDays().Take(MaxDays)];
        // Max throws on an empty sequence of numbers. DefaultIfEmpty supplies a 0, so the page
        // still works before any day is recorded.
        int maxPlayers = days.Select(static day => CountPlayers(day.Report)).DefaultIfEmpty().Max();
        return
        [
            new(
                "Days",
                "Each player counts once a day. Click a day to see what players did. Days begin at midnight UTC. Stutters are only reported by games whose developers' panel measures updates.",
                ["Day", "Players", .. Columns.Select(static column => column.Heading)],
                [.. days.Select(day => CreateRow(day.Day, day.Report, maxPlayers))]
            ),
        ];
    }

    static int CountPlayers(DayStatistics day) => day.NewPlayers + day.ReturningPlayers;

    Cell[] CreateRow(string day, DayStatistics report, int maxPlayers)
    {
        int players = CountPlayers(report);
        // Both dates are compared as text, so this must use the format of the statistics. The
        // clock is read in UTC because days begin at midnight UTC.
        string today = clock.UtcNow.ToString(DayFormat, CultureInfo.InvariantCulture);
        // ParseExact throws if the text has another format. "2024-03-05" becomes "Tue 5 Mar 2024".
        string date = DateTime
            .ParseExact(day, DayFormat, CultureInfo.InvariantCulture)
            .ToString("ddd d MMM yyyy", CultureInfo.InvariantCulture);
        // The second value is the share of the busiest day: 30 players with a maximum of 120 give
        // 0.25. If no day had players, the divisor 1 avoids 0 / 0, which would be NaN.
        return
        [
            new(day == today ? "Today" : date, Link: $"{ServerEndpoints.DaysPage}?day={day}"),
            new(players.ToString("N0", CultureInfo.InvariantCulture), (double)players / Math.Max(1, maxPlayers)),
            .. Columns.Select(column => column.GetCell(report)),
        ];
    }

    /// <param name="counts">Number of one-star ratings, two-star ratings and so on.</param>
    static Cell CreateRatingCell(int[] counts)
    {
        int ratingCount = counts.Sum();
        if (ratingCount == 0)
            return 0;
        // The index starts at 0, so index + 1 is the number of stars. The counts 1, 0, 0, 0, 3
        // give 1 × 1 + 5 × 3 = 16 stars from 4 ratings, shown as "4.0 ★ from 4". Adding 1.0
        // instead of 1 makes the sum a double and keeps the later division from dropping decimals.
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
        // For a day without events this is 0, but then there are no rows that divide by it.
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
