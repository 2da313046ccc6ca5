using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Vantorix.Server;

/// <summary>A game connected to a <see cref="LiveDoor"/>. Its player id is authenticated.</summary>
public sealed class Visitor(Call call, Turns turns)
{
    /// <summary>Unsent characters, not messages, because a few long messages weigh as much as thousands of short ones.</summary>
    const int MostWaiting = 512 << 10;

    readonly Channel<string> leaving = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    int waiting;

    readonly CancellationTokenSource over = new();

    public string Id => call.Id;

    public string Device => call.Device;

    internal CancellationToken Over => over.Token;

    /// <summary>
    /// Sends a message, in order, once the changes of this turn are on disk. A game that does not receive its messages is disconnected.
    /// </summary>
    public void Send(string text) => turns.Afterwards(() =>
    {
        if (Interlocked.Add(ref waiting, text.Length) > MostWaiting)
            Close();
        else
            leaving.Writer.TryWrite(text);
    });

    public void Close() => over.Cancel();

    internal async Task Speak(WebSocket socket)
    {
        await foreach (string text in leaving.Reader.ReadAllAsync(Over))
        {
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, Over);
            Interlocked.Add(ref waiting, -text.Length);
        }
    }
}
