/*
 * Runs whole matches against a test server, with clients that send room requests and read the
 * messages they get back. Most tests gather players with MeetInRoom, start the flight with
 * TakeOff, let somebody report progress, leave or drop out, and then wait for the state or result
 * that the server sends. Each client has its own queue of messages, and waiting consumes it, so
 * the order of the waits has to follow the order in which messages arrive. Where a test must show
 * that something was not passed on, it sends a marker value afterwards and examines everything up
 * to it.
 */
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Tests the server's decisions about a match, through the messages that clients receive.</summary>
public class MatchTests : IDisposable
{
    const int Filter = 1010;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no room, history or clock
    /// is carried over from one to another. Tests that need another pace set it and restart the
    /// server.
    /// </summary>
    readonly TestServer server = new(matchPace: 5);

    public void Dispose() => server.Dispose();

    TestClient Connect(string name) => server.ConnectAs(RoomProtocol.Path, name);

    /// <summary>
    /// Messages that are not wanted are dropped for good, so a later wait on the same client cannot
    /// find them. Some callers use the condition to count or check everything that passes by.
    /// </summary>
    static RoomEvent WaitForMessage(TestClient visitor, Func<RoomEvent, bool> wanted)
    {
        while (true)
        {
            if (visitor.Receive<RoomEvent>() is var news && wanted(news))
                return news;
        }
    }

    /// <summary>
    /// Null means that the message says nothing about the match state, not that there is no match.
    /// </summary>
    static MatchState? StateIn(RoomEvent news) =>
        news.ChangedValues?.TryGetValue(MatchState.Key, out JsonElement state) == true
            ? state.Deserialize<MatchState>()
            : null;

    /// <summary>
    /// All searches have the same version, filter and terms, so that two searching clients can meet
    /// in one room.
    /// </summary>
    static RoomRequest Search =>
        new(RoomProtocol.Search, Version: "1", SeatCount: 2, Filters: [Filter], Terms: new(MatchKind.PvP1vs1));

    /// <summary>The first player opens a room with a code, and the others join it.</summary>
    TestClient[] MeetInRoom(MatchKind kind, int seats, params string[] names)
    {
        TestClient[] players = [.. names.Select(Connect)];
        players[0].Send(new RoomRequest(RoomProtocol.Create, "4711", "1", seats, Terms: new(kind, RoomCode: "4711")));
        // The room must exist before the others ask to join it, so the answer to its creation is
        // awaited first. The answers to the friends are not awaited and stay in their queues.
        players[0].Receive();
        foreach (TestClient friend in players[1..])
            friend.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        return players;
    }

    /// <summary>Lets everybody who is connected fly the match that is loading. Returns its id.</summary>
    string TakeOff()
    {
        // Only the first client's messages are consumed here, up to the start of the flight. Those
        // of the other clients remain unread, and a test can still examine them.
        TestClient first = server.Visitors[0];
        // A confirmation has to name the match, and its id is known only from the loading state.
        string match = first.WaitForPhase(MatchPhase.Loading).Id;
        foreach (TestClient player in server.Visitors)
            player.SetOwnValue(MatchValueKeys.Ready, match);
        first.WaitForPhase(MatchPhase.Flying);
        return match;
    }

    /// <summary>
    /// The outcome comes as the event code of the answer. This also works for a player who has
    /// already left the room.
    /// </summary>
    static MatchOutcome AskForResult(TestClient player, string match)
    {
        player.Send(new RoomRequest(RoomProtocol.AskForResult, match));
        return (MatchOutcome)
            WaitForMessage(player, static news => news.MessageCode == RoomProtocol.MatchResult).EventCode;
    }

    [Fact]
    public void Simulated_player_gives_up_its_seat_for_a_real_one()
    {
        TestClient anna = Connect("anna");
        anna.Send(Search);
        int simulated = WaitForMessage(anna, static news => news.MessageCode == RoomProtocol.PlayerJoined).PlayerNumber;
        Connect("berta").Send(Search);
        Assert.Equal(
            simulated,
            WaitForMessage(anna, static news => news.MessageCode == RoomProtocol.PlayerLeft).PlayerNumber
        );
        MatchState loading = anna.WaitForPhase(MatchPhase.Loading);
        // Anna is player 1 and Berta player 3: she takes the seat of the simulated player, but not
        // its number.
        Assert.Equal([1, 3], loading.Teams.SelectMany(static team => team));
        // Otherwise, a player with that id could change the result in the records of others.
        Assert.False(Server.Authenticator.IsValidId(loading.Id));
    }

