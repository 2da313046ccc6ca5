using System.Diagnostics;

/// <summary>
/// Measures the time from launching the game to a saved screenshot of the first frame, and of the home screen, with
/// warm caches.
/// </summary>
static class StartBench
{
    const int Runs = 5;

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(20);

    /// <summary>The last one also has to start a local server each time.</summary>
    static readonly (string Name, string[] Options)[] LaunchCases =
    [
        ("start.first-frame", []),
        ("start.home", ["--scene", "Home"]),
        ("start.home-and-server", ["--scene", "Home", "--server", FreePort]),
    ];

    const string FreePort = "127.0.0.1:";

    static int nextPort = 47300;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("vantorix-start").FullName;
        string script = Path.Combine(folder, "commands.txt");
        // Wait briefly, because the scene opens only in the first update.
        File.WriteAllLines(script, ["wait 0.03", $"shot {Path.Combine(folder, "first.png")}", "quit"]);
        foreach ((string name, string[] options) in LaunchCases)
        {
            // The first run warms the caches.
            double[] times = double.IsFinite(Start(options, script, folder))
                ? [.. Enumerable.Range(0, Runs).Select(_ => Start(options, script, folder)).Order()]
                : [];
            Console.WriteLine(
                times.Length > 0
                    ? FormattableString.Invariant($"{name}: {times[Runs / 2]:0.##} s")
                    : $"{name}: not reached"
            );
        }
        Directory.Delete(folder, recursive: true);
    }

    static double Start(string[] options, string script, string folder)
    {
        ProcessStartInfo start = new(
            Path.Combine(AppContext.BaseDirectory, "vantorix"),
            [
                .. options.Select(static o => o == FreePort ? o + nextPort++ : o),
                "--mute",
                "--profile",
                folder,
                "--drive",
                script,
            ]
        )
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        long launchTime = Stopwatch.GetTimestamp();
        using Process game = Process.Start(start)!;
        game.OutputDataReceived += static (_, _) => { };
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        if (!game.WaitForExit(Timeout))
            game.Kill();
        return game.HasExited && game.ExitCode == 0
            ? Stopwatch.GetElapsedTime(launchTime).TotalSeconds
            : double.PositiveInfinity;
    }
}
