/*
 * Measures a separate server process under the load of many simultaneous survival races. RunAsync
 * starts the server and one Fly task per player, then waits for the races to fill before it
 * samples processor time and memory over a fixed window. The Fly tasks share one HttpClient, one
 * start time and one bag of results, and stop by themselves when the window has passed. The server
 * is killed only after all of them have finished.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Vantorix.Protocol;

/// <summary>
/// Runs many survival races of a hundred real players each on one server. Every player sends a request every five
/// seconds: ./bench races [RACES] [PLAYERS]
/// </summary>
static class RacesBench
{
    const int Size = 100;
    /// <summary>
    /// Limits the open connections, not the players: further requests wait in the client, and that
    /// wait is part of the measured time.
    /// </summary>
    const int Concurrency = 64;

    /// <summary>
    /// Time for all players to join and settle. Neither pings nor processor time from this phase
    /// enter the results.
    /// </summary>
    static readonly TimeSpan FillDuration = TimeSpan.FromSeconds(28);
    static readonly TimeSpan MeasureDuration = TimeSpan.FromSeconds(15);
    static readonly TimeSpan ReportInterval = TimeSpan.FromSeconds(5);

    public static void Run(string[] args) =>
        RunAsync(
                int.Parse(args.ElementAtOrDefault(0) ?? "50", CultureInfo.InvariantCulture),
                int.Parse(args.ElementAtOrDefault(1) ?? $"{Size}", CultureInfo.InvariantCulture)
            )
            .GetAwaiter()
            .GetResult();

    static async Task RunAsync(int races, int players)
    {
        string folder = Directory.CreateTempSubdirectory("vantorix-bench").FullName;
        using Process server = Process.Start(
            new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "vantorix-server"),
                ["--port", "0", "--folder", folder, "--stays"]
            )
            {
                RedirectStandardOutput = true,
            }
        )!;
        // The port is the last word of the server's first output line, without its full stop: a
        // line ending in "5000." gives 5000.
        string address =
            "http://127.0.0.1:"
            + (await server.StandardOutput.ReadLineAsync() ?? "").Split(' ')[^1].TrimEnd('.')
            + ServerEndpoints.Clan;
        using HttpClient web = new(new SocketsHttpHandler { MaxConnectionsPerServer = Concurrency });
        ConcurrentBag<(double Took, int Flying)> pings = [];
        long start = Stopwatch.GetTimestamp();
        Task all = Task.WhenAll(
            Enumerable
                .Range(0, races * players)
                .Select(number => Task.Run(() => Fly(web, address, number, start, pings)))
        );
        await Task.Delay(FillDuration);
        TimeSpan processorTimeBefore = server.TotalProcessorTime;
        await Task.Delay(MeasureDuration);
        // Process keeps figures it has read before, so they are discarded to get the current
        // working set.
        server.Refresh();
        // Processor time over elapsed time, where 100 % is one core kept busy. Several cores can
        // push it higher.
        BenchReport.Print(
            "races.processor",
            100 * (server.TotalProcessorTime - processorTimeBefore) / MeasureDuration,
            "%"
        );
        BenchReport.Print("races.memory", server.WorkingSet64 / 1048576.0, "MB");
        await all;
        double[] sorted = [.. pings.Select(static ping => ping.Took).Order()];
        BenchReport.Print("races.pings", sorted.Length / MeasureDuration.TotalSeconds, "/s");
        BenchReport.Print("races.flying", pings.Average(static ping => ping.Flying), "of 100");
        BenchReport.Print("races.ping", sorted[sorted.Length / 2], "ms");
        // With 200 pings this is index 198 of the sorted times, the second longest.
        BenchReport.Print("races.ping.99%", sorted[sorted.Length * 99 / 100], "ms");
        BenchReport.Print("races.ping.longest", sorted[^1], "ms");
        server.Kill();
        await server.WaitForExitAsync();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Plays one player: joins a race, then reports progress until the window is over. The password
    /// is derived from the name, so each request of a player carries the same identity.
    /// </summary>
    static async Task Fly(HttpClient web, string address, int number, long start, ConcurrentBag<(double, int)> pings)
    {
        string name = number.ToString("player00000", CultureInfo.InvariantCulture);
        async Task<TReply> Ask<TReply>(ClanRequest<TReply> request)
            where TReply : ClanBaseResponse
        {
            using HttpRequestMessage message = new(HttpMethod.Post, address)
            {
                Content = new ByteArrayContent(MessageFormat.Pack(request)),
            };
            message.Headers.Add(ServerEndpoints.PlayerIdHeader, name);
            message.Headers.Add(ServerEndpoints.DeviceIdHeader, "device-" + name);
            message.Headers.Add(ServerEndpoints.ClanPasswordHeader, "the-secret-of-" + name);
            using HttpResponseMessage response = await web.SendAsync(message);
            return MessageFormat.Unpack<TReply>(await response.Content.ReadAsByteArrayAsync());
        }
        string level = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) });
        string race = (
            await Ask(
                new JoinSurvivalRaceRequest
                {
                    Name = name,
                    Kind = SurvivalRaceKind.Survival100,
                    WavesJson = level,
                }
            )
        ).Race.Id;
        // Spreads the first reports over five seconds. Without it the players would send in waves.
        await Task.Delay(ReportInterval * Random.Shared.NextDouble());
        while (Stopwatch.GetElapsedTime(start) < FillDuration + MeasureDuration)
        {
            long requestStart = Stopwatch.GetTimestamp();
            ReportSurvivalProgressResponse progress = await Ask(
                new ReportSurvivalProgressRequest { RaceId = race, Wave = 1 }
            );
            // Decided when the answer arrives, so a request sent just before the window opens can
            // still count. A reply without a race counts as zero flying.
            if (Stopwatch.GetElapsedTime(start) > FillDuration)
                pings.Add((Stopwatch.GetElapsedTime(requestStart).TotalMilliseconds, progress.Race?.FlyingCount ?? 0));
            await Task.Delay(ReportInterval);
        }
    }
}
