using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Attacks that opponents send into a match.</summary>
public class MatchAttackTests
{
    const float ShortestWarning = 0.5f;
    const float SettleSeconds = 3;

    public static TheoryData<string> Attacks =>
        [
            .. SkinAttack.All.SelectMany(static attack => (string[])[attack.Name, attack.Name + " evolved"]),
            .. Enumerable.Range(1, 10).SelectMany(static drone => (string[])[$"{drone} 2", $"{drone} 4"]),
        ];

    static MatchAttack Find(string name) =>
        char.IsDigit(name[0])
            ? new OpponentDroneAttack(int.Parse(name.Split(' ')[0]), name[^1] - '0')
            : SkinAttack.All.First(attack => name.StartsWith(attack.Name, StringComparison.Ordinal));

    static bool IsDeadly =>
        PatternField.Count > 0
        || Player.Instance.isDead
        || GameObject.FindAll<Collider>().Any(static shape => shape.GameObject is { Active: true, Tag: "Ebull" });

    /// <summary>
    /// In the super league, players have no skins that could attack, so simulated opponents must not have any either.
    /// </summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, true)]
    [InlineData(PVPType.PvP1vs1Super, false)]
    public void Simulated_opponents_attack_with_their_skins_only_where_players_can(PVPType kind, bool attacks)
    {
        MatchRun run = new(1, "", 5, 0, 60, 3, ship: 4);
        Assert.Equal(
            attacks,
            new SimulatedPlayers(new()).All.Any(rival =>
                new PilotAttacks(rival).AddAttacks(run, new(kind)) is not { skill: 0, skin: 0 }
            )
        );
    }

    /// <summary>Players rely on a shield that they see around the ship.</summary>
    [Fact]
    public void Shield_from_a_team_mate_lasts_a_few_seconds_and_a_lost_ship_gets_no_help()
    {
        static void Help(int ship) => MatchAttacks.Help(new(1, "", 1, 0, 0, 1, ship: ship, skill: 5));
        Player ship = new TestShip().State;
        Help(10);
        TestShip.Run(3);
        ship.TakeBlast();
        Assert.False(ship.isDead);
        TestShip.Run(3);
        ship.TakeBlast();
        Help(9);
        Assert.Equal((true, false), (ship.isDead, PlayerController.Instance.super));
    }

    /// <summary>The warning line below it brightens shortly before the beam fires.</summary>
    [Fact]
    public void New_shield_on_an_enemy_does_not_show_a_beam_warning_yet()
    {
        _ = new TestShip();
        GameStart.Register();
        Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 3)).SetHp(50);
        TestShip.Run(0.1f);
        EnemyAttachment.AttachToEnemies("Attacks/Shields", 1, isUnrestricted: false);
        Assert.Equal(0, GameObject.FindAll<LaserShield>().Single().warning.Color.A);
    }

    /// <summary>Nothing is deadly within the first half second, and nothing is left behind.</summary>
    [Theory]
    [MemberData(nameof(Attacks))]
    public void Attack_gives_a_warning_before_it_is_deadly_and_ends_completely(string name)
    {
        TestShip ship = new();
        GameStart.Register();
        ship.Battle.EnableTraps();
        bool isOver = false;
        System.Collections.IEnumerator Send()
        {
            yield return Find(name).Send(name.EndsWith("evolved", StringComparison.Ordinal), isUnrestricted: false);
            isOver = true;
        }
        TrapManager.instance!.StartRoutine(Send());
        for (float passed = 0; passed < ShortestWarning; passed += 1 / 60f)
        {
            Assert.False(IsDeadly, $"{name} is deadly after {passed:0.00} s");
            World.Tick();
        }
        for (int second = 0; second < 60 && !isOver; second++)
            TestShip.Run(1);
        TestShip.Run(SettleSeconds);
        Assert.True(isOver);
        Assert.DoesNotContain(
            GameObject.FindAll<Component>(),
            static left => left is AimedTurret or BeamBomber or LightningChain or OpponentDrone or MGEMPTrap
        );
    }
}
