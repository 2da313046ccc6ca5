using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The games that are connected now. Each holds one answer open; when the last has gone for a minute, the server ends.</summary>
public sealed class Guests(ServerClock clock, ServerOptions options, IHostApplicationLifetime life)
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    /// <summary>So often each game hears the time: its machine may have slept, or this one.</summary>
    static readonly TimeSpan Beat = TimeSpan.FromSeconds(20);

    static readonly string Build = typeof(Guests).Module.ModuleVersionId.ToString("N");

    int games;
    long visits;

    /// <summary>Nobody else would miss the server, and it would have ended by itself.</summary>
    public bool MayLeave => games <= 1 && !options.Stays;

    public void Begin() => _ = LeaveWhenAlone(0);

    public async Task Stay(HttpContext context)
    {
        // Never disposed: a clock that is set just now still tells who has left.
        SemaphoreSlim news = new(1);
        void Tell() => news.Release();
        clock.Moved += Tell;
        Interlocked.Increment(ref games);
        Interlocked.Increment(ref visits);
        using CancellationTokenSource over = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, life.ApplicationStopping);
        try
        {
            while (true)
            {
                await news.WaitAsync(Beat, over.Token);
                Welcome welcome = new(Build, clock.UtcMilliseconds, clock.Pace, games - 1, options.Stays);
                await context.Response.WriteAsync(JsonSerializer.Serialize(welcome) + "\n", over.Token);
                await context.Response.Body.FlushAsync(over.Token);
            }
        }
        catch (OperationCanceledException)
        {
            // The game has gone, or the server goes.
        }
        finally
        {
            clock.Moved -= Tell;
            if (Interlocked.Decrement(ref games) == 0)
                _ = LeaveWhenAlone(Interlocked.Read(ref visits));
        }
    }

    async Task LeaveWhenAlone(long visitsSoFar)
    {
        if (options.Stays)
            return;
        await Task.Delay(Patience);
        if (games == 0 && Interlocked.Read(ref visits) == visitsSoFar)
            life.StopApplication();
    }
}
