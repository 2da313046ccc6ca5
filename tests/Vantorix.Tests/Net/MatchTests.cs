using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Tests the server's decisions about a match, through the messages that clients receive.</summary>
public class MatchTests : IDisposable
{
    const int Filter = 1010;

    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    TestClient Connect(string name) => server.ConnectAs(RoomProtocol.Path, name);

    static RoomEvent WaitForMessage(TestClient visitor, Func<RoomEvent, bool> wanted)
    {
        while (true)
        {
            if (visitor.Receive<RoomEvent>() is var news && wanted(news))
                return news;
        }
    }

    static MatchState? StateIn(RoomEvent news) =>
        news.ChangedValues?.TryGetValue(MatchState.Key, out JsonElement state) == true
            ? state.Deserialize<MatchState>()
            : null;

    [Fact]
    public void Simulated_player_gives_up_its_seat_for_a_real_one_and_invalid_progress_is_ignored()
    {
        RoomRequest search = new(
            RoomProtocol.Search,
            Version: "1",
            SeatCount: 2,
            Filters: [Filter],
            Terms: new(MatchKind.PvP1vs1)
        );
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(search);
        int company = WaitForMessage(anna, static news => news.MessageCode == RoomProtocol.PlayerJoined).PlayerNumber;
        berta.Send(search);
        Assert.Equal(
            company,
            WaitForMessage(anna, static news => news.MessageCode == RoomProtocol.PlayerLeft).PlayerNumber
        );

        MatchState loading = anna.WaitForPhase(MatchPhase.Loading);
        Assert.Equal([1, 3], loading.Teams.SelectMany(static side => side));
        // A match id must never be a valid player id. Otherwise, a player with that id could change the result in the
        // records of others.
        Assert.False(Server.Authenticator.IsValidId(loading.Id));
        anna.SetOwnValue(MatchValueKeys.Ready, loading.Id);
        berta.SetOwnValue(MatchValueKeys.Ready, loading.Id);
        anna.WaitForPhase(MatchPhase.Flying);

        // Most of so many emotes at once are dropped.
        for (int number = 1; number <= 10; number++)
            berta.SetOwnValue(MatchEmote.Key, new MatchEmote(number, MatchEmote.Laugh));
        berta.SetOwnValue("last", true);
        int emoteCount = 0;
        WaitForMessage(
            anna,
            news =>
            {
                emoteCount += news.ChangedValues?.ContainsKey(MatchEmote.Key) == true ? 1 : 0;
                return news.ChangedValues?.ContainsKey("last") == true;
            }
        );
        Assert.InRange(emoteCount, 1, 5);

        MatchProgress first = new(1, loading.Id, 1, 0.2, 0.2, 3);
        MatchProgress[] unsound =
        [
            first with
            {
                Wave = 2,
            },
            first with
            {
                SequenceNumber = 2,
                MatchId = "another",
            },
            first with
            {
                SequenceNumber = 3,
                Wave = 30,
            },
            first with
            {
                SequenceNumber = 4,
                ShipsLeft = 9,
            },
        ];
        foreach (
            MatchProgress run in (MatchProgress[])[first, .. unsound, first with { SequenceNumber = 5, ShipsLeft = 2 }]
        )
            berta.SetOwnValue(MatchProgress.Key, run);
        berta.Send(
            new RoomRequest(
                RoomProtocol.ChangeRoom,
                ChangedValues: new() { [MatchState.Key] = JsonSerializer.SerializeToElement(MatchState.None) }
            )
        );
        int[] heard =
        [
            .. Enumerable
                .Range(0, 2)
                .Select(_ =>
                    WaitForMessage(
                        anna,
                        static news =>
                            news.MessageCode == RoomProtocol.PlayerChanged
                            && news.ChangedValues!.ContainsKey(MatchProgress.Key)
                    )
                        .ChangedValues![MatchProgress.Key]
                        .Deserialize<MatchProgress>()!
                        .SequenceNumber
                ),
        ];
        Assert.Equal([1, 5], heard);

        berta.LeaveRoom();
        MatchState over = anna.WaitForPhase(MatchPhase.Over);
        Assert.Equal((MatchEnd.OnlyOneTeamLeft, MatchExit.Left), (over.EndReason, over.Exits[3]));
        Assert.Equal([1], over.Winners);
        berta.Send(new RoomRequest(RoomProtocol.AskForResult, loading.Id));
        Assert.Equal(
            MatchOutcome.Lost,
            (MatchOutcome)WaitForMessage(berta, static news => news.MessageCode == RoomProtocol.MatchResult).EventCode
        );
        MatchHistoryEntry told = server
            .Ask<ReadPlayedMatchesResponse>("berta", new ReadPlayedMatchesRequest { PlayerId = "anna", MaxCount = 9 })
            .Matches.Single();
        Assert.Equal(
            (MatchOutcome.Won, "anna berta"),
            (told.Outcome, string.Join(' ', told.Participants.Select(static flyer => flyer.PlayerId)))
        );

        // The points of a match count once, even if the season has ended in the meantime. Half of the old points are
        // left then.
        int Points(int season, int points, string match)
        {
            server.Ask<ReportMatchPointsResponse>(
                "anna",
                new ReportMatchPointsRequest
                {
                    Season = season,
                    MatchId = match,
                    PointChange = 20,
                    Score = new() { Points = points },
                }
            );
            return server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest()).OwnScore!.Points;
        }
        int season = server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest()).RunningSeason;
        server.Ask<ReportMatchPointsResponse>(
            "anna",
            new ReportMatchPointsRequest
            {
                Season = season,
                Score = new() { Points = 100 },
            }
        );
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(new DateTime(now.Year, now.Month, 2, 0, 0, 0, DateTimeKind.Utc).AddMonths(1) - now);
        Assert.Equal([70, 70], new[] { Points(season, 120, loading.Id), Points(season, 120, loading.Id) });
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
        anna.Send(
            new RoomRequest(
                RoomProtocol.Create,
                "4711",
                "1",
                SeatCount: 2,
                Terms: new(MatchKind.PvP1vs1, RoomCode: "4711")
            )
        );
        anna.Receive();
        berta.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        string match = anna.WaitForPhase(MatchPhase.Loading).Id;
        berta.LeaveRoom();
        // From the time in this last message, the client can tell whether the room has expired.
        Assert.InRange(
            WaitForMessage(berta, static news => news.MessageCode == RoomProtocol.Left).RoomTime,
            1000,
            60_000
        );
        Assert.Equal(MatchEnd.CalledOff, anna.WaitForPhase(MatchPhase.Over).EndReason);
        foreach (TestClient player in server.Visitors)
        {
            player.Send(new RoomRequest(RoomProtocol.AskForResult, match));
            Assert.Equal(
                MatchOutcome.CalledOff,
                (MatchOutcome)
                    WaitForMessage(player, static news => news.MessageCode == RoomProtocol.MatchResult).EventCode
            );
        }
    }

    /// <summary>
    /// The server's own connection may be down. A player who was cut off first, or whose game restarted first, must
    /// then lose no more than the other. But nobody can save a stake from simulated players by leaving: neither two
    /// friends who are behind, nor one who leads after the other has lost all ships.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, false, MatchOutcome.CalledOff)]
    [InlineData(MatchKind.PvP1vs1, true, MatchOutcome.CalledOff)]
    [InlineData(MatchKind.PvP2vs2, false, MatchOutcome.Lost)]
    [InlineData(MatchKind.PvP1vs3, false, MatchOutcome.Lost)]
    public void Match_that_all_players_drop_out_of_is_called_off_except_against_simulated_players(
        MatchKind kind,
        bool beginsAnew,
        MatchOutcome expected
    )
    {
        server.MatchPace = 10;
        server.Restart();
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(new RoomRequest(RoomProtocol.Create, "4711", "1", SeatCount: 2, Terms: new(kind, RoomCode: "4711")));
        anna.Receive();
        berta.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        string match = anna.WaitForPhase(MatchPhase.Loading).Id;
        anna.SetOwnValue(MatchValueKeys.Ready, match);
        berta.SetOwnValue(MatchValueKeys.Ready, match);
        anna.WaitForPhase(MatchPhase.Flying);
        if (kind == MatchKind.PvP2vs2)
            WaitForMessage(
                anna,
                static news =>
                    news.ChangedValues?.TryGetValue(MatchProgress.Key, out JsonElement run) == true
                    && run.Deserialize<MatchProgress>()!.Wave > 1
            );
        if (kind == MatchKind.PvP1vs3)
        {
            anna.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 2, 0, 0, 1));
            berta.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
            WaitForMessage(anna, static news => StateIn(news)?.Exits.ContainsKey(2) == true);
        }
        berta.Dispose();
        Thread.Sleep(500);
        anna.Dispose();
        if (beginsAnew)
            Connect("berta").Send(new RoomRequest(RoomProtocol.AskForResult, match));
        MatchOutcome? OutcomeOf(string player) => server.Find<Server.MatchHistory>(player)?.Matches[0].Match.Outcome;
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
                new RoomRequest(
                    RoomProtocol.Search,
                    Version: "1",
                    SeatCount: 2,
                    Filters: [Filter],
                    Terms: new(MatchKind.PvP1vs1)
                )
            );
            player.Receive();
        }
        MatchState Led(int by) => StateIn(WaitForMessage(berta, news => StateIn(news)?.LeaderNumber == by))!;
        void Bring(TestClient player, MatchWave?[]? waves, string match) =>
            player.Send(
                new RoomRequest(
                    RoomProtocol.ChangeRoom,
                    ChangedValues: new() { [MatchWaves.Key] = JsonSerializer.SerializeToElement(new { match, waves }) }
                )
            );
        string match = Led(by: 1).Id;
        foreach (MatchWave?[]? harmful in (MatchWave?[]?[])[null, [], [null], [new(0, 1)], [new(4, 1, IsBoss: true)]])
            Bring(anna, harmful, match);
        Bring(anna, [new(4, 1)], "another");
        Led(by: 2);
        Bring(berta, [new(4, 2)], match);
        Assert.Equal(
            2,
            WaitForMessage(anna, static news => news.ChangedValues?.ContainsKey(MatchWaves.Key) == true)
                .ChangedValues![MatchWaves.Key]
                .Deserialize<MatchWaves>()!
                .Waves.Single()
                .WaveOrDifficulty
        );
        Bring(anna, [new(4, 3)], match);
        foreach (TestClient player in server.Visitors)
            player.SetOwnValue(MatchValueKeys.Ready, match);
        while (anna.Receive<RoomEvent>() is var news && StateIn(news)?.Phase != MatchPhase.Flying)
            Assert.False(news.ChangedValues?.ContainsKey(MatchWaves.Key));
    }

    /// <summary>
    /// Friends who want to play as a team or against each other need not find more players: simulated ones take the
    /// other seats.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP2vs2, false, true, 2)]
    [InlineData(MatchKind.PvP2vs2, true, false, 2)]
    [InlineData(MatchKind.PvP1vs3, false, false, 1)]
    public void Two_friends_are_enough_for_a_match_of_four(MatchKind kind, bool isAgainst, bool areMates, int team)
    {
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(new RoomRequest(RoomProtocol.Create, "4711", "1", SeatCount: 4, Terms: new(kind, RoomCode: "4711")));
        anna.Receive();
        berta.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        if (isAgainst)
            berta.SetOwnValue(MatchTeams.TeamKey, 1);
        int[][] sides = anna.WaitForPhase(MatchPhase.Loading).Teams;
        Assert.Equal((true, areMates, team), (sides[0].Contains(1), sides[0].Contains(2), sides[1].Length));
    }

    [Fact]
    public void Room_that_gathers_for_a_rematch_resets_all_exits_and_readmits_players_who_have_left()
    {
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        TestClient carla = Connect("carla");
        TestClient dora = Connect("dora");
        anna.Send(
            new RoomRequest(
                RoomProtocol.Create,
                "4711",
                "1",
                SeatCount: 4,
                Terms: new(MatchKind.PvP1vs3, RoomCode: "4711")
            )
        );
        anna.Receive();
        foreach (TestClient friend in (TestClient[])[berta, carla, dora])
            friend.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        string match = anna.WaitForPhase(MatchPhase.Loading).Id;
        foreach (TestClient player in server.Visitors)
            player.SetOwnValue(MatchValueKeys.Ready, match);
        anna.WaitForPhase(MatchPhase.Flying);
        anna.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
        WaitForMessage(anna, static news => StateIn(news)?.Exits.ContainsKey(1) == true);
        anna.SetOwnValue(MatchValueKeys.Rematch, match);
        carla.LeaveRoom();
        dora.LeaveRoom();
        berta.WaitForPhase(MatchPhase.Over);
        berta.SetOwnValue(MatchValueKeys.Rematch, match);
        Assert.Empty(anna.WaitForPhase(MatchPhase.Gathering).Exits);

        TestClient asks = server.ConnectFriend("carla");
        server.ConnectFriend("anna");
        asks.InviteToMatch("anna", new(MatchKind.PvP1vs1Friend));
        Assert.Equal("4711", asks.Receive<MatchInvitationMessage>(SocialProtocol.InvitationAccepted).RoomName);
    }

    /// <summary>At least one of two simulated players declines a rematch after the third match at the latest.</summary>
    [Fact]
    public void Rematch_among_friends_does_not_wait_for_simulated_players_who_want_none()
    {
        server.MatchPace = 20;
        server.Restart();
        TestClient anna = Connect("anna");
        TestClient berta = Connect("berta");
        anna.Send(
            new RoomRequest(
                RoomProtocol.Create,
                "4711",
                "1",
                SeatCount: 4,
                Terms: new(MatchKind.PvP2vs2, RoomCode: "4711")
            )
        );
        anna.Receive();
        berta.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        for (int flown = 0; flown < 3; flown++)
        {
            string match = anna.WaitForPhase(MatchPhase.Loading).Id;
            void Both(string key, object value) =>
                Array.ForEach([anna, berta], player => player.SetOwnValue(key, value));
            // Each match needs a level and confirmations of its own. Every message lets the match go on if it can.
            anna.Send(
                new RoomRequest(
                    RoomProtocol.ChangeRoom,
                    ChangedValues: new()
                    {
                        [MatchWaves.Key] = JsonSerializer.SerializeToElement(
                            new MatchWaves(match, [new(4, flown + 1)])
                        ),
                    }
                )
            );
            anna.SetOwnValue("next", match);
            anna.SetOwnValue("next", match);
            bool hasLevel = false;
            int echoCount = 0;
            WaitForMessage(
                anna,
                news =>
                {
                    Assert.NotEqual(MatchPhase.Flying, StateIn(news)?.Phase);
                    hasLevel |= news.ChangedValues?.ContainsKey(MatchWaves.Key) == true;
                    echoCount += news.ChangedValues?.ContainsKey("next") == true ? 1 : 0;
                    return echoCount == 2;
                }
            );
            Assert.True(hasLevel);
            Both(MatchValueKeys.Ready, match);
            anna.WaitForPhase(MatchPhase.Flying);
            Both(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
            MatchState over = anna.WaitForPhase(MatchPhase.Over);
            Both(MatchValueKeys.Rematch, match);
            Assert.InRange(anna.WaitForPhase(MatchPhase.Gathering).PhaseStart, over.PhaseStart, over.PhaseEnd - 1);
        }
    }
}
