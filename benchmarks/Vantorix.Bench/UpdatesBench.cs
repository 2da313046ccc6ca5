using System.Diagnostics;
using System.Runtime;
using Vantorix.Game;

/// <summary>The longest updates of whole battles: what a player would feel as a halt. The bot flies from the first wave to the last.</summary>
static class UpdatesBench
{
    const int Longest = 60 * 60 * 5;
    static readonly int[] Levels = [1, 5, 20, 60, 122, 124, 180];

    public static void Run()
    {
        Prefs.Folder = Directory.CreateTempSubdirectory("vantorix-bench").FullName;
        Log.ToConsole = false;
        foreach (int level in Levels)
        {
            World.Reset();
            GameStart.Begin(null, new Dictionary<string, string> { ["level"] = $"{level}", ["immortal"] = "1", ["bot"] = "perfect", ["power"] = "9" });
            List<(double Took, double Compiling, int Frame)> updates = [];
            for (int i = 0; i < Longest && !World.IsQuitting && GameManager.state != GameManager.State.Win; i++)
            {
                // A player's first battle lasts a minute, and what is prepared beside it is long done at its end.
                if (i == 30 && level == Levels[0])
                    Thread.Sleep(2000);
                double before = BenchReport.Busy();
                TimeSpan compiled = JitInfo.GetCompilationTime(currentThread: true);
                World.Tick();
                updates.Add((BenchReport.Busy() - before, (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds, i));
            }
            (double Took, double Compiling, int Frame)[] worst = [.. updates.Skip(2).OrderDescending().Take(5)];
            BenchReport.Line($"updates.level {level}", worst[0].Took, "ms");
            Console.WriteLine("  " + string.Join(", ", worst.Select(u => $"{u.Took:0.0} ms at {u.Frame / 60.0:0.0} s ({u.Compiling:0.0} compiling)")) + $"; the scene itself {updates.Take(2).Max(u => u.Took):0} ms");
        }
    }
}
