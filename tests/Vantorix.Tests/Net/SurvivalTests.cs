using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests how the server runs survival races, mostly with a simulated clock.</summary>
public class SurvivalTests : GameTest
{
    const string Anna = "anna";
    const string Berta = "berta";

    long now;
    int simulatedCount;

    Race Open(SurvivalRaceKind kind = SurvivalRaceKind.Survival30, double fallsAfter = 1000) =>
        new(
            "race",
            kind,
            "",
            () => now,
            _ =>
                new(
                    new() { PlayerId = $"made-up-{++simulatedCount}", Name = "Somebody" },
                    new(
                        0.5,
                        "",
                        fallsAfter + simulatedCount,
                        [.. Enumerable.Range(1, 60).Select(static wave => 10.0 * wave)]
                    )
                )
        );

    static RacerInfo Card(string id) => new() { PlayerId = id, Name = id };

    void RunRace(Race race, double seconds, Action? each = null)
    {
        for (double left = seconds; left > 0; left--)
        {
            now += Race.Second;
            each?.Invoke();
            race.Update();
        }
    }

    void TakeOff(Race race, params string[] players) =>
        RunRace(
            race,
            60,
            () =>
            {
                if (race.SecondsFlown < -1)
                    return;
                foreach (string player in players)
                    race.HandleReport(race.Find(player)!, 1, false, DefeatReason.None);
            }
        );

    /// <summary>Squad numbers have four digits. Without a limit, the search for a free one would never end.</summary>
    [Fact]
    public void New_squad_is_refused_if_too_many_are_open()
    {
        Squads squads = new(static () => 0);
        Assert.Contains(
            Enumerable.Range(0, 9001).Select(i => squads.Open(Card($"{i}"))),
            static squad => squad == null
        );
    }

    [Fact]
    public void Real_players_are_listed_first_and_the_race_starts_within_20_seconds()
    {
        Race race = Open();
        race.Enter([Card(Anna)]);
        RunRace(race, 4);
        race.Enter([Card(Berta)]);
        Assert.Equal([Anna, Berta], race.Racers.Take(2).Select(static racer => racer.Info.PlayerId));
        RunRace(race, 6);
        Assert.Equal((30, SurvivalRacePhase.Playing), (race.Racers.Count, race.Phase));
        Assert.InRange(now - (long)(Race.Second * race.SecondsFlown), 0, 20 * Race.Second);
        Assert.False(race.HasFreeSeat);
    }

    [Fact]
    public void Player_who_is_out_stays_out_and_the_number_of_players_left_never_rises()
    {
        Race race = Open(fallsAfter: 20);
        race.Enter([Card(Anna)]);
        RunRace(race, 18);
        Racer anna = race.Find(Anna)!;
        race.HandleReport(anna, 1, true, DefeatReason.ShipLost);
        race.HandleReport(anna, 30, false, DefeatReason.None);
        Assert.True(anna.Info.IsDefeated);
        Assert.Equal(30, race.GetPlace(anna));
        int flying = race.Describe().FlyingCount;
        RunRace(
            race,
            120,
            () =>
            {
                Assert.InRange(race.Describe().FlyingCount, 1, flying);
                flying = race.Describe().FlyingCount;
            }
        );
        Assert.Equal((1, SurvivalRacePhase.Finished), (flying, race.Phase));
    }

    [Theory]
    [InlineData(40, false)]
    [InlineData(50, true)]
    public void Survival_player_is_out_only_after_a_long_silence(int seconds, bool falls)
    {
        Race race = Open();
        race.Enter([Card(Anna)]);
        RunRace(race, 20);
        race.HandleReport(race.Find(Anna)!, 6, false, DefeatReason.None);
        RunRace(race, seconds);
        Assert.Equal(falls, race.Find(Anna)!.Info.IsDefeated);
    }

    /// <summary>A player may close the laptop on which the server runs.</summary>
    [Fact]
    public void Race_continues_where_it_was_when_the_server_machine_fell_asleep()
    {
        double real = 100;
        RaceClock clock = new(() => real, speed: 2);
        for (int second = 0; second < 10; second++, real++)
            _ = clock.Now;
        long before = clock.Now;
        real += 3600;
        Assert.Equal(before, clock.Now);
        real++;
        Assert.Equal(before + 2000, clock.Now);
    }

