/*
 * Stores the outcomes of roguelite runs as JSON lines and prints tables that summarise them.
 * AppendToFile and Read form a pair: one writes a run per line, the other turns each line back
 * into a run. PrintAll groups the runs by chapter and then by strategy, hands each group to Print,
 * and finishes with skill statistics over all chapters together. The methods keep no state, so
 * whoever calls them passes in the runs and the writer.
 */
using System.Globalization;
using System.Text.Json;
using Vantorix.Game;

/// <summary>Result of a roguelite run, and the skills held at its end.</summary>
sealed record RogueliteRun(
    int Chapter,
    BotCardPicker.Strategy Strategy,
    int Wave,
    bool IsWon,
    bool IsStuck,
    int Seconds,
    string[] Skills,
    Dictionary<string, int> Reactions
);

/// <summary>
/// Prints the combined results of many runs. Several processes can share them through files with one run per line.
/// </summary>
static class RogueliteTable
{
    /// <summary>
    /// The default serialiser writes no line breaks and escapes those inside strings, so a run
    /// always fills exactly one line, which Read relies on.
    /// </summary>
    public static void AppendToFile(RogueliteRun run, string file) =>
        File.AppendAllText(file, JsonSerializer.Serialize(run) + "\n");

    /// <summary>
    /// The file is read lazily, while the caller enumerates; enumerating twice reads it twice.
    /// </summary>
    public static IEnumerable<RogueliteRun> Read(string file) =>
        File.ReadLines(file).Select(static line => JsonSerializer.Deserialize<RogueliteRun>(line)!);

    /// <summary>
    /// Strategies appear in the order of their enum values, not of their names.
    /// </summary>
    public static void PrintAll(TextWriter output, RogueliteRun[] runs)
    {
        foreach (
            IGrouping<int, RogueliteRun> chapter in runs.GroupBy(static run => run.Chapter)
                .OrderBy(static chapter => chapter.Key)
        )
        {
            PrintHeader(output, $"Chapter {chapter.Key}");
            foreach (
                IGrouping<BotCardPicker.Strategy, RogueliteRun> strategy in chapter
                    .GroupBy(static run => run.Strategy)
                    .OrderBy(static strategy => strategy.Key)
            )
                Print(output, [.. strategy]);
            output.WriteLine();
        }
        PrintSkills(output, runs);
    }

    public static void PrintHeader(TextWriter output, string title) =>
        output.WriteLine($"{title}\ncards  runs  won  mean wave     min-max  minutes  stuck  defeats as wave:runs");

    /// <summary>
    /// Needs at least one run, all with the same strategy, because the label comes from the first.
    /// </summary>
    public static void Print(TextWriter output, RogueliteRun[] runs)
    {
        output.WriteLine($"{runs[0].Strategy, -7}{runs.Length, 4} {FormatRuns(runs)}");
        output.WriteLine($"       reactions of status effects per run: {FormatReactionsPerRun(runs)}");
    }

    /// <summary>
    /// Throws on an empty array, as the average, minimum and maximum need a value. Seconds are
    /// averaged as a fraction before the division, so runs of 60 and 120 seconds give 1.5 minutes.
    /// </summary>
    public static string FormatRuns(RogueliteRun[] runs) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{runs.Count(static run => run.IsWon), 4} {runs.Average(static run => run.Wave), 10:0.0} {runs.Min(static run => run.Wave), 7}-{runs.Max(static run => run.Wave), -4} {runs.Average(static run => run.Seconds) / 60, 7:0.0} {runs.Count(static run => run.IsStuck), 6}  {FormatLostWaves(runs)}"
        );

    /// <summary>
    /// Divides by the number of runs, so a run without a given reaction counts as zero. The
    /// division is between integers and drops the rest: 7 reactions in 4 runs print as 1.
    /// </summary>
    static string FormatReactionsPerRun(RogueliteRun[] runs) =>
        string.Join(
            ", ",
            runs.SelectMany(static run => run.Reactions)
                .GroupBy(static pair => pair.Key, static pair => pair.Value)
                .OrderBy(static reaction => reaction.Key)
                .Select(reaction =>
                    $"{reaction.Key.Replace("universe_x_reaction_", "")} {reaction.Sum() / runs.Length}"
                )
        );

    /// <summary>Lists the waves in which runs were lost, each with the number of runs.</summary>
    static string FormatLostWaves(RogueliteRun[] runs) =>
        string.Join(
            ' ',
            runs.Where(static run => !run.IsWon)
                .GroupBy(static run => run.Wave)
                .OrderBy(static wave => wave.Key)
                .Select(static wave => wave.Count() == 1 ? $"{wave.Key}" : $"{wave.Key}:{wave.Count()}")
        );

    /// <summary>
    /// A run counts once for every skill that it held, so the held column adds up to more than the
    /// number of runs when runs hold several skills. The skills with the highest mean wave come
    /// first.
    /// </summary>
    public static void PrintSkills(TextWriter output, IReadOnlyCollection<RogueliteRun> all)
    {
        output.WriteLine(
            $"\nAll {all.Count} runs, {all.Count(static run => run.IsWon)} of them won\nskill                        held  by winners  mean wave"
        );
        foreach (
            IGrouping<string, RogueliteRun> skill in all.SelectMany(static run =>
                    run.Skills.Select(skill => (skill, run))
                )
                .GroupBy(static pair => pair.skill, static pair => pair.run)
                .OrderByDescending(static skill => skill.Average(static run => run.Wave))
        )
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{skill.Key, -28}{skill.Count(), 5} {skill.Count(static run => run.IsWon), 11} {skill.Average(static run => run.Wave), 10:0.0}"
                )
            );
    }
}
