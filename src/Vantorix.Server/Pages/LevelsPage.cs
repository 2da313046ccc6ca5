using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Page with statistics of the campaign's levels: where players win, where they lose, and where they give up.
/// </summary>
sealed class LevelsPage(GameStatistics statistics)
{
    const int HardestLevelCount = 8;

    /// <summary>A level that was tried less often can look hard by mere chance.</summary>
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

    public IEnumerable<PageTable> CreateTables(Func<string, string> getParameter)
    {
        IReadOnlyList<LevelStatistics> levels = statistics.ReadLevels(getParameter("month"), out string[] months);
        LevelStatistics[] hardestLevels =
        [
            .. levels.Where(static stats => stats.TryCount >= MinTries).OrderBy(GetWinShare).Take(HardestLevelCount),
        ];
        if (levels.Count > HardestLevelCount && hardestLevels.Length > 0)
            yield return new(
                "Hardest levels",
                $"Only levels that were tried at least {MinTries} times.",
                Headings,
                [.. hardestLevels.Select(CreateRow)]
            );
        yield return new(
            "All levels",
            "Each column is a wave: the higher it is, the more battles were lost in that wave. \"Left early\" counts battles that players left before they were won or lost.",
            Headings,
            [.. levels.Select(CreateRow)]
        );
        if (months.Length > 1)
            yield return new(
                "Months",
                "",
                ["Show"],
                [
                    [new("All", Link: ServerEndpoints.LevelsPage)],
                    .. months.Select(static month =>
                        new Cell[] { new(month, Link: $"{ServerEndpoints.LevelsPage}?month={month}") }
                    ),
                ]
            );
    }

    static double GetWinShare(LevelStatistics stats) => (double)stats.WinCount / Math.Max(1, stats.TryCount);

    static Cell[] CreateRow(LevelStatistics stats)
    {
        int lossCount = stats.DefeatsByWave.Sum();
        double triesUntilFirstWin = (double)stats.TriesUntilFirstWins / Math.Max(1, stats.FirstWinCount);
        return
        [
            stats.Level,
            Difficulties[stats.Difficulty],
            stats.TryCount,
            Cell.FromShare(Math.Min(1, GetWinShare(stats))),
            stats.FirstWinCount == 0 ? 0 : triesUntilFirstWin.ToString("0.0", CultureInfo.InvariantCulture),
            Math.Max(0, stats.TryCount - stats.WinCount - lossCount),
            lossCount == 0 ? 0 : CreateDefeatsCell(stats.DefeatsByWave, lossCount),
        ];
    }

    static Cell CreateDefeatsCell(int[] lossesByWave, int lossCount)
    {
        int maxLosses = lossesByWave.Max();
        int worstWave = Array.IndexOf(lossesByWave, maxLosses);
        return new($"most in wave {worstWave + 1}: {Math.Round(100.0 * maxLosses / lossCount)} %")
        {
            Columns =
            [
                .. lossesByWave.Select((losses, wave) => ((double)losses / maxLosses, $"Wave {wave + 1}: {losses}")),
            ],
        };
    }
}
