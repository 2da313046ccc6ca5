/*
 * Builds up to three tables from the level statistics of one month or of all: the hardest levels,
 * all levels, and links to choose a month. The first two share their headings and CreateRow, so a
 * new column must be added to both Headings and CreateRow at the same position. CreateTables is an
 * iterator, so the statistics are read only when the caller enumerates the result.
 */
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

    /// <summary>
    /// The position is the number that LevelStatistics stores as its difficulty, so the order must
    /// not change, and a number beyond the end makes CreateRow throw.
    /// </summary>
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
        // The lowest share of wins comes first. Levels with equal shares keep the order in which
        // they were read, as OrderBy is stable.
        LevelStatistics[] hardestLevels =
        [
            .. levels.Where(static stats => stats.TryCount >= MinTries).OrderBy(GetWinShare).Take(HardestLevelCount),
        ];
        // With 8 levels or fewer, this table would only repeat rows of the next one.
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

    /// <summary>
    /// The cast prevents an integer division, and the divisor is at least 1, so a level without
    /// tries gets 0 instead of NaN.
    /// </summary>
    static double GetWinShare(LevelStatistics stats) => (double)stats.WinCount / Math.Max(1, stats.TryCount);

    static Cell[] CreateRow(LevelStatistics stats)
    {
        int defeatCount = stats.DefeatsByWave.Sum();
        // What is left of the tries after wins and defeats: 20 tries, 12 wins and 5 defeats leave
        // 3. It is kept from going below 0 if the counts do not add up.
        int leftEarlyCount = Math.Max(0, stats.TryCount - stats.WinCount - defeatCount);
        double triesUntilFirstWin = (double)stats.TriesUntilFirstWins / Math.Max(1, stats.FirstWinCount);
        return
        [
            stats.Level,
            Difficulties[stats.Difficulty],
            stats.TryCount,
            Cell.FromShare(Math.Min(1, GetWinShare(stats))),
            stats.FirstWinCount == 0 ? 0 : triesUntilFirstWin.ToString("0.0", CultureInfo.InvariantCulture),
            leftEarlyCount,
            defeatCount == 0 ? 0 : CreateDefeatsCell(stats.DefeatsByWave, defeatCount),
        ];
    }

    static Cell CreateDefeatsCell(int[] defeatsByWave, int defeatCount)
    {
        // The caller passes only levels with defeats, so this maximum can serve as a divisor. For
        // the defeats 2, 6, 4 the text is "most in wave 2: 50 %", and the columns are about 0.33,
        // 1 and 0.67 high. If waves tie, IndexOf picks the earliest.
        int maxDefeats = defeatsByWave.Max();
        int worstWaveIndex = Array.IndexOf(defeatsByWave, maxDefeats);
        return new($"most in wave {worstWaveIndex + 1}: {Math.Round(100.0 * maxDefeats / defeatCount)} %")
        {
            Columns =
            [
                .. defeatsByWave.Select(
                    (defeats, index) => ((double)defeats / maxDefeats, $"Wave {index + 1}: {defeats}")
                ),
            ],
        };
    }
}
