using System.Globalization;

namespace Vantorix.Server;

/// <summary>What players have said about each other, those first about whom most have.</summary>
sealed class ReportsPage(Store store, PlayerCards cards)
{
    const int Shown = 200;

    /// <summary>In the order in which they travel.</summary>
    static readonly string[] Reasons = ["cheats", "offensive name", "insults others", "loses on purpose"];

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        IEnumerable<IGrouping<string, PlayerComplaint>> all = store.All<PlayerComplaint>().Select(static one => one.Record).GroupBy(static one => one.About);
        yield return new("Reports", "What players have said about each other. Each counts once for each other one.", ["Who", "His id", "Reports", "Last", "Why", "Seen"],
            [.. all.OrderByDescending(static about => about.Count()).ThenByDescending(static about => about.Max(static one => one.At)).Take(Shown).Select(Row)]);
    }

    Cell[] Row(IGrouping<string, PlayerComplaint> about)
    {
        IEnumerable<string> why = Reasons.Select((reason, i) => (reason, Times: about.Count(one => i < one.Reasons.Length && one.Reasons[i] == 1))).Where(static one => one.Times > 0).Select(static one => $"{one.reason} ({one.Times})");
        return
        [
            cards.Find(about.Key)?.n ?? "", new(about.Key, Link: "/log?id=" + Uri.EscapeDataString(about.Key)), about.Count(),
            about.Max(static one => one.At).ToString("d MMM HH:mm", CultureInfo.InvariantCulture), string.Join(", ", why), string.Join(", ", about.Select(static one => one.Source).Distinct()),
        ];
    }
}