    [Fact]
    public void Player_who_misses_a_wave_limit_is_out_but_the_leader_never_is()
    {
        Race race = Open(fallsAfter: 25);
        foreach (string player in new[] { Anna, Berta })
            race.Enter([Card(player)]);
        RunRace(
            race,
            17 + Race.GetRoundTarget(1).Second + 5,
            () =>
            {
                race.HandleReport(race.Find(Anna)!, race.SecondsFlown > 100 ? 4 : 1, false, DefeatReason.None);
                race.HandleReport(race.Find(Berta)!, race.SecondsFlown > 100 ? 5 : 1, false, DefeatReason.None);
            }
        );
        Assert.Equal((2, DefeatReason.TooSlow), (race.GetPlace(race.Find(Anna)!), race.Find(Anna)!.Info.DefeatReason));
        Assert.Equal(
            (1, false, SurvivalRacePhase.Finished),
            (race.GetPlace(race.Find(Berta)!), race.Find(Berta)!.Info.IsDefeated, race.Phase)
        );
    }

    [Fact]
    public void Ship_lost_soon_after_a_trap_counts_as_destroyed_by_the_sender_of_the_trap()
    {
        Race race = Open();
        race.Enter([Card(Anna)]);
        RunRace(race, 18);
        Racer anna = race.Find(Anna)!;
        Racer other = race.Racers.First(static racer => !racer.IsReal);
        anna.PendingTrapSender = other;
        anna.PendingTrapKind = 3;
        Assert.Equal(3, race.TakeTrap(anna)?.TrapKind);
        Assert.Null(race.TakeTrap(anna));
        RunRace(race, 20);
        race.HandleReport(anna, 2, true, DefeatReason.ShipLost);
        Assert.Equal(
            (DefeatReason.KilledByTrap, other.Info.PlayerId),
            (anna.Info.DefeatReason, anna.Info.TrapSenderId)
        );
    }

    [Fact]
    public void Squad_continues_without_a_lost_member_and_all_its_members_get_the_same_place()
    {
        List<(string, int)> ended = [];
        Race race = Open(SurvivalRaceKind.SurvivalSquad, fallsAfter: 30);
        race.RacerFinished += (racer, place) => ended.Add((racer.Info.PlayerId, place));
        race.Enter([Card(Anna), Card(Berta)]);
        Assert.Equal(4, race.Racers.Count(racer => racer.Info.SquadId == race.Find(Anna)!.Info.SquadId));
        RunRace(race, 18);
        race.HandleReport(race.Find(Anna)!, 1, true, DefeatReason.ShipLost);
        Assert.Empty(ended);
        RunRace(
            race,
            200,
            () => race.HandleReport(race.Find(Berta)!, (int)race.SecondsFlown / 10, false, DefeatReason.None)
        );
        Assert.Equal([(Anna, 1), (Berta, 1)], ended.Order());
    }

    [Fact]
    public void Race_runs_faster_and_ends_soon_once_all_real_players_are_out()
    {
        List<string> ended = [];
        Race race = Open(SurvivalRaceKind.SurvivalSquad, fallsAfter: 300);
        race.RacerFinished += (racer, _) => ended.Add(racer.Info.PlayerId);
        race.Enter([Card(Anna), Card(Berta)]);
        RunRace(race, 18);
        race.HandleReport(race.Find(Anna)!, 1, true, DefeatReason.ShipLost);
        race.HandleReport(race.Find(Berta)!, 1, true, DefeatReason.ShipLost);
        RunRace(race, 35);
        Assert.Equal([Anna, Berta], ended.Order());
    }

    [Fact]
    public void New_squads_replace_simulated_players_but_never_real_ones()
    {
        Race race = Open(SurvivalRaceKind.SurvivalSquad);
        RunRace(race, 8);
        for (int squad = 1; squad <= 25; squad++)
        {
            Assert.True(race.HasFreeSeat);
            race.Enter([Card($"leader-{squad}")]);
        }
        Assert.False(race.HasFreeSeat);
        Assert.Equal((100, 25), (race.Racers.Count, race.Racers.Count(static racer => racer.IsReal)));
    }

