using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Players who enter and leave survival races on a server.</summary>
public class SurvivalTests : GameTest
{
    const string Anna = "anna";
    const string Berta = "berta";

    /// <summary>The level that the player's game sends.</summary>
    static readonly string Waves = JsonSerializer.Serialize(new MatchWave[] { new(4, 1), new(4, 2) });

    public SurvivalTests() => TypicalPlayers.SetUpPlayer(40);

    static SurvivalRaceState Join(
        TestServer server,
        string player,
        SurvivalRaceKind kind = SurvivalRaceKind.Survival30
    ) =>
        server
            .AskClan(
                player,
                new JoinSurvivalRaceRequest
                {
                    Name = player,
                    Kind = kind,
                    WavesJson = Waves,
                }
            )
            .Race;

    /// <summary>Reports that the player is in the first wave.</summary>
    static ReportSurvivalProgressResponse Fly(
        TestServer server,
        string player,
        string race,
        bool isDefeated = false,
        bool isInMasterLeague = false
    ) =>
        server.AskClan(
            player,
            new ReportSurvivalProgressRequest
            {
                RaceId = race,
                Wave = 1,
                IsDefeated = isDefeated,
                IsInMasterLeague = isInMasterLeague,
            }
        );

    [Theory]
    [InlineData(""), InlineData("[]"), InlineData("[null]"), InlineData("{}")]
    public void Player_without_a_valid_level_cannot_enter_a_race(string waves)
    {
        using TestServer server = new();
        Assert.NotEqual(0, server.AskClan(Anna, new JoinSurvivalRaceRequest { WavesJson = waves }).Status);
    }

    [Fact]
    public void Server_still_reports_the_result_of_a_race_after_a_restart()
    {
        using TestServer server = new(200);
        string race = Join(server, Anna).Id;
        TestServer.RunUntil(() => Fly(server, Anna, race).Race!.RequiredWave > 1);
        TestServer.RunUntil(() =>
            Fly(server, Anna, race, isDefeated: true)
                .Race!.Racers.Exists(static racer => racer is { Name: Anna, IsDefeated: true })
        );
        server.Restart();
        ReportSurvivalProgressResponse flown = Fly(server, Anna, race);
        Assert.Equal((null, MatchOutcome.Lost), (flown.Race, flown.Outcome));
        Assert.Equal(MatchOutcome.CalledOff, Fly(server, Anna, "never-flown").Outcome);
    }

    /// <summary>
    /// The player gets the last place among the squads still flying, however far the own squad comes. The match history
    /// shows the same place.
    /// </summary>
    [Fact]
    public void Player_who_leaves_a_squad_during_the_race_has_lost_and_gets_no_refund()
    {
        using TestServer server = new(20);
        string race = Join(server, Anna, SurvivalRaceKind.SurvivalSquad).Id;
        int CountFlyingSquads() =>
            Fly(server, Anna, race)
                .Race!.Racers.Where(static racer => !racer.IsDefeated)
                .Select(static racer => racer.SquadId)
                .Distinct()
                .Count();
        TestServer.RunUntil(() => Fly(server, Anna, race).Race!.RequiredWave > 1);
        int before = CountFlyingSquads();
        server.AskClan(Anna, new LeaveSurvivalRaceRequest { RaceId = race });
        MatchHistoryEntry flown = Assert.Single(server.Find<MatchHistory>(Anna)!.Matches).Match;
        Assert.Equal(MatchOutcome.Lost, flown.Outcome);
        Assert.InRange(flown.RacePlace, CountFlyingSquads(), before);
    }

    /// <summary>
    /// If the game is closed while the race loads, the player is told at the next start that it was called off, and
    /// gets the price back.
    /// </summary>
    [Fact]
    public void Player_who_never_took_off_has_not_lost_the_race()
    {
        using TestServer server = new(200);
        Join(server, Anna);
        SurvivalRaceState race = Join(server, Anna);
        Assert.Single(race.Racers, static racer => racer.Name == Anna);
        TestServer.RunUntil(() =>
            server.AskClan(Anna, new ReportSurvivalProgressRequest { RaceId = race.Id }).Race!.RequiredWave > 1
        );
        server.AskClan(Anna, new LeaveSurvivalRaceRequest { RaceId = race.Id });
        Assert.Empty(server.Find<MatchHistory>(Anna)?.Matches ?? []);
    }

    [Fact]
    public void Player_who_enters_another_race_leaves_the_first_one()
    {
        using TestServer server = new();
        string first = Join(server, Anna).Id;
        Join(server, Anna, SurvivalRaceKind.Survival100);
        SurvivalRaceState shared = Join(server, Berta);
        Assert.Equal(first, shared.Id);
        Assert.DoesNotContain(shared.Racers, static racer => racer.Name == Anna);
    }

    /// <summary>In the master league every place brings points, even the last one.</summary>
    [Fact]
    public void Master_league_race_is_marked_in_the_match_history_together_with_its_points()
    {
        using TestServer server = new(200);
        string race = Join(server, Anna).Id;
        TestServer.RunUntil(() => Fly(server, Anna, race, isInMasterLeague: true).Race!.RequiredWave > 1);
        server.AskClan(Anna, new LeaveSurvivalRaceRequest { RaceId = race });
        server.Ask<ReportMatchPointsResponse>(
            Anna,
            new ReportMatchPointsRequest
            {
                MatchId = race,
                PointChange = 20,
                Score = new(),
            }
        );
        MatchHistoryEntry flown = Assert.Single(server.Find<MatchHistory>(Anna)!.Matches).Match;
        Assert.Equal((MatchKind.SurvivalMaster, MatchOutcome.Lost, 20), (flown.Kind, flown.Outcome, flown.PointChange));
    }

