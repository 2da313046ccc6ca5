using System.ComponentModel;
using System.Diagnostics;
using System.Net.Sockets;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Vantorix.Game;
using Vantorix.Protocol;

namespace Vantorix.Desktop;

/// <summary>
/// Joins a server. If it should run on this machine but does not, starts it. It ends by itself after the last game has
/// left.
/// </summary>
static class LocalServer
{
    const string None = "none";
    const string LocalAddress = "127.0.0.1";

    /// <summary>In a folder of its own, or next to the game's files in a test that includes both.</summary>
    static readonly string ExecutablePath = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "server"))
        ? Path.Combine(AppContext.BaseDirectory, "server", "vantorix-server")
        : Path.Combine(AppContext.BaseDirectory, "vantorix-server");

    /// <summary>Joins the server. Headless and scripted runs do so only with the option --server.</summary>
    public static void Join(CommandLine line)
    {
        // A game that cannot save must not report progress either, or the next start would find two different saves.
        if (SavedValues.IsReadOnly || line.Server == None)
            return;
        bool isAutomatic = line.Headless || line.ScriptFile != null;
        if (isAutomatic && line.Server == null)
            return;
        Uri address = new(ServerLink.AddressOf(line.Server ?? LocalAddress));
        if (line.ServerOptions.Count > 0)
            SetClock(address, line.ServerOptions);
        bool mayStartServer = address.IsLoopback && !line.ShouldNeverStartServer;
        ServerLauncher? launcher = mayStartServer
            ? new ServerLauncher(ReadBuildId, () => Start(address.Port, line.ServerOptions))
            : null;
        ServerLink.Open(address.ToString(), launcher);
    }

    /// <summary>
    /// Sets the clock of a server that is already running. One that is still to be started gets the same values as
    /// options.
    /// </summary>
    static void SetClock(Uri address, List<string> options)
    {
        string ahead = ValueOf("--clock") ?? "+0s";
        string pace = ValueOf("--hurry") ?? "1";
        string query = $"?ahead={Uri.EscapeDataString(ahead)}&pace={pace}";
        using HttpClient client = new() { Timeout = TimeSpan.FromSeconds(1) };
        try
        {
            using HttpRequestMessage request = new(HttpMethod.Post, new Uri(address, ServerEndpoints.Clock + query));
            request.Headers.TryAddWithoutValidation(
                ServerEndpoints.OwnerKeyHeader,
                OwnerProof.ProofFor(address.ToString())
            );
            using HttpResponseMessage response = client.Send(request);
        }
        catch (Exception error) when (error is HttpRequestException or SocketException or TaskCanceledException)
        {
            // No server is running yet.
        }

        string? ValueOf(string option)
        {
            int index = options.IndexOf(option);
            return index >= 0 ? options[index + 1] : null;
        }
    }

    /// <summary>Returns the id of the server's build, which differs whenever its code has changed.</summary>
    static string ReadBuildId()
    {
        using PEReader file = new(File.OpenRead(ExecutablePath + ".dll"));
        MetadataReader metadata = file.GetMetadataReader();
        return metadata.GetGuid(metadata.GetModuleDefinition().Mvid).ToString("N");
    }

    static void Start(int port, List<string> options)
    {
        try
        {
            string executable = ExecutablePath + (OperatingSystem.IsWindows() ? ".exe" : "");
            ProcessStartInfo start = new(executable, ["--port", $"{port}", .. options])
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
