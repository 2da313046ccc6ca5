using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Tracks the connected games, each of which keeps one response open. A minute after the last one has disconnected, the
/// server shuts down.
/// </summary>
public sealed class ConnectedGames(ServerClock clock, ServerOptions options, IHostApplicationLifetime lifetime)
{
    static readonly TimeSpan ShutdownDelay = TimeSpan.FromMinutes(1);

    /// <summary>
    /// Interval at which each game is sent the time again, because its machine or this one may have been asleep.
    /// </summary>
    static readonly TimeSpan TimeSyncInterval = TimeSpan.FromSeconds(20);

    static readonly string Build = typeof(ConnectedGames).Module.ModuleVersionId.ToString("N");

    int games;
    long connectionCount;

    /// <summary>
    /// Whether the server may shut down on request: no other game uses it, and it would have ended by itself anyway.
    /// </summary>
    public bool CanShutDown => games <= 1 && !options.KeepsRunning;

    public void StartIdleTimer() => _ = ShutDownWhenIdle(0);

    public async Task HoldConnection(HttpContext context)
    {
        // Not disposed, because a clock change on another thread may still release it after this game has disconnected.
        SemaphoreSlim clockChanges = new(1);
        void OnClockMoved() => clockChanges.Release();
        clock.Moved += OnClockMoved;
        Interlocked.Increment(ref games);
        Interlocked.Increment(ref connectionCount);
        using CancellationTokenSource disconnected = CancellationTokenSource.CreateLinkedTokenSource(
            context.RequestAborted,
            lifetime.ApplicationStopping
        );
        try
        {
            while (true)
            {
                await clockChanges.WaitAsync(TimeSyncInterval, disconnected.Token);
                ServerStatus welcome = new(Build, clock.UtcMilliseconds, clock.Speed, games - 1, options.KeepsRunning);
                await context.Response.WriteAsync(JsonSerializer.Serialize(welcome) + "\n", disconnected.Token);
                await context.Response.Body.FlushAsync(disconnected.Token);
            }
        }
        catch (OperationCanceledException)
        {
            // The game has disconnected, or the server is shutting down.
        }
        finally
        {
            clock.Moved -= OnClockMoved;
            if (Interlocked.Decrement(ref games) == 0)
                _ = ShutDownWhenIdle(Interlocked.Read(ref connectionCount));
        }
    }

    async Task ShutDownWhenIdle(long visitsSoFar)
    {
        if (options.KeepsRunning)
            return;
        await Task.Delay(ShutdownDelay);
        if (games == 0 && Interlocked.Read(ref connectionCount) == visitsSoFar)
            lifetime.StopApplication();
    }
}
