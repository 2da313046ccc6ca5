/*
 * Runs the server as a child process on a temporary folder, so that a test can kill it and see
 * what the folder still yields. Start launches the process and takes the address from its first
 * line of output; only then can Ask post requests to it. Ask turns a lost connection into null, so
 * a kill in the middle of a request looks like a missing answer. The kill test starts the server
 * again and again on the same folder and finally compares what it loads with what was confirmed.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;

namespace Vantorix.Tests;

/// <summary>A server of its own process, so that it can be killed.</summary>
public class ServerKillTests : IDisposable
{
    const int Kills = 6, Players = 20;

    readonly string folder = Directory.CreateTempSubdirectory("vantorix-kill").FullName;
    /// <summary>
    /// A timeout appears as an OperationCanceledException, which Ask turns into null.
    /// </summary>
    readonly HttpClient web = new() { Timeout = TimeSpan.FromSeconds(10) };
    Process? server;
    string address = "";

    /// <summary>
    /// Kill does not wait for the end of the process, so the wait comes before the deletion: some
    /// systems do not delete files that a living process holds open.
    /// </summary>
    public void Dispose()
    {
        server?.Kill();
        server?.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    /// <param name="by">Who starts it.</param>
    async Task Start(params string[] by)
    {
        // The words in "by" come first, so another program can prepare the surroundings and then
        // run the rest. Port 0 lets the system choose a free one.
        string[] command = [.. by, Environment.ProcessPath!, "exec", Path.Combine(AppContext.BaseDirectory, "vantorix-server.dll"), "--port", "0", "--folder", folder, "--stays"];
        ProcessStartInfo start = new(command[0], command[1..]) { RedirectStandardOutput = true, WorkingDirectory = folder };
        server = Process.Start(start)!;
        // The port must be the last word of the line, with or without a full stop: "... 5123."
        // gives 5123.
        string told = await server.StandardOutput.ReadLineAsync() ?? "";
        address = "http://127.0.0.1:" + told.Split(' ')[^1].TrimEnd('.');
    }

    async Task<T?> Ask<T>(string player, BaseRequest request) where T : class
    {
        using HttpRequestMessage message = new(HttpMethod.Post, address + Doors.Game) { Content = new ByteArrayContent(Messages.Pack(request)) };
        message.Headers.Add(Doors.PlayerHeader, player);
        message.Headers.Add(Doors.DeviceHeader, "device");
        message.Headers.Add(Doors.PasswordHeader, "the-secret-of-" + player);
        try
        {
            using HttpResponseMessage answer = await web.SendAsync(message);
            return answer.IsSuccessStatusCode ? Messages.Unpack<T>(await answer.Content.ReadAsByteArrayAsync()) : null;
        }
        catch (Exception error) when (error is HttpRequestException or IOException or SocketException or OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>Most games start theirs in the player's home folder, with all that he has below.</summary>
    [Fact]
    public async Task It_neither_reads_nor_watches_the_folder_in_which_it_was_started()
    {
        File.WriteAllText(Path.Combine(folder, "appsettings.json"), """{"AllowedHosts": "another.example"}""");
        await Start();
        Assert.NotNull(await Ask<PingRespone>("anna", new PingRequest()));
        if (OperatingSystem.IsLinux())
            Assert.DoesNotContain("anon_inode:inotify", new DirectoryInfo($"/proc/{server!.Id}/fd").EnumerateFileSystemInfos().Select(static open => open.LinkTarget));
    }

    /// <summary>It may be gone, or closed to the user as whom the server runs.</summary>
    [Fact]
    public async Task It_does_without_the_folder_in_which_it_was_started()
    {
        // Not every system lets one take a folder away in which somebody stands.
        if (!OperatingSystem.IsLinux())
            return;
        // The final "sh" fills $0; without it, the first word of the command would be lost from
        // "$@". Because of exec, the server takes the place of the shell, so a kill reaches the
        // server itself.
        await Start("sh", "-c", "mkdir gone && cd gone && rmdir ../gone && exec \"$@\"", "sh");
        Assert.NotNull(await Ask<PingRespone>("anna", new PingRequest()));
    }

    [Fact]
    public async Task Whatever_was_confirmed_outlives_a_kill()
    {
        // The highest confirmed level of each player. It is kept over all rounds, so the end also
        // checks saves from before earlier kills.
        ConcurrentDictionary<string, int> confirmed = [];
        Random random = new(5);
        for (int round = 0; round < Kills; round++)
        {
            await Start();
            bool isOver = false;
            Task[] players = [.. Enumerable.Range(0, Players).Select(number => Task.Run(async () =>
            {
                string player = "player-" + number;
                while (!isOver)
                {
                    // Without a confirmation, the same level is sent again. The stored level can
                    // therefore be ahead of the confirmed one by 1 at most.
                    int level = confirmed.GetValueOrDefault(player) + 1;
                    SaveGameVersionedRequest save = new() { data = new SavedDataVersioned { data = $$"""{"level":{{level}}}""", lv = level, inst = player } };
                    if (await Ask<SaveGameVersionedResponse>(player, save) is { status: ReplyStatus.Ok, accepted: true })
                        confirmed[player] = level;
                    await Task.Delay(5);
                }
            }))];
            // In the first round, this waits for a save by each player. Later it is already
            // fulfilled, so a kill can also come shortly after the start.
            while (confirmed.Count < Players)
                await Task.Delay(10);
            await Task.Delay(random.Next(200));
            // The kill comes before the flag, so that the players are still saving when it
            // strikes.
            server!.Kill();
            isOver = true;
            await Task.WhenAll(players);
            // The old process must be gone before the next one opens the same folder.
            await server.WaitForExitAsync();
        }
        await Start();
        foreach ((string player, int level) in confirmed)
        {
            LoadGameVersionedResponse? load = await Ask<LoadGameVersionedResponse>(player, new LoadGameVersionedRequest());
            // The last one may have been written just before the kill, its answer lost.
            Assert.InRange(load!.data!.lv, level, level + 1);
            // The text has to fit the level, which reveals a save put together from two different
            // writes.
            Assert.Equal($$"""{"level":{{load.data.lv}}}""", load.data.data);
        }
    }
}
