/*
 * Checks how enemies with special behaviour spray, hunt, split, jump and charge, and how freezing,
 * slowing and stunning affect them. Most tests create a ship, spawn an enemy from the pools and
 * run one frame before they touch its parts. They then let game time pass and compare positions or
 * active objects. The durations are chosen to end before or after an effect does, so changing one
 * can make a check meaningless.
 */
namespace Vantorix.Tests;

public class PlanetEnemyTests : GameTest
{
    [Fact]
    public void Spray_stops_while_its_enemy_is_frozen_and_starts_again_afterwards()
    {
        _ = new TestShip();
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/Biotox", new Vector2(0, 3));
        World.RunFrame();
        SprayAttack spray = enemy.GetInChildren<SprayAttack>()!;
        spray.RestartSprayCycle();
        Assert.True(Sprays());
        enemy.Flight!.Freeze(12);
        Run(0.1f);
        // Sprays waits up to 9 seconds, which still lies within the freeze of 12. The 3 seconds
        // that follow bring the total to about 12.1, when the freeze is over.
        Assert.False(spray.Spray.IsActiveSelf || Sprays());
        Run(3);
        Assert.True(Sprays());

        bool Sprays()
        {
            for (float waited = 0; waited < 9 && !spray.Spray.IsActiveSelf; waited += 0.1f)
                Run(0.1f);
            return spray.Spray.IsActiveSelf;
        }
    }

    /// <summary>When time is up, the enemy gets a new attack, which a continued pursuit would interrupt.</summary>
    [Fact]
    public void Enemy_stops_pursuing_the_ship_when_its_movement_is_cancelled()
    {
        _ = new TestShip();
        Enemy hunter = Pools.Spawn<Enemy>("Enemies/Terra", new Vector2(0.5f, 3));
        World.RunFrame();
        // The hunt would last 2.8 seconds and is cancelled after 1, so the enemy would still move
        // if the cancelling failed.
        hunter.Flight!.FlightData.HuntSeconds = 2.8f;
        hunter.Flight.Hunt.Start();
        Run(1);
        hunter.Flight.CancelCalls();
        hunter.Flight.StopMove();
        Vector2 place = hunter.Transform.Position;
        Run(4);
        Assert.Equal(place, hunter.Transform.Position);
    }

    /// <summary>This also works when the pool uses the giant again.</summary>
    [Fact]
    public void Giant_splits_into_two_halves()
    {
        _ = new TestShip();
        // The second round gets its giant after the first has gone back, so anything left over
        // from the split would show.
        for (int life = 0; life < 2; life++)
        {
            GameObject guest = SpecialEnemy.Find("giant")!.Spawn(null, 10);
            Run(4);
            Enemy giant = Assert.Single(guest.GetAllInChildren<Enemy>());
            Vector2 place = giant.Transform.Position;
            giant.TakePureDamage(1000);
            List<Enemy> halves = guest.GetAllInChildren<Enemy>();
            // The giant itself is still in the list right after the split and is filtered out. The
            // left half has to come before the right one.
            Assert.Equal(
                [place - new Vector2(0.6f, 0), place + new Vector2(0.6f, 0)],
                halves.Where(half => half != giant).Select(static half => half.Transform.Position)
            );
            Run(0.5f);
            foreach (Enemy half in guest.GetAllInChildren<Enemy>())
                half.TakePureDamage(1000);
            Run(1);
            // The group switches itself off once its last half is destroyed.
            Assert.False(guest.IsActive);
        }
    }

    /// <summary>It cannot be hit while it is gone, and never reappears at the same place.</summary>
    [Fact]
    public void Boss_of_the_Void_jumps_from_one_black_hole_to_another()
    {
        GameObject boss = new("Boss");
        Collider shape = boss.Add<CircleCollider>();
        BlackHoleJumper jumper = boss.Add<BlackHoleJumper>();
        jumper.JumpInterval = 1;
        jumper.JumpPoints = [new(-2, 3), new(2, 3)];
        Run(3.5f);
        // The boss is away at 3.5 seconds, back 1.2 seconds later and away again after another
        // 1.1. One round therefore takes 2.3 seconds, and the points alternate.
        foreach (int expected in new[] { 1, 0, 1 })
        {
            Assert.False(shape.Enabled);
            Run(1.2f);
            Assert.Equal(
                (expected, jumper.JumpPoints[expected], true),
                (jumper.CurrentPointIndex, boss.Transform.Position, shape.Enabled)
            );
            Run(1.1f);
        }
        // The boss may die between two of them.
        Assert.Equal(2, Pools.CountInUse("Planets/TeleportHole"));
        // Destroying the boss in the middle of a jump must still give both holes back to the pool.
        boss.Destroy();
        Run(2);
        Assert.Equal(0, Pools.CountInUse("Planets/TeleportHole"));
    }

    /// <summary>A charging enemy and a roaming one are moved in different ways.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Freezing_and_slowing_and_stunning_also_affect_behaviours_gained_on_a_planet(bool charges)
    {
        _ = new TestShip();
        // A roaming enemy that has just turned around does not get far.
        GameRandom.Seed(1);
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/Terra", new Vector2(0.5f, 3));
        World.RunFrame();
        _ = charges
            ? (PlanetEnemyBehaviour)enemy.GameObject.Add<ChargingMover>()
            : enemy.GameObject.Add<RandomRoamer>();
        float Way()
        {
            Vector2 from = enemy.Transform.Position;
            Run(0.5f);
            return Vector2.Distance(from, enemy.Transform.Position);
        }
        float free = Way();
        enemy.Status.ApplySlow(1, 0.05f);
        // The lower limit shows that a slowed enemy still moves. It also makes the check fail if
        // the free enemy has hardly moved.
        Assert.InRange(Way(), 0.001f, free / 4);
        enemy.Flight!.Freeze(0.6f);
        Assert.Equal(0, Way());
        // The freeze of 0.6 seconds outlasts the half second measured above and ends during this
        // wait, so afterwards the stun alone has to hold the enemy.
        Run(0.2f);
        enemy.Flight.Stun(1);
        Assert.Equal(0, Way());
    }

    [Fact]
    public void Enemy_that_starts_to_charge_at_the_edge_returns_into_the_field()
    {
        _ = new TestShip();
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/Terra", new Vector2(5.1f, -2));
        World.RunFrame();
        enemy.GameObject.Add<ChargingMover>();
        Run(1.2f);
        Assert.True(enemy.IsInsideScreen);
    }
}
