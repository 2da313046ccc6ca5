using Vantorix.Server;

namespace Vantorix.Tests;

public class ClanTourTests : GameTest
{
    [Fact]
    public void Tour_wins_count_for_player_and_clan_and_are_paid_after_the_tour()
    {
        using TestServer server = new(matchPace: 2);
        server.CreateClan("anna", "Comets");
        server.AskClan("anna", new ReadClanInfoRequest { Name = "anna" });
        ReadClanTourTimesResponse Config() => server.AskClan("anna", new ReadClanTourTimesRequest());
        ReadClanTourLeaderboardsResponse Top() => server.AskClan("anna", new ReadClanTourLeaderboardsRequest());
        server.Clock.Move(
            TimeSpan.FromMilliseconds(Config().NextStartTime - server.Clock.UtcMilliseconds) + TimeSpan.FromMinutes(30)
        );
        Assert.True(Config().IsRunning);

        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        TestClient berta = server.ConnectAs(RoomProtocol.Path, "berta");
        RoomRequest search = new(
            RoomProtocol.Search,
            Version: "1",
            SeatCount: 2,
            Filters: [(int)MatchKind.PvP1vs1ClanTour],
            Terms: new(MatchKind.PvP1vs1ClanTour, ClanTourRules.StakeGold)
        );
        anna.Send(search);
        berta.Send(search);
        string match = anna.WaitForPhase(MatchPhase.Loading).Id;
        foreach (TestClient player in (TestClient[])[anna, berta])
            player.SetOwnValue(MatchValueKeys.Ready, match);
        anna.WaitForPhase(MatchPhase.Flying);
        berta.LeaveRoom();
        anna.WaitForPhase(MatchPhase.Over);
        ReadClanTourLeaderboardsResponse top = Top();
        Assert.Equal((1, 1, 1), (top.OwnScore.WinCount, top.OwnScore.WinStreak, top.OwnClan.WinCount));
        Assert.True(top.TopPlayers.Count > 5 && top.TopMembers.Single().PlayerId == "anna");

        // The leaderboards already contain the wins of simulated players, so their matches are not counted.
        string rival = server.Find<Clan>("clan:1")!.MemberIds[0];
        server.RunInTurn<MatchResults>(book =>
            book.StoreResult(
                rival,
                new()
                {
                    MatchId = "another",
                    Kind = MatchKind.PvP1vs1ClanTour,
                    Outcome = MatchOutcome.Won,
                    PlayedSeconds = 60,
                }
            )
        );
        Assert.Equal(
            "anna",
            Assert.Single(
                server.Find<ClanTour>(ClanTourTimes.At(server.Clock.UtcMilliseconds).Key)!.ScoresByPlayer.Keys
            )
        );

        void StoreResults(int count, MatchOutcome outcome) =>
            server.RunInTurn<MatchResults>(book =>
            {
                for (int i = 0; i < count; i++)
                {
                    MatchHistoryEntry result = new()
                    {
                        MatchId = Guid.NewGuid().ToString(),
                        Kind = MatchKind.PvP1vs1ClanTour,
                        Outcome = outcome,
                        PlayedSeconds = 60,
                    };
                    // Only the first of two reports counts.
                    book.StoreResult("anna", result);
                    book.StoreResult("anna", result);
                }
            });
        // Enough for a prize, whatever the simulated players have won.
        StoreResults(100, MatchOutcome.Won);
        StoreResults(1, MatchOutcome.Lost);
        StoreResults(1, MatchOutcome.Won);
        top = Top();
        Assert.Equal((102, 1, 101), (top.OwnScore.WinCount, top.OwnScore.WinStreak, top.OwnScore.MaxWinStreak));
        server.Clock.Move(TimeSpan.FromMinutes(31));
        Assert.False(Config().IsRunning);
        server.Clock.Move(TimeSpan.FromMinutes(6));
        ReadClanTourPrizesResponse History() => server.AskClan("anna", new ReadClanTourPrizesRequest());
        TestServer.WaitUntil(() => server.Find<ClanTour>(ClanTourTimes.At(server.Clock.UtcMilliseconds).Key)!.IsPaid);
        int gold = History().Prizes.Sum(static prize => prize.Gold);
        Assert.True(gold > 0);
        int[] GetPaidGold() => [.. server.ReadMail("anna").SelectMany(static letter => letter.ItemAmounts)];
        Assert.Equal([gold], GetPaidGold());
        TimeSpan ahead = server.Clock.UtcNow - DateTime.UtcNow;
        server.Restart();
        server.Clock.Move(ahead);
        Assert.Equal(gold, History().Prizes.Sum(static prize => prize.Gold));

        // The next tour begins without any wins, and is paid as well.
        server.Clock.Move(TimeSpan.FromMinutes(70));
        Assert.Equal((true, 0), (Config().IsRunning, Top().OwnScore.WinCount));
        StoreResults(100, MatchOutcome.Won);
        server.Clock.Move(TimeSpan.FromMinutes(60));
        TestServer.WaitUntil(() => GetPaidGold().Length == 2);
        Assert.Equal([History().Prizes.Sum(static prize => prize.Gold), gold], GetPaidGold());
    }

    /// <summary>A match may start a little after the end, because matchmaking and loading take time.</summary>
    [Theory]
    [InlineData(20, 1), InlineData(40, 0)]
    public void Match_that_starts_within_30_seconds_after_the_end_still_counts_for_the_tour(int late, int wins)
    {
        const int Flight = 60;
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        ClanTourTimes next = new(ClanTourTimes.At(server.Clock.UtcMilliseconds).Number + 1);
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

    /// <summary>The player may stay on the result screen until the tour has ended.</summary>
    [Fact]
    public void Play_again_after_the_end_of_the_tour_returns_to_the_tour_screen()
    {
        TypicalPlayers.SetUpPlayer(40);
        ProgressStore.SetPlayerName("Anna");
        using TestServer server = new(matchPace: 2);
        server.Clock.Move(
            TimeSpan.FromMilliseconds(
                ClanTourTimes.At(server.Clock.UtcMilliseconds).NextTourStart - server.Clock.UtcMilliseconds
            ) + TimeSpan.FromMinutes(30)
        );
        server.Connect();
        server.CreateClan();
        Scenes.Load(ClanTourScreen.SceneName);
        TestServer.RunUntil(static () => ClanTourScreen.IsTourRunning);
        GameObject.FindFirst<ClanTourScreen>()!.ClickPlay();
        server.StartMatch().LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);

        server.Skip(TimeSpan.FromMinutes(31));
        Assert.False(MatchFlow.Current!.CanRequestRematch);
        MatchFlow.Current.ContinueAfterResult();
        TestServer.RunUntil(static () => Scenes.ActiveName == ClanTourScreen.SceneName);
        Assert.Null(MatchFlow.Current);
    }
}
