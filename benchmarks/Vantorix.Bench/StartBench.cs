using System.Diagnostics;

/// <summary>From the command to a window that has shown its first frame, with warm caches.</summary>
static class StartBench
{
    const int Runs = 7;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("vantorix-start").FullName;
        string commands = Path.Combine(folder, "first-frame");
        File.WriteAllText(commands, "wait 0.02\nquit\n");
        try
        {
            string[] game = [Path.Combine(AppContext.BaseDirectory, "vantorix"), "--mute", "--profile", Path.Combine(folder, "player"), "--drive", commands];
            Time(game);
            double[] seconds = [.. Enumerable.Range(0, Runs).Select(_ => Time(game)).Order()];
            BenchReport.Line("start.first-frame", seconds[Runs / 2], "s");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static double Time(string[] command)
    {
        long start = Stopwatch.GetTimestamp();
        using Process game = Process.Start(new ProcessStartInfo(command[0], command[1..]) { RedirectStandardOutput = true })!;
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (game.ExitCode != 0)
            throw new InvalidOperationException($"the game ended with {game.ExitCode}");
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
