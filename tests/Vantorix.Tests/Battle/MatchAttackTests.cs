using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What opponents send into a match.</summary>
public class MatchAttackTests
{
    const float ShortestWarning = 0.5f, Settles = 3;

    public static TheoryData<string> Attacks =>
        [.. SkinAttack.All.SelectMany(static attack => (string[])[attack.Name, attack.Name + " evolved"]), .. Enumerable.Range(1, 10).SelectMany(static drone => (string[])[$"{drone} 2", $"{drone} 4"])];

    static MatchAttack Find(string name) =>
        char.IsDigit(name[0]) ? new DroneVisit(int.Parse(name.Split(' ')[0]), name[^1] - '0') : SkinAttack.All.First(attack => name.StartsWith(attack.Name, StringComparison.Ordinal));

    static bool IsDeadly => PatternField.Count > 0 || Player.Instance.isDead || GameObject.FindAll<Collider>().Any(static shape => shape.GameObject is { Active: true, Tag: "Ebull" });

    /// <summary>In the super league players have no skins that could attack, so nobody else has.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, true)]
    [InlineData(PVPType.PvP1vs1Super, false)]
    public void Made_up_rivals_attack_with_their_skins_only_where_players_can(PVPType kind, bool attacks)
    {
        MatchRun run = new(1, "", 5, 0, 60, 3, ship: 4);
        Assert.Equal(attacks, new RivalBook(new()).All.Any(rival => new PilotArms(rival).Bring(run, new(kind)) is not { skill: 0, skin: 0 }));
    }

    /// <summary>Who sees a shield around his ship relies on it.</summary>
    [Fact]
    public void A_mates_shield_holds_for_a_while_and_a_lost_ship_gets_nothing()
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

    /// <summary>The line below it brightens as its beam comes near.</summary>
    [Fact]
    public void A_new_shield_on_an_enemy_warns_of_no_beam()
    {
        _ = new TestShip();
        GameStart.Register();
        Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 3)).SetHp(50);
        TestShip.Run(0.1f);
        EnemyBurden.Spread("Attacks/Shields", 1, isFree: false);
        Assert.Equal(0, GameObject.FindAll<LaserShield>().Single().warning.Color.A);
    }

    /// <summary>Nothing kills within half a second, and nothing of it stays.</summary>
    [Theory]
    [MemberData(nameof(Attacks))]
    public void Each_is_announced_and_has_an_end(string name)
    {
        TestShip ship = new();
        GameStart.Register();
        ship.Battle.SwitchTrapsOn();
        bool isOver = false;
        System.Collections.IEnumerator Send()
        {
            yield return Find(name).Send(name.EndsWith("evolved", StringComparison.Ordinal), isFree: false);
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
        TestShip.Run(Settles);
        Assert.True(isOver);
        Assert.DoesNotContain(GameObject.FindAll<Component>(), static left => left is AimedTurret or BeamBomber or LightningChain or OpponentDrone or MGEMPTrap);
    }
}
