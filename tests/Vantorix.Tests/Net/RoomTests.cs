using System.Text.Json;

namespace Vantorix.Tests;

public class RoomTests : IDisposable
{
    readonly TestServer server = new();
    readonly RoomLink game = new();
    readonly List<string> heard = [];

    public RoomTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        game.ValuesChanged.Add(change => heard.Add($"{change.Player?.id ?? "room"} {string.Join(',', change.Values.Select(static v => v.Key + "=" + v.Value))}"));
        game.Raised.Add(news => heard.Add($"{news.From} raised {news.Code} {news.Data}"));
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    LiveVisitor Other(string name) => new(server, RoomDoor.Path, name);

    static RoomWish Search(params int[] filters) => new(RoomDoor.Search, version: "1", seats: 2, filters: filters);

    [Fact]
    public void Two_searches_with_a_common_filter_meet_and_receive_all_messages_in_the_same_order()
    {
        game.Search([7, 8], 2);
        TestServer.RunUntil(() => game.Room != null);
        using LiveVisitor stranger = Other("stranger"), anna = Other("anna"), late = Other("late");
        stranger.Say(Search(8));
        Assert.Equal(1, stranger.Hear<RoomState>().you);
        anna.Say(Search(9, 7));
        RoomState met = anna.Hear<RoomState>();
        Assert.Equal((game.Room!.name, 2, 7), (met.name, met.you, met.filter));
        late.Say(new RoomWish(RoomDoor.Join, met.name, "1"));
        Assert.Equal(RoomDoor.Refused, late.Hear<RoomNews>().c);

        TestServer.RunUntil(() => game.Players.Count == 2);
        Assert.True(game.IsLeader);
        game.ChangeSelf("life", 3);
        game.Raise(1, "the level");
        Assert.Equal([RoomDoor.PlayerChanged, RoomDoor.Raised], new[] { anna.Hear<RoomNews>().c, anna.Hear<RoomNews>().c });
        anna.SayText("{ this is no message");
        anna.Say(new RoomWish(RoomDoor.ChangeRoom, isOpen: false, filters: [0]));
        anna.Say(new RoomWish(RoomDoor.Raise, code: 2));
        TestServer.RunUntil(() => heard.Count == 3);
        Assert.Equal([game.Me!.id + " life=3", "room ", "2 raised 2 "], heard);
        Assert.Equal((false, 0, "3"), (game.Room!.isOpen, game.Room.filter, game.Me.values["life"].ToString()));
    }

    [Fact]
    public void Player_keeps_the_seat_after_a_lost_connection_but_not_after_leaving_the_room()
    {
        LiveVisitor anna = Other("anna");
        anna.Say(new RoomWish(RoomDoor.Create, "room of anna", "1", seats: 2));
        anna.Hear();
        game.Join("room of anna");
        TestServer.RunUntil(() => game.Players.Count == 2);
        anna.Dispose();
        TestServer.RunUntil(() => !game.Players[0].isHere);
        Assert.True(game.IsLeader);

        using LiveVisitor again = Other("anna");
        again.Say(new RoomWish(RoomDoor.Join, "room of anna", "1"));
        Assert.Equal(1, again.Hear<RoomState>().you);
        TestServer.RunUntil(() => game.Players[0].isHere);
        Assert.False(game.IsLeader);
        again.Say(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(() => game.IsLeader);

        bool isLost = false;
        game.Lost.Add(() => isLost = true);
        server.Stop();
        TestServer.RunUntil(() => isLost);
    }

    [Fact]
    public void Search_does_not_lead_into_a_room_whose_players_have_gone()
    {
        LiveVisitor anna = Other("anna");
        anna.Say(Search(7));
        string left = anna.Hear<RoomState>().name;
        using LiveVisitor berta = Other("berta");
        berta.Say(new RoomWish(RoomDoor.Join, left, "1"));
        berta.Hear();
        anna.Dispose();
        Assert.Equal(RoomDoor.Went, berta.Hear<RoomNews>().c);
        berta.Say(new RoomWish(RoomDoor.Leave));
        Assert.Equal(RoomDoor.Left, berta.Hear<RoomNews>().c);
        game.Search([7], 2);
        TestServer.RunUntil(() => game.Room != null);
        Assert.NotEqual(left, game.Room!.name);
    }

    [Fact]
    public void Client_is_told_when_its_player_enters_another_room_from_elsewhere()
    {
        using LiveVisitor here = Other("anna"), elsewhere = Other("anna");
        here.Say(Search(7));
        here.Hear();
        elsewhere.Say(Search(8));
        elsewhere.Hear();
        Assert.Equal(RoomDoor.Left, here.Hear<RoomNews>().c);
    }

    [Theory]
    [InlineData("\"\\ud800\"")]
    [InlineData("[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]")]
    public void Value_that_cannot_be_passed_on_does_not_keep_others_from_joining_the_room(string value)
    {
        using LiveVisitor anna = Other("anna");
        anna.Say(new RoomWish(RoomDoor.Create, "room of anna", "1", seats: 2));
        anna.Hear();
        anna.SayText($$"""{"c":{{RoomDoor.ChangeSelf}},"values":{"life":{{value}} } }""");
        anna.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { ["ship"] = JsonSerializer.SerializeToElement(3) }));
        Assert.Contains("ship", anna.Hear(), StringComparison.Ordinal);
        game.Join("room of anna");
        TestServer.RunUntil(() => game.Players.Count == 2);
    }

    /// <summary>Sends altered and truncated messages from players who are in a room. Other players must still find each other.</summary>
    [Fact]
    public void Malformed_WebSocket_messages_do_not_affect_other_players()
    {
        Random random = new(3);
        string[] sound =
        [
            JsonSerializer.Serialize(Search(7)), JsonSerializer.Serialize(new RoomWish(RoomDoor.ChangeSelf, values: new() { ["life"] = JsonSerializer.SerializeToElement(3) })),
            JsonSerializer.Serialize(new RoomWish(RoomDoor.ChangeRoom, filters: [7], isOpen: true)), JsonSerializer.Serialize(new SocialRequest(SocialDoor.Chat, tK: "anna", t: "hello")),
        ];
        foreach (string path in new[] { RoomDoor.Path, SocialDoor.Path })
        {
            for (int visitor = 0; visitor < 6; visitor++)
            {
                using LiveVisitor mallory = new(server, path, "mallory-" + visitor);
                mallory.SayText(sound[0]);
                for (int turn = 0; turn < 200; turn++)
                {
                    char[] text = sound[random.Next(sound.Length)].ToCharArray();
                    for (int changes = random.Next(4); changes > 0; changes--)
                        text[random.Next(text.Length)] = (char)random.Next(32, 127);
                    mallory.SayText(new string(text, 0, turn % 3 == 0 ? random.Next(1, text.Length) : text.Length));
                }
            }
        }
        game.Search([3], 2);
        TestServer.RunUntil(() => game.Room != null);
        using LiveVisitor anna = Other("anna");
        anna.Say(Search(3));
        Assert.Equal(game.Room!.name, anna.Hear<RoomState>().name);
    }
}
