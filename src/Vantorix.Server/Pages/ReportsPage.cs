using System.Globalization;

namespace Vantorix.Server;

/// <summary>Page with players' reports about each other. The players with most reports come first.</summary>
sealed class ReportsPage(Store store, PlayerCards cards)
{
    const int Shown = 200;

    /// <summary>In the order of the flags in the request.</summary>
    static readonly string[] Reasons = ["cheats", "offensive name", "insults others", "loses on purpose"];

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        IEnumerable<(string By, PlayerComplaint What)> all = PlayerComplaint.All(store);
        if (asked("id") is { Length: > 0 } id)
            return all.Where(one => one.What.About == id).SelectMany(one => LinesOf(one.By, one.What));
        return
        [
            new(
                "Reports",
                "What players have reported about each other. Several reports by the same player count once. Click an id to see the details.",
                ["Who", "Player id", "Reports", "Last", "Why", "Seen"],
                [
                    .. all.Select(static one => one.What)
                        .GroupBy(static one => one.About)
                        .OrderByDescending(static about => about.Count())
                        .Take(Shown)
                        .Select(Row),
                ]
            ),
        ];
    }

    string NameOf(string id) => cards.NameOf(id) is { Length: > 0 } name ? name : id;

    Cell[] Row(IGrouping<string, PlayerComplaint> about) =>
        [
            NameOf(about.Key),
            new(about.Key, Link: $"{Doors.Complaints}?id={Uri.EscapeDataString(about.Key)}"),
            about.Count(),
            FormatTime(about.Max(static one => one.At)),
            WhyOf([.. about]),
            string.Join(", ", about.Select(static one => one.Source).Distinct()),
        ];

    static string WhyOf(params PlayerComplaint[] told) =>
        string.Join(
            ", ",
            Reasons
                .Select((reason, i) => (reason, Times: told.Count(one => one.Reasons.ElementAtOrDefault(i) == 1)))
                .Where(static one => one.Times > 0)
                .Select(static one => one.Times == 1 ? one.reason : $"{one.reason} ({one.Times})")
        );

    static string FormatTime(DateTime time) => time.ToString("d MMM HH:mm", CultureInfo.InvariantCulture);

    IEnumerable<Sheet> LinesOf(string by, PlayerComplaint what)
    {
        Sheet Talk(string title, string about, SaidLine[] lines) =>
            new(
                title,
                about,
                ["When", "Who", "What"],
                [.. lines.Select(line => new Cell[] { FormatTime(Cell.TimeOf(line.time)), NameOf(line.by), line.text })]
            );
        yield return Talk(
            $"{NameOf(by)} about {NameOf(what.About)}",
            $"{FormatTime(what.At)}: {WhyOf(what)}. Messages of the reported player in public or clan chat:",
            what.Heard
        );
        if (what.Told.Length > 0)
            yield return Talk(
                "",
                "Private messages between the two, as sent by the player who reported. They may be forged:",
                what.Told
            );
    }
}
