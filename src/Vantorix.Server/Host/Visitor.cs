using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Vantorix.Server;

/// <summary>One connected game at a <see cref="LiveDoor"/>. Its id is proven.</summary>
public sealed class Visitor(Call call, Turns turns)
{
    /// <summary>Letters, not messages: a few long ones weigh as much as thousands of short ones.</summary>
    const int MostWaiting = 512 << 10;

    readonly Channel<string> leaving = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    int waiting;

    readonly CancellationTokenSource over = new();

    public string Id => call.Id;

    public string Device => call.Device;

    internal CancellationToken Over => over.Token;

    /// <summary>Goes out in order, once the changes of this turn are on the disk. Who does not listen any more is let go.</summary>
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
