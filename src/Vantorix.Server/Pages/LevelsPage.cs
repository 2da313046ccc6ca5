using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Page with statistics of the campaign's levels: where players win, where they lose, and where they give up.
/// </summary>
sealed class LevelsPage(GameStatistics book)
{
    const int Hardest = 8;
    const int FewestTries = 10;

    internal static readonly string[] Difficulties = ["Normal", "Hard", "Crazy"];
    static readonly string[] Heads =
    [
        "Level",
        "Difficulty",
        "Tries",
        "Won",
        "Tries until the first win",
        "Left early",
        "Where battles are lost",
    ];

    public IEnumerable<Sheet> Read(Func<string, string> asked)
    {
        IReadOnlyList<LevelFare> levels = book.Levels(asked("month"), out string[] months);
        LevelFare[] hardest =
        [
            .. levels.Where(static fare => fare.tries >= FewestTries).OrderBy(ShareWon).Take(Hardest),
        ];
        if (levels.Count > Hardest && hardest.Length > 0)
            yield return new(
                "Hardest levels",
                $"Only levels that were tried at least {FewestTries} times.",
                Heads,
                [.. hardest.Select(Row)]
            );
        yield return new(
            "All levels",
            "Each column is a wave: the higher it is, the more battles were lost in that wave. \"Left early\" counts battles that players left before they were won or lost.",
            Heads,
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

    static double ShareWon(LevelFare fare) => (double)fare.wins / Math.Max(1, fare.tries);

    static Cell[] Row(LevelFare fare)
    {
        int lost = fare.ends.Sum();
        return
        [
            fare.level,
            Difficulties[fare.difficulty],
            fare.tries,
            Cell.Percent(Math.Min(1, ShareWon(fare))),
            fare.firstWins == 0
                ? 0
                : new Cell(
                    ((double)fare.triesOfFirstWins / fare.firstWins).ToString("0.0", CultureInfo.InvariantCulture)
                ),
            Math.Max(0, fare.tries - fare.wins - lost),
            lost == 0 ? 0 : EndsOf(fare.ends, lost),
        ];
    }

    static Cell EndsOf(int[] ends, int lost)
    {
        int most = ends.Max();
        int worst = Array.IndexOf(ends, most);
        return new($"most in wave {worst + 1}: {Math.Round(100.0 * most / lost)} %")
        {
            Columns = [.. ends.Select((times, wave) => ((double)times / most, $"Wave {wave + 1}: {times}"))],
        };
    }
}
