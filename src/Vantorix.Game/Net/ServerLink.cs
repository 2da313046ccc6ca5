using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// A server that this game can start on the same machine. Both functions are called on a background thread.
/// </summary>
/// <param name="GetVersion">Returns the version of the server that this game would start.</param>
public sealed record ServerLauncher(Func<string> GetVersion, Action Start);

/// <summary>
/// Connection to the game's only server. A background thread opens it, watches it and restores it. While it is not
/// known whether the server answers, requests wait. If it does not answer, they fail, as they do without a network.
/// </summary>
public static class ServerLink
{
    /// <summary>
    /// Seconds until a request without a response is repeated. This is for things that the game asks for only once
    /// after its start, such as the server's settings.
    /// </summary>
    public const float RetrySeconds = 20;

    /// <summary>How long a server may take to start. After that, it is started again.</summary>
    static readonly TimeSpan StartupTimeout = TimeSpan.FromSeconds(10);
    static readonly TimeSpan ShortRetryDelay = TimeSpan.FromMilliseconds(100);
    static readonly TimeSpan LongRetryDelay = TimeSpan.FromSeconds(5);

    /// <summary>
    /// A connection without any message for this long counts as lost. The server sends its status three times as often.
    /// Without this limit, a computer that has slept would not notice the dead connection, and would keep a wrong time.
    /// </summary>
    internal static TimeSpan SilenceTimeout = TimeSpan.FromMinutes(1);

    static HttpClient client = CreateClient();

    /// <summary>Ends everything that belongs to the current link. Null if there is none.</summary>
    static CancellationTokenSource? cancellation;

    /// <summary>
    /// Tells whether the server answers, as soon as that is known. Until then the task is not completed, and requests
    /// wait for it.
    /// </summary>
    static TaskCompletionSource<bool> connectionResult = CreateConnectionResult();

    static int pendingResponses;
    static string address = "";
    static string lastFailure = "";

    public static string Address => address;

    /// <summary>Whether a server is in use, even if it does not answer at the moment.</summary>
    public static bool IsOpen => cancellation != null;

    /// <summary>Whether the server answers.</summary>
    public static bool IsUp { get; private set; }

    /// <summary>Whether the server answers, or may still do so.</summary>
    public static bool MayAnswer => IsOpen && (IsUp || !connectionResult.Task.IsCompleted);

    /// <summary>
    /// Whether this game has started the server, because none was running. In that case, no other device can have used
    /// the server since the last game.
    /// </summary>
    public static bool HasStartedServer { get; private set; }

    /// <summary>
    /// Whether the game is waiting for a response or for the connection. A game without a window runs faster than real
    /// time, but slows down while this is true.
    /// </summary>
    public static bool HasPendingResponses => pendingResponses > 0 || (IsOpen && !connectionResult.Task.IsCompleted);

    /// <summary>
    /// Changes the number of pending responses by 1 or -1. Callers use it around work that comes before or after the
    /// sending itself, so that <see cref="HasPendingResponses"/> includes that work.
    /// </summary>
    internal static void AddPendingResponses(int change) => Interlocked.Add(ref pendingResponses, change);

    static ServerLink() => World.OnReset(Close);

    /// <param name="server">"host", "host:port" or a full URL.</param>
    /// <param name="launcher">
    /// Started if no server answers there. It also replaces an older version that was started by a game and that no
    /// other game is using.
    /// </param>
    public static void Open(string server, ServerLauncher? launcher = null)
    {
        Close();
        address = GetAddress(server);
        lastFailure = "";
        HasStartedServer = false;
        cancellation = new CancellationTokenSource();
        CancellationToken closing = cancellation.Token;
        // Wait for the next update, so that the first frame is not delayed.
        World.RunOnMainThread(() => Task.Run(() => KeepConnected(address, launcher, closing)));
    }

    public static void Close()
    {
        cancellation?.Cancel();
        cancellation = null;
        IsUp = false;
        connectionResult.TrySetResult(false);
        connectionResult = CreateConnectionResult();
    }

    static HttpClient CreateClient() =>
        new(
            new SocketsHttpHandler
            {
                UseProxy = false,
                UseCookies = false,
                ConnectTimeout = TimeSpan.FromSeconds(3),
            }
        )
        {
            Timeout = Timeout.InfiniteTimeSpan,
        };

    /// <summary>Its option lets waiting requests continue on a background thread.</summary>
    static TaskCompletionSource<bool> CreateConnectionResult() =>
        new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Returns the full URL of a server, with the usual port if none is given.</summary>
    public static string GetAddress(string server)
    {
        if (server.Contains("://", StringComparison.Ordinal))
            return server.TrimEnd('/');
        // Colons in brackets belong to an IPv6 address.
        bool hasPort = server.LastIndexOf(':') > server.LastIndexOf(']');
        return hasPort ? $"http://{server}" : $"http://{server}:{ServerEndpoints.Port}";
    }

