using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;

namespace Vantorix.Server;

/// <summary>
/// A game that is connected to a <see cref="LiveDoor"/>. Its player id is authenticated, its device id is not.
/// </summary>
public sealed class LiveConnection(Sender sender, TurnQueue turns)
{
    /// <summary>
    /// How many characters may wait to be sent. Messages are not counted, because a few long ones take up as much
    /// memory as thousands of short ones.
    /// </summary>
    internal const int MaxUnsentLength = 512 << 10;

    readonly Channel<string> outgoing = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    int unsentLength;

    readonly CancellationTokenSource closeSource = new();

    public string PlayerId => sender.PlayerId;

    public string DeviceId => sender.DeviceId;

    internal CancellationToken CloseToken => closeSource.Token;

    /// <summary>Sends an object as JSON, see <see cref="Send"/>.</summary>
    public void SendJson(object message) => Send(JsonSerializer.Serialize(message));

    /// <summary>
    /// Sends a message as soon as the changes of this turn are on disk. Messages arrive in order. A game that receives
    /// them too slowly is disconnected.
    /// </summary>
    public void Send(string text) =>
        turns.RunAfterCommit(() =>
        {
            if (Interlocked.Add(ref unsentLength, text.Length) > MaxUnsentLength)
                Close();
            else
                outgoing.Writer.TryWrite(text);
        });

    public void Close() => closeSource.Cancel();

    /// <summary>Returns all waiting messages, for tests that do not use a socket.</summary>
    internal IEnumerable<string> TakeMessages()
    {
        while (outgoing.Reader.TryRead(out string? text))
        {
            Interlocked.Add(ref unsentLength, -text.Length);
            yield return text;
        }
    }

    /// <summary>Writes the waiting messages to the socket, until the connection is closed.</summary>
    internal async Task WriteMessages(WebSocket socket)
    {
        await foreach (string text in outgoing.Reader.ReadAllAsync(CloseToken))
        {
            await socket.SendAsync(
                Encoding.UTF8.GetBytes(text),
                WebSocketMessageType.Text,
                endOfMessage: true,
                CloseToken
            );
            Interlocked.Add(ref unsentLength, -text.Length);
        }
    }
}
