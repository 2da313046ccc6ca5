using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace Vantorix.Server;

/// <summary>A running server with its endpoints, state and clock. Tests start one in their own process.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly WebApplication app;
    readonly FileStream folderLock;
    bool hasEnded;

    GameServer(WebApplication app, FileStream folderLock)
    {
        this.app = app;
        this.folderLock = folderLock;
    }

    public int Port { get; private set; }

    public T Get<T>()
        where T : notnull => app.Services.GetRequiredService<T>();

    /// <exception cref="IOException">Another server uses this folder, or the port is taken.</exception>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        CreateFolder(options.Folder);
        FileStream folderLock = LockFolder(options.Folder);
        WebApplication? app = null;
        try
        {
            app = Build(options);
            GameServer server = new(app, folderLock);
            MapEndpoints(app);
            await app.StartAsync();
            IServerAddressesFeature addresses = server.Get<IServer>().Features.Get<IServerAddressesFeature>()!;
            server.Port = new Uri(addresses.Addresses.First()).Port;
            server.Get<PagesLogin>().WriteLoginPage(options.Folder, server.Port);
            server.Get<ConnectedGames>().StartIdleTimer();
            // Services are only created when somebody asks for them. This one copies the database every hour.
            _ = server.Get<StoreCopy>();
            server.Get<SettingsFiles>().CheckAll();
            server.Get<CurrentNewsCards>().Check();
            return server;
        }
        catch
        {
            // Otherwise the threads of the app would keep the process running, although nothing can reach it.
            if (app != null)
                await app.DisposeAsync();
            folderLock.Dispose();
            throw;
        }
    }

    /// <summary>Other users of this machine must not read the players' messages and progress.</summary>
    static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(
                folder,
                UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute
            );
    }

    /// <summary>Makes sure that no other server uses the folder, as long as the returned file is open.</summary>
    static FileStream LockFolder(string folder)
    {
        string file = Path.Combine(folder, "running");
        try
        {
            return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (File.Exists(file))
        {
            throw new IOException(
                $"Another server is already using the data folder {folder}. Stop it first. If a game started it, close all games and wait a minute.",
                error
            );
        }
    }

    static WebApplication Build(ServerOptions options)
    {
        // All other builders read settings from the working directory and watch everything below it, which may be a
        // home folder or the whole disk. Even this one fails if that directory is missing or inaccessible, so it gets
        // another one.
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(
            new() { ContentRootPath = AppContext.BaseDirectory }
        );
        builder
            .WebHost.UseKestrelCore()
            .ConfigureKestrel(kestrel =>
            {
                void LimitConnections(IConnectionBuilder connections) =>
                    AccessControl.LimitConnections(connections, options.Limits);
                // Other machines may connect over IPv4 or IPv6.
                if (options.AllowsRemoteGames)
                    kestrel.ListenAnyIP(options.Port, LimitConnections);
                else
                    kestrel.Listen(IPAddress.Loopback, options.Port, LimitConnections);
                kestrel.Limits.MaxRequestBodySize = Limits.MaxMessageBytes;
                kestrel.AddServerHeader = false;
            });
        builder.Services.AddRoutingCore();
        // A request that hangs must not keep a newer server waiting.
        builder.Services.Configure<HostOptions>(static host => host.ShutdownTimeout = TimeSpan.FromSeconds(2));
        AddServices(builder.Services, options);
        return builder.Build();
    }

    /// <summary>
    /// Registers all classes that others can ask for in their constructors. There is one object of each.
    /// </summary>
    static void AddServices(IServiceCollection services, ServerOptions options)
    {
        // State, limits and connections.
        services
            .AddSingleton(options)
            .AddSingleton(new ServerClock(options.ClockOffset, options.ClockSpeed))
            .AddSingleton(new ServerLog(options.Folder))
            .AddSingleton(_ => new Store(options.Folder))
            .AddSingleton<TurnQueue>()
            .AddSingleton<StoreCopy>()
            .AddSingleton<OperatorKey>()
            .AddSingleton<PagesLogin>()
            .AddSingleton(options.Limits)
            .AddSingleton<Authenticator>()
            .AddSingleton<ConnectedGames>()
            .AddSingleton<RequestHandlers>()
            .AddSingleton<RequestEndpoint>()
            .AddSingleton<LiveConnections>()
            .AddSingleton<LiveEndpoints>();
        // Settings of the operator.
        services
            .AddSingleton<SettingsFiles>()
            .AddSingleton<EffectiveSettings>()
            .AddSingleton<Bans>()
            .AddSingleton<CurrentNewsCards>();
        // Players, mail and chat.
        services
            .AddSingleton<SimulatedPlayers>()
            .AddSingleton<Standings>()
            .AddSingleton<PlayerCards>()
            .AddSingleton<NextGuests>()
            .AddSingleton<ReplacedSaves>()
            .AddSingleton<GameStatistics>()
            .AddSingleton<MailService>()
            .AddSingleton<ChatChannels>()
            .AddSingleton<WorldChannel>()
            .AddSingleton<SimulatedWorldChat>();
        // Friends.
        services
            .AddSingleton<Presence>()
            .AddSingleton<PlayerDirectory>()
            .AddSingleton<ContactLimits>()
            .AddSingleton<FriendNotifications>()
            .AddSingleton<MatchInvitations>()
            .AddSingleton<ChatInvitations>()
            .AddSingleton<SimulatedClanAnswers>()
            .AddSingleton<GroupChat>()
            .AddSingleton<PrivateMessages>()
            .AddSingleton<SimulatedFriends>();
        // Clans.
        services
            .AddSingleton<ClanRegistry>()
            .AddSingleton<DealExecutor>()
            .AddSingleton<ClanBosses>()
            .AddSingleton<ClanMonthRewards>()
            .AddSingleton<ClanNotifications>()
            .AddSingleton<ClanSimulation>()
            .AddSingleton<SimulatedApplicants>()
            .AddSingleton<SimulatedClanAid>()
            .AddSingleton<SimulatedClanChat>();
        // Matches.
        services
            .AddSingleton<OpponentChooser>()
            .AddSingleton<MatchResults>()
            .AddSingleton<SeasonScores>()
            .AddSingleton<ClanBattles>()
            .AddSingleton<ClanTours>();
        // Classes that answer requests or live connections are found by themselves.
        foreach (Type group in RequestHandlers.GroupTypes.Concat(LiveEndpoints.EndpointTypes))
            services.AddSingleton(group);
    }

    /// <summary>
    /// Logs errors that no endpoint has caught, for example on a page of the operator. Otherwise, nobody would know.
    /// </summary>
    static void LogErrors(WebApplication app)
    {
        ServerLog log = app.Services.GetRequiredService<ServerLog>();
        app.Use(
            async (context, next) =>
            {
                try
                {
                    await next(context);
                }
                // If the connection was lost, that is no error of the server.
                catch (Exception error) when (error is not (OperationCanceledException or IOException))
                {
                    log.Write($"Cannot answer {context.Request.Path}: {error}");
                    throw;
                }
            }
        );
    }

    static void MapEndpoints(WebApplication app)
    {
        LogErrors(app);
        AccessControl.InstallChecks(app);
        app.Services.GetRequiredService<LiveEndpoints>().Map(app);
        app.MapGet(ServerEndpoints.LiveConnection, app.Services.GetRequiredService<ConnectedGames>().HoldConnection);
        RequestEndpoint requests = app.Services.GetRequiredService<RequestEndpoint>();
        requests.Map(app, ServerEndpoints.Game, ServerEndpoints.PasswordHeader);
        requests.Map(app, ServerEndpoints.Clan, ServerEndpoints.ClanPasswordHeader);
        requests.Map(app, ServerEndpoints.Reports, ServerEndpoints.PasswordHeader);
        PublicEndpoints.Map(app);
        OperatorEndpoints.Map(app);
        OperatorPages.Map(app);
    }

    public Task WaitForShutdown() => app.WaitForShutdownAsync();

    public async ValueTask DisposeAsync()
    {
        if (hasEnded)
            return;
        hasEnded = true;
        await app.StopAsync();
        await app.DisposeAsync();
        folderLock.Dispose();
    }
}
