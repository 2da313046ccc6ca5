using System.Diagnostics;
using System.Runtime;
using Vantorix.Game;

/// <summary>
/// Measures the longest updates of whole battles and their result screens, which a player would notice as stutter. The
/// bot flies from the first wave to the last. JIT compilation is not counted, because ./play compiles ahead of time.
/// </summary>
static class UpdatesBench
{
    const int MaxFrames = 60 * 60 * 5;
    const int FramesAfterWin = 60 * 8;
    static readonly int[] DefaultLevels = [1, 5, 20, 60, 122, 124, 180];

    readonly record struct UpdateTime(double Own, double Compiling, double Clearing, int Frame);

    /// <summary>Takes a range of levels such as "1-60". Without it, plays a small selection.</summary>
    public static void Run(string[] args)
    {
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-bench").FullName;
        Log.HasConsoleOutput = false;
        int[] levels =
            args is [var range, ..] && range.Split('-') is [var from, var to]
                ? [.. Enumerable.Range(int.Parse(from), int.Parse(to) - int.Parse(from) + 1)]
                : DefaultLevels;
        foreach (int level in levels)
        {
            World.Reset();
            GameStart.Begin(
                null,
                new Dictionary<string, string>
                {
                    ["level"] = $"{level}",
                    ["immortal"] = "1",
                    ["bot"] = "perfect",
                    ["power"] = "9",
                }
            );
            // The loading screen, which is skipped here, does the same.
            GC.Collect();
            List<UpdateTime> updates = [];
            for (int left = MaxFrames; left > 0 && !World.IsQuitting; left--)
            {
                if (BattleManager.State == BattleState.Survived)
                    left = Math.Min(left, FramesAfterWin);
                // Battles run faster than in real time here. Give the background preparation the time that it has
                // during a player's first battle.
                if (updates.Count == 30 && level == levels[0])
                    Thread.Sleep(2000);
                updates.Add(Measure(updates.Count));
            }
            UpdateTime[] worst = [.. updates.Skip(2).OrderByDescending(static u => u.Own).Take(4)];
            BenchReport.Print($"updates.level {level}", worst[0].Own, "ms");
            Console.WriteLine(
                "  "
                    + string.Join(
                        ", ",
                        worst.Select(static u =>
                            FormattableString.Invariant(
                                $"{u.Own:0.0} ms at {u.Frame / 60.0:0.0} s (plus {u.Compiling:0} ms compiling{(u.Clearing > 0.5 ? $"; includes {u.Clearing:0} ms garbage collection" : "")})"
                            )
                        )
                    )
                    + FormattableString.Invariant($"; loading the scene {updates.Take(2).Max(static u => u.Own):0} ms")
            );
        }
    }

    static UpdateTime Measure(int frame)
    {
        double before = BenchReport.GetThreadMilliseconds();
        TimeSpan compilationBefore = JitInfo.GetCompilationTime(currentThread: true);
        TimeSpan pausesBefore = GC.GetTotalPauseDuration();
        World.RunFrame();
        double compiling = (JitInfo.GetCompilationTime(currentThread: true) - compilationBefore).TotalMilliseconds;
        return new(
            BenchReport.GetThreadMilliseconds() - before - compiling,
            compiling,
            (GC.GetTotalPauseDuration() - pausesBefore).TotalMilliseconds,
            frame
        );
    }
}
