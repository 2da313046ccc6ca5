/*
 * Relays TCP between the game and the server, so that a test can silence a connection without
 * closing it. Open accepts calls on a loopback port and starts two Carry loops for each, one per
 * direction, which remember the network number of their start. ChangeNetwork raises that number,
 * and from then on older loops still read but drop what they get.
 */
using System.Net;
using System.Net.Sockets;

namespace Vantorix.Tests;

/// <summary>A way to the server. In another network the old connections stay open, and nothing comes through any more; new ones are sound.</summary>
sealed class Line : IDisposable
{
    readonly TcpListener door = new(IPAddress.Loopback, 0);
    readonly List<TcpClient> ends = [];
    volatile int network;

    public Line(string server)
    {
        door.Start();
        _ = Open(IPEndPoint.Parse(server));
    }

    public string Address => door.LocalEndpoint.ToString()!;

    public void ChangeNetwork() => network++;

    async Task Open(IPEndPoint server)
    {
        while (true)
        {
            (TcpClient game, TcpClient there) = (await door.AcceptTcpClientAsync(), new());
            ends.AddRange([game, there]);
            await there.ConnectAsync(server);
            (_, _) = (Carry(game, there, network), Carry(there, game, network));
        }
    }

    async Task Carry(TcpClient from, TcpClient to, int since)
    {
        byte[] buffer = new byte[4096];
        while (await from.GetStream().ReadAsync(buffer) is > 0 and var length)
        {
            if (since == network)
                await to.GetStream().WriteAsync(buffer.AsMemory(0, length));
        }
        // The end of an old connection is not passed on either, so the other side sees only
        // silence.
        if (since == network)
            to.Close();
    }

    public void Dispose()
    {
        door.Dispose();
        ends.ForEach(static end => end.Dispose());
    }
}
