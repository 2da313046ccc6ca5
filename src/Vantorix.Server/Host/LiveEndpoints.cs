using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Accepts games at the live endpoints and passes on their messages.</summary>
public sealed class LiveEndpoints(
    TurnQueue turns,
    Authenticator authenticator,
    Limits limits,
    ServerLog log,
    IHostApplicationLifetime lifetime
)
{
    const int MaxMessageBytes = 64 << 10;
    const int InitialBufferSize = 1 << 10;
    const int MaxConnectionsPerPlayer = 8;

    readonly ConcurrencyLimit openConnections = new(MaxConnectionsPerPlayer);

    public static IEnumerable<Type> EndpointTypes =>
        typeof(LiveDoor)
            .Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(LiveDoor)));

    public void Open(WebApplication app)
    {
        app.UseWebSockets(
            new WebSocketOptions
            {
                KeepAliveInterval = TimeSpan.FromSeconds(10),
                KeepAliveTimeout = TimeSpan.FromSeconds(20),
            }
        );
        foreach (Type type in EndpointTypes)
        {
            LiveDoor door = (LiveDoor)app.Services.GetRequiredService(type);
            app.Map(door.Path, context => AcceptGame(context, door));
        }
    }

    async Task AcceptGame(HttpContext context, LiveDoor door)
    {
        if (!context.WebSockets.IsWebSocketRequest || await Authenticate(context) is not { } call)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        string limitKey = door.Path + call.PlayerId;
        try
        {
            if (openConnections.Enter(limitKey))
                await RunConnection(context, door, new LiveConnection(call, turns));
            else
                context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        }
        finally
        {
            openConnections.Leave(limitKey);
        }
    }

    async Task<Call?> Authenticate(HttpContext context)
    {
        string Header(string name) => context.Request.Headers[name].ToString();
        UnverifiedCall call = new(
            Header(ServerEndpoints.PlayerIdHeader),
            Header(ServerEndpoints.DeviceIdHeader),
            Header(ServerEndpoints.PasswordHeader),
            Origin.Of(context)
        );
        if (!limits.AllowRequest(call.Origin, call.PlayerId, 0))
            return null;
        try
        {
            return await turns.Run(() => authenticator.Authenticate(call));
        }
        catch (Refusal)
        {
            return null;
        }
    }

    async Task RunConnection(HttpContext context, LiveDoor door, LiveConnection visitor)
    {
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        using CancellationTokenRegistration onAbort = context.RequestAborted.Register(visitor.Close);
        using CancellationTokenRegistration onShutdown = lifetime.ApplicationStopping.Register(visitor.Close);
        Task sending = visitor.SendQueued(socket);
        try
        {
            await turns.Run(() => door.OnConnected(visitor));
            await Listen(socket, door, visitor);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // The connection was lost.
        }
        finally
        {
            await turns.Run(() => door.OnDisconnected(visitor));
            visitor.Close();
            // Wait for the task, but ignore how it ended.
            await sending.ContinueWith(static _ => { }, TaskScheduler.Default);
        }
    }

    /// <summary>Handles messages until the game disconnects, or sends too much.</summary>
    async Task Listen(WebSocket socket, LiveDoor door, LiveConnection visitor)
    {
        string limitKey = door.Path + visitor.PlayerId;
        byte[] buffer = new byte[InitialBufferSize];
        int length = 0;
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(buffer.AsMemory(length), visitor.CloseToken);
            length += part.Count;
            if (
                part.MessageType != WebSocketMessageType.Text
                || length == MaxMessageBytes
                || !limits.AllowMessage(limitKey, part.EndOfMessage)
            )
                return;
            if (!part.EndOfMessage)
            {
                if (length == buffer.Length)
                    Array.Resize(ref buffer, 2 * length);
                continue;
            }
            string text = Encoding.UTF8.GetString(buffer, 0, length);
            length = 0;
            // Thousands of games are connected, and few send long messages, so release the large buffer.
            if (buffer.Length > InitialBufferSize)
                buffer = new byte[InitialBufferSize];
            await HandleMessage(door, visitor, text, limitKey);
        }
    }

    async Task HandleMessage(LiveDoor door, LiveConnection visitor, string text, string limitKey)
    {
        try
        {
            if (door.ParseMessage(visitor, text) is { } work)
                await turns.Run(() => RunAndCharge(work, limitKey));
        }
        catch (JsonException)
        {
            // Not sent by a game, so ignore it.
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // Stay connected. The sender may run another version, whose other messages can be handled.
            log.Write($"Cannot handle a message to {door.Path}: {error}");
        }
    }

    void RunAndCharge(Action work, string limitKey)
    {
        long start = Stopwatch.GetTimestamp();
        try
        {
            work();
        }
        finally
        {
            limits.ChargeTime(limitKey, Stopwatch.GetElapsedTime(start));
        }
    }
}