    /// <summary>
    /// Returns the body of the response; null if it failed or did not arrive in time. Closing the link cancels the
    /// request.
    /// </summary>
    internal static async Task<byte[]?> Send(
        HttpMethod method,
        string path,
        HttpContent? body,
        IEnumerable<(string Name, string Value)> headers,
        TimeSpan timeout
    )
    {
        if (cancellation is not { } link)
            return null;
        using CancellationTokenSource timeLimit = CancellationTokenSource.CreateLinkedTokenSource(link.Token);
        timeLimit.CancelAfter(timeout);
        HttpClient? usedClient = null;
        Interlocked.Increment(ref pendingResponses);
        try
        {
            if (!await connectionResult.Task.WaitAsync(timeLimit.Token).ConfigureAwait(false))
                return null;
            using HttpRequestMessage message = new(method, address + path) { Content = body };
            foreach ((string name, string value) in headers)
                message.Headers.TryAddWithoutValidation(name, value);
            usedClient = client;
            using HttpResponseMessage response = await usedClient
                .SendAsync(message, timeLimit.Token)
                .ConfigureAwait(false);
            return response.IsSuccessStatusCode
                ? await response.Content.ReadAsByteArrayAsync(timeLimit.Token).ConfigureAwait(false)
                : null;
        }
        catch (Exception error) when (IsConnectionError(error))
        {
            // HttpClient keeps connections for reuse. After a change of network all of them are dead, and each would
            // have to time out, so start with a new client.
            if (usedClient != null && timeLimit.IsCancellationRequested)
                Interlocked.CompareExchange(ref client, CreateClient(), usedClient);
            return null;
        }
        finally
        {
            Interlocked.Decrement(ref pendingResponses);
        }
    }

    /// <summary>Whether the error means that the server cannot be reached, or that the request was cancelled.</summary>
    static bool IsConnectionError(Exception error) =>
        error is HttpRequestException or IOException or SocketException or OperationCanceledException;

    /// <summary>
    /// Reads a public resource. Calls back once on the main thread, with null if there was no response.
    /// </summary>
    public static void RequestText(string path, Component owner, Action<string?> onAnswered)
    {
        AddPendingResponses(1);
        _ = Task.Run(async () =>
        {
            try
            {
                byte[]? body = await Send(HttpMethod.Get, path, null, [], TimeSpan.FromSeconds(5))
                    .ConfigureAwait(false);
                World.RunOnMainThread(() =>
                {
                    if (owner.Exists())
                        onAnswered(body == null ? null : Encoding.UTF8.GetString(body));
                });
            }
            finally
            {
                AddPendingResponses(-1);
            }
        });
    }

    /// <summary>
    /// Like <see cref="RequestText"/>, but repeats the request, and only calls back once there is a response.
    /// </summary>
    public static void RequestTextUntilAnswered(string path, Component owner, Action<string> onAnswered) =>
        RequestText(
            path,
            owner,
            response =>
            {
                if (response != null)
                    onAnswered(response);
                else
                    owner.CallLater(
                        () => RequestTextUntilAnswered(path, owner, onAnswered),
                        RetrySeconds,
                        unscaled: true
                    );
            }
        );

    /// <summary>
    /// Returns the WebSocket address. Only the scheme at the start may be replaced: the host name may contain "http",
    /// too, and the password must not reach another host.
    /// </summary>
    internal static Uri ToWebSocketAddress(string server, string path) => new("ws" + server["http".Length..] + path);

    /// <summary>Returns the WebSocket address of a path; null if there is no server.</summary>
    internal static async Task<Uri?> GetWebSocketAddress(string path, CancellationToken closing)
    {
        if (!IsOpen || !await connectionResult.Task.WaitAsync(closing).ConfigureAwait(false))
            return null;
        return ToWebSocketAddress(address, path);
    }

