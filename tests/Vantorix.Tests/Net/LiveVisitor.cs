/*
 * Opens a web socket to a test server and talks over it in blocking calls, so that a test reads as
 * a plain sequence of steps. The constructor returns once the connection stands. After that, Say
 * and Hear exchange JSON texts, End finishes the conversation in order, and Dispose just drops the
 * socket.
 */
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Another game at a live door, as the server sees it.</summary>
sealed class LiveVisitor : IDisposable
{
    readonly ClientWebSocket socket = new();

    /// <summary>
    /// The password is a prefix: the header holds it with the name appended, so another value makes
    /// a password that does not fit the name.
    /// </summary>
    public LiveVisitor(TestServer server, string path, string name, string password = "the-secret-of-", string device = "device")
    {
        socket.Options.SetRequestHeader(Doors.PlayerHeader, name);
        socket.Options.SetRequestHeader(Doors.DeviceHeader, device);
        socket.Options.SetRequestHeader(Doors.PasswordHeader, password + name);
        socket.ConnectAsync(new Uri($"ws://{server.Address}{path}"), default).GetAwaiter().GetResult();
    }

    public void Say(object message) => SayText(JsonSerializer.Serialize(message));

    public void SayText(string text) => socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default).GetAwaiter().GetResult();

    /// <summary>
    /// Takes what a single receive delivers, so a message has to fit into 8192 bytes. After 30
    /// seconds of silence it throws instead of blocking the test.
    /// </summary>
    public string Hear()
    {
        byte[] buffer = new byte[8192];
        using CancellationTokenSource late = new(TimeSpan.FromSeconds(30));
        return Encoding.UTF8.GetString(buffer, 0, socket.ReceiveAsync(buffer, late.Token).GetAwaiter().GetResult().Count);
    }

    public T Hear<T>() => JsonSerializer.Deserialize<T>(Hear())!;

    /// <summary>The next one of that code, whatever comes before it.</summary>
    public T Hear<T>(int code)
    {
        while (true)
        {
            string text = Hear();
            // The code has to be the first property of the text. The comma ends the number, so 7
            // does not match a message with code 70. Other messages are dropped.
            if (text.StartsWith($"{{\"c\":{code},", StringComparison.Ordinal))
                return JsonSerializer.Deserialize<T>(text)!;
        }
    }

    /// <summary>Says nothing more, and waits until the server has heard it all.</summary>
    public void End()
    {
        byte[] buffer = new byte[8192];
        using CancellationTokenSource late = new(TimeSpan.FromSeconds(30));
        try
        {
            // Closes only the sending side, so the loop can go on reading and discarding until the
            // server's close message arrives.
            socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", late.Token).GetAwaiter().GetResult();
            while (socket.ReceiveAsync(buffer, late.Token).GetAwaiter().GetResult().MessageType != WebSocketMessageType.Close)
                ;
        }
        catch (WebSocketException)
        {
            // It has gone first.
        }
    }

    public void Dispose() => socket.Dispose();
}