    [Fact]
    public void Most_of_many_emotes_at_once_are_dropped()
    {
        TestClient[] players = MeetInRoom(MatchKind.PvP1vs1, 2, "anna", "berta");
        TakeOff();
        for (int number = 1; number <= 10; number++)
            players[1].SetOwnValue(MatchEmote.Key, new MatchEmote(number, MatchEmote.Laugh));
        // Sent after the emotes over the same connection, so whatever the server lets through has
        // reached Anna before this marker does.
        players[1].SetOwnValue("last", true);
        int emoteCount = 0;
        WaitForMessage(
            players[0],
            news =>
            {
                emoteCount += news.ChangedValues?.ContainsKey(MatchEmote.Key) == true ? 1 : 0;
                return news.ChangedValues?.ContainsKey("last") == true;
            }
        );
        // Some emote must get through, but at least half of the ten must not. The range leaves
        // room for differences in timing.
        Assert.InRange(emoteCount, 1, 5);
    }

    /// <summary>A manipulated game also tries to end the match for all.</summary>
    [Fact]
    public void Impossible_progress_is_ignored()
    {
        TestClient[] players = MeetInRoom(MatchKind.PvP1vs1, 2, "anna", "berta");
        // TakeOff runs while the arguments are evaluated, so the match is already flying when the
        // first report is sent.
        MatchProgress first = new(1, TakeOff(), 1, 0.2, 0.2, 3);
        MatchProgress[] reports =
        [
            first,
            // An old sequence number, another match, too many waves and too many ships.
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
            first with
            {
                SequenceNumber = 5,
                ShipsLeft = 2,
            },
        ];
        foreach (MatchProgress report in reports)
            players[1].SetOwnValue(MatchProgress.Key, report);
        // Tries to replace the match state of the whole room with an empty one, which would end
        // the match for Anna too.
        players[1]
            .Send(
                new RoomRequest(
                    RoomProtocol.ChangeRoom,
                    ChangedValues: new() { [MatchState.Key] = JsonSerializer.SerializeToElement(MatchState.None) }
                )
            );
        players[1].SetOwnValue("last", true);
        List<int> accepted = [];
        WaitForMessage(
            players[0],
            news =>
            {
                // No state may reach Anna before the marker, so the attempt to overwrite it must
                // not be passed on.
                Assert.Null(StateIn(news));
                if (news.ChangedValues?.TryGetValue(MatchProgress.Key, out JsonElement progress) == true)
                    accepted.Add(progress.Deserialize<MatchProgress>()!.SequenceNumber);
                return news.ChangedValues?.ContainsKey("last") == true;
            }
        );
        // The valid report 5 comes after four rejected ones, which shows that a rejected report
        // does not block those that follow.
        Assert.Equal([1, 5], accepted);
    }

    [Fact]
    public void Player_who_leaves_has_lost_and_both_find_the_match_in_their_history()
    {
        TestClient[] players = MeetInRoom(MatchKind.PvP1vs1, 2, "anna", "berta");
        string match = TakeOff();
        players[1].LeaveRoom();
        MatchState over = players[0].WaitForPhase(MatchPhase.Over);
        Assert.Equal((MatchEnd.OnlyOneTeamLeft, MatchExit.Left), (over.EndReason, over.Exits[2]));
        Assert.Equal([1], over.Winners);
        // Berta is no longer in the room, but can still learn how the match has ended for her.
        Assert.Equal(MatchOutcome.Lost, AskForResult(players[1], match));
        MatchHistoryEntry entry = server
            .Ask<ReadPlayedMatchesResponse>("berta", new ReadPlayedMatchesRequest { PlayerId = "anna", MaxCount = 9 })
            .Matches.Single();
        // Berta asks for Anna's history, so the outcome is told from Anna's side.
        Assert.Equal(MatchOutcome.Won, entry.Outcome);
        Assert.Equal(["anna", "berta"], entry.Participants.Select(static player => player.PlayerId));
    }

