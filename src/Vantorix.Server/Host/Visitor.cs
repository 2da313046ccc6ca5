using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Vantorix.Server;

/// <summary>One connected game at a <see cref="LiveDoor"/>. Its id is proven.</summary>
public sealed class Visitor(Call call, Turns turns)
{
    const int MostWaiting = 1000;

    readonly Channel<string> leaving = Channel.CreateBounded<string>(new BoundedChannelOptions(MostWaiting) { SingleReader = true });
    readonly CancellationTokenSource over = new();

    public string Id => call.Id;

    /// <summary>For the door's own notes on this visitor.</summary>
    public object? Notes { get; set; }

    internal CancellationToken Over => over.Token;

    /// <summary>Goes out in order, once the changes of this turn are on the disk. Who does not listen any more is let go.</summary>
    public void Send(string text) => turns.Afterwards(() =>
    {
        if (!leaving.Writer.TryWrite(text))
            Close();
    });

    public void Close() => over.Cancel();

    internal async Task Speak(WebSocket socket)
    {
        await foreach (string text in leaving.Reader.ReadAllAsync(Over))
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, Over);
    }
}
