/*
 * Checks the clan tour from both sides: how the server counts wins and pays prizes, and what the
 * tour screen shows to a connected player. The tests take the times of a tour from ClanTourTimes
 * and move the server's clock there, usually after creating a clan for the player. Wins come from
 * a match played by two test clients or are stored directly as results, and the leaderboards are
 * then read back. The screen tests run the game frame by frame until the screen reaches the
 * expected state.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public sealed class ClanTourTests : GameTest, IDisposable
{
    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    /// <summary>Moves the server's clock into the next tour.</summary>
    void StartTour() =>
        server.SkipTo(
            DateTime
                .UnixEpoch.AddMilliseconds(ClanTourTimes.At(server.Clock.UtcMilliseconds).NextTourStart)
                .AddMinutes(30)
        );

    /// <summary>
    /// Anna is the one who asks, so OwnScore and OwnClan in the reply are hers.
    /// </summary>
    ReadClanTourLeaderboardsResponse ReadLeaderboards() =>
        server.AskClan("anna", new ReadClanTourLeaderboardsRequest());

    /// <summary>Stores the results of some matches of the tour.</summary>
    void StoreResults(string player, int count, MatchOutcome outcome) =>
        server.RunInTurn<MatchResults>(results =>
        {
            for (int i = 0; i < count; i++)
            {
                // Each pass gets a new id and so counts as another match, while the two reports of
                // one pass share the id. The match is taken to have begun PlayedSeconds before it
                // is stored, which lies within the tour after StartTour.
                MatchHistoryEntry result = new()
                {
                    MatchId = Guid.NewGuid().ToString(),
                    Kind = MatchKind.PvP1vs1ClanTour,
                    Outcome = outcome,
                    PlayedSeconds = 60,
                };
                // Only the first of two reports counts.
                results.StoreResult(player, result);
                results.StoreResult(player, result);
            }
        });

    [Fact]
    public void Won_match_of_the_tour_counts_for_the_player_and_his_clan()
    {
        server.CreateClan("anna");
        StartTour();
        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        TestClient berta = server.ConnectAs(RoomProtocol.Path, "berta");
        foreach (TestClient player in server.Visitors)
            player.Send(
                new RoomRequest(
                    RoomProtocol.Search,
                    Version: "1",
                    SeatCount: 2,
                    Filters: [(int)MatchKind.PvP1vs1ClanTour],
                    Terms: new(MatchKind.PvP1vs1ClanTour, ClanTourRules.StakeGold)
                )
            );
        string match = anna.WaitForPhase(MatchPhase.Loading).Id;
        // The value is the id of the match and not a mere flag, so the id has to be known before
        // the players can report that they are ready.
        foreach (TestClient player in server.Visitors)
            player.SetOwnValue(MatchValueKeys.Ready, match);
        anna.WaitForPhase(MatchPhase.Flying);
        // Berta gives up during the flight, which ends the match with a win for anna.
        berta.LeaveRoom();
        anna.WaitForPhase(MatchPhase.Over);
        ReadClanTourLeaderboardsResponse boards = ReadLeaderboards();
        Assert.Equal((1, 1), (boards.OwnScore.WinCount, boards.OwnClan.WinCount));
        // Berta has no clan, so anna is alone among the members. The list of top players is longer
        // than two because it also contains simulated players.
        Assert.Equal("anna", Assert.Single(boards.TopMembers).PlayerId);
        Assert.True(boards.TopPlayers.Count > 5);
    }

    [Fact]
    public void Defeat_ends_the_streak_of_wins_in_the_tour()
    {
        server.CreateClan("anna");
        StartTour();
        StoreResults("anna", 3, MatchOutcome.Won);
        StoreResults("anna", 1, MatchOutcome.Lost);
        StoreResults("anna", 1, MatchOutcome.Won);
        ClanTourPlayerScore own = ReadLeaderboards().OwnScore;
        // Three wins, a defeat and another win make 4 wins in all. The current streak is 1, and
        // the longest remains 3.
        Assert.Equal((4, 1, 3), (own.WinCount, own.WinStreak, own.MaxWinStreak));
    }

    /// <summary>The leaderboards already contain the wins that they are supposed to have.</summary>
    [Fact]
    public void Matches_of_simulated_players_are_not_counted_again()
    {
        server.CreateClan("anna");
        StartTour();
        StoreResults(server.Find<Clan>("clan:1")!.MemberIds[0], 1, MatchOutcome.Won);
        // The server may not have stored anything for this tour at all. A missing record is as
        // good as an empty one here, because both mean that the win was not counted.
        Assert.Empty(server.Find<ClanTour>(ClanTourTimes.At(server.Clock.UtcMilliseconds).Key)?.ScoresByPlayer ?? []);
    }

    [Fact]
    public void Prizes_are_paid_once_after_each_tour_and_the_next_one_begins_without_wins()
    {
        server.CreateClan("anna");
        // Collects the amounts from all letters, the newest first. Its length therefore tells how
        // many prizes were paid, and its first element is the latest one.
        int[] GetPaidGold() => [.. server.ReadMail("anna").SelectMany(static mail => mail.ItemAmounts)];
        for (int tour = 1; tour <= 2; tour++)
        {
            StartTour();
            Assert.Equal(0, ReadLeaderboards().OwnScore.WinCount);
            // Enough for a prize, whatever the simulated players have won.
            StoreResults("anna", 100, MatchOutcome.Won);
            // The tour was 30 minutes old, so it is now 67 minutes since its start and the tour is
            // over. The payment follows in the server's own time, so the test waits for the
            // letter.
            server.Clock.Move(TimeSpan.FromMinutes(37));
            TestServer.WaitUntil(() => GetPaidGold().Length == tour);
            Assert.Equal(
                server.AskClan("anna", new ReadClanTourPrizesRequest()).Prizes.Sum(static prize => prize.Gold),
                GetPaidGold()[0]
            );
            // The lead over real time is measured before the restart and added again afterwards,
            // so the test stays in its own time. The restart also tests the payment: a prize paid
            // twice would be one amount too many in the next round.
            TimeSpan ahead = server.Clock.UtcNow - DateTime.UtcNow;
            server.Restart();
            server.Clock.Move(ahead);
        }
    }

    /// <summary>A match may start a little after the end, because matchmaking and loading take time.</summary>
    [Theory]
    [InlineData(20, 1), InlineData(40, 0)]
    public void Match_that_starts_within_30_seconds_after_the_end_still_counts_for_the_tour(int late, int wins)
    {
        const int Flight = 60;
        server.CreateClan("anna", "Comets");
        ClanTourTimes next = new(ClanTourTimes.At(server.Clock.UtcMilliseconds).Number + 1);
        // The report arrives one flight after the start of the match. With late = 20 the match
        // began 20 seconds after the end and still counts, with 40 it does not.
        server.Clock.Move(
            TimeSpan.FromMilliseconds(next.End - server.Clock.UtcMilliseconds) + TimeSpan.FromSeconds(late + Flight)
        );
        server.RunInTurn<MatchResults>(static book =>
            book.StoreResult(
                "anna",
                new()
                {
                    MatchId = "last",
                    Kind = MatchKind.PvP1vs1ClanTour,
                    Outcome = MatchOutcome.Won,
                    PlayedSeconds = Flight,
                }
            )
        );
        Assert.Equal(wins, server.AskClan("anna", new ReadClanTourLeaderboardsRequest()).OwnScore.WinCount);
    }

    [Fact]
    public void Tour_screen_never_announces_the_begin_or_end_of_a_tour_without_a_time()
    {
        StartTour();
        server.Connect();
        server.CreateClan();
        Scenes.Load(ClanTourScreen.SceneName);
        // One frame lets the scene start, so that the screen can be found.
        World.RunFrame();
        ClanTourScreen screen = GameObject.FindFirst<ClanTourScreen>()!;
        RunUntilTitle("clan_tour_on");
        // Together with the 30 minutes from StartTour, the tour is now an hour old and the screen
        // must announce the next one.
        server.Skip(TimeSpan.FromMinutes(30));
        RunUntilTitle("clan_tour_next");
        // This is the very moment of the start, when a countdown that is updated later than the
        // title would be noticed.
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(ClanTourTimes.At(server.Clock.UtcMilliseconds).NextTourStart));
        RunUntilTitle("clan_tour_on");

        // The check runs on each pass and not just at the end, so a title that stands without a
        // time for a moment fails the test. Other titles, such as one shown while loading, may
        // have no countdown.
        void RunUntilTitle(string key) =>
            TestServer.RunUntil(() =>
            {
                bool isAnnounced =
                    screen.TitleText.Value == Localizer.Localize("clan_tour_on")
                    || screen.TitleText.Value == Localizer.Localize("clan_tour_next");
                Assert.True(!isAnnounced || screen.CountdownText.Value != "", screen.TitleText.Value);
                return screen.TitleText.Value == Localizer.Localize(key);
            });
    }

    /// <summary>The screen asks the server every ten seconds whether the prizes have been paid.</summary>
    [Fact]
    public void Text_about_the_prize_does_not_disappear_while_the_server_is_asked_again()
    {
        StartTour();
        // 62 minutes after its start the tour is over, so the screen has something to say about
        // the prize.
        server.Skip(TimeSpan.FromMinutes(32));
        server.Connect();
        server.CreateClan();
        Scenes.Load(ClanTourScreen.SceneName);
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanTourScreen>() is { RewardText.Value: not "" });
        Text reward = GameObject.FindFirst<ClanTourScreen>()!.RewardText;
        // 900 frames of a sixtieth of a second are 15 seconds. This is longer than the ten seconds
        // between two questions, so at least one of them falls into the loop.
        for (int frame = 0; frame < 15 * 60; frame++)
        {
            TestServer.RunSteadily(1 / 60f);
            Assert.NotEqual("", reward.Value);
        }
    }

    /// <summary>The player may stay on the result screen until the tour has ended.</summary>
    [Fact]
    public void Play_again_after_the_end_of_the_tour_returns_to_the_tour_screen()
    {
        TypicalPlayers.SetUpPlayer(40);
        ProgressStore.SetPlayerName("Anna");
        StartTour();
        server.Connect();
        server.CreateClan();
        Scenes.Load(ClanTourScreen.SceneName);
        // Play is clicked only when the screen knows that the tour is running.
        TestServer.RunUntil(static () => ClanTourScreen.IsTourRunning);
        GameObject.FindFirst<ClanTourScreen>()!.ClickPlay();
        server.StartMatch().LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);

        // The tour is now 61 minutes old and has ended while the player is still looking at the
        // result. A rematch would no longer belong to it, so none may be offered.
        server.Skip(TimeSpan.FromMinutes(31));
        Assert.False(MatchFlow.Current!.CanRequestRematch);
        MatchFlow.Current.ContinueAfterResult();
        TestServer.RunUntil(static () => Scenes.ActiveName == ClanTourScreen.SceneName);
        // The finished match must also be cleared, so that the tour screen does not start with an
        // old one.
        Assert.Null(MatchFlow.Current);
    }
}