    [Fact]
    public void Players_join_a_squad_by_its_number_and_enter_the_race_together()
    {
        using TestServer server = new();
        SquadResponse squad = server.AskClan(Anna, new CreateSquadRequest { Name = Anna });
        Assert.Equal(
            (int)ClanStatusCode.PlayerNotFound,
            server.AskClan(Berta, new JoinSquadRequest { SquadId = squad.SquadId + 1 }).Status
        );
        Assert.Equal(
            2,
            server.AskClan(Berta, new JoinSquadRequest { Name = Berta, SquadId = squad.SquadId }).Members.Count
        );
        Assert.NotEqual(0, server.AskClan(Berta, new JoinSurvivalWithSquadRequest { WavesJson = Waves }).Status);
        JoinSurvivalRaceResponse entered = server.AskClan(Anna, new JoinSurvivalWithSquadRequest { WavesJson = Waves });
        Assert.Equal(entered.Race.Id, server.AskClan(Berta, new StayInSquadRequest()).EnteredRace!.Race.Id);
    }

    /// <summary>
    /// The last race may go on for minutes without them. They meet again under the number of their squad, whoever comes
    /// first.
    /// </summary>
    [Fact]
    public void Friends_who_are_out_of_a_race_can_enter_the_next_one_together()
    {
        using TestServer server = new(100);
        int squad = 0;
        string Race()
        {
            squad = server.AskClan(Anna, new CreateSquadRequest { Name = Anna, SquadId = squad }).SquadId;
            server.AskClan(Berta, new CreateSquadRequest { Name = Berta, SquadId = squad });
            string race = server.AskClan(Anna, new JoinSurvivalWithSquadRequest { WavesJson = Waves }).Race.Id;
            Assert.Equal(race, server.AskClan(Berta, new StayInSquadRequest()).EnteredRace!.Race.Id);
            return race;
        }
        string first = Race();
        foreach (string player in new[] { Anna, Berta })
        {
            TestServer.RunUntil(() =>
                Fly(server, player, first, isDefeated: true)
                    .Race!.Racers.Find(racer => racer.Name == player)!
                    .IsDefeated
            );
        }
        Assert.NotEqual(first, Race());
    }

    [Fact]
    public void Player_who_joins_a_match_leaves_the_waiting_room_of_a_survival_race_and_vice_versa()
    {
        using TestServer server = new();
        server.Connect();
        SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => Scenes.ActiveName == SurvivalRace.WaitingRoomScene);
        ChatPopup.Show(ChatTab.World);
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestServer.RunUntil(static () => Scenes.ActiveName == MatchFlow.RoomScene && MatchFlow.Current!.Me != null);
        Assert.Null(SurvivalRace.Current);
        TestServer.RunUntil(static () => PopupManager.Instance.OpenPopups.Count == 0);
        Assert.NotNull(World.WaitCondition);
        // The same in the other direction.
        SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        Assert.True(SurvivalRace.Current != null && World.WaitCondition != null);
    }

    /// <summary>
    /// Otherwise the stake, and the refund if the race is called off, would stay open until the next start of the game.
    /// </summary>
    [Fact]
    public void Leaving_a_running_survival_race_for_another_screen_settles_its_stake()
    {
        using TestServer server = new(matchPace: 10);
        server.Connect();
        // The client requests the results of all open stakes when it connects, so wait until that is done.
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => SurvivalRace.Current is { IsFlying: true });
        Assert.False(OpenMatches.HasNoOpenMatch);

        // Each player who is out is announced once, however often the server reports him.
        SurvivalRace race = SurvivalRace.Current!;
        // It would remove the players from the list.
        GameObject.FindFirst<SurvivalHud>()!.GameObject.DestroyNow();
        string opponent = race.State.Racers.First(racer => !race.IsMe(racer)).PlayerId;
        ReportSurvivalProgressRequest defeat = new() { RaceId = race.State.Id, IsDefeated = true };
        server.RunInTurn<SurvivalRaces>(races => races.ReportProgress(new(opponent, opponent, default!), defeat));
        TestServer.RunUntil(() => race.DefeatedPlayers.Count > 0);
        SurvivalRaceState firstReport = race.State;
        TestServer.RunUntil(() => race.State != firstReport);
        Assert.Distinct(race.DefeatedPlayers.Select(static racer => racer.PlayerId));

        ClanScreen.OpenClansPage();
        TestServer.RunUntil(static () => SurvivalRace.Current == null && OpenMatches.HasNoOpenMatch);
    }

    /// <summary>Otherwise the player would pay for a race that has been left, and be pulled into its battle.</summary>
    [Fact]
    public void Player_who_leaves_the_waiting_room_as_the_race_starts_pays_nothing_and_is_not_pulled_back()
    {
        using TestServer server = new();
        server.Connect();
        SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () => Scenes.ActiveName == SurvivalRace.WaitingRoomScene);
        SurvivalRace.Current!.State.Phase = SurvivalRacePhase.Playing;
        LoadingOverlay.LoadScene("Clan");
        RunFrames(2);
        Assert.Equal(("Clan", true), (Scenes.ActiveName, OpenMatches.HasNoOpenMatch));
    }
}
