/*
 * Measures the request throughput and memory of a server process started on a free local port with
 * a temporary folder. RunAsync reads the port from the server's first line, sends load for a
 * warm-up whose count is discarded, then repeats it for the measured time. SendRequests runs a
 * fixed number of parallel loops that post player cards and counts the successful answers.
 */
using System.Diagnostics;
using Vantorix.Protocol;

/// <summary>
/// Measures how many requests per second the server handles while a thousand players update their leaderboard scores.
/// </summary>
static class ServerBench
{
    const int Players = 1000;
    /// <summary>
    /// Each loop waits for its answer before sending again, so at most 32 requests are under way at
    /// once.
    /// </summary>
    const int Concurrency = 32;

    static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(2);
    static readonly TimeSpan MeasureDuration = TimeSpan.FromSeconds(6);

    public static void Run() => RunAsync().GetAwaiter().GetResult();

    static async Task RunAsync()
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
        string startupLine = await server.StandardOutput.ReadLineAsync() ?? "";
        // Expects the line to end with the port and perhaps a full stop: "5123." becomes 5123.
        string address = "http://127.0.0.1:" + startupLine.Split(' ')[^1].TrimEnd('.');
        using HttpClient web = new();
        // Goes through the player names more than once if over 1000 requests fit in, so the
        // measured part then meets players that the server has already seen.
        await SendRequests(web, address, WarmUp);
        int requestCount = await SendRequests(web, address, MeasureDuration);
        // The working set is cached by Process and would otherwise be out of date.
        server.Refresh();
        BenchReport.Print("server.requests", requestCount / MeasureDuration.TotalSeconds, "/s");
        BenchReport.Print("server.memory", server.WorkingSet64 / 1048576.0, "MB");
        server.Kill();
        // Waits for the exit because the server may hold files in the folder until then.
        await server.WaitForExitAsync();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Returns the number of successful answers. The player counter starts anew on each call, so
    /// the warm-up and the measurement use the same names.
    /// </summary>
    static async Task<int> SendRequests(HttpClient web, string address, TimeSpan time)
    {
        long start = Stopwatch.GetTimestamp();
        int answeredCount = 0;
        int next = 0;
        await Task.WhenAll(
            Enumerable
                .Range(0, Concurrency)
                .Select(_ =>
                    Task.Run(async () =>
                    {
                        // The time is checked only before sending, so requests under way at the
                        // end are still completed and counted.
                        while (Stopwatch.GetElapsedTime(start) < time)
                        {
                            // The atomic increment hands each request its own number, and the
                            // remainder keeps the names within 1000 players: 999 gives
                            // "player-999", 1000 gives "player-0".
                            string player = "player-" + Interlocked.Increment(ref next) % Players;
                            using HttpRequestMessage message = new(HttpMethod.Post, address + ServerEndpoints.Game)
                            {
                                Content = new ByteArrayContent(
                                    MessageFormat.Pack(
                                        new UpdatePlayerCardRequest
                                        {
                                            Card = new PlayerCard
                                            {
                                                Name = player,
                                                CampaignLevel = next % 180,
                                                Stars = next % 500,
                                            },
                                        }
                                    )
                                ),
                            };
                            message.Headers.Add(ServerEndpoints.PlayerIdHeader, player);
                            message.Headers.Add(ServerEndpoints.DeviceIdHeader, "device");
                            // Derived from the name, so a player returns with the same password
                            // each time its number comes round.
                            message.Headers.Add(ServerEndpoints.PasswordHeader, "the-secret-of-" + player);
                            using HttpResponseMessage response = await web.SendAsync(message);
                            // Refused requests lower the reported rate instead of stopping the
                            // benchmark, while a failed connection throws and ends it.
                            if (response.IsSuccessStatusCode)
                                Interlocked.Increment(ref answeredCount);
                        }
                    })
                )
        );
        return answeredCount;
    }
}
