/*
 * Tests rooms on a running test server, from the side of the game's RoomLink and from that of
 * plain clients that send requests themselves. The game's state changes while TestServer.RunUntil
 * waits, so each check of it comes after such a wait. A TestClient instead reads its messages one
 * by one with Receive, so the answer to an entry has to be taken before later news can be checked.
 * The tests cover search, seats, leadership, lost connections, refusals and malformed input.
 */
using System.Text.Json;

namespace Vantorix.Tests;

public class RoomTests : GameTest, IDisposable
{
    readonly TestServer server = new();
    readonly RoomLink game;
    /// <summary>
    /// Keeps what the game was told, in order of arrival. A change of a player's value reads like
    /// "&lt;id&gt; life=3". A change without a player begins with "room", and an event gives the
    /// sender's number, the code and the data.
    /// </summary>
    readonly List<string> events = [];

    public RoomTests()
    {
        game = new();
        server.Connect();
        game.ValuesChanged.Add(change =>
            events.Add(
                $"{change.Player?.PlayerId ?? "room"} {string.Join(',', change.Values.Select(static v => v.Key + "=" + v.Value))}"
            )
        );
        game.EventReceived.Add(news => events.Add($"{news.From} raised {news.Code} {news.Data}"));
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    /// <summary>
    /// The name serves as the player's id. Two clients with the same name are therefore one player
    /// on two connections, which several tests rely on.
    /// </summary>
    TestClient Other(string name) => new(server, RoomProtocol.Path, name);

    /// <summary>
    /// Version and number of seats are fixed, so searches made with it differ only in their
    /// filters.
    /// </summary>
    static RoomRequest Search(params int[] filters) =>
        new(RoomProtocol.Search, Version: "1", SeatCount: 2, Filters: filters);

    [Fact]
    public void Two_searches_with_a_common_filter_meet_and_receive_all_messages_in_the_same_order()
    {
        game.Search([7, 8], 2);
        TestServer.RunUntil(() => game.Room != null);
        using TestClient stranger = Other("stranger"),
            anna = Other("anna"),
            late = Other("late");
        // The game searched for 7 and 8, yet the stranger gets seat 1 of a room of his own. A new
        // room is found only under the first filter of the search that opened it.
        stranger.Send(Search(8));
        Assert.Equal(1, stranger.Receive<RoomState>().OwnNumber);
        // No room has filter 9, so the second filter decides, and Anna becomes number 2 in the
        // game's room.
        anna.Send(Search(9, 7));
        RoomState met = anna.Receive<RoomState>();
        Assert.Equal((game.Room!.Name, 2, 7), (met.Name, met.OwnNumber, met.Filter));
        // Both seats are taken by now, so knowing the name does not help.
        late.Send(new RoomRequest(RoomProtocol.Join, met.Name, "1"));
        Assert.Equal(RoomProtocol.Refused, late.Receive<RoomEvent>().MessageCode);

        TestServer.RunUntil(() => game.Players.Count == 2);
        Assert.True(game.IsLeader);
        game.SetOwnValue("life", 3);
        game.SendEvent(1, "the level");
        // Anna must get the value first and the event second, as the game sent them.
        Assert.Equal(
            [RoomProtocol.PlayerChanged, RoomProtocol.EventRaised],
            new[] { anna.Receive<RoomEvent>().MessageCode, anna.Receive<RoomEvent>().MessageCode }
        );
        // Text that is not valid JSON must not end the connection, as the two requests after it
        // still have to work.
        anna.SendText("{ this is no message");
        anna.Send(new RoomRequest(RoomProtocol.ChangeRoom, IsOpen: false, Filters: [0]));
        anna.Send(new RoomRequest(RoomProtocol.RaiseEvent, EventCode: 2));
        TestServer.RunUntil(() => events.Count == 3);
        // The game hears of its own value, but not of the event it raised itself. The room change
        // carries no values and Anna's event no data, so both lines end in a space.
        Assert.Equal([game.Me!.PlayerId + " life=3", "room ", "2 raised 2 "], events);
        // The change came from Anna, who is not the leader, and reached the game's copy of the
        // room as well.
        Assert.Equal((false, 0, "3"), (game.Room!.IsOpen, game.Room.Filter, game.Me.Values["life"].ToString()));
    }

    [Fact]
    public void Player_keeps_the_seat_after_a_lost_connection_but_not_after_leaving_the_room()
    {
        TestClient anna = Other("anna");
        anna.Send(new RoomRequest(RoomProtocol.Create, "room of anna", "1", SeatCount: 2));
        anna.Receive();
        game.Join("room of anna");
        TestServer.RunUntil(() => game.Players.Count == 2);
        anna.Dispose();
        // Anna stays in the list at the same place and is only marked as not connected. Meanwhile
        // the lead passes to the game.
        TestServer.RunUntil(() => !game.Players[0].IsConnected);
        Assert.True(game.IsLeader);

        using TestClient again = Other("anna");
        // The room has two seats and both are taken. She gets in only because one of them is still
        // hers, and with number 1 the lead returns to her.
        again.Send(new RoomRequest(RoomProtocol.Join, "room of anna", "1"));
        Assert.Equal(1, again.Receive<RoomState>().OwnNumber);
        TestServer.RunUntil(() => game.Players[0].IsConnected);
        Assert.False(game.IsLeader);
        bool hasReturned = false;
        game.Entered.Add(() => hasReturned = true);
        // The game enters again over a new connection. There must still be two players, as a
        // second seat for the same one would make three.
        game.ReplaceConnection();
        TestServer.RunUntil(() => hasReturned);
        Assert.Equal(2, game.Players.Count);
        // Leaving on purpose gives the lead to the game for good, without waiting for a return.
        again.LeaveRoom();
        TestServer.RunUntil(() => game.IsLeader);

        bool isLost = false;
        game.ConnectionLost.Add(() => isLost = true);
        server.Stop();
        TestServer.RunUntil(() => isLost);
    }

    [Fact]
    public void Only_a_player_who_stays_away_loses_the_seat()
    {
        using TestServer quick = new(matchPace: 15, matchPatience: 0.5);
        using TestClient host = new(quick, RoomProtocol.Path, "host");
        host.Send(new RoomRequest(RoomProtocol.Create, "room", "1", SeatCount: 3));
        host.Receive();
        // Enter has read the answer before the client is disposed, so Anna is certain to have had
        // a seat when her connection ends.
        Enter("anna").Dispose();
        // A notice that still names the player means that the seat is kept. Once it is given away,
        // the player in it is null, as checked at the end.
        Assert.False(host.Receive<RoomEvent>(RoomProtocol.PlayerLeft).Player!.IsConnected);
        using TestClient returned = Enter("anna");
        Enter("bert").Dispose();
        Assert.Equal("bert", host.Receive<RoomEvent>(RoomProtocol.PlayerLeft).Player!.PlayerId);
        // The time limit of the player who has returned was over before this one.
        RoomEvent freed = host.Receive<RoomEvent>(RoomProtocol.PlayerLeft);
        // The host has number 1, Anna 2 and Bert 3. Had Anna's return not stopped her time limit,
        // number 2 would have been freed first.
        Assert.Equal((3, null), (freed.PlayerNumber, freed.Player));

        TestClient Enter(string name)
        {
            TestClient player = new(quick, RoomProtocol.Path, name);
            player.Send(new RoomRequest(RoomProtocol.Join, "room", "1"));
            player.Receive();
            return player;
        }
    }

    [Fact]
    public void Search_does_not_lead_into_a_room_whose_players_have_gone()
    {
        TestClient anna = Other("anna");
        anna.Send(Search(7));
        // Remembered to prove that the game is led elsewhere, though the room has the same filter.
        string left = anna.Receive<RoomState>().Name;
        using TestClient berta = Other("berta");
        berta.Send(new RoomRequest(RoomProtocol.Join, left, "1"));
        berta.Receive();
        anna.Dispose();
        Assert.Equal(RoomProtocol.PlayerLeft, berta.Receive<RoomEvent>().MessageCode);
        berta.LeaveRoom();
        // Berta's exit must be complete before the game searches. After that only the seat of Anna
        // is left, who lost her connection and might return.
        Assert.Equal(RoomProtocol.Left, berta.Receive<RoomEvent>().MessageCode);
        game.Search([7], 2);
        TestServer.RunUntil(() => game.Room != null);
        Assert.NotEqual(left, game.Room!.Name);
    }

    [Fact]
    public void Client_is_told_when_its_player_enters_another_room_from_elsewhere()
    {
        using TestClient here = Other("anna"),
            elsewhere = Other("anna");
        here.Send(Search(7));
        here.Receive();
        // A player can be in one room only, so entering the second one removes him from the first,
        // and the older connection is told so.
        elsewhere.Send(Search(8));
        elsewhere.Receive();
        Assert.Equal(RoomProtocol.Left, here.Receive<RoomEvent>().MessageCode);
    }

    /// <summary>
    /// Both values are valid JSON in form. The first is half of a surrogate pair, which cannot be
    /// written as text. The second is nested almost as deeply as System.Text.Json allows by
    /// default, 64 levels, and each object around it in a message to others adds one more.
    /// </summary>
    [Theory]
    [InlineData("\"\\ud800\"")]
    [InlineData(
        "[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]"
    )]
    public void Value_that_cannot_be_passed_on_does_not_keep_others_from_joining_the_room(string value)
    {
        using TestClient anna = Other("anna");
        anna.Send(new RoomRequest(RoomProtocol.Create, "room of anna", "1", SeatCount: 2));
        anna.Receive();
        // Written by hand, as the serializer would not produce such values. In a string with two
        // dollar signs, double braces enclose a value and single ones are plain text, so the
        // closing braces at the end are kept apart by spaces.
        anna.SendText($$"""{"c":{{RoomProtocol.ChangeSelf}},"values":{"life":{{value}} } }""");
        anna.Send(
            new RoomRequest(
                RoomProtocol.ChangeSelf,
                ChangedValues: new() { ["ship"] = JsonSerializer.SerializeToElement(3) }
            )
        );
        // The answer to the harmless change shows that the server has dealt with the bad value
        // before it and still listens to Anna.
        Assert.Contains("ship", anna.Receive(), StringComparison.Ordinal);
        // Whoever joins receives the values of the players already there, so a bad one that had
        // been kept would do its damage here.
        game.Join("room of anna");
        TestServer.RunUntil(() => game.Players.Count == 2);
    }

    /// <summary>
    /// Sends altered and truncated messages from players who are in a room. Other players must still find each other.
    /// </summary>
    [Fact]
    public void Malformed_WebSocket_messages_do_not_affect_other_players()
    {
        // The fixed seed gives the same messages in each run, so a failure can be repeated.
        Random random = new(3);
        string[] sound =
        [
            JsonSerializer.Serialize(Search(7)),
            JsonSerializer.Serialize(
                new RoomRequest(
                    RoomProtocol.ChangeSelf,
                    ChangedValues: new() { ["life"] = JsonSerializer.SerializeToElement(3) }
                )
            ),
            JsonSerializer.Serialize(new RoomRequest(RoomProtocol.ChangeRoom, Filters: [7], IsOpen: true)),
            JsonSerializer.Serialize(
                new SocialRequest(SocialProtocol.SendPrivateMessage, RecipientId: "anna", Text: "hello")
            ),
        ];
        // Both paths get the same mixture, so each one also receives requests meant for the other.
        foreach (string path in new[] { RoomProtocol.Path, SocialProtocol.Path })
        {
            for (int visitor = 0; visitor < 6; visitor++)
            {
                using TestClient mallory = new(server, path, "mallory-" + visitor);
                // Enters a room with an intact search first, so that the changes after it come
                // from a player who has a seat.
                mallory.SendText(sound[0]);
                for (int turn = 0; turn < 200; turn++)
                {
                    char[] text = sound[random.Next(sound.Length)].ToCharArray();
                    // Replaces 0 to 3 characters with printable ASCII ones, as the upper bounds 4
                    // and 127 are exclusive. The text often stays almost valid and gets past the
                    // first checks.
                    for (int changes = random.Next(4); changes > 0; changes--)
                        text[random.Next(text.Length)] = (char)random.Next(32, 127);
                    // Every third message is also cut, to at least one character and at most one
                    // less than its length.
                    mallory.SendText(new string(text, 0, turn % 3 == 0 ? random.Next(1, text.Length) : text.Length));
                }
            }
        }
        // Filter 3 differs from the 7 in the intact messages, so the game and Anna should meet in
        // a room of their own.
        game.Search([3], 2);
        TestServer.RunUntil(() => game.Room != null);
        using TestClient anna = Other("anna");
        anna.Send(Search(3));
        Assert.Equal(game.Room!.Name, anna.Receive<RoomState>().Name);
    }

    [Fact]
    public void Refused_room_requests_state_the_reason()
    {
        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        TestClient berta = server.ConnectAs(RoomProtocol.Path, "berta");
        TestClient carla = server.ConnectAs(RoomProtocol.Path, "carla");
        // Carla sends each request that must fail and never gets a seat. The reason comes as a
        // number in EventCode of the refusal.
        RoomRefusal Refused(int what, string name, string version = "1", MatchTerms? terms = null)
        {
            carla.Send(new RoomRequest(what, name, version, SeatCount: 2, Terms: terms));
            RoomEvent news = carla.Receive<RoomEvent>();
            Assert.Equal(RoomProtocol.Refused, news.MessageCode);
            return (RoomRefusal)news.EventCode;
        }
        MatchTerms terms = new(MatchKind.PvP1vs1, RoomCode: "4711");
        anna.Send(new RoomRequest(RoomProtocol.Create, "4711", "1", SeatCount: 2, Terms: terms));
        anna.Receive();
        Assert.Equal(RoomRefusal.NotFound, Refused(RoomProtocol.Join, "4712"));
        Assert.Equal(RoomRefusal.OtherVersion, Refused(RoomProtocol.Join, "4711", version: "2"));
        Assert.Equal(RoomRefusal.NameTaken, Refused(RoomProtocol.Create, "4711", terms: terms));
        // The copy differs from valid terms only in the stake, and the name 4713 is free, so
        // nothing else can cause the refusal.
        Assert.Equal(
            RoomRefusal.InvalidRequest,
            Refused(RoomProtocol.Create, "4713", terms: terms with { Stake = 777 })
        );
        Assert.Equal(
            RoomRefusal.InvalidRequest,
            Refused(RoomProtocol.Create, "4713", terms: terms with { RoomCode = new string('x', 20_000) })
        );
        berta.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        berta.Receive();
        // Berta took the second seat, so even looking the room up, without joining, reports that
        // it is full.
        Assert.Equal(RoomRefusal.Full, Refused(RoomProtocol.LookUpRoom, "4711"));
        berta.LeaveRoom();
        anna.LeaveRoom();
        // News about Berta may be waiting before the answer to Anna's own exit, so messages are
        // read until that one comes.
        while (anna.Receive<RoomEvent>().MessageCode != RoomProtocol.Left) { }
        // A room that has existed is reported as closed, while 4712, which never did, was not
        // found.
        Assert.Equal(RoomRefusal.Closed, Refused(RoomProtocol.Join, "4711"));

        anna.Send(
            new RoomRequest(
                RoomProtocol.Search,
                Version: "1",
                SeatCount: 2,
                Filters: [1],
                Terms: new(MatchKind.PvP1vs1)
            )
        );
        string searched = anna.Receive<RoomState>(RoomProtocol.Entered).Name;
        anna.LeaveRoom();
        anna.Receive<RoomEvent>(RoomProtocol.Left);
        // The same must hold for a room opened by a search, whose name was chosen by the server.
        Assert.Equal(RoomRefusal.Closed, Refused(RoomProtocol.Join, searched));
    }
}
