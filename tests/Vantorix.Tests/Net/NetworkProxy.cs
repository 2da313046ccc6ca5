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
            TcpClient game = await listener.AcceptTcpClientAsync();
            TcpClient there = new();
            connections.AddRange([game, there]);
            await there.ConnectAsync(server);
            Task free = Task.CompletedTask;
            _ = Forward(
                game,
                there,
                network,
                () =>
                {
                    free = Interlocked.Exchange(ref next, null) ?? free;
                    return Task.CompletedTask;
                }
            );
            _ = Forward(
                there,
                game,
                network,
                () =>
                {
                    IsHolding |= !free.IsCompleted;
                    return free;
                }
            );
        }
    }

    async Task Forward(TcpClient from, TcpClient to, int since, Func<Task> pass)
    {
        byte[] buffer = new byte[4096];
        while (await from.GetStream().ReadAsync(buffer) is > 0 and var length)
        {
            await pass();
            if (since == network)
                await to.GetStream().WriteAsync(buffer.AsMemory(0, length));
        }
        if (since == network)
            to.Close();
    }

    public void Dispose()
    {
        listener.Dispose();
        connections.ForEach(static end => end.Dispose());
    }
}
