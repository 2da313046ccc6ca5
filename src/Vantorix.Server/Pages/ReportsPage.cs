/*
 * Shows reports in two views, chosen by the query parameter "id". Without it, a summary has one
 * row for each reported player, whose id links back to this page with "id" set. With it, each
 * report about that player becomes one or two tables with the chat lines sent along. WhyOf words
 * the reasons for both views.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page with players' reports about each other. The players with most reports come first.</summary>
sealed class ReportsPage(Store store, PlayerCards cards)
{
    const int MaxPlayers = 200;

    /// <summary>In the order of the flags in the request.</summary>
    static readonly string[] Reasons = ["cheats", "offensive name", "insults others", "loses on purpose"];

    /// <summary>
    /// The parameter is read at the call, but the tables of the detail view are built only when the
    /// result is enumerated.
    /// </summary>
    public IEnumerable<PageTable> Read(Func<string, string> getParameter)
    {
        IEnumerable<(string By, PlayerComplaint What)> all = PlayerComplaint.All(store);
        // An id that nobody has reported yields no tables at all, not an empty one.
        if (getParameter("id") is { Length: > 0 } id)
            return all.Where(report => report.What.ReportedPlayerId == id)
                .SelectMany(report => LinesOf(report.By, report.What));
        // Sorting comes before Take, so the limit drops the players with the fewest reports. The
        // count is of entries, so counting a reporter once relies on what PlayerComplaint.All
        // returns.
        return
        [
            new(
                "Reports",
                "What players have reported about each other. Several reports by the same player count once. Click an id to see the details.",
                ["Who", "Player id", "Reports", "Last", "Why", "Seen"],
                [
                    .. all.Select(static report => report.What)
                        .GroupBy(static report => report.ReportedPlayerId)
                        .OrderByDescending(static reports => reports.Count())
                        .Take(MaxPlayers)
                        .Select(Row),
                ]
            ),
        ];
    }

    string NameOf(string id) => cards.NameOf(id) is { Length: > 0 } name ? name : id;

    /// <summary>
    /// The link's parameter name must match the one that Read asks for. A group has at least one
    /// report, so Max cannot fail.
    /// </summary>
    Cell[] Row(IGrouping<string, PlayerComplaint> reports) =>
        [
            NameOf(reports.Key),
            new(reports.Key, Link: $"{ServerEndpoints.ComplaintsPage}?id={Uri.EscapeDataString(reports.Key)}"),
            reports.Count(),
            FormatTime(reports.Max(static report => report.At)),
            WhyOf([.. reports]),
            string.Join(", ", reports.Select(static report => report.ScreenName).Distinct()),
        ];

    /// <summary>
    /// Position i in a report's flags belongs to Reasons[i]; a missing flag counts as not set. For
    /// example, the flags 1,0,1,0 and 1,0,0,0 give "cheats (2), insults others". A single report
    /// never shows a number.
    /// </summary>
    static string WhyOf(params PlayerComplaint[] reports) =>
        string.Join(
            ", ",
            Reasons
                .Select((text, i) => (Text: text, Times: reports.Count(r => r.Reasons.ElementAtOrDefault(i) == 1)))
                .Where(static reason => reason.Times > 0)
                .Select(static reason => reason.Times == 1 ? reason.Text : $"{reason.Text} ({reason.Times})")
        );

    static string FormatTime(DateTime time) => time.ToString("d MMM HH:mm", CultureInfo.InvariantCulture);

    IEnumerable<PageTable> LinesOf(string by, PlayerComplaint report)
    {
        PageTable CreateSheet(string title, string about, ReportedChatLine[] lines) =>
            new(
                title,
                about,
                ["When", "Who", "What"],
                [
                    .. lines.Select(line =>
                        new Cell[] { FormatTime(Cell.TimeOf(line.Time)), NameOf(line.SenderId), line.Text }
                    ),
                ]
            );
        // Returned even without messages, because its title and description tell who reported
        // whom, when and why.
        yield return CreateSheet(
            $"{NameOf(by)} about {NameOf(report.ReportedPlayerId)}",
            $"{FormatTime(report.At)}: {WhyOf(report)}. Messages of the reported player in public or clan chat:",
            report.PublicMessages
        );
        // Has no title, so it reads as a continuation of the table before it and must come
        // directly after that one.
        if (report.PrivateMessages.Length > 0)
            yield return CreateSheet(
                "",
                "Private messages between the two, as sent by the player who reported. They may be forged:",
                report.PrivateMessages
            );
    }
}
