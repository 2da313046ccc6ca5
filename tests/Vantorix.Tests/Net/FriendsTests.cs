using System.Net.WebSockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Tests;

public class FriendsTests
{
    /// <summary>Another game, as the server sees it.</summary>
    sealed class Friend : IDisposable
    {
        readonly ClientWebSocket socket = new();

        public Friend(TestServer server, string name, string password = "the-secret-of-")
        {
            socket.Options.SetRequestHeader(Doors.PlayerHeader, name);
            socket.Options.SetRequestHeader(Doors.DeviceHeader, "device");
            socket.Options.SetRequestHeader(Doors.PasswordHeader, password + name);
            socket.ConnectAsync(new Uri($"ws://{server.Address}{SocialDoor.Path}"), default).GetAwaiter().GetResult();
            Say(new(SocialDoor.Login, n: name, a: 3));
            Assert.Contains("\"s\":0", Hear());
        }

        public void Say(SocialRequest request) => SayText(JsonSerializer.Serialize(request));

        public void SayText(string text) => socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, default).GetAwaiter().GetResult();

        public string Hear()
        {
            byte[] buffer = new byte[8192];
            return Encoding.UTF8.GetString(buffer, 0, socket.ReceiveAsync(buffer, default).GetAwaiter().GetResult().Count);
        }

        public void Dispose() => socket.Dispose();
    }

    [Fact]
    public void Friends_find_each_other_write_and_come_and_go()
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        List<string> heard = [];
        SocketManager game = SocketManager.Instance;
        game.eventStatusNoti.Add(status => heard.Add($"{status.n} {status.ol}"));
        game.eventMessNoti.Add(letter => heard.Add($"{letter.fN}: {letter.t}"));
        TestServer.RunUntil(() => game.isLogined);

        Friend bert = new(server, "bert");
        List<UserDataSocket>? found = null;
        game.SearchUser("BER", users => found = users);
        TestServer.RunUntil(() => found != null);
        Assert.Equal("bert", found!.Find(static user => user.k == "bert")!.n);

        bool follows = false;
        game.FollowUser("bert", success => follows = success);
        TestServer.RunUntil(() => follows && heard.Count == 1);
        bert.SayText("{ this is no message");
        bert.Say(new(SocialDoor.Chat, tK: SyncUtils.GetDeviceId(), t: "Hello <b>you</b>"));
        TestServer.RunUntil(() => heard.Count == 2);
        TestServer.RunUntil(() => DataStorage.IsOnline("bert"));
        bert.Dispose();
        TestServer.RunUntil(() => !DataStorage.IsOnline("bert"));

        // What is written to somebody who is away waits for him.
        game.SendChat("bert", "See you");
        TestServer.RunUntil(() => server.Find<Vantorix.Server.FriendBook>("bert")!.letters.Count == 1);
        using Friend again = new(server, "bert");
        Assert.Contains("See you", again.Hear());
        TestServer.RunUntil(() => heard.Count == 3);
        Assert.Equal(["bert True", "bert: Hello byou/b", "bert True"], heard);
        Assert.Equal(["Hello byou/b", "See you"], DataStorage.ChatWith("bert")!.Messages.Select(static message => message.t));

        // Who was unfollowed is not seen again, though he still follows.
        again.Say(new(SocialDoor.Follow, oId: SyncUtils.GetDeviceId()));
        bool isOver = false;
        game.UnFollowUser("bert", success => isOver = success);
        TestServer.RunUntil(() => isOver && !DataStorage.IsOnline("bert"));
        Assert.Throws<WebSocketException>(() => new Friend(server, "bert", "a guess about "));
    }
}
