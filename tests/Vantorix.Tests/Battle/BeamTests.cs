namespace Vantorix.Tests;

public class BeamTests
{
    readonly TestShip ship = new(level: 4);

    public BeamTests()
    {
        GameStart.Register();
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(3, -6);
    }

    static Enemy Target(Vector2 at)
    {
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", at);
        enemy.SetInfo(new() { hp = 1000, typeEnemy = 3 });
        enemy.StartNew(0, 0);
        return enemy;
    }

    static float DamageTaken(Enemy enemy) => enemy.maxHp - enemy.hp;

    static MGLaser Laser(Action<MGLaser> prepare)
    {
        MGLaser laser = new GameObject("Laser") { Transform = { Position = new Vector2(0, -5) } }.Add<MGLaser>();
        prepare(laser);
        return laser;
    }

    [Theory]
    [InlineData(ShipPhase.FlyingIn, false)]
    [InlineData(ShipPhase.InPlay, true)]
    public void Laser_of_a_new_ship_burns_only_once_the_ship_is_in_play(ShipPhase phase, bool burns)
    {
        ship.Battle.countMove = phase;
        MGShipSkin look = Templates.Create($"{MGShipSkinController.SKIN_PATH}9/0").Get<MGShipSkin>()!;
        Assert.Equal(burns, look.beams[0].GameObject.Active);
    }

    [Theory]
    [InlineData(1, 100)]
    [InlineData(2, 80)]
    [InlineData(4, 60)]
    public void Laser_shot_does_less_damage_to_each_enemy_the_more_enemies_it_pierces(int things, float each)
    {
        Enemy[] row = [.. Enumerable.Range(0, things).Select(static i => Target(new Vector2(0, i)))];
        TestShip.Run(0.1f);
        Laser(static laser =>
                (laser.singleShotDamage, laser.dmgSpreadMult, laser.burnedDur) = (100, [1, 0.8f, 0.6f], 2)
            )
            .FireSingleShot();
        Assert.All(row, enemy => Assert.Equal(each, DamageTaken(enemy), 0.01f));
        Assert.All(row, static enemy => Assert.True(enemy.burnedDuration > 0));
    }

    [Fact]
    public void Continuous_laser_takes_fixed_damage_plus_a_share_of_the_health_per_second()
    {
        Enemy small = Target(new Vector2(0, 1));
        Enemy great = Target(new Vector2(0, 3));
        great.enemyOld = true;
        TestShip.Run(0.1f);
        MGLaser laser = Laser(static laser => (laser.castRadiusMult, laser.bossMult) = (0.5f, 0.1f));
        laser.Fire(dps: 50, width: 1, burnDur: 0, hpPercPerSec: 0.1f);
        TestShip.Run(1);
        laser.StopFiring();
        TestShip.Run(1);
        Assert.Equal(150, DamageTaken(small), 3f);
        Assert.Equal(15, DamageTaken(great), 0.3f);
    }

    [Fact]
    public void Flame_column_hits_each_enemy_once_even_if_it_enters_later()
    {
        Enemy inside = Target(new Vector2(0, 2));
        Enemy atItsTop = Target(new Vector2(0, 7.6f));
        Enemy later = Target(new Vector2(0, 8.5f));
        MGFlameColumn.Activate(0, 100);
        TestShip.Run(0.5f);
        Assert.Equal(inside.maxHp, inside.hp);
        TestShip.Run(0.6f);
        later.Transform.Position = new Vector2(0, 0);
        atItsTop.Transform.Position = new Vector2(0, 4);
        TestShip.Run(0.5f);
        Assert.All([inside, atItsTop, later], static enemy => Assert.Equal(100, DamageTaken(enemy), 0.01f));
        Assert.All([inside, atItsTop, later], static enemy => Assert.True(enemy.burnedDuration > 0));
    }

    [Fact]
    public void Thin_beam_hits_only_the_first_enemy_and_its_damage_grows_with_ship_power()
    {
        Enemy first = Target(new Vector2(0, 0));
        Enemy behind = Target(new Vector2(0, 2));
        TestShip.Run(0.1f);
        GameObject thing = new("Beam") { Transform = { Position = new Vector2(0, -3) } };
        thing.Add<ShipBeam>();
        MGSimpleLaser laser = thing.Add<MGSimpleLaser>();
        laser.dps = 20;
        laser.powerBonusMult = 5;
        ship.Controller.CheckShootBanned();
        TestShip.Run(1);
        ship.Controller.shootBanned = true;
        ship.Controller.CheckShootBanned();
        TestShip.Run(1);
        Assert.Equal(40, DamageTaken(first), 1f);
        Assert.Equal(0, DamageTaken(behind));
    }
}