    /// <summary>
    /// Connects to the server again and again until the link is closed. With a launcher, it also starts the server when
    /// none answers.
    /// </summary>
    static async Task KeepConnected(string server, ServerLauncher? launcher, CancellationToken closing)
    {
        // Until the deadline, a server that was started may still answer. At first, none was started.
        DateTime startupDeadline = DateTime.UtcNow;
        DateTime lostAt = DateTime.MinValue;
        while (!closing.IsCancellationRequested)
        {
            bool wasUp = await HoldConnection(server, launcher, closing).ConfigureAwait(false);
            if (wasUp)
            {
                lostAt = DateTime.UtcNow;
                // Start the server again at once.
                startupDeadline = lostAt;
            }
            if (closing.IsCancellationRequested)
                return;
            if (launcher != null && DateTime.UtcNow >= startupDeadline)
            {
                launcher.Start();
                HasStartedServer = true;
                startupDeadline = DateTime.UtcNow + StartupTimeout;
            }
            bool mayAnswer = DateTime.UtcNow < startupDeadline;
            World.RunOnMainThread(() => SetState(closing, isUp: false, mayAnswer));
            // A server that has just gone may only be restarting, so try again soon.
            bool mayBeStarting = mayAnswer || DateTime.UtcNow - lostAt < StartupTimeout;
            TimeSpan delay = mayBeStarting ? ShortRetryDelay : LongRetryDelay;
            await Task.Delay(delay, CancellationToken.None).ConfigureAwait(false);
        }
    }

    /// <summary>
    /// Connects to the server and follows its status until the connection ends. Returns whether there was a connection.
    /// </summary>
    static async Task<bool> HoldConnection(string server, ServerLauncher? launcher, CancellationToken closing)
    {
        if (launcher != null && OperatingSystem.IsWindows() && !HasListener(new Uri(server).Port))
            return false;
        bool wasUp = false;
        using CancellationTokenSource silenceLimit = CancellationTokenSource.CreateLinkedTokenSource(closing);
        // A server on this machine sleeps whenever the game does, so it needs no time limit.
        TimeSpan timeout = launcher == null ? SilenceTimeout : Timeout.InfiniteTimeSpan;
        silenceLimit.CancelAfter(timeout);
        try
        {
            using HttpResponseMessage response = await client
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
                LogFailure(server, launcher, $"{(int)response.StatusCode} {response.ReasonPhrase}", closing);
                return false;
            }
            // The server sends its status now and then, as long as the connection lasts.
            while (await lines.ReadLineAsync(silenceLimit.Token).ConfigureAwait(false) is { } line)
            {
                silenceLimit.CancelAfter(timeout);
                ServerStatus status = JsonSerializer.Deserialize<ServerStatus>(line)!;
                bool shouldReplace = !wasUp && launcher != null && IsOutdated(status, launcher);
                // If the server refuses to stop, it belongs to another user, or another game has connected meanwhile.
                // Then use it as it is. If it stops, the caller starts this game's version at once.
                if (shouldReplace && await TryStopServer(server, closing).ConfigureAwait(false))
                    return true;
                wasUp = true;
                World.RunOnMainThread(() => HandleStatus(status, closing));
            }
        }
        catch (Exception error) when (IsConnectionError(error) || error is JsonException)
        {
            // The server is not running, or the connection was lost.
            LogFailure(server, launcher, error.GetBaseException().Message, closing);
        }
        return wasUp;
    }

    /// <summary>
    /// Returns whether this game may replace the server: it is another version, was started by a game, and no other
    /// game is using it.
    /// </summary>
    static bool IsOutdated(ServerStatus status, ServerLauncher launcher) =>
        status is { IsPermanent: false, OtherGameCount: 0 } && status.Build != launcher.GetVersion();

    static async Task<bool> TryStopServer(string server, CancellationToken closing)
    {
        using HttpRequestMessage request = new(HttpMethod.Post, server + ServerEndpoints.StopServer);
        request.Headers.TryAddWithoutValidation(ServerEndpoints.OperatorKeyHeader, OperatorProof.GetProof(server));
        using HttpResponseMessage response = await client.SendAsync(request, closing).ConfigureAwait(false);
        return response.IsSuccessStatusCode;
    }

    /// <summary>
    /// Logs why a remote server cannot be reached, such as a wrong name, a closed port or an expired certificate,
    /// because no screen shows it. A server on this machine may just not have started yet.
    /// </summary>
    static void LogFailure(string server, ServerLauncher? launcher, string problem, CancellationToken closing)
    {
        if (launcher != null)
            return;
        World.RunOnMainThread(() =>
        {
            if (closing.IsCancellationRequested || problem == lastFailure)
                return;
            lastFailure = problem;
            Log.Warning($"Cannot connect to the server {server}: {problem}");
        });
    }

    /// <summary>
    /// Returns whether any program listens on a local port. Trying to connect would tell as well, but on Windows that
    /// takes two seconds if the port is closed.
    /// </summary>
    static bool HasListener(int port)
    {
        try
        {
            return Array.Exists(
                IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners(),
                endpoint => endpoint.Port == port
            );
        }
        catch (NetworkInformationException)
        {
            return true;
        }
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
