/*
 * Checks the race rules directly on Race objects, without a network or real waiting. Time is the
 * field now, which each race reads through a delegate and which RunRace moves on second by second,
 * with one Update per step. Open supplies simulated racers with a fixed plan of waves and falls,
 * so a test decides when they drop out. Real players come in through Enter and act only through
 * HandleReport, so they fall silent when a test stops reporting. Squads and RaceClock are tested
 * on their own, each with its own clock.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>The rules by which the server runs a survival race, with a simulated clock.</summary>
public class RaceTests
{
    const string Anna = "anna";
    const string Berta = "berta";

    /// <summary>
    /// Counted in the units of Race.Second. It is not reset between races, so a second race in the
    /// same test begins at a later time.
    /// </summary>
    long now;
    int simulatedCount;

    /// <summary>
    /// Each simulated racer gets a fall time one higher than the one before, so they drop out one
    /// after another: with fallsAfter 20, the first has 21 and the second 22. The id is built first
    /// and raises the count, which the fall time then uses. Waves are reached every 10 seconds, up
    /// to wave 60 at 600.
    /// </summary>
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

    /// <summary>
    /// The callback runs after the clock has moved and before Update, so a report made in it counts
    /// in the same step. A fraction of a second gets a full step: 2.5 seconds make three.
    /// </summary>
    void RunRace(Race race, double seconds, Action? each = null)
    {
        for (double left = seconds; left > 0; left--)
        {
            now += Race.Second;
            each?.Invoke();
            race.Update();
        }
    }

    /// <summary>Squad numbers have four digits. Without a limit, the search for a free one would never end.</summary>
    [Fact]
    public void New_squad_is_refused_if_too_many_are_open()
    {
        // The clock stands at 0, so no squad grows old while others are opened. From 1000 to 9999
        // there are 9000 numbers, so at least one of 9001 requests must get null.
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
        // Berta comes 4 seconds after Anna and must still stand directly behind her, before any
        // simulated racer.
        race.Enter([Card(Berta)]);
        Assert.Equal([Anna, Berta], race.Racers.Take(2).Select(static racer => racer.Info.PlayerId));
        RunRace(race, 6);
        Assert.Equal((30, SurvivalRacePhase.Playing), (race.Racers.Count, race.Phase));
        // The current time less the time flown is the moment of the start. The clock began at 0,
        // so this is also the wait since the race was opened.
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
        // A later report claims that the ship still flies and has reached wave 30. It must not
        // bring Anna back.
        race.HandleReport(anna, 30, false, DefeatReason.None);
        Assert.True(anna.Info.IsDefeated);
        // She is the first of 30 to fall, so she gets the last place. The earliest fall time of a
        // simulated racer is 21, and only 18 seconds have passed.
        Assert.Equal(30, race.GetPlace(anna));
        int flying = race.Describe().FlyingCount;
        // Each step compares with the number seen in the step before, so a single rise at any
        // moment fails the test. At least one racer must remain, who is the winner.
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
        // The last sign of life, from which the silence is counted. After 40 seconds Anna is still
        // in, after 50 she is out, so the limit lies between them.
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
        // Reads the clock once per second, as a running server would, so that no gap looks like
        // sleep.
        for (int second = 0; second < 10; second++, real++)
            _ = clock.Now;
        long before = clock.Now;
        real += 3600;
        // The hour must not count at all. This reading also takes in the jump: without it, the
        // hour and the next second would form a single gap.
        Assert.Equal(before, clock.Now);
        real++;
        // The clock counts milliseconds and runs at double speed, so one real second adds 2000.
        Assert.Equal(before + 2000, clock.Now);
    }

    [Fact]
    public void Player_who_misses_a_wave_limit_is_out_but_the_leader_never_is()
    {
        Race race = Open(fallsAfter: 25);
        foreach (string player in new[] { Anna, Berta })
            race.Enter([Card(player)]);
        // Runs until 5 seconds after the wave limit, with 17 seconds allowed for the time before
        // the start. Both players report in each step, so neither can fall through silence. From
        // second 100 on, Berta is one wave ahead with 5 against 4, which makes her the leader.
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
        // The trap is set directly instead of through SendTrap, so that sender and kind are known.
        anna.PendingTrapSender = other;
        anna.PendingTrapKind = 3;
        Assert.Equal(3, race.TakeTrap(anna)?.TrapKind);
        // Taking a trap removes it, so the same one cannot hit twice.
        Assert.Null(race.TakeTrap(anna));
        RunRace(race, 20);
        // Anna reports a plain loss of the ship. Because she took the trap 20 seconds earlier, the
        // race records KilledByTrap and the sender instead.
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
        // Two real players entered together, and simulated ones fill their squad up to four.
        Assert.Equal(4, race.Racers.Count(racer => racer.Info.SquadId == race.Find(Anna)!.Info.SquadId));
        RunRace(race, 18);
        race.HandleReport(race.Find(Anna)!, 1, true, DefeatReason.ShipLost);
        // Berta still flies, so the squad has no place yet and nobody may be told of one.
        Assert.Empty(ended);
        // The cast comes before the division, so second 57.9 gives wave 5. This keeps Berta at the
        // pace of the simulated racers, who fall from second 31 on.
        RunRace(
            race,
            200,
            () => race.HandleReport(race.Find(Berta)!, (int)race.SecondsFlown / 10, false, DefeatReason.None)
        );
        // Anna shares the first place although she was lost early. The list is sorted because the
        // order of the two calls does not matter, and it shows that simulated members raise no
        // event.
        Assert.Equal([(Anna, 1), (Berta, 1)], ended.Order());
    }

    [Fact]
    public void Race_runs_faster_and_ends_soon_once_all_real_players_are_out()
    {
        List<string> ended = [];
        // The simulated racers would fly for more than 300 seconds. The end can come within the 35
        // seconds below only if the race is sped up.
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
        // Gives simulated players time to take seats before the squads arrive.
        RunRace(race, 8);
        // 25 squads of four fill the 100 seats. The clock stands still in the loop, so the race
        // cannot start in between, and a seat held by a simulated player has to count as free.
        for (int squad = 1; squad <= 25; squad++)
        {
            Assert.True(race.HasFreeSeat);
            race.Enter([Card($"leader-{squad}")]);
        }
        Assert.False(race.HasFreeSeat);
        Assert.Equal((100, 25), (race.Racers.Count, race.Racers.Count(static racer => racer.IsReal)));
    }

    [Fact]
    public void Players_cannot_be_hit_by_traps_right_after_the_start()
    {
        const int LongAgo = -100;
        // Fall times start at -99 and are long over, so the simulated racers drop out early. That
        // leaves Berta as the only possible target and keeps chance out of the result.
        Race race = Open(fallsAfter: LongAgo);
        race.Enter([Card(Anna)]);
        race.Enter([Card(Berta)]);
        RunRace(race, 18);
        // Refused after 18 seconds, though Berta is there. The same call succeeds 20 seconds
        // later.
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
            // No time passes between the tries, so the count shows how many traps the reached wave
            // allows at once.
            return Enumerable.Range(0, Tries).Count(_ => race.SendTrap(race.Find(Anna)!, 1) != null);
        }
        int traps = CountTraps(wave: 5);
        // At least 2 are needed so that the range in the next check, from 1 to traps - 1, is not
        // empty. Fewer than 20 shows that there is a limit even at wave 5.
        Assert.InRange(traps, 2, Tries - 1);
        Assert.InRange(CountTraps(wave: 1), 1, traps - 1);
    }
}
