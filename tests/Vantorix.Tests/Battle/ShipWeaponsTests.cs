using System.Numerics;

namespace Vantorix.Tests;

public class ShipWeaponsTests
{
    static TestShip Fly(int ship, int level)
    {
        TestShip test = new(ship, level);
        GameStart.Register();
        test.Controller.Enabled = false;
        return test;
    }

    static Enemy Target(Vector2 at)
    {
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", at);
        enemy.SetInfo(100_000, 0, 0, 0, 0, 4, false, false, false, 1, false, 1, false, 3, 0, DropBonusEnemy.normal, false, 0, 0, false);
        enemy.StartNew(0, 0);
        return enemy;
    }

    [Theory]
    [InlineData(1, 0, "BullPlayer", 1)]
    [InlineData(1, 15, "BullPlayer", 14)]
    [InlineData(8, 0, "BullPlayer", 3)]
    [InlineData(8, 15, "BullPlayer", 8)]
    [InlineData(12, 3, "BulletMain12Left", 2)]
    [InlineData(12, 15, "BulletMain12Right", 3)]
    [InlineData(13, 1, "BulletSub13", 0)]
    [InlineData(13, 5, "BulletSub13", 4)]
    public void A_volley_has_so_many_bullets(int ship, int level, string kind, int count)
    {
        TestShip test = Fly(ship, level);
        test.Controller.Fire(false);
        Assert.Equal(count, Pools.Live(kind));
    }

    [Fact]
    public void The_piercing_laser_weakens_with_every_target()
    {
        TestShip test = Fly(9, 5);
        Enemy[] row = [Target(new(0, 0)), Target(new(0, 2)), Target(new(0, 4))];
        TestShip.Run(0.1f);
        float[] before = [.. row.Select(e => e.health)];
        test.Controller.Fire9_Main(5);
        float[] lost = [.. row.Select((e, i) => before[i] - e.health)];
        Assert.True(lost[0] > 1);
        Assert.Equal(0.6f, lost[1] / lost[0], 0.02f);
        Assert.Equal(0.36f, lost[2] / lost[0], 0.02f);
    }

    [Fact]
    public void The_eleventh_turn_of_ship_11_is_a_special_and_fires_no_volley()
    {
        TestShip test = Fly(11, 8);
        test.Controller.Enabled = true;
        test.Battle.countMove = 1;
        for (int turn = 1; turn <= 11; turn++)
        {
            test.Controller.Transform.Position = new Vector2(0, -5);
            test.Controller.Fire11(8);
            TestShip.Run(0.25f);
            Assert.Equal(turn <= 10 ? 5 : 0, Pools.Live("BulletMain11"));
            TestShip.Run(0.85f);
        }
    }

    [Fact]
    public void Each_further_hit_within_a_second_charges_ship_14_less()
    {
        Spaceship14 rig = new GameObject("Rig").Add<Spaceship14>();
        rig.OnShieldHit();
        rig.OnShieldHit();
        rig.OnShieldHit();
        Assert.Equal(0.06f + 0.045f + 0.03375f, rig.charge, 5);
        TestShip.Run(1.1f);
        float before = rig.charge;
        rig.OnShieldHit();
        Assert.Equal(0.06f, rig.charge - before, 2);
    }
}
