using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>From the command line to a running server.</summary>
static class Launcher
{
    public static async Task<int> Run(string[] words)
    {
        try
        {
            ServerOptions options = ServerOptions.Parse(words);
            if (options.Help)
            {
                ServerLog.Print("vantorix-server: the server of the game\n" + ServerOptions.Usage, Console.Out);
                return 0;
            }
            await using GameServer server = await Start(options);
            // The clans of made-up players are founded once: else the first guest would wait for it.
            await server.Get<Turns>().Take(() => server.Get<PlayerCards>().Find(""));
            ServerLog.Print($"The server listens at port {server.Port}.", Console.Out);
            if (options.Stays)
                ServerLog.Print($"What you can set: {Path.Combine(options.Folder, "Settings", "README.md")}\nHow players fare: {Path.Combine(options.Folder, "pages.html")}", Console.Out);
            await server.UntilItEnds();
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException or FormatException or OverflowException)
        {
            ServerLog.Print(error.Message, Console.Error);
            return 1;
        }
    }

    /// <summary>An older server may still be on its way out.</summary>
    static async Task<GameServer> Start(ServerOptions options)
    {
        for (int left = 20; ; left--)
        {
            try
            {
                return await GameServer.Start(options);
            }
            catch (IOException) when (left > 0)
            {
                await Task.Delay(200);
            }
        }
    }
}