    [Fact]
    public void Server_still_reports_the_result_of_a_race_after_a_restart()
    {
        using TestServer server = new(200);
        string level = JsonSerializer.Serialize(new MatchWave[] { new(4, 1), new(4, 2) });
        Assert.All(
            ["", "[]", "[null]", "{}"],
            unsound =>
                Assert.NotEqual(0, server.AskClan(Anna, new JoinSurvivalRaceRequest { WavesJson = unsound }).Status)
        );
        JoinSurvivalRaceResponse entered = server.AskClan(
            Anna,
            new JoinSurvivalRaceRequest { Name = Anna, WavesJson = level }
        );
        ReportSurvivalProgressResponse Say(bool isDead) =>
            server.AskClan(
                Anna,
                new ReportSurvivalProgressRequest
                {
                    RaceId = entered.Race.Id,
                    Wave = 1,
                    IsDefeated = isDead,
                }
            );
        TestServer.RunUntil(() => Say(false).Race!.RequiredWave > 1);
        TestServer.RunUntil(() =>
            Say(true).Race is { } room
            && room.Racers.Find(static user => user.PlayerId != "" && user.Name == Anna)!.IsDefeated
        );
        server.Restart();
        Assert.Equal((null, MatchOutcome.Lost), (Say(false).Race, Say(false).Outcome));
        entered.Race.Id = "never-flown";
        Assert.Equal(MatchOutcome.CalledOff, Say(false).Outcome);
    }

