using System.Net.NetworkInformation;

namespace Vantorix.Game;

/// <summary>
/// A server that this game can start on the same machine. Both functions are called on a background thread.
/// </summary>
/// <param name="GetVersion">Returns the version of the server that this game would start.</param>
public sealed record ServerLauncher(Func<string> GetVersion, Action Start);

/// <summary>
/// Starts a server on this machine when none answers, and replaces one of another version. Only the background thread
/// of <see cref="ServerLink"/> uses it.
/// </summary>
sealed class ServerStarter(ServerLauncher launcher)
{
    /// <summary>How long a server may take to start. After that, it is started again.</summary>
    static readonly TimeSpan StartupTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Time until which the server that was started last may still answer.</summary>
    DateTime startupDeadline = DateTime.MinValue;

    /// <summary>Whether a server was started that may still answer.</summary>
    public bool IsStarting => DateTime.UtcNow < startupDeadline;

    /// <summary>Starts a server. Returns false if one is already starting.</summary>
    public bool TryStart()
    {
        if (IsStarting)
            return false;
        launcher.Start();
        startupDeadline = DateTime.UtcNow + StartupTimeout;
        return true;
    }

    /// <summary>
    /// Call this when a server that has answered is gone. The next one is then started without delay.
    /// </summary>
    public void HandleLostServer() => startupDeadline = DateTime.MinValue;

    /// <summary>
    /// Returns false if no server can be running, because no program listens on its port. Trying to connect would tell
    /// as well, but on Windows that takes two seconds if the port is closed.
    /// </summary>
    public static bool MayBeRunning(string server) => !OperatingSystem.IsWindows() || HasListener(new Uri(server).Port);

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

    /// <summary>
    /// Stops the server if it is another version, was started by a game, and no other game is using it. Returns whether
    /// it has stopped. A server that refuses belongs to another user, or another game has connected meanwhile; use it
    /// as it is.
    /// </summary>
    public async Task<bool> TryStopOutdated(
        string server,
        ServerStatus status,
        HttpClient client,
        CancellationToken closing
    )
    {
        bool canBeReplaced = status is { IsPermanent: false, OtherGameCount: 0 };
        if (!canBeReplaced || status.Build == launcher.GetVersion())
            return false;
        using HttpRequestMessage request = new(HttpMethod.Post, server + ServerEndpoints.StopServer);
        request.Headers.TryAddWithoutValidation(ServerEndpoints.OperatorKeyHeader, OperatorProof.GetProof(server));
        using HttpResponseMessage response = await client.SendAsync(request, closing).ConfigureAwait(false);
        return response.IsSuccessStatusCode;
    }
}
