/*
 * Starts the server's dll as a child process on a temporary folder and talks to it over HTTP, so
 * that killing it loses whatever was only in its memory. Start launches the process and takes the
 * address from its first line of output; Ask must come after it, since it sends to that address.
 * The tests cover a hostile or missing working directory and repeated kills under load. Dispose
 * ends the last process before it removes the folder.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;

namespace Vantorix.Tests;

/// <summary>Runs the server in a process of its own, so that it can be killed.</summary>
public class ServerProcessTests : IDisposable
{
    const int Kills = 6;
    const int Players = 20;

    readonly string folder = Directory.CreateTempSubdirectory("vantorix-kill").FullName;
    readonly HttpClient web = new() { Timeout = TimeSpan.FromSeconds(10) };
    Process? server;
    /// <summary>
    /// Set anew by each Start, because every process gets its own port.
    /// </summary>
    string address = "";

    public void Dispose()
    {
        // The process has to be gone before the folder is deleted, as it may still hold files
        // there open. It is null if a test returned without starting one.
        server?.Kill();
        server?.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    /// <param name="by">Command that starts the server, such as a shell script. Empty to start it directly.</param>
    async Task Start(params string[] by)
    {
        // The program running the tests has to be the dotnet host, as it is called again with
        // "exec" and the server's dll. Port 0 lets the system choose a free port, so no fixed one
        // can be taken already.
        string[] command =
        [
            .. by,
            Environment.ProcessPath!,
            "exec",
            Path.Combine(AppContext.BaseDirectory, "vantorix-server.dll"),
            "--port",
            "0",
            "--folder",
            folder,
            "--stays",
        ];
        ProcessStartInfo start = new(command[0], command[1..])
        {
            RedirectStandardOutput = true,
            WorkingDirectory = folder,
        };
        server = Process.Start(start)!;
        // Waiting for this line also waits until the server has announced its port.
        string told = await server.StandardOutput.ReadLineAsync() ?? "";
        // The last word is the port, perhaps with a full stop: a line ending in "on 5123." gives
        // "5123".
        address = "http://127.0.0.1:" + told.Split(' ')[^1].TrimEnd('.');
    }

    /// <summary>
    /// Returns null both for an error status and for a broken connection, so callers can go on
    /// while the server is being killed. The password is derived from the player's name and thus
    /// stays the same after a restart.
    /// </summary>
    async Task<T?> Ask<T>(string player, BaseRequest request)
        where T : class
    {
        using HttpRequestMessage message = new(HttpMethod.Post, address + ServerEndpoints.Game)
        {
            Content = new ByteArrayContent(MessageFormat.Pack(request)),
        };
        message.Headers.Add(ServerEndpoints.PlayerIdHeader, player);
        message.Headers.Add(ServerEndpoints.DeviceIdHeader, "device");
        message.Headers.Add(ServerEndpoints.PasswordHeader, "the-secret-of-" + player);
        try
        {
            using HttpResponseMessage answer = await web.SendAsync(message);
            return answer.IsSuccessStatusCode
                ? MessageFormat.Unpack<T>(await answer.Content.ReadAsByteArrayAsync())
                : null;
        }
        catch (Exception error)
            when (error is HttpRequestException or IOException or SocketException or OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>
    /// Most games start their server in the player's home folder, which may contain any number of files.
    /// </summary>
    [Fact]
    public async Task Server_neither_reads_nor_watches_its_working_directory()
    {
        File.WriteAllText(Path.Combine(folder, "appsettings.json"), """{"AllowedHosts": "another.example"}""");
        await Start();
        Assert.NotNull(await Ask<PingResponse>("anna", new PingRequest()));
        // On Linux, each file watcher shows up among the process's open descriptors as a link to
        // this name.
        if (OperatingSystem.IsLinux())
            Assert.DoesNotContain(
                "anon_inode:inotify",
                new DirectoryInfo($"/proc/{server!.Id}/fd")
                    .EnumerateFileSystemInfos()
                    .Select(static open => open.LinkTarget)
            );
    }

    /// <summary>The directory may have been deleted, or the server's user may have no access to it.</summary>
    [Fact]
    public async Task Server_runs_without_access_to_its_working_directory()
    {
        // Other systems may refuse to delete a directory that is a process's working directory.
        if (!OperatingSystem.IsLinux())
            return;
        // The second "sh" becomes $0, so "$@" is exactly the server's command. Through exec the
        // server takes over the shell's process, so Dispose kills the server and not just a shell.
        await Start("sh", "-c", "mkdir gone && cd gone && rmdir ../gone && exec \"$@\"", "sh");
        Assert.NotNull(await Ask<PingResponse>("anna", new PingRequest()));
    }

    [Fact]
    public async Task Confirmed_saves_survive_killing_the_server()
    {
        // Highest level per player that the server has acknowledged. It is kept across the rounds,
        // so a loss in any round shows up at the end.
        ConcurrentDictionary<string, int> confirmed = [];
        Random random = new(5);
        for (int round = 0; round < Kills; round++)
        {
            await Start();
            bool isOver = false;
            Task[] players =
            [
                .. Enumerable
                    .Range(0, Players)
                    .Select(number =>
                        Task.Run(async () =>
                        {
                            string player = "player-" + number;
                            while (!isOver)
                            {
                                // Going up by one from the last confirmed level means that at most
                                // one unconfirmed level can be stored: with 7 confirmed, the
                                // server holds 7 or 8.
                                int level = confirmed.GetValueOrDefault(player) + 1;
                                UploadSaveRequest save = new()
                                {
                                    Save = new PlayerSave
                                    {
                                        ProgressJson = $$"""{"level":{{level}}}""",
                                        CampaignLevel = level,
                                        InstallationId = player,
                                    },
                                };
                                if (
                                    await Ask<UploadSaveResponse>(player, save) is
                                    { Status: ReplyStatus.Ok, IsAccepted: true }
                                )
                                    confirmed[player] = level;
                                await Task.Delay(5);
                            }
                        })
                    ),
            ];
            // In the first round this ensures that each player has a confirmed save before the
            // kill.
            while (confirmed.Count < Players)
                await Task.Delay(10);
            // A varying delay below 200 ms lets the kill hit different moments of writing.
            await Task.Delay(random.Next(200));
            // The players stop only after the kill, so that requests are still under way when it
            // happens.
            server!.Kill();
            isOver = true;
            await Task.WhenAll(players);
            await server.WaitForExitAsync();
        }
        await Start();
        foreach ((string player, int level) in confirmed)
        {
            DownloadSaveResponse? load = await Ask<DownloadSaveResponse>(player, new DownloadSaveRequest());
            // The last save may have been written just before the kill, and its response lost.
            Assert.InRange(load!.Save!.CampaignLevel, level, level + 1);
            Assert.Equal($$"""{"level":{{load.Save.CampaignLevel}}}""", load.Save.ProgressJson);
        }
    }
}
