namespace Vantorix.Server;

/// <summary>From the command line to a running server.</summary>
static class Launcher
{
    public static async Task<int> Run(string[] words)
    {
        try
        {
            ServerOptions options = ServerOptions.Parse(words);
            await using GameServer server = await Start(options);
            // The clans of made-up players are founded once: else the first guest would wait for it.
            await server.Get<Turns>().Take(() => server.Get<PlayerCards>().Find(""));
            Console.WriteLine($"The server listens at port {server.Port}.");
            if (options.Stays)
                Console.WriteLine($"What you can set: {Path.Combine(options.Folder, "Settings", "README.md")}\nHow players fare: {Path.Combine(options.Folder, "pages.html")}");
            await server.UntilItEnds();
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or OverflowException)
        {
            await Console.Error.WriteLineAsync(error.Message);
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
