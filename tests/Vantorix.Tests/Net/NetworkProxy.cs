using System.Net;
using System.Net.Sockets;

namespace Vantorix.Tests;

/// <summary>
/// A proxy between client and server that can simulate a change of network: old connections stay open but transfer
/// nothing, and new ones work.
/// </summary>
sealed class NetworkProxy : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly List<TcpClient> connections = [];
    volatile int network;

    public NetworkProxy(string server)
    {
        listener.Start();
        _ = Open(IPEndPoint.Parse(server));
    }

    public string Address => listener.LocalEndpoint.ToString()!;

    public void ChangeNetwork() => network++;

    TaskCompletionSource responseGate = new();
    Task? next;

    /// <summary>Whether a response has arrived from the server and is being held back.</summary>
    public bool IsHolding { get; private set; }

    /// <summary>Holds back the response to the next request until <see cref="ReleaseResponse"/> is called.</summary>
    public void HoldNext() => next = (responseGate = new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

    public void ReleaseResponse()
    {
        IsHolding = false;
        responseGate.SetResult();
    }

    async Task Open(IPEndPoint server)
    {
        while (true)
        {
            TcpClient gameConnection = await listener.AcceptTcpClientAsync();
            TcpClient serverConnection = new();
            connections.AddRange([gameConnection, serverConnection]);
            await serverConnection.ConnectAsync(server);
            Task release = Task.CompletedTask;
            _ = Forward(
                gameConnection,
                serverConnection,
                network,
                () =>
                {
                    release = Interlocked.Exchange(ref next, null) ?? release;
                    return Task.CompletedTask;
                }
            );
            _ = Forward(
                serverConnection,
                gameConnection,
                network,
                () =>
                {
                    IsHolding |= !release.IsCompleted;
                    return release;
                }
            );
        }
    }

    async Task Forward(TcpClient from, TcpClient to, int usedNetwork, Func<Task> beforeForwarding)
    {
        byte[] buffer = new byte[4096];
        while (await from.GetStream().ReadAsync(buffer) is > 0 and var length)
        {
            await beforeForwarding();
            if (usedNetwork == network)
                await to.GetStream().WriteAsync(buffer.AsMemory(0, length));
        }
        if (usedNetwork == network)
            to.Close();
    }

    public void Dispose()
    {
        listener.Dispose();
        connections.ForEach(static end => end.Dispose());
    }
}
