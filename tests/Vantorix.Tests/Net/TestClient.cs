using System.Net.WebSockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>A WebSocket client that plays the part of another player's game.</summary>
sealed class TestClient : IDisposable
{
    readonly ClientWebSocket socket = new();

    public TestClient(TestServer server, string path, string name, string? password = null, string device = "device")
    {
        socket.Options.SetRequestHeader(ServerEndpoints.PlayerIdHeader, name);
        socket.Options.SetRequestHeader(ServerEndpoints.DeviceIdHeader, device);
        socket.Options.SetRequestHeader(ServerEndpoints.PasswordHeader, password ?? "the-secret-of-" + name);
        socket.ConnectAsync(new Uri($"ws://{server.Address}{path}"), default).GetAwaiter().GetResult();
    }

    public void Send(object message) => SendText(JsonSerializer.Serialize(message));

    public void SendText(string text) =>
        socket
            .SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default)
            .GetAwaiter()
            .GetResult();

    public string Receive()
    {
        byte[] buffer = new byte[8192];
        using CancellationTokenSource timeout = new(TimeSpan.FromSeconds(30));
        return Encoding.UTF8.GetString(
            buffer,
            0,
            socket.ReceiveAsync(buffer, timeout.Token).GetAwaiter().GetResult().Count
        );
    }

    public T Receive<T>() => JsonSerializer.Deserialize<T>(Receive())!;

    /// <summary>Returns the next message with this code that meets the condition, and skips all before it.</summary>
    public T Receive<T>(int code, Func<T, bool>? condition = null)
    {
        while (true)
        {
            string text = Receive();
            if (
                text.StartsWith($"{{\"c\":{code},", StringComparison.Ordinal)
                && JsonSerializer.Deserialize<T>(text)! is var message
                && condition?.Invoke(message) != false
            )
                return message;
        }
    }

    public void Follow(string player) => Send(new SocialRequest(SocialProtocol.Follow, OtherPlayerId: player));

    public void SendPrivateMessage(string recipient, string text) =>
        Send(new SocialRequest(SocialProtocol.SendPrivateMessage, RecipientId: recipient, Text: text));

    public void InviteToMatch(string player, MatchTerms terms) =>
        Send(
            new SocialRequest(SocialProtocol.InviteToMatch, PartnerId: player, Detail: RoomLink.Version, Terms: terms)
        );

    public void LeaveRoom() => Send(new RoomRequest(RoomProtocol.Leave));

    /// <summary>Changes one of the player's own values in the room, such as his progress in a match.</summary>
    public void SetOwnValue(string key, object value) =>
        Send(new RoomRequest(RoomProtocol.ChangeSelf, ChangedValues: RoomLink.ToValues(key, value)));

    /// <summary>Waits until the match in the room has reached this phase, and returns its state.</summary>
    public MatchState WaitForPhase(MatchPhase phase)
    {
        while (true)
        {
            if (
                Receive<RoomEvent>().ChangedValues is { } values
                && RoomLink.ReadValue<MatchState>(values, MatchState.Key) is { } state
                && state.Phase == phase
            )
                return state;
        }
    }

    /// <summary>Waits until the server has closed the connection. Fails after 30 seconds.</summary>
    public void WaitUntilClosed()
    {
        try
        {
            while (Receive() != "")
                ;
        }
        catch (WebSocketException)
        {
            // The server has not said goodbye.
        }
    }

    /// <summary>Sends nothing more, and waits until the server has processed everything.</summary>
    public void CloseAndWait()
    {
        byte[] buffer = new byte[8192];
        using CancellationTokenSource timeout = new(TimeSpan.FromSeconds(30));
        try
        {
            socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", timeout.Token).GetAwaiter().GetResult();
            while (
                socket.ReceiveAsync(buffer, timeout.Token).GetAwaiter().GetResult().MessageType
                != WebSocketMessageType.Close
            )
                ;
        }
        catch (WebSocketException)
        {
            // The server has closed the connection first.
        }
    }

    public void Dispose() => socket.Dispose();
}
