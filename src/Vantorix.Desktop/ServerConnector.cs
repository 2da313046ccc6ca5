using System.ComponentModel;
using System.Diagnostics;
using System.Net.Sockets;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Vantorix.Game;
using Vantorix.Protocol;

namespace Vantorix.Desktop;

/// <summary>
/// Connects the game to its server, on this machine or elsewhere. If the server belongs on this machine but is not
/// running, starts it. A server started in this way ends by itself after the last game has left.
/// </summary>
static class ServerConnector
{
    /// <summary>The value of --server with which the game plays offline.</summary>
    const string Offline = "none";
    const string LocalAddress = "127.0.0.1";

    /// <summary>
    /// Path of the server's program, without the extension. The server has a folder of its own. Only in a test that
    /// includes both, it is next to the game's files.
    /// </summary>
    static readonly string ExecutablePath = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "server"))
        ? Path.Combine(AppContext.BaseDirectory, "server", "vantorix-server")
        : Path.Combine(AppContext.BaseDirectory, "vantorix-server");

    /// <summary>Joins the server. Headless and scripted runs do so only with the option --server.</summary>
    public static void Join(CommandLine commandLine)
    {
        // A game that cannot save must not report progress either, or the next start would find two different saves.
        if (SavedValues.IsReadOnly || commandLine.Server == Offline)
            return;
        bool isAutomatic = commandLine.IsHeadless || commandLine.ScriptFile != null;
        if (isAutomatic && commandLine.Server == null)
            return;
        Uri address = new(ServerLink.GetAddress(commandLine.Server ?? LocalAddress));
        if (commandLine.ServerClockAhead != null || commandLine.ServerClockSpeed != null)
            SetClock(address, commandLine.ServerClockAhead ?? "+0s", commandLine.ServerClockSpeed ?? "1");
        bool mayStartServer = address.IsLoopback && !commandLine.ShouldNeverStartServer;
        ServerLauncher? launcher = mayStartServer
            ? new ServerLauncher(ReadBuildId, () => Start(address.Port, commandLine))
            : null;
        ServerLink.Open(address.ToString(), launcher);
    }

    /// <summary>
    /// Sets the clock of a server that is already running. A server that is still to be started gets the same values as
    /// options.
    /// </summary>
    static void SetClock(Uri address, string ahead, string speed)
    {
        string query = $"?ahead={Uri.EscapeDataString(ahead)}&pace={speed}";
        using HttpClient client = new() { Timeout = TimeSpan.FromSeconds(1) };
        try
        {
            using HttpRequestMessage request = new(HttpMethod.Post, new Uri(address, ServerEndpoints.Clock + query));
            request.Headers.TryAddWithoutValidation(
                ServerEndpoints.OperatorKeyHeader,
                OperatorProof.GetProof(address.ToString())
            );
            using HttpResponseMessage response = client.Send(request);
        }
        catch (Exception error) when (error is HttpRequestException or SocketException or TaskCanceledException)
        {
            // No server is running yet.
        }
    }

    /// <summary>Returns the id of the server's build, which differs whenever its code has changed.</summary>
    static string ReadBuildId()
    {
        using PEReader file = new(File.OpenRead(ExecutablePath + ".dll"));
        MetadataReader metadata = file.GetMetadataReader();
        return metadata.GetGuid(metadata.GetModuleDefinition().Mvid).ToString("N");
    }

    static void Start(int port, CommandLine commandLine)
    {
        List<string> options = ["--port", $"{port}"];
        if (commandLine.ServerClockAhead != null)
            options.AddRange(["--clock", commandLine.ServerClockAhead]);
        if (commandLine.ServerClockSpeed != null)
            options.AddRange(["--hurry", commandLine.ServerClockSpeed]);
        try
        {
            string executable = ExecutablePath + (OperatingSystem.IsWindows() ? ".exe" : "");
            // With streams of its own, the server leaves the game's console alone. Nobody reads them, because the
            // server also writes everything to its log.
            ProcessStartInfo start = new(executable, options)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                CreateNoWindow = true,
            };
            using Process? server = Process.Start(start);
            // On a busy machine the game has priority.
            server?.PriorityClass = ProcessPriorityClass.BelowNormal;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException)
        {
            Log.Warning("Cannot start the server on this machine: " + error.Message);
        }
    }
}
