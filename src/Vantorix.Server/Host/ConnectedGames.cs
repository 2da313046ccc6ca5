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

    /// <summary>Different for each build of the server.</summary>
    static readonly string Build = typeof(ConnectedGames).Module.ModuleVersionId.ToString("N");

    /// <summary>Number of games that are connected now.</summary>
    int gameCount;

    /// <summary>Number of connections since the start of the server.</summary>
    long connectionCount;

    /// <summary>
    /// Whether the server may shut down on request: no other game uses it, and it would have ended by itself anyway.
    /// </summary>
    public bool CanShutDown => gameCount <= 1 && !options.KeepsRunning;

    /// <summary>Shuts the server down after a minute if no game connects at all.</summary>
    public void StartIdleTimer() => _ = ShutDownWhenIdle(0);

    /// <summary>
    /// Sends the state of the server to a game: at once, whenever the clock is changed, and at regular intervals. Ends
    /// when the game disconnects.
    /// </summary>
    public async Task HoldConnection(HttpContext context)
    {
        // Wakes up the loop below when the clock is changed. It has been released once already, so that the first
        // message is sent at once. It is not disposed, because a clock change on another thread may still release it
        // after this game has disconnected.
        SemaphoreSlim clockChanges = new(1);
        void OnClockMoved() => clockChanges.Release();
        clock.Moved += OnClockMoved;
        Interlocked.Increment(ref gameCount);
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
                ServerStatus status = new(
                    Build,
                    clock.UtcMilliseconds,
                    clock.Speed,
                    gameCount - 1,
                    options.KeepsRunning
                );
                await context.Response.WriteAsync(JsonSerializer.Serialize(status) + "\n", disconnected.Token);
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
            if (Interlocked.Decrement(ref gameCount) == 0)
                _ = ShutDownWhenIdle(Interlocked.Read(ref connectionCount));
        }
    }

    /// <summary>Shuts the server down after a minute, unless a game has connected in the meantime.</summary>
    /// <param name="connectionsSoFar">The connection count at the moment.</param>
    async Task ShutDownWhenIdle(long connectionsSoFar)
    {
        if (options.KeepsRunning)
            return;
        await Task.Delay(ShutdownDelay);
        bool hasNewConnections = Interlocked.Read(ref connectionCount) != connectionsSoFar;
        if (gameCount == 0 && !hasNewConnections)
            lifetime.StopApplication();
    }
}
