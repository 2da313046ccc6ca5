using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Net.WebSockets;
using System.Text.Json;
using Vantorix.Protocol;

/// <summary>
/// Runs many matches of four on one server. Every player reports progress once a second: ./bench rooms [ROOMS]
/// </summary>
static class RoomsBench
{
    const int Seats = 4;
    const int AtOnce = 32;
    const int ReportInterval = 1000;

    static readonly TimeSpan FillDuration = TimeSpan.FromSeconds(15);
    static readonly TimeSpan MeasureDuration = TimeSpan.FromSeconds(10);

    public static void Run(string[] args) =>
        RunAsync(int.Parse(args.ElementAtOrDefault(0) ?? "300", CultureInfo.InvariantCulture)).GetAwaiter().GetResult();

    static async Task RunAsync(int rooms)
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
        string address =
            "ws://127.0.0.1:"
            + (await server.StandardOutput.ReadLineAsync() ?? "").Split(' ')[^1].TrimEnd('.')
            + RoomProtocol.Path;
        ConcurrentBag<double> delays = [];
        long begun = Stopwatch.GetTimestamp();
        using SemaphoreSlim door = new(AtOnce);
        Task all = Task.WhenAll(
            Enumerable
                .Range(0, rooms * Seats)
                .Select(number => Task.Run(() => Play(address, number, door, begun, delays)))
        );
        await Task.Delay(FillDuration);
        TimeSpan used = server.TotalProcessorTime;
        await Task.Delay(MeasureDuration);
        server.Refresh();
        BenchReport.Print("rooms.processor", 100 * (server.TotalProcessorTime - used) / MeasureDuration, "%");
        BenchReport.Print("rooms.memory", server.WorkingSet64 / 1048576.0, "MB");
        await all;
        double[] sorted = [.. delays.Order()];
        BenchReport.Print("rooms.heard", sorted.Length / MeasureDuration.TotalSeconds, "/s");
        BenchReport.Print("rooms.delay", sorted[sorted.Length / 2], "ms");
        BenchReport.Print("rooms.delay.99%", sorted[sorted.Length * 99 / 100], "ms");
        BenchReport.Print("rooms.delay.longest", sorted[^1], "ms");
        server.Kill();
        await server.WaitForExitAsync();
        Directory.Delete(folder, recursive: true);
    }

    static async Task Play(string address, int number, SemaphoreSlim door, long begun, ConcurrentBag<double> delays)
    {
        using ClientWebSocket socket = new();
        string name = number.ToString("player00000", CultureInfo.InvariantCulture);
        socket.Options.SetRequestHeader(ServerEndpoints.PlayerIdHeader, name);
        socket.Options.SetRequestHeader(ServerEndpoints.DeviceIdHeader, "device");
        socket.Options.SetRequestHeader(ServerEndpoints.PasswordHeader, "the-secret-of-" + name);
        Task Say(RoomRequest wish) =>
            socket.SendAsync(JsonSerializer.SerializeToUtf8Bytes(wish), WebSocketMessageType.Text, true, default);
        Task Tell(string key, object value) =>
            Say(
                new(
                    RoomProtocol.ChangeSelf,
                    ChangedValues: new()
                    {
                        [key] = JsonSerializer.SerializeToElement(value),
                        ["at"] = JsonSerializer.SerializeToElement(Now()),
                    }
                )
            );
        double Now() => Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        await door.WaitAsync();
        try
        {
            await socket.ConnectAsync(new Uri(address), default);
            await Say(
                new(
                    RoomProtocol.Search,
                    Version: "1",
                    SeatCount: Seats,
                    Filters: [1],
                    Terms: new(MatchKind.PvP1vs3, RoomCode: "bench")
                )
            );
        }
        finally
        {
            door.Release();
        }
        MatchState state = MatchState.None;
        double flownFrom = 0;
        double next = 0;
        double end = (FillDuration + MeasureDuration).TotalMilliseconds;
        byte[] buffer = new byte[65536];
        Task<WebSocketReceiveResult> hears = socket.ReceiveAsync(buffer, default);
        for (int n = 1; Now() < end; )
        {
            if (await Task.WhenAny(hears, Task.Delay((int)Math.Max(1, next - Now()))) == hears)
            {
                RoomEvent news = JsonSerializer.Deserialize<RoomEvent>(buffer.AsSpan(0, (await hears).Count))!;
                hears = socket.ReceiveAsync(buffer, default);
                if (
                    news.Code == RoomProtocol.PlayerChanged
                    && Now() > FillDuration.TotalMilliseconds
                    && news.ChangedValues!.TryGetValue("at", out JsonElement at)
                )
                    delays.Add(Now() - at.GetDouble());
                if (news.ChangedValues?.TryGetValue(MatchState.Key, out JsonElement told) != true)
                    continue;
                state = told.Deserialize<MatchState>()!;
                if (state.Phase == MatchPhase.Loading)
                    await Tell(MatchValueKeys.Ready, state.Id);
                flownFrom = Now();
                next = flownFrom + Random.Shared.Next(ReportInterval);
            }
            else if (state.Phase == MatchPhase.Flying)
            {
                double flown = (Now() - flownFrom) / 1000;
                await Tell(
                    MatchProgress.Key,
                    new MatchProgress(n++, state.Id, 1 + (int)(flown / 15), flown % 15, flown, 1)
                );
                next += ReportInterval;
            }
            else
            {
                next = Now() + ReportInterval;
            }
        }
    }
}
