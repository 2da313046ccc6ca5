/*
 * Checks the ships' weapons: whom they hit, how much damage they do and how they behave when a
 * target vanishes. Nearly all tests place an idle ship and enemies at fixed points, trigger one
 * attack directly and compare the enemies' health or the bullets in the pools. Enemies, bullets
 * and fields come from shared pools, so an object can return in another role, and several tests
 * provoke exactly that. Where health is compared, it is read before the attack.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class ShipWeaponsTests : GameTest
{
    /// <summary>The pool may reuse the enemy immediately for another one that flies in from the side.</summary>
    [Fact]
    public void Lightning_stays_where_its_target_was_destroyed()
    {
        TestShip test = TestShip.CreateIdle(ship: 5, level: 5);
        Enemy enemy = TestBattle.AddEnemy(new(1, 2));
        // With no damage, the bolt cannot destroy the enemy itself, so the test decides when it
        // disappears.
        ChainBullet.Spawn("ChainBullet", new(0, -4), damage: 0, jumps: 2)!.Shoot(new(0, -4), null);
        Run(0.05f);
        Pools.Despawn(enemy.GameObject);
        // Proves that the pool has handed out the same object again. Only then would a bolt that
        // still follows its target jump to (8, 0) instead of ending near (1, 2).
        Assert.Same(enemy, TestBattle.AddEnemy(new(8, 0)));
        Run(0.05f);
        LineRenderer bolt = GameObject
            .FindFirst<ChainBullet>()!
            .GetAllInChildren<LineRenderer>()
            .Find(static line => line.Enabled)!;
        Assert.True(Vector2.Distance(new(1, 2), bolt.Points[^1]) < 0.5f);
    }

    [Fact]
    public void Self_aiming_guns_of_ship_3_do_at_least_as_much_damage_as_the_shots_they_replace()
    {
        Scenes.Load("ShipTest");
        Run(0.5f);
        ShipTestKeys keys = GameObject.FindFirst<ShipTestKeys>()!;
        ShipTestTargets target = GameObject.FindFirst<ShipTestTargets>()!;
        keys.ChangeShip(3);
        // Switches the skin and lets the scene run for 14.5 seconds before reading the damage per
        // second, so that the value reflects the new skin.
        float Loss(int skin)
        {
            keys.ChangeSkin(skin);
            Run(14.5f);
            return target.DamagePerSecond;
        }
        foreach (int level in (int[])[1, 3, 8])
        {
            keys.SetPower(level);
            float plain = Loss(0);
            float later = Loss(4);
            Assert.True(
                later >= plain,
                $"power {level}: {plain} a second with its own look, {later} with the later one"
            );
        }
    }

    /// <summary>
    /// Enemies seldom come close to the ship. Covers the charge of ship 8's shield, the ring of an unused ice shield,
    /// and the blades of an evolved ship 8.
    /// </summary>
    [Fact]
    public void Attacks_all_around_the_ship_reach_enemies_far_above_it()
    {
        (ActiveBoosters.HasShield, ActiveBoosters.ShieldType) = (true, (int)ShieldType.Ice);
        // Skin and ice shield are chosen before the battle begins, so that they are in place when
        // it sets up the ship.
        BattleSkins.SetSkin(8, 4);
        TestBattle.Begin(12);
        // Keeps the level from sending enemies of its own.
        LevelManager.Instance.GameObject.SetActive(false);
        PlayerShip ship = PlayerShip.Instance;
        ship.ChangeShip(8);
        // With the guns silent, any loss of health must come from the shield. The kills and damage
        // that the ship cannot earn this way are added by hand below.
        ship.Controller.FiringBan.IsDisabledByBoss = true;
        Enemy enemy = TestBattle.AddEnemy(new(2, 4));
        ship.Shields.ActivateShip8Shield(5, true);
        Battlefield.TotalKills += 7;
        Battlefield.TotalDamage += 1000;
        Run(6);
        Assert.True(enemy.Health < enemy.MaxHealth);
        // The enemy has lost health but is not slowed yet, so the damage came from ship 8's
        // shield. The slowing awaited next is the mark of the ice shield's ring.
        Assert.False(enemy.Status.SlowSecondsLeft > 0);
        RunUntil(() => enemy.Status.SlowSecondsLeft > 0);
        ship.Controller.FiringBan.IsDisabledByBoss = false;
        ship.Evolution.Start(true);
        Run(2);
        // Health is read only 2 seconds into the transformation, so that earlier damage does not
        // count for the blades.
        float before = enemy.Health;
        Run(2);
        Assert.True(enemy.Health < before);
    }

    /// <summary>
    /// Two pairs of wings set the field on fire when super mode ends, and ship 11 does so from time to time.
    /// </summary>
    [Theory]
    [InlineData(0, 5)]
    [InlineData(-3, 4.5f)]
    [InlineData(3, -2)]
    public void Burning_field_damages_every_enemy_on_it(float x, float y)
    {
        TestShip.CreateIdle(ship: 1, level: 5);
        Enemy enemy = TestBattle.AddEnemy(new(x, y));
        Run(0.1f);
        float before = enemy.Health;
        Pools.Spawn("BurningField");
        Run(0.5f);
        Assert.True(enemy.Health < before);
    }

    /// <summary>The special of ship 11 uses the same burning field, with more damage at high levels.</summary>
    [Fact]
    public void Burning_field_of_the_wings_keeps_its_usual_damage_after_a_stronger_one_was_used()
    {
        TestShip.CreateIdle(ship: 1, level: 5);
        BurningZone first = Pools.Spawn<BurningZone>("BurningField");
        float usual = first.DamagePerSecond;
        first.DamagePerSecond = 2 * usual;
        Pools.Despawn(first.GameObject);
        // The elements of the tuple are evaluated from left to right: the field is taken from the
        // pool first and its damage read afterwards. Getting the same object back shows that the
        // value was reset, not that another field was used.
        Assert.Equal((first, usual), (Pools.Spawn<BurningZone>("BurningField"), first.DamagePerSecond));
    }

    /// <summary>Fireballs of ship 9 take a share of the enemy's health.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Fire_shield_doubles_the_damage_of_every_shot(float share)
    {
        TestShip test = TestShip.CreateIdle(ship: 9, level: 5);
        ElementalShieldEffect shield = new GameObject("Shield").Add<ElementalShieldEffect>();
        test.Controller.ShieldType = ShieldType.Fire;
        // Each measurement uses a new enemy, so a share of its health is taken from the same
        // amount both times. The shot is created away from the enemy and handed to it directly,
        // which makes it hit exactly once.
        float Lost(bool isOn)
        {
            shield.SetActivated(isOn);
            Enemy enemy = TestBattle.AddEnemy(new(0, 2));
            float before = enemy.Health;
            PlayerBullet shot = Pools.Spawn<PlayerBullet>("PlayerBullet", new(3, -3));
            shot.Initialise(BulletHitShape.Bolt, 100, 0);
            shot.EnemyHealthPercent = share;
            enemy.Hits.TakeShot(shot);
            return before - enemy.Health;
        }
        Assert.Equal(2, Lost(true) / Lost(false), 0.01f);
    }

    [Fact]
    public void Piercing_laser_does_less_damage_to_each_further_target()
    {
        TestShip test = TestShip.CreateIdle(ship: 9, level: 5);
        // The enemies stand in one column, nearest to the ship first, so the losses below must
        // fall in this order.
        Enemy[] row = [TestBattle.AddEnemy(new(0, 0)), TestBattle.AddEnemy(new(0, 2)), TestBattle.AddEnemy(new(0, 4))];
        Run(0.1f);
        test.Controller.Weapons.Get<Ship9Weapon>().FireLaser();
        // No time passes after the shot, so the laser has to do its damage within the call.
        float[] lost = [.. row.Select(static enemy => enemy.MaxHealth - enemy.Health)];
        Assert.True(lost[0] > lost[1] && lost[1] > lost[2] && lost[2] > 0, string.Join(' ', lost));
    }

    [Theory]
    [InlineData(0, 50)]
    [InlineData(20, 60)]
    public void Guard_ball_of_ship_10_damages_the_boss_part_that_it_hits(float rank, float loss)
    {
        // A rank of 20 percent raises the ball's 50 to 60. The hit part (500 health) and the whole
        // boss (1000) both lose that amount, and the ball is used up.
        TinyBoss tiny = new([2]);
        tiny.Ship.Controller.Damage.EvolveRankPercent = rank;
        GameObject ball = new("Ball") { Tag = "Ship10Ball" };
        ball.Add<Ship10GuardBall>().Damage = 50;
        tiny.GetPart(0).OnHitBy(ball);
        Assert.Equal((500 - loss, 1000 - loss, false), (tiny.GetPart(0).Health, tiny.Boss.Health, ball.IsActive));
    }

    [Fact]
    public void Eleventh_turn_of_ship_11_is_a_special_attack_without_a_volley()
    {
        TestShip test = TestShip.CreateIdle(ship: 11, level: 8);
        test.Controller.Enabled = true;
        test.Battle.FlightPhase = FlightPhase.FlyingIn;
        // Each turn takes 0.25 + 0.85 = 1.1 seconds. The count of exactly five also requires that
        // the shots of the previous turn are back in the pool by then.
        for (int turn = 1; turn <= 11; turn++)
        {
            test.Controller.Transform.Position = new Vector2(0, -5);
            test.Controller.Weapons.Fire();
            Run(0.25f);
            Assert.Equal(turn <= 10 ? 5 : 0, Pools.CountInUse("Ship11PiercingShot"));
            Run(0.85f);
        }
    }

    /// <summary>Most rockets are launched a moment after their targets were chosen.</summary>
    [Fact]
    public void Rockets_of_ship_11_turn_upwards_if_their_targets_die_before_the_launch()
    {
        TestShip test = TestShip.CreateIdle(ship: 11, level: 12);
        test.Controller.Enabled = true;
        test.Battle.FlightPhase = FlightPhase.FlyingIn;
        Enemy[] enemies = [TestBattle.AddEnemy(new(-2, 5)), TestBattle.AddEnemy(new(2, 5))];
        for (int volley = 0; volley < 3; volley++)
        {
            // Time passes before each volley and not after it, so the targets vanish while rockets
            // of the last volley are still waiting for their launch.
            Run(1.1f);
            test.Controller.Transform.Position = new Vector2(0, -5);
            test.Controller.Weapons.Fire();
        }
        foreach (Enemy enemy in enemies)
            Pools.Despawn(enemy.GameObject);
        // The pool uses the same objects for the next enemies.
        Assert.Equal(enemies.ToHashSet(), [TestBattle.AddEnemy(new(-8, -5)), TestBattle.AddEnemy(new(8, -5))]);
        Run(1);
        // A rotation of 0 points straight up. The reused enemies are far to the sides and no
        // higher than the ship, so a rocket that still aimed at one would turn by much more than 6
        // degrees.
        float[] angles =
        [
            .. GameObject
                .FindAll<PlayerBullet>()
                .Where(static bullet => bullet.BulletType == PlayerBulletType.Ship11FreezingRocket)
                .Select(static rocket => Math.Abs(Angles.GetShortestTurn(rocket.Transform.Rotation, 0))),
        ];
        Assert.Equal(6, angles.Length);
        Assert.All(angles, static angle => Assert.InRange(angle, 0, 6));
    }

    /// <summary>All ships but those whose weapons have timers of their own, so that Fire() does no damage.</summary>
    public static TheoryData<int> ShipsWithMainWeapon => [1, 2, 3, 4, 5, 6, 7, 8, 9, 12, 13];

    /// <summary>
    /// Some ships lose a little at a few high levels, where their volleys change. No ship loses more than a fifth.
    /// </summary>
    [Theory]
    [MemberData(nameof(ShipsWithMainWeapon))]
    public void Neither_power_ups_nor_evolving_weaken_the_main_weapon(int ship)
    {
        const float MinRatio = 0.8f;
        float[] normal = MeasureAllLevels(isEvolved: false);
        float[] evolved = MeasureAllLevels(isEvolved: true);
        // If the volleys did no damage at all, the ratios below would hold for zeros too.
        Assert.True(normal[0] > 0);
        // Zipping the list with itself, shifted by one, pairs each level with the next: after a
        // volley of 100, the next must do at least 80.
        foreach (float[] levels in new[] { normal, evolved })
            Assert.All(levels.Zip(levels.Skip(1)), static pair => Assert.True(pair.Second >= MinRatio * pair.First));
        // Rounding can make equal volleys differ a little.
        Assert.All(normal.Zip(evolved), static pair => Assert.True(pair.Second >= 0.99f * pair.First));

        float[] MeasureAllLevels(bool isEvolved) =>
            [.. Enumerable.Range(0, WeaponPower.MaxLevel + 1).Select(level => MeasureVolley(ship, level, isEvolved))];
    }

    /// <summary>Returns the damage per second of all bullets and beams that the main weapon fires at once.</summary>
    static float MeasureVolley(int ship, int level, bool isEvolved)
    {
        // Bullets are still in flight right after Fire and count with their own damage, while
        // beams have already hit and count through the enemy's lost health. For example, bullets
        // worth 200 and a beam of 100 at an interval of 0.5 seconds give 600. Letting time pass
        // after Fire would count bullets that hit differently.
        TestShip test = TestShip.CreateIdle(ship: ship, level: level);
        BattleEquipment.EvolveStages[ship] = isEvolved ? 3 : 0;
        test.State.Evolution.SecondsLeft = isEvolved ? 10 : -1;
        Enemy enemy = TestBattle.AddEnemy(new(0, 2));
        Run(0.1f);
        float health = enemy.Health;
        test.Controller.Weapons.Fire();
        float interval = test.Controller.Weapons.Current.ShotInterval;
        // The stages are shared by all measurements, so this one is reset before the next.
        BattleEquipment.EvolveStages[ship] = 0;
        float bullets = GameObject.FindAll<PlayerBullet>().Sum(static bullet => bullet.Damage);
        return (bullets + health - enemy.Health) / interval;
    }
}