    /// <summary>Half of the old points are left then.</summary>
    [Fact]
    public void Points_of_a_match_count_once_even_if_the_season_has_ended_in_the_meantime()
    {
        // A fixed date makes the later step of 31 days lead from one season into the next on
        // whatever day the test runs.
        server.SkipTo(new(2028, 3, 10, 12, 0, 0));
        TestClient[] players = MeetInRoom(MatchKind.PvP1vs1, 2, "anna", "berta");
        string match = TakeOff();
        players[1].LeaveRoom();
        players[0].WaitForPhase(MatchPhase.Over);
        ReadSeasonStateResponse ReadSeason() =>
            server.Ask<ReadSeasonStateResponse>("anna", new ReadSeasonStateRequest());
        // Returns the points that the server has stored afterwards, which can differ from the
        // reported ones.
        int ReportPoints(int season, int points, string match, int change = 20)
        {
            server.Ask<ReportMatchPointsResponse>(
                "anna",
                new ReportMatchPointsRequest
                {
                    Season = season,
                    MatchId = match,
                    PointChange = change,
                    Score = new() { Points = points },
                }
            );
            return ReadSeason().OwnScore!.Points;
        }
        int season = ReadSeason().RunningSeason;
        // Gives Anna 100 points to start from, without a match or a change.
        ReportPoints(season, 100, "", change: 0);
        server.Clock.Move(TimeSpan.FromDays(31));
        // The 100 old points are halved to 50, and the 20 from the match are added in full, which
        // gives 70. Halving the reported 120 would give 60, and counting the match twice would
        // give 90.
        Assert.Equal([70, 70], new[] { ReportPoints(season, 120, match), ReportPoints(season, 120, match) });
        // A player's points can only rise by a match that the player has flown.
        Assert.Equal(
            [70, 70, 60],
            new[]
            {
                ReportPoints(season + 1, 9000, ""),
                ReportPoints(season + 1, 9000, "never flown"),
                ReportPoints(season + 1, 60, ""),
            }
        );
    }

