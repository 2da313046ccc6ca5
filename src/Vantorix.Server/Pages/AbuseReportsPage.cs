/*
 * Builds the tables of a page about abuse reports, in one of two views. Without an "id" parameter,
 * CreateTables groups the stored reports by reported player and lists one row for each, whose id
 * cell links back to the page with that id. With the parameter, it returns the details of each
 * report about that player instead. Both views share the helpers that turn ids, times and reason
 * flags into text.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page with players' reports about each other. The players with most reports come first.</summary>
sealed class AbuseReportsPage(Store store, PlayerCards cards)
{
    const int MaxPlayers = 200;

    /// <summary>In the order of the flags in the request.</summary>
    static readonly string[] Reasons = ["cheats", "offensive name", "insults others", "loses on purpose"];

    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter)
    {
        IEnumerable<(string ReporterId, AbuseReport Report)> all = AbuseReport.GetAll(store);
        // The detail tables are created only while the caller enumerates the result. An id that
        // nobody has reported gives no tables at all.
        if (getParameter("id") is { Length: > 0 } id)
            return all.Where(entry => entry.Report.ReportedPlayerId == id)
                .SelectMany(entry => CreateDetailTables(entry.ReporterId, entry.Report));
        // Sorting comes before the limit, so the players cut off are those with the fewest
        // reports. Equal counts keep the order in which the players first appear in the reports.
        return
        [
            new(
                "Reports",
                "What players have reported about each other. Several reports by the same player count once. Click an id to see the details.",
                ["Who", "Player id", "Reports", "Last", "Why", "Seen"],
                [
                    .. all.Select(static entry => entry.Report)
                        .GroupBy(static report => report.ReportedPlayerId)
                        .OrderByDescending(static reports => reports.Count())
                        .Take(MaxPlayers)
                        .Select(CreateRow),
                ]
            ),
        ];
    }

    string GetName(string id) => cards.GetName(id) is { Length: > 0 } name ? name : id;

    /// <summary>
    /// A group has at least one report, so Max can't fail here. The id is escaped because a
    /// character such as &amp; would otherwise end the parameter early.
    /// </summary>
    Cell[] CreateRow(IGrouping<string, AbuseReport> reports) =>
        [
            GetName(reports.Key),
            new(reports.Key, Link: $"{ServerEndpoints.AbuseReportsPage}?id={Uri.EscapeDataString(reports.Key)}"),
            reports.Count(),
            FormatTime(reports.Max(static report => report.At)),
            DescribeReasons([.. reports]),
            string.Join(", ", reports.Select(static report => report.SourceScreen).Distinct()),
        ];

    /// <summary>Returns the reasons given in these reports, and how often each was given.</summary>
    static string DescribeReasons(params AbuseReport[] reports)
    {
        List<string> reasons = [];
        for (int i = 0; i < Reasons.Length; i++)
        {
            // A flag missing from a shorter list counts as not set. For example, the flags 1, 0,
            // 0, 1 in one report and a single 1 in another give "cheats (2), loses on purpose".
            int times = reports.Count(report => report.Reasons.ElementAtOrDefault(i) == 1);
            if (times > 0)
                reasons.Add(times == 1 ? Reasons[i] : $"{Reasons[i]} ({times})");
        }
        return string.Join(", ", reasons);
    }

    static string FormatTime(DateTime time) => time.ToString("d MMM HH:mm", CultureInfo.InvariantCulture);

    /// <summary>Returns the tables with the details of one report.</summary>
    IEnumerable<PageTable> CreateDetailTables(string reporterId, AbuseReport report)
    {
        PageTable CreateTable(string title, string about, ReportedMessage[] lines) =>
            new(
                title,
                about,
                ["When", "Who", "What"],
                [
                    .. lines.Select(line =>
                        new Cell[] { FormatTime(Cell.ToTime(line.Time)), GetName(line.SenderId), line.Text }
                    ),
                ]
            );
        // This table appears even without public messages, because its heading names the reporter,
        // the time and the reasons.
        yield return CreateTable(
            $"{GetName(reporterId)} about {GetName(report.ReportedPlayerId)}",
            $"{FormatTime(report.At)}: {DescribeReasons(report)}. Messages of the reported player in public or clan chat:",
            report.PublicMessages
        );
        if (report.PrivateMessages.Length > 0)
            yield return CreateTable(
                "",
                "Private messages between the two, as sent by the player who reported. They may be forged:",
                report.PrivateMessages
            );
    }
}
