/*
 * Turns the command line into a running server and an exit code: 0 after the help text or a normal
 * shutdown, 1 after an expected failure. Run parses the options, gets the server from Start, has
 * the simulated clans created, announces the port and then waits for the shutdown.
 */
using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>Starts the server from the command line.</summary>
static class Launcher
{
    public static async Task<int> Run(string[] arguments)
    {
        try
        {
            ServerOptions options = ServerOptions.Parse(arguments);
            if (options.ShouldShowHelp)
            {
                ServerLog.Print(
                    "vantorix-server, the server of Vantorix. Options:\n" + ServerOptions.Usage,
                    Console.Out
                );
                return 0;
            }
            // Disposed on leaving the try block, also when a later step throws, and then before
            // the error is printed.
            await using GameServer server = await Start(options);
            await CreateSimulatedClans(server);
            // Port 0 in the options selects any free port, so the number is read from the started
            // server.
            ServerLog.Print($"The server listens on port {server.Port}.", Console.Out);
            if (options.KeepsRunning)
            {
                string settingsPage = Path.Combine(options.Folder, "Settings", "README.md");
                string statisticsPage = Path.Combine(options.Folder, "pages.html");
                ServerLog.Print(
                    $"How to change settings: {settingsPage}\nStatistics, to open in a browser: {statisticsPage}",
                    Console.Out
                );
            }
            await server.WaitForShutdown();
            return 0;
        }
        catch (Exception error)
            when (error
                    is IOException
                        or UnauthorizedAccessException
                        or SqliteException
                        or FormatException
                        or OverflowException
            )
        {
            // Prints the message without a stack trace. An OverflowException can come from the
            // options: --seed 3000000000 does not fit an int.
            ServerLog.Print(error.Message, Console.Error);
            return 1;
        }
    }

    /// <summary>
    /// Looks up any player, which creates the clans of simulated players. Otherwise the first player would have to wait
    /// for it.
    /// </summary>
    static Task CreateSimulatedClans(GameServer server) =>
        server.Get<TurnQueue>().Run(() => server.Get<PlayerCards>().Find(""));

    /// <summary>Retries for a few seconds, because an older server may still be shutting down.</summary>
    static async Task<GameServer> Start(ServerOptions options)
    {
        const int MaxRetries = 20;
        const int MillisecondsBetweenTries = 200;
        // Allows 21 attempts with 20 pauses of 200 ms, about 4 seconds of waiting. At 0 the filter
        // below no longer matches, so the IOException reaches Run, which returns 1.
        for (int retriesLeft = MaxRetries; ; retriesLeft--)
        {
            try
            {
                return await GameServer.Start(options);
            }
            catch (IOException) when (retriesLeft > 0)
            {
                await Task.Delay(MillisecondsBetweenTries);
            }
        }
    }
}
