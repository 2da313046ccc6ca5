/*
 * Starts a server process on a free local port and loads it with simulated players over web
 * sockets, all in this process. RunAsync launches one Play task per seat, waits for the matches to
 * fill, and then measures the server's processor time while the players go on reporting. Each
 * player stamps its changes with the time since a common start, and whoever hears them adds the
 * delay to a shared bag. Once all players have finished, the sorted delays give the median, the
 * 99th percentile and the longest.
 */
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
    /// <summary>
    /// Both the seats requested in each search and the factor that turns rooms into players: 300
    /// rooms need 1200 players.
    /// </summary>
    const int Seats = 4;
    /// <summary>
    /// Limits how many players connect and search at the same moment, not how many play.
    /// </summary>
    const int Concurrency = 32;
    const int ReportInterval = 1000;

    /// <summary>
    /// Delays heard before this time has passed are not recorded, so the rush of connecting stays
    /// out of the figures.
    /// </summary>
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
        // Port 0 lets the system choose a free port. The last word of the server's first line,
        // less its full stop, is taken as that port: a line ending in "5123." gives 5123.
        string address =
            "ws://127.0.0.1:"
            + (await server.StandardOutput.ReadLineAsync() ?? "").Split(' ')[^1].TrimEnd('.')
            + RoomProtocol.Path;
        ConcurrentBag<double> delays = [];
        // All players measure from this one timestamp, so a time sent by one can be subtracted
        // directly from the clock of another.
        long start = Stopwatch.GetTimestamp();
        using SemaphoreSlim connectionSlots = new(Concurrency);
        // Not awaited yet, because the measurements below must happen while the players are
        // active.
        Task all = Task.WhenAll(
            Enumerable
                .Range(0, rooms * Seats)
                .Select(number => Task.Run(() => Play(address, number, connectionSlots, start, delays)))
        );
        await Task.Delay(FillDuration);
        TimeSpan processorTimeBefore = server.TotalProcessorTime;
        await Task.Delay(MeasureDuration);
        // Process caches values such as the working set, so they must be refreshed before they are
        // read.
        server.Refresh();
        // Relates processor time to elapsed time, so several busy cores exceed 100: 15 seconds of
        // work within 10 seconds print as 150%.
        BenchReport.Print(
            "rooms.processor",
            100 * (server.TotalProcessorTime - processorTimeBefore) / MeasureDuration,
            "%"
        );
        BenchReport.Print("rooms.memory", server.WorkingSet64 / 1048576.0, "MB");
        await all;
        // The percentiles below are plain indices into the ascending order: of 200 delays, the
        // median is at index 100 and the 99% value at 198. At least one delay is needed.
        double[] sorted = [.. delays.Order()];
        // Players record only between the end of filling and their own end, a span as long as
        // MeasureDuration.
        BenchReport.Print("rooms.heard", sorted.Length / MeasureDuration.TotalSeconds, "/s");
        BenchReport.Print("rooms.delay", sorted[sorted.Length / 2], "ms");
        BenchReport.Print("rooms.delay.99%", sorted[sorted.Length * 99 / 100], "ms");
        BenchReport.Print("rooms.delay.longest", sorted[^1], "ms");
        server.Kill();
        // The server has to be gone before its folder is deleted, since it may still hold files
        // there.
        await server.WaitForExitAsync();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Plays one seat until the common end time. A single loop handles both incoming events and due
    /// reports, so sends from this player never overlap.
    /// </summary>
    static async Task Play(
        string address,
        int number,
        SemaphoreSlim connectionSlots,
        long start,
        ConcurrentBag<double> delays
    )
    {
        using ClientWebSocket socket = new();
        string name = number.ToString("player00000", CultureInfo.InvariantCulture);
        socket.Options.SetRequestHeader(ServerEndpoints.PlayerIdHeader, name);
        socket.Options.SetRequestHeader(ServerEndpoints.DeviceIdHeader, "device");
        socket.Options.SetRequestHeader(ServerEndpoints.PasswordHeader, "the-secret-of-" + name);
        Task Send(RoomRequest request) =>
            socket.SendAsync(JsonSerializer.SerializeToUtf8Bytes(request), WebSocketMessageType.Text, true, default);
        // Adds the sending time to every change, which the receivers need to compute the delay.
        Task SendValue(string key, object value) =>
            Send(
                new(
                    RoomProtocol.ChangeSelf,
                    ChangedValues: new()
                    {
                        [key] = JsonSerializer.SerializeToElement(value),
                        ["at"] = JsonSerializer.SerializeToElement(Now()),
                    }
                )
            );
        double Now() => Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        await connectionSlots.WaitAsync();
        try
        {
            await socket.ConnectAsync(new Uri(address), default);
            await Send(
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
            // Released as soon as the search is sent, even after a failure, so that waiting
            // players can connect while this one plays.
            connectionSlots.Release();
        }
        MatchState state = MatchState.None;
        double flightStart = 0;
        double nextReport = 0;
        double end = (FillDuration + MeasureDuration).TotalMilliseconds;
        byte[] buffer = new byte[65536];
        // A socket allows only one receive at a time, so this pending one is kept across timer
        // wake-ups and replaced only after it completes.
        Task<WebSocketReceiveResult> receiving = socket.ReceiveAsync(buffer, default);
        for (int progressNumber = 1; Now() < end; )
        {
            // Wakes up at a message or when the next report is due. The lower bound of 1 matters
            // because Task.Delay waits forever for -1 and throws below that.
            if (await Task.WhenAny(receiving, Task.Delay((int)Math.Max(1, nextReport - Now()))) == receiving)
            {
                // Must be parsed before the next receive starts, which overwrites the same buffer.
                RoomEvent roomEvent = JsonSerializer.Deserialize<RoomEvent>(buffer.AsSpan(0, (await receiving).Count))!;
                receiving = socket.ReceiveAsync(buffer, default);
                if (
                    roomEvent.MessageCode == RoomProtocol.PlayerChanged
                    && Now() > FillDuration.TotalMilliseconds
                    && roomEvent.ChangedValues!.TryGetValue("at", out JsonElement sentAt)
                )
                    delays.Add(Now() - sentAt.GetDouble());
                // Comparing with true covers both an event without values and one without the
                // match state; either leaves the current state and timing alone.
                if (roomEvent.ChangedValues?.TryGetValue(MatchState.Key, out JsonElement stateJson) != true)
                    continue;
                state = stateJson.Deserialize<MatchState>()!;
                if (state.Phase == MatchPhase.Loading)
                    await SendValue(MatchValueKeys.Ready, state.Id);
                flightStart = Now();
                // A random offset within the interval spreads the players' reports over the second
                // instead of sending them in one burst.
                nextReport = flightStart + Random.Shared.Next(ReportInterval);
            }
            else if (state.Phase == MatchPhase.Flying)
            {
                double flightSeconds = (Now() - flightStart) / 1000;
                // The third and fourth values split the flight into stretches of 15 seconds: after
                // 32 seconds they are 3 and 2. The first keeps rising across matches.
                await SendValue(
                    MatchProgress.Key,
                    new MatchProgress(
                        progressNumber++,
                        state.Id,
                        1 + (int)(flightSeconds / 15),
                        flightSeconds % 15,
                        flightSeconds,
                        1
                    )
                );
                // Counts from the planned time rather than from now, so a late report does not
                // lower the average rate.
                nextReport += ReportInterval;
            }
            else
            {
                // Nothing to report outside a flight, so the timer is only pushed ahead.
                nextReport = Now() + ReportInterval;
            }
        }
    }
}
