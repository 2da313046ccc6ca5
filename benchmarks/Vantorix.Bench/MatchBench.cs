/*
 * Starts a server process on this machine, connects the game to it and plays one match with a bot,
 * muting the console meanwhile. Each pass of the loop waits for the network, then runs one update
 * and records its processor time and allocated bytes if the match has been flying long enough. The
 * samples are sorted at the end to print the median and the 99th percentile, followed by the
 * sampled allocations.
 */
using System.Diagnostics;
using Vantorix.Game;
using Vantorix.Protocol;

/// <summary>
/// Measures the time and allocations per update in a match of four, with HUD panels, chat and attacks, on a server of
/// its own: ./bench match
/// </summary>
static class MatchBench
{
    const int WarmupSeconds = 15;
    const int MaxSeconds = 90;
    const int WaitMilliseconds = 16;
    const int MaxTypes = 12;

    public static void Run()
    {
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-match").FullName;
        using Process server = Process.Start(
            new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "vantorix-server"),
                ["--port", "0", "--folder", Path.Combine(SavedValues.Folder, "server"), "--stays"]
            )
            {
                RedirectStandardOutput = true,
            }
        )!;
        // Port 0 lets the system choose a free port. The server's first line is expected to end
        // with it, so "... 5123." gives 5123.
        string port = (server.StandardOutput.ReadLine() ?? "").Split(' ')[^1].TrimEnd('.');
        TextWriter output = Console.Out;
        Console.SetOut(TextWriter.Null);
        Log.HasConsoleOutput = false;
        World.Reset();
        ServerLink.Open("127.0.0.1:" + port);
        GameStart.Begin("VersusFour", new Dictionary<string, string> { ["bot"] = "careful", ["immortal"] = "1" });
        using AllocationSampler allocations = new();
        List<double> updates = [];
        long allocated = 0;
        for (
            long start = Stopwatch.GetTimestamp();
            MatchFlow.Current?.Outcome == null && Stopwatch.GetElapsedTime(start).TotalSeconds < MaxSeconds;

        )
        {
            // Waiting happens before the measurement starts, so sleeping and polling do not count
            // as part of an update.
            while (World.WaitCondition?.Invoke() == true)
                Thread.Sleep(1);
            if (ServerLink.HasPendingResponses)
                Thread.Sleep(WaitMilliseconds);
            // Skips the lobby and the first 15 seconds of flight, in which one-time work would
            // distort the figures.
            bool isFlight = MatchFlow.Current is { State.Phase: MatchPhase.Flying, PhaseSeconds: > WarmupSeconds };
            double before = BenchReport.GetThreadMilliseconds();
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            allocations.IsOn = isFlight;
            World.RunFrame();
            if (!isFlight)
                continue;
            updates.Add(BenchReport.GetThreadMilliseconds() - before);
            allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
        Console.SetOut(output);
        double[] sorted = [.. updates.Order()];
        BenchReport.Print("match.update", sorted[sorted.Length / 2], "ms");
        // With 1,000 updates this is place 990 in ascending order, so nine are at least as slow.
        BenchReport.Print("match.update.99%", sorted[sorted.Length * 99 / 100], "ms");
        BenchReport.Print("match.allocated", allocated / (double)sorted.Length, "bytes per update");
        foreach (string line in allocations.Lines.Take(MaxTypes))
            Console.WriteLine(line);
        ServerLink.Close();
        server.Kill();
    }
}
