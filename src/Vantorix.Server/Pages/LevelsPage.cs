using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Page with statistics of the campaign's levels: where players win, where they lose, and where they give up.
/// </summary>
sealed class LevelsPage(GameStatistics statistics)
{
    const int HardestShown = 8;
    const int MinTries = 10;

    internal static readonly string[] Difficulties = ["Normal", "Hard", "Crazy"];
    static readonly string[] Headings =
    [
        "Level",
        "Difficulty",
        "Tries",
        "Won",
        "Tries until the first win",
        "Left early",
        "Where battles are lost",
    ];

    public IEnumerable<Sheet> Read(Func<string, string> getParameter)
    {
        IReadOnlyList<LevelFare> levels = statistics.Levels(getParameter("month"), out string[] months);
        LevelFare[] hardest =
        [
            .. levels.Where(static stats => stats.tries >= MinTries).OrderBy(ShareWon).Take(HardestShown),
        ];
        if (levels.Count > HardestShown && hardest.Length > 0)
            yield return new(
                "Hardest levels",
                $"Only levels that were tried at least {MinTries} times.",
                Headings,
                [.. hardest.Select(Row)]
            );
        yield return new(
            "All levels",
            "Each column is a wave: the higher it is, the more battles were lost in that wave. \"Left early\" counts battles that players left before they were won or lost.",
            Headings,
            [.. levels.Select(Row)]
        );
        if (months.Length > 1)
            yield return new(
                "Months",
                "",
                ["Show"],
                [
                    [new("All", Link: "/levels")],
                    .. months.Select(static month => new Cell[] { new(month, Link: "/levels?month=" + month) }),
                ]
            );
    }

    static double ShareWon(LevelFare stats) => (double)stats.wins / Math.Max(1, stats.tries);

    static Cell[] Row(LevelFare stats)
    {
        int lost = stats.ends.Sum();
        double triesUntilFirstWin = (double)stats.triesOfFirstWins / Math.Max(1, stats.firstWins);
        return
        [
            stats.level,
            Difficulties[stats.difficulty],
            stats.tries,
            Cell.Percent(Math.Min(1, ShareWon(stats))),
            stats.firstWins == 0 ? 0 : triesUntilFirstWin.ToString("0.0", CultureInfo.InvariantCulture),
            Math.Max(0, stats.tries - stats.wins - lost),
            lost == 0 ? 0 : EndsOf(stats.ends, lost),
        ];
    }

    static Cell EndsOf(int[] ends, int lost)
    {
        int maxLosses = ends.Max();
        int worstWave = Array.IndexOf(ends, maxLosses);
        return new($"most in wave {worstWave + 1}: {Math.Round(100.0 * maxLosses / lost)} %")
        {
            Columns = [.. ends.Select((times, wave) => ((double)times / maxLosses, $"Wave {wave + 1}: {times}"))],
        };
    }
}
