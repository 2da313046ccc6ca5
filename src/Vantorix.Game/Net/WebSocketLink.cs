using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Vantorix.Game;

/// <summary>
/// A WebSocket connection to the server, for friends, chat or a match. All three events are raised on the main thread.
/// A closed connection cannot be opened again: create a new one.
/// </summary>
public sealed class WebSocketLink : IDisposable
{
    static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(15);

    readonly Channel<string> outgoing = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    readonly CancellationTokenSource cancellation = new();

    /// <summary>Set by <see cref="Dispose"/>. Events that are still on their way are dropped from then on.</summary>
    internal bool IsDisposed { get; private set; }

    public bool IsOpen { get; private set; }

    public readonly Signal Opened = new();
    public readonly Signal Closed = new();
    public readonly Signal<string> Received = new();

    /// <summary>
    /// If set, replaces the network in tests, so that each message arrives in the same frame on every machine.
    /// </summary>
    internal static Action<WebSocketLink, string>? ConnectForTest;

    public void Connect(string path)
    {
        if (ConnectForTest != null)
        {
            ConnectForTest(this, path);
            return;
        }
        (string Name, string Value)[] headers = RequestExchange.CreateSenderHeaders(path);
        _ = Task.Run(() => RunConnection(path, headers));
    }

    /// <summary>Returns false if there is no connection.</summary>
    public bool Send(string text) => IsOpen && outgoing.Writer.TryWrite(text);

    /// <summary>Stops receiving, but still sends what is queued, because that may be a goodbye.</summary>
    public void Dispose()
    {
        const int GoodbyeMilliseconds = 1000;
        IsDisposed = true;
        if (IsOpen && outgoing.Writer.TryComplete())
            cancellation.CancelAfter(GoodbyeMilliseconds);
        else
            cancellation.Cancel();
        IsOpen = false;
    }

    /// <summary>Connects, then sends and receives until either side closes the connection.</summary>
    async Task RunConnection(string path, (string Name, string Value)[] headers)
    {
        using ClientWebSocket socket = new();
        try
        {
            if (await ServerLink.GetWebSocketAddress(path, cancellation.Token).ConfigureAwait(false) is { } address)
            {
                await OpenSocket(socket, address, headers).ConfigureAwait(false);
                HandleOpened();
                Task sending = SendMessages(socket);
                await ReceiveMessages(socket).ConfigureAwait(false);
                // The server has closed the connection, so there is nothing left to send.
                cancellation.Cancel();
                await sending.ConfigureAwait(false);
            }
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // The server has gone, or this side has closed the connection.
        }
        HandleClosed();
    }

    internal void HandleOpened() =>
        RunUnlessClosed(() =>
        {
            IsOpen = true;
            Opened.Raise();
        });

    internal void HandleMessage(string text) => RunUnlessClosed(() => Received.Raise(text));

    internal void HandleClosed() =>
        World.RunOnMainThread(() =>
        {
            IsOpen = false;
            Closed.Raise();
        });

    /// <summary>What the game has sent.</summary>
    internal ChannelReader<string> Outgoing => outgoing.Reader;

    async Task OpenSocket(ClientWebSocket socket, Uri address, (string Name, string Value)[] headers)
    {
        foreach ((string name, string value) in headers)
            socket.Options.SetRequestHeader(name, value);
        socket.Options.Proxy = null;
        // A computer that loses power does not close its connections.
        socket.Options.KeepAliveInterval = TimeSpan.FromSeconds(10);
        socket.Options.KeepAliveTimeout = TimeSpan.FromSeconds(20);
        // A server that hangs accepts connections but never answers.
        using CancellationTokenSource timeout = CancellationTokenSource.CreateLinkedTokenSource(cancellation.Token);
        timeout.CancelAfter(ConnectTimeout);
        await socket.ConnectAsync(address, timeout.Token).ConfigureAwait(false);
    }

    void RunUnlessClosed(Action action) =>
        World.RunOnMainThread(() =>
        {
            if (!IsDisposed)
                action();
        });

    async Task SendMessages(WebSocket socket)
    {
        await foreach (string text in outgoing.Reader.ReadAllAsync(cancellation.Token).ConfigureAwait(false))
            await socket
                .SendAsync(
                    Encoding.UTF8.GetBytes(text),
                    WebSocketMessageType.Text,
                    endOfMessage: true,
                    cancellation.Token
                )
                .ConfigureAwait(false);
        // Dispose has closed the queue, and all of it has been sent.
        cancellation.Cancel();
    }

    async Task ReceiveMessages(WebSocket socket)
    {
        using MemoryStream message = new();
        byte[] buffer = new byte[4096];
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket
                .ReceiveAsync(buffer.AsMemory(), cancellation.Token)
                .ConfigureAwait(false);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            message.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage)
                continue;
            string text = Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length);
            message.SetLength(0);
            HandleMessage(text);
        }
    }
}
