/*
 * Plays the attacks and help that reach a player during a match, and checks who sends them, how
 * long they take and what they leave behind. ListAttacks builds one table from name to attack; the
 * theory receives the names and looks each attack up again. The timing test polls IsDeadly before
 * each frame of the warning, then lets the attack's routine finish. Tests that use
 * TrapManager.Instance create a ship and call TrapManager.Enable first.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Attacks that opponents send into a match.</summary>
public class MatchAttackTests : GameTest
{
    /// <summary>
    /// Seconds for which an attack must stay harmless, checked in steps of 1/60 s and so over about
    /// 30 frames.
    /// </summary>
    const float ShortestWarning = 0.5f;
    /// <summary>
    /// Extra time after the routine has ended, so that objects which outlive it can disappear
    /// before leftovers are searched.
    /// </summary>
    const float SettleSeconds = 3;

    static readonly Dictionary<string, (MatchAttack Attack, bool IsEvolved)> Attacks = ListAttacks();

    static Dictionary<string, (MatchAttack Attack, bool IsEvolved)> ListAttacks()
    {
        Dictionary<string, (MatchAttack, bool)> all = [];
        // Each skin attack is listed twice, since the evolved form runs differently through the
        // flag given to Run.
        foreach (SkinAttack attack in SkinAttack.All)
            (all[attack.Name], all[attack.Name + " evolved"]) = ((attack, false), (attack, true));
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            // Only drones with these skins attack.
            foreach (int skin in new[] { 2, 4 })
                all[$"drone {drone} with skin {skin}"] = (new OpponentDroneAttack(drone, skin), false);
        }
        return all;
    }

    public static TheoryData<string> AttackNames => [.. Attacks.Keys];

    /// <summary>
    /// The dead ship counts as well, so a hit is noticed even if its source is already gone when
    /// the frame is checked.
    /// </summary>
    static bool IsDeadly =>
        PatternField.Count > 0
        || PlayerShip.Instance.IsDead
        || GameObject.FindAll<Collider>().Any(static shape => shape.GameObject is { IsActive: true, Tag: "Deadly" });

    /// <summary>
    /// In the super league, players have no skins that could attack, so simulated opponents must not have any either.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1, true)]
    [InlineData(MatchKind.PvP1vs1Super, false)]
    public void Simulated_opponents_attack_with_their_skins_only_where_players_can(MatchKind kind, bool attacks)
    {
        // Skill and skin both 0 mean that a rival sent nothing. One attacker is enough for true,
        // while false requires that no rival attacks.
        MatchProgress run = new(1, "", 5, 0, 60, 3, Ship: 4);
        Assert.Equal(
            attacks,
            new SimulatedPlayers(new()).All.Any(rival =>
                new SimulatedAttacks(rival).AddAttacks(run, new(kind)) is not { Skill: 0, Skin: 0 }
            )
        );
    }

    /// <summary>Players rely on a shield that they see around the ship.</summary>
    [Fact]
    public void Shield_from_a_team_mate_lasts_a_few_seconds_and_a_lost_ship_gets_no_help()
    {
        static void Help(int ship) => MatchAttacks.HelpPartner(new(1, "", 1, 0, 0, 1, Ship: ship, Skill: 5));
        PlayerShip ship = new TestShip().State;
        // The blast after 3 s is absorbed, the one after 6 s destroys the ship. The second help
        // then comes too late and must not start the super mode.
        Help(10);
        Run(3);
        ship.TakeBlast();
        Assert.False(ship.IsDead);
        Run(3);
        ship.TakeBlast();
        Help(9);
        Assert.Equal((true, false), (ship.IsDead, PlayerController.Instance.SuperMode.IsActive));
    }

    /// <summary>The warning line below it brightens shortly before the beam fires.</summary>
    [Fact]
    public void New_shield_on_an_enemy_does_not_show_a_beam_warning_yet()
    {
        _ = new TestShip();
        TestBattle.AddEnemy(new Vector2(0, 3), 50);
        Run(0.1f);
        EnemyAttachment.AttachToEnemies("Attacks/Shields", 1, isUnprotected: false);
        Assert.Equal(0, GameObject.FindAll<LaserShield>().Single().Warning.Color.A);
    }

    [Fact]
    public void Each_freezing_attack_of_an_opponent_gives_frost_to_three_more_enemies()
    {
        _ = new TestShip();
        TrapManager.Enable();
        // Nine enemies, 0.6 apart from x = -2.4 to 2.4, leave enough without frost for the second
        // attack.
        Enemy[] enemies =
        [
            .. Enumerable
                .Range(0, 9)
                .Select(static place => Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0.6f * place - 2.4f, 3))),
        ];
        // Totals, not increases: the second attack has to choose three new enemies, 3 + 3 = 6.
        foreach (int expected in new[] { 3, 6 })
        {
            TrapManager.Instance!.StartFrostEnemies();
            Run(6);
            Assert.Equal(expected, enemies.Count(static enemy => enemy.IsFrostEnemy));
        }
    }

    /// <summary>Nothing is deadly within the first half second, and nothing is left behind.</summary>
    [Theory]
    [MemberData(nameof(AttackNames))]
    public void Attack_gives_a_warning_before_it_is_deadly_and_ends_completely(string name)
    {
        TestShip ship = new();
        TrapManager.Enable();
        bool isOver = false;
        // Wraps the attack so that its end can be seen: the flag is set only after Run has played
        // through.
        System.Collections.IEnumerator Send()
        {
            yield return Attacks[name].Attack.Run(Attacks[name].IsEvolved, isUnprotected: false);
            isOver = true;
        }
        TrapManager.Instance!.StartRoutine(Send());
        for (float passed = 0; passed < ShortestWarning; passed += 1 / 60f)
        {
            Assert.False(IsDeadly, $"{name} is deadly after {passed:0.00} s");
            World.RunFrame();
        }
        RunUntil(() => isOver);
        Run(SettleSeconds);
        Assert.DoesNotContain(
            GameObject.FindAll<Component>(),
            static left => left is AimedTurret or BeamBomber or LightningChain or OpponentDrone or EmpTrap
        );
    }
}
