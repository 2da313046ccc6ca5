using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests how the server runs survival races, mostly with a simulated clock.</summary>
public class SurvivalTests
{
    const string Anna = "anna";
    const string Berta = "berta";

    long now;
    int simulatedCount;

    Race Open(PvPSurvivalType kind = PvPSurvivalType.Survival30, double fallsAfter = 1000) =>
        new(
            "race",
            kind,
            "",
            () => now,
            _ =>
                new(
                    new() { id = $"made-up-{++simulatedCount}", name = "Somebody" },
                    new(
                        0.5,
                        "",
                        fallsAfter + simulatedCount,
                        [.. Enumerable.Range(1, 60).Select(static wave => 10.0 * wave)]
                    )
                )
        );

    static PvPSurvivalUser Card(string id) => new() { id = id, name = id };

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
                    race.HandleReport(race.Find(player)!, 1, false, DeadReason.NONE);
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
        Assert.Equal([Anna, Berta], race.Racers.Take(2).Select(static racer => racer.Card.id));
        RunRace(race, 6);
        Assert.Equal((30, RoomStatus.PLAYING), (race.Racers.Count, race.Status));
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
        race.HandleReport(anna, 1, true, DeadReason.WASTED);
        race.HandleReport(anna, 30, false, DeadReason.NONE);
        Assert.True(anna.Card.dead);
        Assert.Equal(30, race.PlaceOf(anna));
        int flying = race.Describe().alive;
        RunRace(
            race,
            120,
            () =>
            {
                Assert.InRange(race.Describe().alive, 1, flying);
                flying = race.Describe().alive;
            }
        );
        Assert.Equal((1, RoomStatus.FINISHED), (flying, race.Status));
    }

    [Theory]
    [InlineData(40, false)]
    [InlineData(50, true)]
    public void Survival_player_is_out_only_after_a_long_silence(int seconds, bool falls)
    {
        Race race = Open();
        race.Enter([Card(Anna)]);
        RunRace(race, 20);
        race.HandleReport(race.Find(Anna)!, 6, false, DeadReason.NONE);
        RunRace(race, seconds);
        Assert.Equal(falls, race.Find(Anna)!.Card.dead);
    }

    /// <summary>A player may close the laptop on which the server runs.</summary>
    [Fact]
    public void Race_continues_where_it_was_when_the_server_machine_fell_asleep()
    {
        double real = 100;
        RaceClock clock = new(() => real, pace: 2);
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
            17 + Race.LimitOf(1).At + 5,
            () =>
            {
                race.HandleReport(race.Find(Anna)!, race.SecondsFlown > 100 ? 4 : 1, false, DeadReason.NONE);
                race.HandleReport(race.Find(Berta)!, race.SecondsFlown > 100 ? 5 : 1, false, DeadReason.NONE);
            }
        );
        Assert.Equal((2, DeadReason.TOO_SLOW), (race.PlaceOf(race.Find(Anna)!), race.Find(Anna)!.Card.dRes));
        Assert.Equal(
            (1, false, RoomStatus.FINISHED),
            (race.PlaceOf(race.Find(Berta)!), race.Find(Berta)!.Card.dead, race.Status)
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
        anna.Trap = 3;
        Assert.Equal(3, race.TakeTrap(anna)?.Trap);
        Assert.Null(race.TakeTrap(anna));
        RunRace(race, 20);
        race.HandleReport(anna, 2, true, DeadReason.WASTED);
        Assert.Equal((DeadReason.KILLED_BY_OTHERS, other.Card.id), (anna.Card.dRes, anna.Card.kId));
    }

    [Fact]
    public void Squad_continues_without_a_lost_member_and_all_its_members_get_the_same_place()
    {
        List<(string, int)> ended = [];
        Race race = Open(PvPSurvivalType.SurvivalSquad, fallsAfter: 30);
        race.Ended += (racer, place) => ended.Add((racer.Card.id, place));
        race.Enter([Card(Anna), Card(Berta)]);
        Assert.Equal(4, race.Racers.Count(racer => racer.Card.tId == race.Find(Anna)!.Card.tId));
        RunRace(race, 18);
        race.HandleReport(race.Find(Anna)!, 1, true, DeadReason.WASTED);
        Assert.Empty(ended);
        RunRace(
            race,
            200,
            () => race.HandleReport(race.Find(Berta)!, (int)race.SecondsFlown / 10, false, DeadReason.NONE)
        );
        Assert.Equal([(Anna, 1), (Berta, 1)], ended.Order());
    }

    [Fact]
    public void Race_runs_faster_and_ends_soon_once_all_real_players_are_out()
    {
        List<string> ended = [];
        Race race = Open(PvPSurvivalType.SurvivalSquad, fallsAfter: 300);
        race.Ended += (racer, _) => ended.Add(racer.Card.id);
        race.Enter([Card(Anna), Card(Berta)]);
        RunRace(race, 18);
        race.HandleReport(race.Find(Anna)!, 1, true, DeadReason.WASTED);
        race.HandleReport(race.Find(Berta)!, 1, true, DeadReason.WASTED);
        RunRace(race, 35);
        Assert.Equal([Anna, Berta], ended.Order());
    }

    [Fact]
    public void New_squads_replace_simulated_players_but_never_real_ones()
    {
        Race race = Open(PvPSurvivalType.SurvivalSquad);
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
        string level = JsonSerializer.Serialize(new PvPLevelData[] { new(4, 1), new(4, 2) });
        Assert.All(
            ["", "[]", "[null]", "{}"],
            unsound =>
                Assert.NotEqual(
                    0,
                    server
                        .AskClan<JoinPvPSurvivalResponse>(Anna, new JoinPvPSurvivalRequest { dataLevel = unsound })
                        .status
                )
        );
        JoinPvPSurvivalResponse entered = server.AskClan<JoinPvPSurvivalResponse>(
            Anna,
            new JoinPvPSurvivalRequest { name = Anna, dataLevel = level }
        );
        PushDataPvPSurvivalResponse Say(bool isDead) =>
            server.AskClan<PushDataPvPSurvivalResponse>(
                Anna,
                new PushDataPvPSurvivalRequest
                {
                    roomId = entered.room.roomId,
                    wave = 1,
                    dead = isDead,
                }
            );
        TestServer.RunUntil(() => Say(false).room!.restrictWave > 1);
        TestServer.RunUntil(() =>
            Say(true).room is { } room && room.users.Find(static user => user.id != "" && user.name == Anna)!.dead
        );
        server.Restart();
        Assert.Equal((null, MatchOutcome.Lost), (Say(false).room, Say(false).outcome));
        entered.room.roomId = "never-flown";
        Assert.Equal(MatchOutcome.CalledOff, Say(false).outcome);
    }

    /// <summary>
    /// The player gets the last place among the squads still flying, however far the own squad comes. The match history
    /// shows the same place.
    /// </summary>
    [Fact]
    public void Player_who_leaves_a_squad_during_the_race_has_lost_and_gets_no_refund()
    {
        using TestServer server = new(20);
        string level = JsonSerializer.Serialize(new PvPLevelData[] { new(4, 1) });
        string race = server
            .AskClan<JoinPvPSurvivalResponse>(
                Anna,
                new JoinPvPSurvivalRequest
                {
                    name = Anna,
                    kind = PvPSurvivalType.SurvivalSquad,
                    dataLevel = level,
                }
            )
            .room.roomId;
        PvPSurvivalRoom Ask() =>
            server
                .AskClan<PushDataPvPSurvivalResponse>(Anna, new PushDataPvPSurvivalRequest { roomId = race, wave = 1 })
                .room!;
        int Flying() => Ask().users.Where(static user => !user.dead).Select(static user => user.tId).Distinct().Count();
        TestServer.RunUntil(() => Ask().restrictWave > 1);
        int before = Flying();
        server.AskClan<ClanBaseResponse>(Anna, new LeavePvPSurvivalRequest { roomId = race });
        PvPUserHistory flown = Assert.Single(server.Find<MatchHistory>(Anna)!.Matches).Record;
        Assert.Equal(MatchOutcome.Lost, flown.outcome);
        Assert.InRange(flown.place, Flying(), before);
    }

    /// <summary>
    /// If the game is closed while the race loads, the player is told at the next start that it was called off, and
    /// gets the price back.
    /// </summary>
    [Fact]
    public void Player_who_never_took_off_has_not_lost_the_race()
    {
        using TestServer server = new(200);
        string race = server
            .AskClan<JoinPvPSurvivalResponse>(
                Anna,
                new JoinPvPSurvivalRequest
                {
                    name = Anna,
                    dataLevel = JsonSerializer.Serialize(new PvPLevelData[] { new(4, 1) }),
                }
            )
            .room.roomId;
        TestServer.RunUntil(() =>
            server
                .AskClan<PushDataPvPSurvivalResponse>(Anna, new PushDataPvPSurvivalRequest { roomId = race })
                .room!.restrictWave > 1
        );
        server.AskClan<ClanBaseResponse>(Anna, new LeavePvPSurvivalRequest { roomId = race });
        Assert.Empty(server.Find<MatchHistory>(Anna)?.Matches ?? []);
    }

    /// <summary>In the master league every place brings points, even the last one.</summary>
    [Fact]
    public void Master_league_race_is_marked_in_the_match_history_together_with_its_points()
    {
        using TestServer server = new(200);
        string race = server
            .AskClan<JoinPvPSurvivalResponse>(
                Anna,
                new JoinPvPSurvivalRequest
                {
                    name = Anna,
                    dataLevel = JsonSerializer.Serialize(new PvPLevelData[] { new(4, 1) }),
                }
            )
            .room.roomId;
        TestServer.RunUntil(() =>
            server
                .AskClan<PushDataPvPSurvivalResponse>(
                    Anna,
                    new PushDataPvPSurvivalRequest
                    {
                        roomId = race,
                        wave = 1,
                        master = true,
                    }
                )
                .room!.restrictWave > 1
        );
        server.AskClan<ClanBaseResponse>(Anna, new LeavePvPSurvivalRequest { roomId = race });
        server.Ask<UpdatePvPLeaderboardResponse>(
            Anna,
            new UpdatePvPLeaderboardRequest
            {
                match = race,
                change = 20,
                score = new(),
            }
        );
        PvPUserHistory flown = Assert.Single(server.Find<MatchHistory>(Anna)!.Matches).Record;
        Assert.Equal((PVPType.PVPSurvival_Master, MatchOutcome.Lost, 20), (flown.pvpType, flown.outcome, flown.change));
    }

    [Fact]
    public void Players_join_a_squad_by_its_number_and_enter_the_race_together()
    {
        using TestServer server = new();
        SquadResponse squad = server.AskClan<SquadResponse>(Anna, new CreateSquadRequest { name = Anna });
        Assert.Equal(
            (int)ClanStt.USER_NOT_FOUND,
            server.AskClan<SquadResponse>(Berta, new JoinSquadRequest { squadId = squad.squadId + 1 }).status
        );
        Assert.Equal(
            2,
            server
                .AskClan<SquadResponse>(Berta, new JoinSquadRequest { name = Berta, squadId = squad.squadId })
                .squad.Count
        );
        string level = JsonSerializer.Serialize(new PvPLevelData[] { new(4, 1) });
        Assert.NotEqual(
            0,
            server
                .AskClan<JoinPvPSurvivalResponse>(Berta, new SquadJoinPvPSurvivalSquadRequest { dataLevel = level })
                .status
        );
        JoinPvPSurvivalResponse entered = server.AskClan<JoinPvPSurvivalResponse>(
            Anna,
            new SquadJoinPvPSurvivalSquadRequest { dataLevel = level }
        );
        Assert.Equal(
            entered.room.roomId,
            server.AskClan<SquadResponse>(Berta, new PushDataPvPSurvivalSquadRequest()).entered!.room.roomId
        );
    }

    /// <summary>
    /// The last race may go on for minutes without them. They meet again under the number of their squad, whoever comes
    /// first.
    /// </summary>
    [Fact]
    public void Friends_who_are_out_of_a_race_can_enter_the_next_one_together()
    {
        using TestServer server = new(100);
        string level = JsonSerializer.Serialize(new PvPLevelData[] { new(4, 1) });
        int squad = 0;
        string Race()
        {
            squad = server
                .AskClan<SquadResponse>(Anna, new CreateSquadRequest { name = Anna, squadId = squad })
                .squadId;
            server.AskClan<SquadResponse>(Berta, new CreateSquadRequest { name = Berta, squadId = squad });
            string race = server
                .AskClan<JoinPvPSurvivalResponse>(Anna, new SquadJoinPvPSurvivalSquadRequest { dataLevel = level })
                .room.roomId;
            Assert.Equal(
                race,
                server.AskClan<SquadResponse>(Berta, new PushDataPvPSurvivalSquadRequest()).entered!.room.roomId
            );
            return race;
        }
        string first = Race();
        foreach (string player in new[] { Anna, Berta })
        {
            TestServer.RunUntil(() =>
                server
                    .AskClan<PushDataPvPSurvivalResponse>(
                        player,
                        new PushDataPvPSurvivalRequest
                        {
                            roomId = first,
                            wave = 1,
                            dead = true,
                        }
                    )
                    .room!.users.Find(user => user.name == player)!
                    .dead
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
        Assert.Equal(Berta, race.SendTrap(race.Find(Anna)!, 1)?.Card.id);
    }

    [Fact]
    public void Number_of_traps_that_a_player_can_send_is_limited_by_the_waves_reached()
    {
        Race race = Open();
        race.Enter([Card(Anna)]);
        RunRace(race, 18);
        Racer anna = race.Find(Anna)!;
        Assert.InRange(Enumerable.Range(0, 20).Count(_ => race.SendTrap(anna, 1) != null), 1, 2);
    }
}
