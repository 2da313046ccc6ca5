using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// Connects players to the server's live endpoints without a network. All messages are exchanged between two frames,
/// always in the same order.
/// </summary>
sealed class DirectConnections(TestServer server)
{
    /// <summary>A connection of the game, or of another player whom the test controls.</summary>
    internal sealed class Client(DirectConnections all, string path, UnverifiedSender sender)
    {
        internal WebSocketLink? Link { get; init; }
        internal LiveConnection? Connection { get; set; }
        internal string Path => path;
        internal UnverifiedSender Sender => sender;
        internal LiveDoor Door { get; } = all.doors.First(door => door.Path == path);

        /// <summary>Sends a message as another player.</summary>
        public void Send(object message) => all.Deliver(this, JsonSerializer.Serialize(message));

        /// <summary>Changes one of the player's own values in the room.</summary>
        public void SetOwnValue(string key, object value) =>
            Send(new RoomRequest(RoomProtocol.ChangeSelf, ChangedValues: RoomLink.ToValues(key, value)));

        public void Close() => all.Disconnect(this);

        /// <summary>Returns all messages that have arrived since the last call.</summary>
        public string[] TakeMessages() => [.. Connection!.TakeMessages()];
    }

    /// <summary>Players have the same id as their device.</summary>
    public static DeviceIdentity GetDevice(string player) => new(player, "the-secret-of-" + player);

    public static string GetPassword(string player) => GetDevice(player).CreatePassword(player);

    readonly TurnQueue turns = server.Get<TurnQueue>();
    readonly List<Client> clients = [];
    readonly LiveDoor[] doors =
    [
        .. LiveEndpoints.EndpointTypes.Select(type => (LiveDoor)server.Get<IServiceProvider>().GetService(type)!),
    ];

    /// <summary>Whether games can connect. Set to false, it also ends the open connections of the game.</summary>
    public bool IsNetworkUp { get; set; } = true;

    /// <summary>Accepts a connection of the game. It opens before the next frame.</summary>
    public void Add(WebSocketLink link, string path) =>
        clients.Add(
            new(
                this,
                path,
                new(
                    CurrentPlayer.LoginId,
                    ServerIdentity.GetDeviceId(),
                    CurrentPlayer.DevicePassword,
                    Origin.ThisMachine
                )
            )
            {
                Link = link,
            }
        );

    /// <summary>Connects another player.</summary>
    public Client ConnectAs(string path, string player)
    {
        Client client = new(this, path, new(player, player, GetPassword(player), Origin.ThisMachine));
        clients.Add(client);
        Open(client);
        return client;
    }

    /// <summary>Passes on everything that the game and the server have sent.</summary>
    public void Exchange()
    {
        foreach (Client client in clients.ToArray())
        {
            if (client.Link is not { } link)
                continue;
            if (!IsNetworkUp || (client.Connection == null && link.IsDisposed))
            {
                Disconnect(client);
                continue;
            }
            if (client.Connection == null)
                Open(client);
            while (link.Outgoing.TryRead(out string? text))
                Deliver(client, text);
            if (link.IsDisposed || client.Connection!.CloseToken.IsCancellationRequested)
                Disconnect(client);
        }
        foreach (Client client in clients.Where(static client => client.Link != null))
        {
            foreach (string text in client.Connection!.TakeMessages())
                client.Link!.HandleMessage(text);
        }
    }

    void Open(Client client)
    {
        Sender sender = Run(() => server.Get<Authenticator>().Authenticate(client.Sender)!);
        client.Connection = new(sender, turns);
        client.Link?.HandleOpened();
        Run(() => client.Door.OnConnected(client.Connection));
    }

    void Deliver(Client client, string text)
    {
        if (client.Door.ParseMessage(client.Connection!, text) is { } work)
            Run(work);
    }

    void Disconnect(Client client)
    {
        clients.Remove(client);
        if (client.Connection != null)
            Run(() => client.Door.OnDisconnected(client.Connection));
        client.Link?.HandleClosed();
    }

    /// <summary>Ends all connections of the game, as if its process had ended.</summary>
    public void DisconnectGame()
    {
        foreach (Client client in clients.Where(static client => client.Link != null).ToArray())
            Disconnect(client);
    }

    void Run(Action work) => turns.Run(work).GetAwaiter().GetResult();

    T Run<T>(Func<T> work) => turns.Run(work).GetAwaiter().GetResult();
}
