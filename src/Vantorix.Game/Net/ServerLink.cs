namespace Vantorix.Game;

/// <summary>
/// Connection to the game's only server. A background thread opens it, watches it and restores it. While it is not
/// known whether the server answers, requests wait. If it does not answer, they fail, as they do without a network.
/// </summary>
public static partial class ServerLink
{
    /// <summary>Sends all requests. Tests replace it to simulate lost messages.</summary>
    internal static HttpClient Client = CreateClient();

    /// <summary>Ends everything that belongs to the current link. Null if there is none.</summary>
    static CancellationTokenSource? cancellation;

    /// <summary>
    /// Tells whether the server answers, as soon as that is known. Until then the task is not completed, and requests
    /// wait for it.
    /// </summary>
    static TaskCompletionSource<bool> connectionResult = CreateConnectionResult();

    static int pendingResponses;
    static string address = "";

    public static string Address => address;

    /// <summary>Whether the server is on another machine.</summary>
    public static bool IsDistant => Uri.TryCreate(address, UriKind.Absolute, out Uri? server) && !server.IsLoopback;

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
        ServerStarter? starter = launcher == null ? null : new ServerStarter(launcher);
        // Wait for the next update, so that the first frame is not delayed.
        World.RunOnMainThread(() => Task.Run(() => KeepConnected(address, starter, closing)));
    }

    /// <summary>
    /// Uses a server without watching whether it answers. Tests decide that themselves, with <see cref="SetUp"/>.
    /// </summary>
    internal static void OpenUnwatched(string server)
    {
        Close();
        address = GetAddress(server);
        cancellation = new CancellationTokenSource();
        SetUp(true);
    }

    internal static void SetUp(bool isUp) => SetState(cancellation!.Token, isUp, mayAnswer: isUp);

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
    /// Returns the WebSocket address. Only the scheme at the start may be replaced: the host name may contain "http",
    /// too, and the device password must not reach another host.
    /// </summary>
    internal static Uri ToWebSocketAddress(string server, string path) => new("ws" + server["http".Length..] + path);

    /// <summary>Returns the WebSocket address of a path; null if there is no server.</summary>
    internal static async Task<Uri?> GetWebSocketAddress(string path, CancellationToken closing)
    {
        if (!IsOpen || !await connectionResult.Task.WaitAsync(closing).ConfigureAwait(false))
            return null;
        return ToWebSocketAddress(address, path);
    }
}