    [Fact]
    public void Match_among_friends_is_called_off_if_one_of_them_leaves_while_it_loads()
    {
        TestClient[] players = MeetInRoom(MatchKind.PvP1vs1, 2, "anna", "berta");
        (TestClient anna, TestClient berta) = (players[0], players[1]);
        // TakeOff is not used here, because nobody may confirm: the match has to be still loading
        // when Berta leaves.
        string match = anna.WaitForPhase(MatchPhase.Loading).Id;
        berta.LeaveRoom();
        // From the time in this last message, the client can tell whether the room has expired.
        Assert.InRange(
            WaitForMessage(berta, static news => news.MessageCode == RoomProtocol.Left).RoomTime,
            1000,
            60_000
        );
        Assert.Equal(MatchEnd.CalledOff, anna.WaitForPhase(MatchPhase.Over).EndReason);
        // Berta's leaving costs her nothing at this point, whereas leaving during the flight
        // counts as a loss.
        Assert.All(players, player => Assert.Equal(MatchOutcome.CalledOff, AskForResult(player, match)));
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
        // Pace and restart come before anybody connects, since the players have to meet on the
        // restarted server.
        server.MatchPace = 10;
        server.Restart();
        // The room has two seats even for the kinds with four players, so simulated players fill
        // up the match.
        TestClient[] players = MeetInRoom(kind, 2, "anna", "berta");
        (TestClient anna, TestClient berta) = (players[0], players[1]);
        string match = TakeOff();
        // Neither friend reports progress in this case, so a wave above 1 can only come from a
        // simulated player. From then on both friends are behind.
        if (kind == MatchKind.PvP2vs2)
            WaitForMessage(
                anna,
                static news =>
                    news.ChangedValues?.TryGetValue(MatchProgress.Key, out JsonElement run) == true
                    && run.Deserialize<MatchProgress>()!.Wave > 1
            );
        // Anna leads Berta with wave 2 and one ship, while Berta has none left. The wait makes
        // sure that the server has registered Berta's exit before the connections are cut.
        if (kind == MatchKind.PvP1vs3)
        {
            anna.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 2, 0, 0, 1));
            berta.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
            WaitForMessage(anna, static news => StateIn(news)?.Exits.ContainsKey(2) == true);
        }
        berta.Dispose();
        // Keeps the two losses of connection apart, so that Berta is clearly the first to be cut
        // off.
        Thread.Sleep(500);
        anna.Dispose();
        // Stands for a restarted game: Berta returns on a new connection and asks at once how the
        // match has ended.
        if (beginsAnew)
            Connect("berta").Send(new RoomRequest(RoomProtocol.AskForResult, match));
        // Reads the stored history directly, because no client may be left to receive a result. It
        // is null until an outcome has been recorded.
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
        // Each player waits for an answer before the next one searches, so Anna enters the room
        // first and is asked for the level first.
        foreach (TestClient player in server.Visitors)
        {
            player.Send(Search);
            player.Receive();
        }
        // Waits on Berta's connection only. Anna's messages stay unread, which the check of the
        // received level below relies on.
        MatchState Led(int by) => StateIn(WaitForMessage(berta, news => StateIn(news)?.LeaderNumber == by))!;
        // An anonymous object is sent instead of a MatchWaves, so that the list of waves can also
        // be null.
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
        // This level would be acceptable, but it names another match, so it must not count either
        // and the task passes to Berta.
        Bring(anna, [new(4, 1)], "another");
        Led(by: 2);
        Bring(berta, [new(4, 2)], match);
        // This is the first level in Anna's queue, and it is Berta's with the value 2. None of the
        // rejected levels with the value 1 has been passed on before it.
        Assert.Equal(
            2,
            WaitForMessage(anna, static news => news.ChangedValues?.ContainsKey(MatchWaves.Key) == true)
                .ChangedValues![MatchWaves.Key]
                .Deserialize<MatchWaves>()!
                .Waves.Single()
                .WaveOrDifficulty
        );
        // Anna is too late with this one: a level has been accepted, and until the flight starts
        // no other may be announced.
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
        TestClient[] friends = MeetInRoom(kind, 4, "anna", "berta");
        // Berta chooses the other side before the match is loading, as the teams are read from
        // that state.
        if (isAgainst)
            friends[1].SetOwnValue(MatchTeams.TeamKey, 1);
        int[][] sides = friends[0].WaitForPhase(MatchPhase.Loading).Teams;
        // Anna is always on the first side. The second side has two players in a match of two
        // teams, but only one where each player flies alone.
        Assert.Equal((true, areMates, team), (sides[0].Contains(1), sides[0].Contains(2), sides[1].Length));
    }

    [Fact]
    public void Room_that_gathers_for_a_rematch_resets_all_exits_and_readmits_players_who_have_left()
    {
        TestClient[] players = MeetInRoom(MatchKind.PvP1vs3, 4, "anna", "berta", "carla", "dora");
        (TestClient anna, TestClient berta) = (players[0], players[1]);
        string match = TakeOff();
        anna.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
        // Makes sure that there is an exit to be reset later.
        WaitForMessage(anna, static news => StateIn(news)?.Exits.ContainsKey(1) == true);
        // Anna is out, so she can ask for a rematch while the others are still flying. Berta does
        // so only after the end.
        anna.SetOwnValue(MatchValueKeys.Rematch, match);
        // With Anna fallen and two players gone, only Berta is still flying, which ends the match.
        players[2].LeaveRoom();
        players[3].LeaveRoom();
        berta.WaitForPhase(MatchPhase.Over);
        berta.SetOwnValue(MatchValueKeys.Rematch, match);
        Assert.Empty(anna.WaitForPhase(MatchPhase.Gathering).Exits);

        TestClient asks = server.ConnectFriend("carla");
        server.ConnectFriend("anna");
        asks.InviteToMatch("anna", new(MatchKind.PvP1vs1Friend));
        // Carla left the room during the match, yet the accepted invitation leads her back to the
        // room in which Anna is waiting.
        Assert.Equal("4711", asks.Receive<MatchInvitationMessage>(SocialProtocol.InvitationAccepted).RoomName);
    }

    /// <summary>At least one of two simulated players declines a rematch after the third match at the latest.</summary>
    [Fact]
    public void Rematch_among_friends_does_not_wait_for_simulated_players_who_want_none()
    {
        server.MatchPace = 20;
        server.Restart();
        TestClient[] friends = MeetInRoom(MatchKind.PvP2vs2, 4, "anna", "berta");
        TestClient anna = friends[0];
        for (int flown = 0; flown < 3; flown++)
        {
            string match = anna.WaitForPhase(MatchPhase.Loading).Id;
            void Both(string key, object value) => Array.ForEach(friends, player => player.SetOwnValue(key, value));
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
            // Both markers follow the level, so the server handles two more messages after it has
            // everything but the confirmations. Had it kept those of the previous match, the
            // flight would start before the second echo.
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
            // The level comes back to its sender too, and must have done so before the second
            // echo.
            Assert.True(hasLevel);
            Both(MatchValueKeys.Ready, match);
            anna.WaitForPhase(MatchPhase.Flying);
            // Both friends lose all ships in the first wave, which ends the match quickly.
            Both(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
            MatchState over = anna.WaitForPhase(MatchPhase.Over);
            Both(MatchValueKeys.Rematch, match);
            // Gathering must begin before the time for the result has run out, as it would if the
            // room waited for the simulated players. InRange includes its upper bound, hence the 1
            // that is subtracted.
            Assert.InRange(anna.WaitForPhase(MatchPhase.Gathering).PhaseStart, over.PhaseStart, over.PhaseEnd - 1);
        }
    }
}
