using System.Net;
using System.Text.Json;

namespace Vantorix.Game;

// Watches on a background thread whether the server answers. For this it holds a connection open, over which the server
// sends its status now and then.
public static partial class ServerLink
{
    /// <summary>A server that was lost less than this time ago may only be restarting.</summary>
    static readonly TimeSpan RestartTimeout = TimeSpan.FromSeconds(10);
    static readonly TimeSpan ShortRetryDelay = TimeSpan.FromMilliseconds(100);

    /// <summary>The short delay for a server that many games use.</summary>
    static readonly TimeSpan DistantRetryDelay = TimeSpan.FromSeconds(3);
    static readonly TimeSpan LongRetryDelay = TimeSpan.FromSeconds(5);

    /// <summary>
    /// A connection without any message for this long counts as lost. The server sends its status three times as often.
    /// Without this limit, a computer that has slept would not notice the dead connection, and would keep a wrong time.
    /// </summary>
    internal static TimeSpan SilenceTimeout = TimeSpan.FromMinutes(1);

    /// <summary>The problem that was logged last, so that each is logged only once.</summary>
    static string lastFailure = "";

    /// <summary>Connects to the server again and again until the link is closed.</summary>
    /// <param name="starter">Starts the server when none answers; null for a server that others run.</param>
    static async Task KeepConnected(string server, ServerStarter? starter, CancellationToken closing)
    {
        DateTime lostAt = DateTime.MinValue;
        while (!closing.IsCancellationRequested)
        {
            bool wasUp = await HoldConnection(server, starter, closing).ConfigureAwait(false);
            if (wasUp)
            {
                lostAt = DateTime.UtcNow;
                starter?.HandleLostServer();
            }
            if (closing.IsCancellationRequested)
                return;
            if (starter?.TryStart() == true)
                HasStartedServer = true;
            bool isStarting = starter is { IsStarting: true };
            World.RunOnMainThread(() => SetState(closing, isUp: false, mayAnswer: isStarting));
            bool mayAnswerSoon = isStarting || DateTime.UtcNow - lostAt < RestartTimeout;
            TimeSpan shortDelay = IsDistant ? DistantRetryDelay : ShortRetryDelay;
            TimeSpan delay = SpreadOut(mayAnswerSoon ? shortDelay : LongRetryDelay);
            await Task.Delay(delay, CancellationToken.None).ConfigureAwait(false);
        }
    }

    /// <summary>
    /// Lengthens or shortens a delay by up to half, by chance. A distant server that restarts loses all games at once,
    /// and they must not come back all at once.
    /// </summary>
    internal static TimeSpan SpreadOut(TimeSpan delay) =>
        IsDistant ? delay * (0.5 + Random.Shared.NextDouble()) : delay;

    /// <summary>
    /// Connects to the server and follows its status until the connection ends. Returns whether there was a connection.
    /// </summary>
    static async Task<bool> HoldConnection(string server, ServerStarter? starter, CancellationToken closing)
    {
        if (starter != null && !ServerStarter.MayBeRunning(server))
            return false;
        bool wasUp = false;
        using CancellationTokenSource silenceLimit = CancellationTokenSource.CreateLinkedTokenSource(closing);
        // A server on this machine sleeps whenever the game does, so it needs no time limit.
        TimeSpan timeout = starter == null ? SilenceTimeout : Timeout.InfiniteTimeSpan;
        silenceLimit.CancelAfter(timeout);
        try
        {
            using HttpResponseMessage response = await Client
                .GetAsync(
                    server + ServerEndpoints.LiveConnection,
                    HttpCompletionOption.ResponseHeadersRead,
                    silenceLimit.Token
                )
                .ConfigureAwait(false);
            using StreamReader lines = new(
                await response.Content.ReadAsStreamAsync(silenceLimit.Token).ConfigureAwait(false)
            );
            if (response.StatusCode != HttpStatusCode.OK)
            {
                LogFailure(server, starter, $"{(int)response.StatusCode} {response.ReasonPhrase}", closing);
                return false;
            }
            while (await lines.ReadLineAsync(silenceLimit.Token).ConfigureAwait(false) is { } line)
            {
                silenceLimit.CancelAfter(timeout);
                ServerStatus status = JsonSerializer.Deserialize<ServerStatus>(line)!;
                bool isFirstStatus = !wasUp;
                bool hasStopped =
                    isFirstStatus
                    && starter != null
                    && await starter.TryStopOutdated(server, status, Client, closing).ConfigureAwait(false);
                // The caller then starts this game's version at once.
                if (hasStopped)
                    return true;
                wasUp = true;
                World.RunOnMainThread(() => HandleStatus(status, closing));
            }
        }
        catch (Exception error) when (IsConnectionError(error) || error is JsonException)
        {
            // The server is not running, or the connection was lost.
            LogFailure(server, starter, error.GetBaseException().Message, closing);
        }
        return wasUp;
    }

    /// <summary>
    /// Logs why a remote server cannot be reached, such as a wrong name, a closed port or an expired certificate,
    /// because no screen shows it. A server on this machine may just not have started yet.
    /// </summary>
    static void LogFailure(string server, ServerStarter? starter, string problem, CancellationToken closing)
    {
        if (starter != null)
            return;
        World.RunOnMainThread(() =>
        {
            if (closing.IsCancellationRequested || problem == lastFailure)
                return;
            lastFailure = problem;
            Log.Warning($"Cannot connect to the server {server}: {problem}");
        });
    }

    static void HandleStatus(ServerStatus status, CancellationToken closing)
    {
        if (closing.IsCancellationRequested)
            return;
        TrustedTime.FollowServerClock(status.UtcMilliseconds, status.ClockSpeed);
        SetState(closing, isUp: true, mayAnswer: true);
    }

    /// <param name="mayAnswer">Whether a server that does not answer yet may still do so.</param>
    static void SetState(CancellationToken closing, bool isUp, bool mayAnswer)
    {
        if (closing.IsCancellationRequested)
            return;
        IsUp = isUp;
        bool hasChanged = connectionResult.Task.IsCompleted && connectionResult.Task.Result != isUp;
        if (hasChanged)
            connectionResult = CreateConnectionResult();
        // While the server may still start, requests keep waiting.
        if (isUp || !mayAnswer)
            connectionResult.TrySetResult(isUp);
    }
}
