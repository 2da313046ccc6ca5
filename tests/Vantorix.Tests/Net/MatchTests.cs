using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Tests the server's decisions about a match, through the messages that clients receive.</summary>
public class MatchTests : IDisposable
{
    const int Filter = 1010;

    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    TestClient Connect(string name) => server.ConnectAs(RoomDoor.Path, name);

    static RoomNews WaitForMessage(TestClient visitor, Func<RoomNews, bool> wanted)
    {
        while (true)
        {
            if (visitor.Receive<RoomNews>() is var news && wanted(news))
                return news;
        }
    }

    static MatchState WaitForPhase(TestClient visitor, MatchPhase phase) =>
        StateIn(WaitForMessage(visitor, news => StateIn(news)?.phase == phase))!;

    static MatchState? StateIn(RoomNews news) =>
        news.values?.TryGetValue(MatchState.Key, out JsonElement state) == true
            ? state.Deserialize<MatchState>()
            : null;

    static void SendValue(TestClient visitor, string key, object value) =>
        visitor.Send(
            new RoomWish(RoomDoor.ChangeSelf, values: new() { [key] = JsonSerializer.SerializeToElement(value) })
        );

    [Fact]
    public void Simulated_player_gives_up_its_seat_for_a_real_one_and_invalid_progress_is_ignored()
    {
        RoomWish search = new(RoomDoor.Search, version: "1", seats: 2, filters: [Filter], terms: new(PVPType.PvP1vs1));
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(search);
        int company = WaitForMessage(anna, static news => news.c == RoomDoor.Came).number;
        berta.Send(search);
        Assert.Equal(company, WaitForMessage(anna, static news => news.c == RoomDoor.Went).number);

        MatchState loading = WaitForPhase(anna, MatchPhase.Loading);
        Assert.Equal([1, 3], loading.sides.SelectMany(static side => side));
        // A match id must never be a valid player id. Otherwise, a player with that id could change the result in the
        // records of others.
        Assert.False(Server.Authenticator.IsValidId(loading.id));
        SendValue(anna, MatchWords.Ready, loading.id);
        SendValue(berta, MatchWords.Ready, loading.id);
        WaitForPhase(anna, MatchPhase.Flying);

        MatchRun first = new(1, loading.id, 1, 0.2, 0.2, 3);
        MatchRun[] unsound =
        [
            first with
            {
                wave = 2,
            },
            first with
            {
                n = 2,
                match = "another",
            },
            first with
            {
                n = 3,
                wave = 30,
            },
            first with
            {
                n = 4,
                lives = 9,
            },
        ];
        foreach (MatchRun run in (MatchRun[])[first, .. unsound, first with { n = 5, lives = 2 }])
            SendValue(berta, MatchRun.Key, run);
        berta.Send(
            new RoomWish(
                RoomDoor.ChangeRoom,
                values: new() { [MatchState.Key] = JsonSerializer.SerializeToElement(MatchState.None) }
            )
        );
        int[] heard =
        [
            .. Enumerable
                .Range(0, 2)
                .Select(_ =>
                    WaitForMessage(
                        anna,
                        static news => news.c == RoomDoor.PlayerChanged && news.values!.ContainsKey(MatchRun.Key)
                    )
                        .values![MatchRun.Key]
                        .Deserialize<MatchRun>()!
                        .n
                ),
        ];
        Assert.Equal([1, 5], heard);

        berta.Send(new RoomWish(RoomDoor.Leave));
        MatchState over = WaitForPhase(anna, MatchPhase.Over);
        Assert.Equal((MatchEnd.Alone, MatchExit.Left), (over.end, over.exits[3]));
        Assert.Equal([1], over.winners);
        berta.Send(new RoomWish(RoomDoor.Settle, loading.id));
        Assert.Equal(
            MatchOutcome.Lost,
            (MatchOutcome)WaitForMessage(berta, static news => news.c == RoomDoor.Settled).code
        );
        PvPUserHistory told = server
            .Ask<ReadPvPUserHistoryResponse>("berta", new ReadPvPUserHistoryRequest { id = "anna", limit = 9 })
            .records.Single();
        Assert.Equal(
            (MatchOutcome.Won, "anna berta"),
            (told.outcome, string.Join(' ', told.flyers.Select(static flyer => flyer.id)))
        );

        // The points of a match count once, even if the season has ended in the meantime. Half of the old points are
        // left then.
        int Points(int season, int points, string match)
        {
            server.Ask<UpdatePvPLeaderboardResponse>(
                "anna",
                new UpdatePvPLeaderboardRequest
                {
                    season = season,
                    match = match,
                    change = 20,
                    score = new() { pvpPoint = points },
                }
            );
            return server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest()).mine!.pvpPoint;
        }
        int season = server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest()).seasonId;
        server.Ask<UpdatePvPLeaderboardResponse>(
            "anna",
            new UpdatePvPLeaderboardRequest
            {
                season = season,
                score = new() { pvpPoint = 100 },
            }
        );
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(new DateTime(now.Year, now.Month, 2, 0, 0, 0, DateTimeKind.Utc).AddMonths(1) - now);
        Assert.Equal([70, 70], new[] { Points(season, 120, loading.id), Points(season, 120, loading.id) });
        // A player's points can only rise by a match that the player has flown.
        Assert.Equal(
            [70, 70, 60],
            new[] { Points(season + 1, 9000, ""), Points(season + 1, 9000, "never flown"), Points(season + 1, 60, "") }
        );
    }

    [Fact]
    public void Match_among_friends_is_called_off_if_one_of_them_leaves_while_it_loads()
    {
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: new(PVPType.PvP1vs1, code: "4711")));
        anna.Receive();
        berta.Send(new RoomWish(RoomDoor.Join, "4711", "1"));
        string match = WaitForPhase(anna, MatchPhase.Loading).id;
        berta.Send(new RoomWish(RoomDoor.Leave));
        // From the time in this last message, the client can tell whether the room has expired.
        Assert.InRange(WaitForMessage(berta, static news => news.c == RoomDoor.Left).t, 1000, 60_000);
        Assert.Equal(MatchEnd.CalledOff, WaitForPhase(anna, MatchPhase.Over).end);
        foreach (TestClient player in server.Visitors)
        {
            player.Send(new RoomWish(RoomDoor.Settle, match));
            Assert.Equal(
                MatchOutcome.CalledOff,
                (MatchOutcome)WaitForMessage(player, static news => news.c == RoomDoor.Settled).code
            );
        }
    }

    /// <summary>
    /// The server's own connection may be down. A player who was cut off first, or whose game restarted first, must
    /// then lose no more than the other. But nobody can save a stake from simulated players by leaving: neither two
    /// friends who are behind, nor one who leads after the other has lost all ships.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, false, MatchOutcome.CalledOff)]
    [InlineData(PVPType.PvP1vs1, true, MatchOutcome.CalledOff)]
    [InlineData(PVPType.PvP2vs2, false, MatchOutcome.Lost)]
    [InlineData(PVPType.PvP1vs3, false, MatchOutcome.Lost)]
    public void Match_that_all_players_drop_out_of_is_called_off_except_against_simulated_players(
        PVPType kind,
        bool beginsAnew,
        MatchOutcome expected
    )
    {
        server.MatchPace = 10;
        server.Restart();
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: new(kind, code: "4711")));
        anna.Receive();
        berta.Send(new RoomWish(RoomDoor.Join, "4711", "1"));
        string match = WaitForPhase(anna, MatchPhase.Loading).id;
        SendValue(anna, MatchWords.Ready, match);
        SendValue(berta, MatchWords.Ready, match);
        WaitForPhase(anna, MatchPhase.Flying);
        if (kind == PVPType.PvP2vs2)
            WaitForMessage(
                anna,
                static news =>
                    news.values?.TryGetValue(MatchRun.Key, out JsonElement run) == true
                    && run.Deserialize<MatchRun>()!.wave > 1
            );
        if (kind == PVPType.PvP1vs3)
        {
            SendValue(anna, MatchRun.Key, new MatchRun(1, match, 2, 0, 0, 1));
            SendValue(berta, MatchRun.Key, new MatchRun(1, match, 1, 0, 0, 0));
            WaitForMessage(anna, static news => StateIn(news)?.exits.ContainsKey(2) == true);
        }
        berta.Dispose();
        Thread.Sleep(500);
        anna.Dispose();
        if (beginsAnew)
            Connect("berta").Send(new RoomWish(RoomDoor.Settle, match));
        MatchOutcome? OutcomeOf(string player) => server.Find<Server.MatchHistory>(player)?.Matches[0].Record.outcome;
        TestServer.WaitUntil(() => OutcomeOf("anna") != null && OutcomeOf("berta") != null);
        Assert.Equal((expected, expected), (OutcomeOf("anna"), OutcomeOf("berta")));
    }

    /// <summary>
    /// The chosen client may be asleep, or send a harmful level. The next one gets its turn while the others are still
    /// waiting.
    /// </summary>
    [Fact]
    public void Next_client_is_asked_for_the_level_if_the_first_one_provides_none_or_an_invalid_one()
    {
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        foreach (TestClient player in server.Visitors)
        {
            player.Send(
                new RoomWish(RoomDoor.Search, version: "1", seats: 2, filters: [Filter], terms: new(PVPType.PvP1vs1))
            );
            player.Receive();
        }
        MatchState Led(int by) => StateIn(WaitForMessage(berta, news => StateIn(news)?.leader == by))!;
        void Bring(TestClient player, PvPLevelData?[]? waves, string match) =>
            player.Send(
                new RoomWish(
                    RoomDoor.ChangeRoom,
                    values: new() { [MatchLevel.Key] = JsonSerializer.SerializeToElement(new { match, waves }) }
                )
            );
        string match = Led(by: 1).id;
        foreach (PvPLevelData?[]? harmful in (PvPLevelData?[]?[])[null, [], [null], [new(0, 1)], [new(4, 1, B: true)]])
            Bring(anna, harmful, match);
        Bring(anna, [new(4, 1)], "another");
        Led(by: 2);
        Bring(berta, [new(4, 2)], match);
        Assert.Equal(
            2,
            WaitForMessage(anna, static news => news.values?.ContainsKey(MatchLevel.Key) == true)
                .values![MatchLevel.Key]
                .Deserialize<MatchLevel>()!
                .waves.Single()
                .W
        );
        Bring(anna, [new(4, 3)], match);
        foreach (TestClient player in server.Visitors)
            SendValue(player, MatchWords.Ready, match);
        while (anna.Receive<RoomNews>() is var news && StateIn(news)?.phase != MatchPhase.Flying)
            Assert.False(news.values?.ContainsKey(MatchLevel.Key));
    }

    /// <summary>
    /// Friends who want to play as a team or against each other need not find more players: simulated ones take the
    /// other seats.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP2vs2, false, true, 2)]
    [InlineData(PVPType.PvP2vs2, true, false, 2)]
    [InlineData(PVPType.PvP1vs3, false, false, 1)]
    public void Two_friends_are_enough_for_a_match_of_four(PVPType kind, bool isAgainst, bool areMates, int team)
    {
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 4, terms: new(kind, code: "4711")));
        anna.Receive();
        berta.Send(new RoomWish(RoomDoor.Join, "4711", "1"));
        if (isAgainst)
            SendValue(berta, MatchSides.Key, 1);
        int[][] sides = WaitForPhase(anna, MatchPhase.Loading).sides;
        Assert.Equal((true, areMates, team), (sides[0].Contains(1), sides[0].Contains(2), sides[1].Length));
    }

    [Fact]
    public void Room_that_gathers_for_a_rematch_resets_all_exits_and_readmits_players_who_have_left()
    {
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        TestClient carla = Connect("carla");
        TestClient dora = Connect("dora");
        anna.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 4, terms: new(PVPType.PvP1vs3, code: "4711")));
        anna.Receive();
        foreach (TestClient friend in (TestClient[])[berta, carla, dora])
            friend.Send(new RoomWish(RoomDoor.Join, "4711", "1"));
        string match = WaitForPhase(anna, MatchPhase.Loading).id;
        foreach (TestClient player in server.Visitors)
            SendValue(player, MatchWords.Ready, match);
        WaitForPhase(anna, MatchPhase.Flying);
        SendValue(anna, MatchRun.Key, new MatchRun(1, match, 1, 0, 0, 0));
        WaitForMessage(anna, static news => StateIn(news)?.exits.ContainsKey(1) == true);
        SendValue(anna, MatchWords.Again, match);
        carla.Send(new RoomWish(RoomDoor.Leave));
        dora.Send(new RoomWish(RoomDoor.Leave));
        WaitForPhase(berta, MatchPhase.Over);
        SendValue(berta, MatchWords.Again, match);
        Assert.Empty(WaitForPhase(anna, MatchPhase.Gathering).exits);

        TestClient asks = server.ConnectAs(SocialDoor.Path, "carla");
        TestClient waits = server.ConnectAs(SocialDoor.Path, "anna");
        asks.Send(new SocialRequest(SocialDoor.Login, n: "Carla"));
        waits.Send(new SocialRequest(SocialDoor.Login, n: "Anna"));
        waits.Receive();
        asks.Send(new SocialRequest(SocialDoor.InvitePvP, oK: "anna", r: "1", terms: new(PVPType.PvPSocketInvite)));
        Assert.Equal("4711", asks.Receive<InvitePvPRes>(SocialDoor.Accepted).r);
    }

    /// <summary>At least one of two simulated players declines a rematch after the third match at the latest.</summary>
    [Fact]
    public void Rematch_among_friends_does_not_wait_for_simulated_players_who_want_none()
    {
        server.MatchPace = 20;
        server.Restart();
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 4, terms: new(PVPType.PvP2vs2, code: "4711")));
        anna.Receive();
        berta.Send(new RoomWish(RoomDoor.Join, "4711", "1"));
        for (int flown = 0; flown < 3; flown++)
        {
            string match = WaitForPhase(anna, MatchPhase.Loading).id;
            void Both(string key, object value) =>
                Array.ForEach([anna, berta], player => SendValue(player, key, value));
            Both(MatchWords.Ready, match);
            WaitForPhase(anna, MatchPhase.Flying);
            Both(MatchRun.Key, new MatchRun(1, match, 1, 0, 0, 0));
            MatchState over = WaitForPhase(anna, MatchPhase.Over);
            Both(MatchWords.Again, match);
            Assert.InRange(WaitForPhase(anna, MatchPhase.Gathering).since, over.since, over.until - 1);
        }
    }
}
