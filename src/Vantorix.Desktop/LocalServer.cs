using System.ComponentModel;
using System.Diagnostics;
using System.Net.Sockets;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Vantorix.Game;
using Vantorix.Protocol;

namespace Vantorix.Desktop;

/// <summary>
/// Joins a server. Starts one if it should run on this machine and does not; it ends by itself after the last game has
/// left.
/// </summary>
static class LocalServer
{
    const string None = "none";
    const string LocalAddress = "127.0.0.1";

    /// <summary>In a folder of its own, or next to the game's files in a test that includes both.</summary>
    static readonly string Program = Directory.Exists(Path.Combine(AppContext.BaseDirectory, "server"))
        ? Path.Combine(AppContext.BaseDirectory, "server", "vantorix-server")
        : Path.Combine(AppContext.BaseDirectory, "vantorix-server");

    /// <summary>Joins the server. Headless and scripted runs do so only with the option --server.</summary>
    public static void Join(CommandLine line)
    {
        // A game that cannot save must not report progress either, or the next start would find two different saves.
        if (
            Prefs.IsReadOnly
            || line.Server == None
            || line.Server == null && (line.Headless || line.ScriptFile != null)
        )
            return;
        Uri address = new(ServerLink.AddressOf(line.Server ?? LocalAddress));
        if (line.ServerOptions.Count > 0)
            MoveClock(address, line.ServerOptions);
        ServerLink.Open(
            address.ToString(),
            address.IsLoopback && !line.IsGuest
                ? new ServerLauncher(ReadBuild, () => Start(address.Port, line.ServerOptions))
                : null
        );
    }

    /// <summary>
    /// Sets the clock of a server that is already running. One that is still to be started gets the same values as
    /// options.
    /// </summary>
    static void MoveClock(Uri address, List<string> options)
    {
        string? Value(string name) => options.IndexOf(name) is var at and >= 0 ? options[at + 1] : null;
        string query = $"?ahead={Uri.EscapeDataString(Value("--clock") ?? "+0s")}&pace={Value("--hurry") ?? "1"}";
        using HttpClient web = new() { Timeout = TimeSpan.FromSeconds(1) };
        try
        {
            using HttpRequestMessage move = new(HttpMethod.Post, new Uri(address, Doors.Clock + query));
            move.Headers.TryAddWithoutValidation(Doors.OwnerHeader, OwnerProof.For(address.ToString()));
            using HttpResponseMessage answer = web.Send(move);
        }
        catch (Exception error) when (error is HttpRequestException or SocketException or TaskCanceledException)
        {
            // No server is running yet.
        }
    }

    static string ReadBuild()
    {
        using PEReader file = new(File.OpenRead(Program + ".dll"));
        MetadataReader names = file.GetMetadataReader();
        return names.GetGuid(names.GetModuleDefinition().Mvid).ToString("N");
    }

    static void Start(int port, List<string> options)
    {
        try
        {
            ProcessStartInfo start = new(
                Program + (OperatingSystem.IsWindows() ? ".exe" : ""),
                ["--port", $"{port}", .. options]
            )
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
