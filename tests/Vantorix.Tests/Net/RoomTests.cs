using System.Text.Json;

namespace Vantorix.Tests;

public class RoomTests : IDisposable
{
    readonly TestServer server = new();
    readonly RoomLink game = new();
    readonly List<string> events = [];

    public RoomTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        game.ValuesChanged.Add(change =>
            events.Add(
                $"{change.Player?.id ?? "room"} {string.Join(',', change.Values.Select(static v => v.Key + "=" + v.Value))}"
            )
        );
        game.EventReceived.Add(news => events.Add($"{news.From} raised {news.Code} {news.Data}"));
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    TestClient Other(string name) => new(server, RoomDoor.Path, name);

    static RoomWish Search(params int[] filters) => new(RoomDoor.Search, version: "1", seats: 2, filters: filters);

    [Fact]
    public void Two_searches_with_a_common_filter_meet_and_receive_all_messages_in_the_same_order()
    {
        game.Search([7, 8], 2);
        TestServer.RunUntil(() => game.Room != null);
        using TestClient stranger = Other("stranger"),
            anna = Other("anna"),
            late = Other("late");
        stranger.Send(Search(8));
        Assert.Equal(1, stranger.Receive<RoomState>().you);
        anna.Send(Search(9, 7));
        RoomState met = anna.Receive<RoomState>();
        Assert.Equal((game.Room!.name, 2, 7), (met.name, met.you, met.filter));
        late.Send(new RoomWish(RoomDoor.Join, met.name, "1"));
        Assert.Equal(RoomDoor.Refused, late.Receive<RoomNews>().c);

        TestServer.RunUntil(() => game.Players.Count == 2);
        Assert.True(game.IsLeader);
        game.ChangeSelf("life", 3);
        game.SendEvent(1, "the level");
        Assert.Equal(
            [RoomDoor.PlayerChanged, RoomDoor.Raised],
            new[] { anna.Receive<RoomNews>().c, anna.Receive<RoomNews>().c }
        );
        anna.SendText("{ this is no message");
        anna.Send(new RoomWish(RoomDoor.ChangeRoom, isOpen: false, filters: [0]));
        anna.Send(new RoomWish(RoomDoor.Raise, code: 2));
        TestServer.RunUntil(() => events.Count == 3);
        Assert.Equal([game.Me!.id + " life=3", "room ", "2 raised 2 "], events);
        Assert.Equal((false, 0, "3"), (game.Room!.isOpen, game.Room.filter, game.Me.values["life"].ToString()));
    }

    [Fact]
    public void Player_keeps_the_seat_after_a_lost_connection_but_not_after_leaving_the_room()
    {
        TestClient anna = Other("anna");
        anna.Send(new RoomWish(RoomDoor.Create, "room of anna", "1", seats: 2));
        anna.Receive();
        game.Join("room of anna");
        TestServer.RunUntil(() => game.Players.Count == 2);
        anna.Dispose();
        TestServer.RunUntil(() => !game.Players[0].isHere);
        Assert.True(game.IsLeader);

        using TestClient again = Other("anna");
        again.Send(new RoomWish(RoomDoor.Join, "room of anna", "1"));
        Assert.Equal(1, again.Receive<RoomState>().you);
        TestServer.RunUntil(() => game.Players[0].isHere);
        Assert.False(game.IsLeader);
        again.Send(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(() => game.IsLeader);

        bool isLost = false;
        game.ConnectionLost.Add(() => isLost = true);
        server.Stop();
        TestServer.RunUntil(() => isLost);
    }

    [Fact]
    public void Search_does_not_lead_into_a_room_whose_players_have_gone()
    {
        TestClient anna = Other("anna");
        anna.Send(Search(7));
        string left = anna.Receive<RoomState>().name;
        using TestClient berta = Other("berta");
        berta.Send(new RoomWish(RoomDoor.Join, left, "1"));
        berta.Receive();
        anna.Dispose();
        Assert.Equal(RoomDoor.Went, berta.Receive<RoomNews>().c);
        berta.Send(new RoomWish(RoomDoor.Leave));
        Assert.Equal(RoomDoor.Left, berta.Receive<RoomNews>().c);
        game.Search([7], 2);
        TestServer.RunUntil(() => game.Room != null);
        Assert.NotEqual(left, game.Room!.name);
    }

    [Fact]
    public void Client_is_told_when_its_player_enters_another_room_from_elsewhere()
    {
        using TestClient here = Other("anna"),
            elsewhere = Other("anna");
        here.Send(Search(7));
        here.Receive();
        elsewhere.Send(Search(8));
        elsewhere.Receive();
        Assert.Equal(RoomDoor.Left, here.Receive<RoomNews>().c);
    }

    [Theory]
    [InlineData("\"\\ud800\"")]
    [InlineData(
        "[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]"
    )]
    public void Value_that_cannot_be_passed_on_does_not_keep_others_from_joining_the_room(string value)
    {
        using TestClient anna = Other("anna");
        anna.Send(new RoomWish(RoomDoor.Create, "room of anna", "1", seats: 2));
        anna.Receive();
        anna.SendText($$"""{"c":{{RoomDoor.ChangeSelf}},"values":{"life":{{value}} } }""");
        anna.Send(new RoomWish(RoomDoor.ChangeSelf, values: new() { ["ship"] = JsonSerializer.SerializeToElement(3) }));
        Assert.Contains("ship", anna.Receive(), StringComparison.Ordinal);
        game.Join("room of anna");
        TestServer.RunUntil(() => game.Players.Count == 2);
    }

    /// <summary>
    /// Sends altered and truncated messages from players who are in a room. Other players must still find each other.
    /// </summary>
    [Fact]
    public void Malformed_WebSocket_messages_do_not_affect_other_players()
    {
        Random random = new(3);
        string[] sound =
        [
            JsonSerializer.Serialize(Search(7)),
            JsonSerializer.Serialize(
                new RoomWish(RoomDoor.ChangeSelf, values: new() { ["life"] = JsonSerializer.SerializeToElement(3) })
            ),
            JsonSerializer.Serialize(new RoomWish(RoomDoor.ChangeRoom, filters: [7], isOpen: true)),
            JsonSerializer.Serialize(new SocialRequest(SocialDoor.Chat, tK: "anna", t: "hello")),
        ];
        foreach (string path in new[] { RoomDoor.Path, SocialDoor.Path })
        {
            for (int visitor = 0; visitor < 6; visitor++)
            {
                using TestClient mallory = new(server, path, "mallory-" + visitor);
                mallory.SendText(sound[0]);
                for (int turn = 0; turn < 200; turn++)
                {
                    char[] text = sound[random.Next(sound.Length)].ToCharArray();
                    for (int changes = random.Next(4); changes > 0; changes--)
                        text[random.Next(text.Length)] = (char)random.Next(32, 127);
                    mallory.SendText(new string(text, 0, turn % 3 == 0 ? random.Next(1, text.Length) : text.Length));
                }
            }
        }
        game.Search([3], 2);
        TestServer.RunUntil(() => game.Room != null);
        using TestClient anna = Other("anna");
        anna.Send(Search(3));
        Assert.Equal(game.Room!.name, anna.Receive<RoomState>().name);
    }
}
