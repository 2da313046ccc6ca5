/*
 * Maps a WebSocket route for each LiveDoor type and carries each game's connection from handshake
 * to end. Open sets up the routes. Enter has the gate admit the sender and counts his connections,
 * Talk tells the door when the visitor comes and leaves, and Listen reads his messages in between.
 * Calls to the gate and the door go through turns.Take, while socket reads stay outside it. The
 * open counter is changed outside turns by concurrent requests, so it is a concurrent dictionary.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;

namespace Vantorix.Server;

/// <summary>Lets games in at the live doors and carries their messages.</summary>
public sealed class LiveDoors(Turns turns, Gate gate, ServerLog log, IHostApplicationLifetime life)
{
    const int LongestMessage = 64 << 10, MostOfOnePlayer = 8;

    readonly ConcurrentDictionary<string, int> open = [];

    public static IEnumerable<Type> All => typeof(LiveDoor).Assembly.GetTypes().Where(static t => t is { IsAbstract: false } && t.IsSubclassOf(typeof(LiveDoor)));

    public void Open(WebApplication app)
    {
        app.UseWebSockets(new WebSocketOptions { KeepAliveInterval = TimeSpan.FromSeconds(10), KeepAliveTimeout = TimeSpan.FromSeconds(20) });
        foreach (Type type in All)
        {
            LiveDoor door = (LiveDoor)app.Services.GetRequiredService(type);
            app.Map(door.Path, context => Enter(context, door));
        }
    }

    async Task Enter(HttpContext context, LiveDoor door)
    {
        IHeaderDictionary headers = context.Request.Headers;
        string id = headers[Doors.PlayerHeader].ToString(), device = headers[Doors.DeviceHeader].ToString();
        if (!context.WebSockets.IsWebSocketRequest || await turns.Take(() => gate.Admit(id, device, headers[Doors.PasswordHeader].ToString())) is not { } call)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        string place = door.Path + id;
        try
        {
            // The count goes up before it is checked: a ninth connection makes it 9, gets status
            // 429, and the finally block brings it back to 8.
            if (open.AddOrUpdate(place, 1, static (_, n) => n + 1) <= MostOfOnePlayer)
                await Talk(context, door, new Visitor(call, turns));
            else
                context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        }
        finally
        {
            // Removing the pair only while its value is still 0 keeps the count of a game that
            // entered since the decrement.
            if (open.AddOrUpdate(place, 0, static (_, n) => n - 1) == 0)
                open.TryRemove(new(place, 0));
        }
    }

    async Task Talk(HttpContext context, LiveDoor door, Visitor visitor)
    {
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        using CancellationTokenRegistration gone = context.RequestAborted.Register(visitor.Close), ends = life.ApplicationStopping.Register(visitor.Close);
        Task speaking = visitor.Speak(socket);
        try
        {
            await turns.Take(() => door.Came(visitor));
            await Listen(socket, door, visitor);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // Gone without a word.
        }
        finally
        {
            await turns.Take(() => door.Left(visitor));
            visitor.Close();
            // The socket is disposed when this method returns, so wait for the speaking task
            // first. The empty continuation completes even if that task failed or was cancelled,
            // so its error does not surface here.
            await speaking.ContinueWith(static _ => { }, TaskScheduler.Default);
        }
    }

    async Task Listen(WebSocket socket, LiveDoor door, Visitor visitor)
    {
        Limits pace = new(burst: 300, perSecond: 60);
        byte[] buffer = new byte[LongestMessage];
        int length = 0;
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(buffer.AsMemory(length), visitor.Over);
            length += part.Count;
            // Each received part uses up pace, even if it is only a piece of a message. Filling
            // all 65,536 bytes ends the connection, and so does a close frame, because it is not
            // text.
            if (part.MessageType != WebSocketMessageType.Text || length == buffer.Length || !pace.Allow(""))
                return;
            if (!part.EndOfMessage)
                continue;
            string text = Encoding.UTF8.GetString(buffer, 0, length);
            length = 0;
            try
            {
                await turns.Take(() => door.Heard(visitor, text));
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                // A message that cannot be handled is dropped: its sender may be of another version.
                log.Write($"message at {door.Path} failed: {error.Message}");
            }
        }
    }
}
