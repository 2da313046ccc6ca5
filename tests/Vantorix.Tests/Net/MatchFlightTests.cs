/*
 * Flies matches against rivals that are test clients, and checks what their reports and a change
 * of network do to the player. A test connects, starts a match through the server, lets the rivals
 * set their MatchProgress, and runs the game until MatchFlow.Current shows the change. The attack
 * tests report twice: the first report puts the rivals on a known ship before anything is counted,
 * and the second one attacks.
 */
namespace Vantorix.Tests;

/// <summary>A match while it is being flown, with opponents who report their progress.</summary>
public class MatchFlightTests : GameTest
{
    public MatchFlightTests() => TypicalPlayers.SetUpPlayer(100);

    [Fact]
    public void Match_panel_shows_no_player_before_the_seats_are_known()
    {
        // No match has been opened here, so after one frame all chips still have to be hidden.
        MatchHud panel = Templates.Create("Battle/MatchHud").Get<MatchHud>()!;
        World.RunFrame();
        Assert.All(panel.PlayerPanels, static chip => Assert.False(chip.GameObject.IsActiveSelf));
    }

    [Fact]
    public void Player_keeps_the_seat_after_a_change_of_network_during_a_match()
    {
        // A short timeout makes the game notice soon that nothing comes through any more.
        MatchFlow.SilenceTimeout = 0.5;
        using TestServer server = new(matchPace: 4);
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        server.StartMatchByCode();
        line.ChangeNetwork();
        // IsConnectionLost is false before the change as well, so the loss has to be seen first.
        // Otherwise the second wait would end at once and prove nothing.
        TestServer.RunUntil(static () => MatchFlow.Current!.IsConnectionLost);
        TestServer.RunUntil(static () => !MatchFlow.Current!.IsConnectionLost);
        Assert.Equal((MatchPhase.Flying, null), (MatchFlow.Current!.State.Phase, MatchFlow.Current.Outcome));
    }

    [Fact]
    public void Difficulty_of_a_match_does_not_affect_the_next_battle()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        server.StartMatchByCode();
        // Both values have to be set during the match, or finding them null afterwards would say
        // nothing.
        Assert.True(BeginnerMoveLimits.Current != null && MatchBattleManager.EnemyHealthFloor != null);
        MatchFlow.Current!.Leave();
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        Assert.Equal((null, null), (BeginnerMoveLimits.Current, MatchBattleManager.EnemyHealthFloor));
    }

    /// <summary>
    /// Messages about the opponents' ships often arrive at the same moment. A skill of the first ship is delayed only
    /// at the start of a match, so here it attacks at once.
    /// </summary>
    [Theory]
    [InlineData(4, 3)]
    [InlineData(1, 5)]
    public void Only_the_first_of_several_simultaneous_attacks_reaches_the_player(int taken, int skill)
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs3, RoomCode: "2"));
        TestClient[] rivals = server.StartMatch(["berta", "carla", "dora"]);
        void Report(MatchProgress progress) =>
            Array.ForEach(rivals, rival => rival.SetOwnValue(MatchProgress.Key, progress));
        // Ship 2 differs from both ships of the theory, so the later wait for the new ship cannot
        // be met by this first report.
        MatchProgress run = new(1, MatchFlow.Current!.State.Id, 1, 0, 0, 1, Ship: 2);
        Report(run);
        // True once all rivals are seen on that ship. The player's own seat is left out, as it
        // could show the same ship by chance.
        bool Fly(int ship) =>
            MatchFlow.Current!.Players.Seats.Count(seat => !seat.IsMe && seat.Progress.Ship == ship) == rivals.Length;
        TestServer.RunUntil(() => Fly(2));
        int announced = 0;
        int blocked = 0;
        MatchAttacks attacks = GameObject.FindFirst<MatchAttacks>()!;
        // Added only after the first report has arrived, so that the counts belong to the second
        // one.
        attacks.Announced.Add(_ => announced++);
        attacks.Blocked.Add(_ => blocked++);
        Report(run with { SequenceNumber = 2, Ship = taken, Skill = skill });
        // Let all three messages arrive before the next frame.
        Thread.Sleep(200);
        TestServer.RunUntil(() => Fly(taken));
        World.RunFrame();
        // Three rivals attack at once: one attack is announced and the other two are blocked.
        Assert.Equal((1, 2), (announced, blocked));
    }

    /// <summary>An opponent takes a ship whose skin attacks, and calls a drone that attacks.</summary>
    [Theory]
    [InlineData(PilotSquad.None, 0, false)]
    [InlineData(PilotSquad.Space, 1, false)]
    [InlineData(PilotSquad.Spirit, 1, false)]
    [InlineData(PilotSquad.Sniper, 0, true)]
    public void Squad_bonuses_apply_in_matches(PilotSquad squad, int blockedAttacks, bool isQuick)
    {
        // Without a squad the pilots stay as they are, which is the case to compare with.
        // Otherwise all three members take their seats before the match starts: the second as
        // captain, the other two as co-pilots.
        if (squad != PilotSquad.None)
        {
            int[] pilots = PilotBook.GetSquad(squad).Members;
            Array.ForEach(pilots, static pilot => PilotManager.SetOwned(pilot, true, PilotSource.None, null));
            PilotManager.SetSquadUnlocked((int)squad, true);
            PilotManager.SetCoPilot(1, pilots[0]);
            PilotManager.SetCaptain(pilots[1]);
            PilotManager.SetCoPilot(2, pilots[2]);
        }
        using TestServer server = new(matchPace: 2);
        server.Connect();
        TestClient berta = server.StartMatchByCode();
        MatchProgress run = new(1, MatchFlow.Current!.State.Id, 1, 0, 0, 3, Ship: 1);
        berta.SetOwnValue(MatchProgress.Key, run);
        TestServer.RunUntil(static () =>
            MatchFlow.Current!.Players.Seats.Any(static seat => !seat.IsMe && seat.Progress.Ship == 1)
        );
        int announced = 0;
        int blocked = 0;
        MatchAttacks attacks = GameObject.FindFirst<MatchAttacks>()!;
        attacks.Announced.Add(_ => announced++);
        attacks.Blocked.Add(_ => blocked++);
        // The drone has to wait until the attack of the ship is over.
        PlayerShip.Instance.CanDie = false;
        // This one report brings two attacks, one from the ship and one from the drone.
        berta.SetOwnValue(MatchProgress.Key, run with { SequenceNumber = 2, Ship = 2, Skill = 3, Drone = 12 });
        // Each attack is either announced or blocked, so the sum is 2 in all cases: None gives 2
        // and 0, Space gives 1 and 1. The player's own progress has to be there too, because
        // IsSkillFrequent is read from it.
        TestServer.RunUntil(() => announced + blocked == 2 && MatchFlow.Current!.Me!.Progress.SequenceNumber > 0);
        Assert.Equal((blockedAttacks, isQuick), (blocked, MatchFlow.Current!.Me!.Progress.IsSkillFrequent));
    }
}
