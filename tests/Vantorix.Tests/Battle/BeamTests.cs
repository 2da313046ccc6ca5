/*
 * Measures how much damage the ship's beam weapons do, to how many enemies, and when they are
 * allowed to fire. The tests line enemies up on x = 0, fire a weapon along that column, let time
 * pass and compare the health lost with a worked value. The shared ship stands to one side and
 * supplies the battle phase, the firing ban and the power level that the weapons depend on.
 */
namespace Vantorix.Tests;

public class BeamTests : GameTest
{
    readonly TestShip ship;

    /// <summary>
    /// xUnit builds a new instance for each test case, so every case starts with its own idle ship.
    /// </summary>
    public BeamTests() => ship = TestShip.CreateIdle(new Vector2(3, -6), level: 4);

    static float DamageTaken(Enemy enemy) => enemy.MaxHealth - enemy.Health;

    static WideLaser Laser(Action<WideLaser> prepare)
    {
        // The laser starts below the enemies, which stand at y = 0 and higher in the same column.
        WideLaser laser = new GameObject("Laser") { Transform = { Position = new Vector2(0, -5) } }.Add<WideLaser>();
        prepare(laser);
        return laser;
    }

    [Theory]
    [InlineData(FlightPhase.FlyingIn, false)]
    [InlineData(FlightPhase.InPlay, true)]
    public void Laser_of_a_new_ship_burns_only_once_the_ship_is_in_play(FlightPhase phase, bool burns)
    {
        ship.Battle.FlightPhase = phase;
        // The skin is created after the phase is set, so its beam has to take its state from the
        // phase it finds.
        ShipSkin look = Templates.Create($"{ShipSkinController.SkinTemplateFolder}9/0").Get<ShipSkin>()!;
        Assert.Equal(burns, look.Beams[0].GameObject.IsActive);
    }

    [Theory]
    [InlineData(1, 100)]
    [InlineData(2, 80)]
    [InlineData(4, 60)]
    public void Laser_shot_does_less_damage_to_each_enemy_the_more_enemies_it_pierces(int things, float each)
    {
        Enemy[] row = [.. Enumerable.Range(0, things).Select(static i => TestBattle.AddEnemy(new Vector2(0, i)))];
        Run(0.1f);
        // The factor is picked by the number of enemies hit, and the last one holds for larger
        // counts: one enemy takes 100, two take 100 × 0.8 = 80 each, and four take 100 × 0.6 = 60
        // each.
        Laser(static laser =>
                (laser.SingleShotDamage, laser.DamageFactorsByTargetCount, laser.BurnSeconds) = (
                    100,
                    [1, 0.8f, 0.6f],
                    2
                )
            )
            .FireSingleShot();
        Assert.All(row, enemy => Assert.Equal(each, DamageTaken(enemy), 0.01f));
        Assert.All(row, static enemy => Assert.True(enemy.Status.BurnSecondsLeft > 0));
    }

    [Fact]
    public void Continuous_laser_takes_fixed_damage_plus_a_share_of_the_health_per_second()
    {
        Enemy small = TestBattle.AddEnemy(new Vector2(0, 1));
        Enemy great = TestBattle.AddEnemy(new Vector2(0, 3));
        great.IsMiniBoss = true;
        Run(0.1f);
        WideLaser laser = Laser(static laser => (laser.CastRadiusPerWidth, laser.BossDamageFactor) = (0.5f, 0.1f));
        laser.Fire(damagePerSecond: 50, width: 1, burnSeconds: 0, healthSharePerSecond: 0.1f);
        Run(1);
        laser.StopFiring();
        Run(1);
        // One second costs 50 fixed plus 100 from the 0.1 share, which fits 1,000 health. The mini
        // boss takes a tenth of that, 15. The second after StopFiring must add nothing, and the
        // tolerance leaves room for frame steps.
        Assert.Equal(150, DamageTaken(small), 3f);
        Assert.Equal(15, DamageTaken(great), 0.3f);
    }

    [Fact]
    public void Flame_column_hits_each_enemy_once_even_if_it_enters_later()
    {
        Enemy inside = TestBattle.AddEnemy(new Vector2(0, 2));
        Enemy atItsTop = TestBattle.AddEnemy(new Vector2(0, 7.6f));
        Enemy later = TestBattle.AddEnemy(new Vector2(0, 8.5f));
        FlameColumn.Activate(0, 100);
        Run(0.5f);
        // The column does not hurt anyone at once: half a second after activation even the enemy
        // in its middle is unharmed.
        Assert.Equal(inside.MaxHealth, inside.Health);
        Run(0.6f);
        // One enemy enters from outside while the other moves from the top further in. Both must
        // end at exactly 100, so entering late still counts and staying inside does not count
        // twice.
        later.Transform.Position = new Vector2(0, 0);
        atItsTop.Transform.Position = new Vector2(0, 4);
        Run(0.5f);
        Assert.All([inside, atItsTop, later], static enemy => Assert.Equal(100, DamageTaken(enemy), 0.01f));
        Assert.All([inside, atItsTop, later], static enemy => Assert.True(enemy.Status.BurnSecondsLeft > 0));
    }

    [Fact]
    public void Thin_beam_hits_only_the_first_enemy_and_its_damage_grows_with_ship_power()
    {
        Enemy first = TestBattle.AddEnemy(new Vector2(0, 0));
        Enemy behind = TestBattle.AddEnemy(new Vector2(0, 2));
        Run(0.1f);
        GameObject thing = new("Beam") { Transform = { Position = new Vector2(0, -3) } };
        thing.Add<ShipBeam>();
        ThinLaser laser = thing.Add<ThinLaser>();
        laser.DamagePerSecond = 20;
        laser.DamagePerPowerLevel = 5;
        ship.Controller.FiringBan.Update();
        Run(1);
        // The ban is updated by hand so that it holds for the next second, in which the beam must
        // do no more damage.
        ship.Controller.FiringBan.IsDisabledByBoss = true;
        ship.Controller.FiringBan.Update();
        Run(1);
        // At power level 4 the beam does 20 + 5 × 4 = 40 per second. Two seconds of fire would
        // give 80, so 40 also shows that the ban worked.
        Assert.Equal(40, DamageTaken(first), 1f);
        Assert.Equal(0, DamageTaken(behind));
    }
}