    /// <summary>
    /// The player gets the last place among the squads still flying, however far the own squad comes. The match history
    /// shows the same place.
    /// </summary>
    [Fact]
    public void Player_who_leaves_a_squad_during_the_race_has_lost_and_gets_no_refund()
    {
        using TestServer server = new(20);
        string level = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) });
        string race = server
            .AskClan(
                Anna,
                new JoinSurvivalRaceRequest
                {
                    Name = Anna,
                    Kind = SurvivalRaceKind.SurvivalSquad,
                    WavesJson = level,
                }
            )
            .Race.Id;
        SurvivalRaceState Ask() =>
            server.AskClan(Anna, new ReportSurvivalProgressRequest { RaceId = race, Wave = 1 }).Race!;
        int Flying() =>
            Ask().Racers.Where(static user => !user.IsDefeated).Select(static user => user.SquadId).Distinct().Count();
        TestServer.RunUntil(() => Ask().RequiredWave > 1);
        int before = Flying();
        server.AskClan(Anna, new LeaveSurvivalRaceRequest { RaceId = race });
        MatchHistoryEntry flown = Assert.Single(server.Find<MatchHistory>(Anna)!.Matches).Match;
        Assert.Equal(MatchOutcome.Lost, flown.Outcome);
        Assert.InRange(flown.RacePlace, Flying(), before);
    }

    /// <summary>
    /// If the game is closed while the race loads, the player is told at the next start that it was called off, and
    /// gets the price back.
    /// </summary>
    [Fact]
    public void Player_who_never_took_off_has_not_lost_the_race()
    {
        using TestServer server = new(200);
        SurvivalRaceState Join() =>
            server
                .AskClan(
                    Anna,
                    new JoinSurvivalRaceRequest
                    {
                        Name = Anna,
                        WavesJson = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) }),
                    }
                )
                .Race;
        Join();
        SurvivalRaceState entered = Join();
        Assert.Single(entered.Racers, static user => user.Name == Anna);
        string race = entered.Id;
        TestServer.RunUntil(() =>
            server.AskClan(Anna, new ReportSurvivalProgressRequest { RaceId = race }).Race!.RequiredWave > 1
        );
        server.AskClan(Anna, new LeaveSurvivalRaceRequest { RaceId = race });
        Assert.Empty(server.Find<MatchHistory>(Anna)?.Matches ?? []);
    }

    [Fact]
    public void Player_who_enters_another_race_leaves_the_first_one()
    {
        using TestServer server = new();
        SurvivalRaceState Join(string player, SurvivalRaceKind kind) =>
            server
                .AskClan(
                    player,
                    new JoinSurvivalRaceRequest
                    {
                        Name = player,
                        Kind = kind,
                        WavesJson = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) }),
                    }
                )
                .Race;
        string first = Join(Anna, SurvivalRaceKind.Survival30).Id;
        Join(Anna, SurvivalRaceKind.Survival100);
        SurvivalRaceState shared = Join(Berta, SurvivalRaceKind.Survival30);
        Assert.Equal(first, shared.Id);
        Assert.DoesNotContain(shared.Racers, static racer => racer.Name == Anna);
    }

    /// <summary>In the master league every place brings points, even the last one.</summary>
    [Fact]
    public void Master_league_race_is_marked_in_the_match_history_together_with_its_points()
    {
        using TestServer server = new(200);
        string race = server
            .AskClan(
                Anna,
                new JoinSurvivalRaceRequest
                {
                    Name = Anna,
                    WavesJson = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) }),
                }
            )
            .Race.Id;
        TestServer.RunUntil(() =>
            server
                .AskClan(
                    Anna,
                    new ReportSurvivalProgressRequest
                    {
                        RaceId = race,
                        Wave = 1,
                        IsInMasterLeague = true,
                    }
                )
                .Race!.RequiredWave > 1
        );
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
        string level = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) });
        Assert.NotEqual(0, server.AskClan(Berta, new JoinSurvivalWithSquadRequest { WavesJson = level }).Status);
        JoinSurvivalRaceResponse entered = server.AskClan(Anna, new JoinSurvivalWithSquadRequest { WavesJson = level });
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
        string level = JsonSerializer.Serialize(new MatchWave[] { new(4, 1) });
        int squad = 0;
        string Race()
        {
            squad = server.AskClan(Anna, new CreateSquadRequest { Name = Anna, SquadId = squad }).SquadId;
            server.AskClan(Berta, new CreateSquadRequest { Name = Berta, SquadId = squad });
            string race = server.AskClan(Anna, new JoinSurvivalWithSquadRequest { WavesJson = level }).Race.Id;
            Assert.Equal(race, server.AskClan(Berta, new StayInSquadRequest()).EnteredRace!.Race.Id);
            return race;
        }
        string first = Race();
        foreach (string player in new[] { Anna, Berta })
        {
            TestServer.RunUntil(() =>
                server
                    .AskClan(
                        player,
                        new ReportSurvivalProgressRequest
                        {
                            RaceId = first,
                            Wave = 1,
                            IsDefeated = true,
                        }
                    )
                    .Race!.Racers.Find(user => user.Name == player)!
                    .IsDefeated
            );
        }
        Assert.NotEqual(first, Race());
    }

    [Fact]
    public void Players_cannot_be_hit_by_traps_right_after_the_start()
    {
        const int LongAgo = -100;
        Race race = Open(fallsAfter: LongAgo);
        race.Enter([Card(Anna)]);
        race.Enter([Card(Berta)]);
        RunRace(race, 18);
        Assert.Null(race.SendTrap(race.Find(Anna)!, 1));
        RunRace(race, 20);
        Assert.Equal(Berta, race.SendTrap(race.Find(Anna)!, 1)?.Info.PlayerId);
    }

    [Fact]
    public void Player_can_send_more_traps_the_more_waves_he_has_reached()
    {
        const int Tries = 20;
        int CountTraps(int wave)
        {
            Race race = Open();
            race.Enter([Card(Anna)]);
            RunRace(race, 60, () => race.HandleReport(race.Find(Anna)!, wave, false, DefeatReason.None));
            return Enumerable.Range(0, Tries).Count(_ => race.SendTrap(race.Find(Anna)!, 1) != null);
        }
        int traps = CountTraps(wave: 5);
        Assert.InRange(traps, 2, Tries - 1);
        Assert.InRange(CountTraps(wave: 1), 1, traps - 1);
    }
}
