/*
 * Runs the WebSocket connections of games, from the handshake to the last message. Map creates one
 * route per endpoint type, and AcceptGame takes each request through Authenticate, the limit on
 * open connections and RunConnection. While WriteMessages sends, Listen puts messages together and
 * HandleMessage has them parsed outside a turn and carried out within one. The LiveConnections
 * registry is shared with code that can close a connection at any time, so it is used only in
 * turns, and a connection is looked up there again before its endpoint hears of it.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Accepts games at all live endpoints, and passes their messages on to the <see cref="LiveDoor"/>s.</summary>
public sealed class LiveEndpoints(
    TurnQueue turns,
    Authenticator authenticator,
    LiveConnections connections,
    Limits limits,
    ServerLog log,
    IHostApplicationLifetime lifetime
)
{
    /// <summary>
    /// The length must stay below this, so the longest accepted message has 65,535 bytes.
    /// </summary>
    const int MaxMessageBytes = 64 << 10;
    const int InitialBufferSize = 1 << 10;
    const int MaxConnectionsPerPlayer = 8;

    readonly ConcurrencyLimit openConnections = new(MaxConnectionsPerPlayer);

    public static IEnumerable<Type> EndpointTypes =>
        typeof(LiveDoor)
            .Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(LiveDoor)));

    public void Map(WebApplication app)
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
            // Resolved once, so all connections at this path share one endpoint object. A type
            // that is not registered as a service makes this throw while the routes are being
            // mapped.
            LiveDoor endpoint = (LiveDoor)app.Services.GetRequiredService(type);
            app.Map(endpoint.Path, context => AcceptGame(context, endpoint));
        }
    }

    async Task AcceptGame(HttpContext context, LiveDoor endpoint)
    {
        if (!context.WebSockets.IsWebSocketRequest || await Authenticate(context, endpoint) is not { } connection)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        string limitKey = endpoint.Path + connection.PlayerId;
        try
        {
            if (openConnections.Enter(limitKey))
                await RunConnection(context, endpoint, connection);
            else
                context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        }
        finally
        {
            // Refused connections count until here, too.
            openConnections.Leave(limitKey);
            // After RunConnection has closed the connection, this finds nothing to remove. It
            // matters when the connection was refused with status 429 or the handshake failed: the
            // entry made by Authenticate must go, and Remove does so without calling
            // OnDisconnected.
            await turns.Run(() => connections.Remove(connection));
        }
    }

    /// <summary>Returns null if the sender cannot prove his id.</summary>
    async Task<LiveConnection?> Authenticate(HttpContext context, LiveDoor endpoint)
    {
        string GetHeader(string name) => context.Request.Headers[name].ToString();
        UnverifiedSender unverifiedSender = new(
            GetHeader(ServerEndpoints.PlayerIdHeader),
            GetHeader(ServerEndpoints.DeviceIdHeader),
            GetHeader(ServerEndpoints.PasswordHeader),
            Origin.Of(context)
        );
        // Checked before a turn is taken, so a sender over his limit does not use the turn queue.
        if (!limits.AllowRequest(unverifiedSender.Origin, unverifiedSender.PlayerId, length: 0))
            return null;
        try
        {
            return await turns.Run(() =>
            {
                if (authenticator.Authenticate(unverifiedSender) is not { } sender)
                    return null;
                // Registered in the same turn as the login check. If the login is revoked in a
                // later turn, CloseAll already finds this connection.
                LiveConnection connection = new(sender, turns);
                connections.Add(connection, endpoint);
                return connection;
            });
        }
        catch (Refusal)
        {
            return null;
        }
    }

    async Task RunConnection(HttpContext context, LiveDoor endpoint, LiveConnection connection)
    {
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        using CancellationTokenRegistration onAbort = context.RequestAborted.Register(connection.Close);
        using CancellationTokenRegistration onShutdown = lifetime.ApplicationStopping.Register(connection.Close);
        // A WebSocket allows one send and one receive at a time. This task is the only sender and
        // Listen the only receiver, so other code must queue its messages with
        // LiveConnection.Send.
        Task sending = connection.WriteMessages(socket);
        try
        {
            await turns.Run(() =>
            {
                // The connection may have been closed since it was authenticated. Then
                // OnDisconnected has already been called, and OnConnected must not follow it.
                if (connections.IsOpen(connection))
                    endpoint.OnConnected(connection);
            });
            await Listen(socket, endpoint, connection);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // The connection was lost.
        }
        finally
        {
            // This calls OnDisconnected unless an earlier Close did, and cancels the token on
            // which WriteMessages waits. Without that, the wait below might not end.
            await turns.Run(() => connections.Close(connection));
            // Wait until nothing is being sent any more, whether or not it was sent successfully.
            await sending.ContinueWith(static _ => { }, TaskScheduler.Default);
        }
    }

    /// <summary>Handles one message after another, until the game disconnects or sends too much.</summary>
    async Task Listen(WebSocket socket, LiveDoor endpoint, LiveConnection connection)
    {
        string limitKey = endpoint.Path + connection.PlayerId;
        byte[] buffer = new byte[InitialBufferSize];
        int length = 0;
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(
                buffer.AsMemory(length),
                connection.CloseToken
            );
            length += part.Count;
            // The order counts: a close frame, binary data or an oversized message ends the
            // connection without asking the limits. Each part of a split message is checked, not
            // just the last one.
            bool isAccepted =
                part.MessageType == WebSocketMessageType.Text
                && length < MaxMessageBytes
                && limits.AllowMessage(limitKey, isWhole: part.EndOfMessage);
            if (!isAccepted)
                return;
            if (part.EndOfMessage)
            {
                string text = Encoding.UTF8.GetString(buffer, 0, length);
                length = 0;
                // Thousands of games are connected, and few send long messages, so do not keep a large buffer.
                if (buffer.Length > InitialBufferSize)
                    buffer = new byte[InitialBufferSize];
                await HandleMessage(endpoint, connection, text, limitKey);
            }
            else if (length == buffer.Length)
            {
                // A full buffer would leave no room for the next part. The size doubles from 1,024
                // and reaches 65,536 at most, because longer messages were refused above.
                Array.Resize(ref buffer, 2 * length);
            }
        }
    }

    async Task HandleMessage(LiveDoor endpoint, LiveConnection connection, string text, string limitKey)
    {
        try
        {
            if (endpoint.ParseMessage(connection, text) is { } work)
                await turns.Run(() =>
                {
                    // The connection may have been closed while this work waited for its turn, and
                    // the player's records may be gone.
                    if (connections.IsOpen(connection))
                        RunAndCharge(work, limitKey);
                });
        }
        catch (JsonException)
        {
            // No game sends such a message, so ignore it.
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // Stay connected. If the sender has another version of the game, his next messages may still be understood.
            log.Write($"Cannot handle a message to {endpoint.Path}: {error}");
        }
    }

    /// <summary>Counts the time that the work takes towards the player's limit.</summary>
    void RunAndCharge(Action work, string limitKey)
    {
        long start = Stopwatch.GetTimestamp();
        try
        {
            work();
        }
        finally
        {
            // Work that throws is charged as well. The wait for the turn is not, since the clock
            // starts inside it.
            limits.ChargeTime(limitKey, Stopwatch.GetElapsedTime(start));
        }
    }
}
