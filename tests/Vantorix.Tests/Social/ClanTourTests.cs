using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

public class ClanTourTests
{
    [Fact]
    public void Tour_wins_count_for_player_and_clan_and_are_paid_after_the_tour()
    {
        using TestServer server = new(matchPace: 2);
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest { name = "anna" });
        ReadClanTourConfigResponse Config() =>
            server.AskClan<ReadClanTourConfigResponse>("anna", new ReadClanTourConfigRequest());
        ReadTopClanTourResponse Top() => server.AskClan<ReadTopClanTourResponse>("anna", new ReadTopClanTourRequest());
        server.Clock.Move(
            TimeSpan.FromMilliseconds(Config().tillNextMs - server.Clock.UtcMilliseconds) + TimeSpan.FromMinutes(30)
        );
        Assert.True(Config().ontime);

        using TestClient anna = new(server, RoomDoor.Path, "anna"),
            berta = new(server, RoomDoor.Path, "berta");
        RoomWish search = new(
            RoomDoor.Search,
            version: "1",
            seats: 2,
            filters: [(int)PVPType.PVP1vs1ClanTour],
            terms: new(PVPType.PVP1vs1ClanTour, ClanTourRules.Stake)
        );
        anna.Send(search);
        berta.Send(search);
        MatchState Await(MatchPhase phase)
        {
            while (true)
            {
                if (
                    anna.Receive<RoomNews>().values?.TryGetValue(MatchState.Key, out JsonElement state) == true
                    && state.Deserialize<MatchState>() is { } told
                    && told.phase == phase
                )
                    return told;
            }
        }
        string match = Await(MatchPhase.Loading).id;
        foreach (TestClient player in (TestClient[])[anna, berta])
            player.Send(
                new RoomWish(
                    RoomDoor.ChangeSelf,
                    values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(match) }
                )
            );
        Await(MatchPhase.Flying);
        berta.Send(new RoomWish(RoomDoor.Leave));
        Await(MatchPhase.Over);
        ReadTopClanTourResponse top = Top();
        Assert.Equal((1, 1, 1), (top.mine.winCount, top.mine.winStreak, top.myClan.winCount));
        Assert.True(top.topUser.Count > 5 && top.topMember.Single().userId == "anna");

        // The leaderboards already contain the wins of simulated players, so their matches are not counted.
        string rival = server.Find<Clan>("clan:1")!.members[0];
        server.RunInTurn<MatchResults>(book =>
            book.Write(
                rival,
                new()
                {
                    pvpId = "another",
                    pvpType = PVPType.PVP1vs1ClanTour,
                    outcome = MatchOutcome.Won,
                    playTime = 60,
                }
            )
        );
        Assert.Equal(
            "anna",
            Assert.Single(server.Find<ClanTour>(TourHours.At(server.Clock.UtcMilliseconds).Key)!.flyers.Keys)
        );

        server.Clock.Move(TimeSpan.FromMinutes(31));
        Assert.False(Config().ontime);
        server.Clock.Move(TimeSpan.FromMinutes(6));
        ReadClanTourHistoryResponse History() =>
            server.AskClan<ReadClanTourHistoryResponse>("anna", new ReadClanTourHistoryRequest());
        TestServer.WaitUntil(() => server.Find<ClanTour>(TourHours.At(server.Clock.UtcMilliseconds).Key)!.isPaid);
        int gold = History().userRecs.Sum(static prize => prize.gold);
        Assert.Equal(
            gold > 0 ? [gold] : [],
            server
                .AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest())
                .records.SelectMany(static letter => letter.itemsAmount)
        );
        server.Restart();
        Assert.Equal(gold, History().userRecs.Sum(static prize => prize.gold));
    }

    /// <summary>A match may start a little after the end, because matchmaking and loading take time.</summary>
    [Theory]
    [InlineData(20, 1), InlineData(40, 0)]
    public void Match_that_starts_within_30_seconds_after_the_end_still_counts_for_the_tour(int late, int wins)
    {
        const int Flight = 60;
        using TestServer server = new();
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        TourHours next = new(TourHours.At(server.Clock.UtcMilliseconds).Number + 1);
        server.Clock.Move(
            TimeSpan.FromMilliseconds(next.End - server.Clock.UtcMilliseconds) + TimeSpan.FromSeconds(late + Flight)
        );
        server.RunInTurn<MatchResults>(static book =>
            book.Write(
                "anna",
                new()
                {
                    pvpId = "last",
                    pvpType = PVPType.PVP1vs1ClanTour,
                    outcome = MatchOutcome.Won,
                    playTime = Flight,
                }
            )
        );
        Assert.Equal(wins, server.AskClan<ReadTopClanTourResponse>("anna", new ReadTopClanTourRequest()).mine.winCount);
    }

    /// <summary>The player may stay on the result screen until the tour has ended.</summary>
    [Fact]
    public void Play_again_after_the_end_of_the_tour_returns_to_the_tour_screen()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(40);
        SyncDataUtil.SetNameUser("Anna");
        using TestServer server = new(matchPace: 2);
        server.Clock.Move(
            TimeSpan.FromMilliseconds(TourHours.At(server.Clock.UtcMilliseconds).Next - server.Clock.UtcMilliseconds)
                + TimeSpan.FromMinutes(30)
        );
        server.Connect();
        bool isFounded = false;
        GameRequests.SendClanRequest(new CreateClanRequest { clan = new() { name = "Comets" } }, _ => isFounded = true);
        TestServer.RunUntil(() => isFounded);
        Scenes.Load(ClanTourManager.Scene);
        TestServer.RunUntil(static () => ClanTourManager.IsOn);
        TestClient berta = server.ConnectAs(RoomDoor.Path, "berta");
        GameObject.FindFirst<ClanTourManager>()!.ClickPlay();
        // Join before a simulated player takes the seat.
        TestServer.RunUntil(static () => MatchFlow.Current != null && MatchFlow.Current.State != MatchState.None);
        berta.Send(
            new RoomWish(
                RoomDoor.Search,
                version: RoomLink.Version,
                seats: 2,
                filters: [(int)PVPType.PVP1vs1ClanTour],
                terms: new(PVPType.PVP1vs1ClanTour, ClanTourRules.Stake)
            )
        );
        TestServer.RunUntil(static () => MatchFlow.Current?.State.phase == MatchPhase.Loading);
        berta.Send(
            new RoomWish(
                RoomDoor.ChangeSelf,
                values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(MatchFlow.Current!.State.id) }
            )
        );
        TestServer.RunUntil(static () => MatchFlow.Current!.State.phase == MatchPhase.Flying);
        berta.Send(new RoomWish(RoomDoor.Leave));
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);

        server.Clock.Move(TimeSpan.FromMinutes(31));
        TrustedTime.Follow(server.Clock.UtcMilliseconds, 1);
        Assert.False(MatchFlow.Current!.CanRequestRematch);
        MatchFlow.Current.SearchAnother();
        TestServer.RunUntil(static () => Scenes.Active == ClanTourManager.Scene);
        Assert.Null(MatchFlow.Current);
        World.Reset();
    }
}
