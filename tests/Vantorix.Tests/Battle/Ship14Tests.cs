/*
 * Checks the beam, charge, missiles and blades of ship 14. Some tests play a whole battle with the
 * evolved ship and fill its charge to make the main gun fire. Others build the guns and their pod
 * by hand with CreateGuns, where the guns are disabled and act only when the test calls them or
 * sets their state.
 */
namespace Vantorix.Tests;

public class Ship14Tests : GameTest
{
    /// <summary>Creates the guns of an evolved ship, which only do what the test asks for.</summary>
    static (Ship14Guns Guns, Ship14Pod Pod) CreateGuns(int power = 8)
    {
        TestShip.CreateIdle(new Vector2(0, -5), ship: 14, level: power).Controller.FiringBan.Update();
        Ship14Guns guns = new GameObject("Guns").Add<Ship14Guns>();
        Ship14Pod pod = new GameObject("Pod", parent: guns.Transform).Add<Ship14Pod>();
        (pod.Guns, pod.Launchers, guns.Transform.Position) = (guns, [pod.Transform], new Vector2(0, -5));
        // Without its own updates, the component cannot fire or change its state between the steps
        // of a test.
        guns.Enabled = false;
        return (guns, pod);
    }

    [Fact]
    public void Evolve_rank_fully_increases_the_damage_of_the_main_beam()
    {
        // Each call uses a new ship and a new enemy, so the two measurements do not affect each
        // other. The enemy has enough health to survive the beam, since a kill would cut the
        // measured damage short.
        static float Damage(float rank)
        {
            TestShip ship = TestShip.CreateIdle(ship: 14, level: 5);
            Enemy enemy = TestBattle.AddEnemy(new(0, 2), 100_000);
            Run(0.1f);
            ship.Controller.Damage.EvolveRankPercent = rank;
            ship.Controller.Weapons.Get<Ship14Weapon>().FireMainBeam();
            return enemy.MaxHealth - enemy.Health;
        }
        // The ratio does not depend on the basic damage of the beam: a rank of 50 percent has to
        // give 1.5 times the damage of rank 0.
        Assert.Equal(1.5f, Damage(50) / Damage(0), 0.01f);
    }

    [Fact]
    public void Main_gun_of_an_evolved_ship_14_is_switched_off_when_a_match_ends()
    {
        TestBattle.BeginEvolved(14);
        Run(2);
        Ship14Guns guns = Ship14Guns.Instance!;
        // A full charge makes the main gun fire within the next second.
        guns.Charge = 1;
        Run(1);
        Assert.True(guns.IsFiringMainGun);
        MatchBattleEnd.EndBattle(MatchOutcome.Won);
        World.RunFrame();
        Assert.False(guns.IsFiringMainGun);
    }

    [Fact]
    public void Ship_14_evades_hits_only_while_its_main_gun_fires()
    {
        TestBattle.BeginEvolved(14);
        Run(2);
        Ship14Guns guns = Ship14Guns.Instance!;
        guns.Charge = 1;
        Run(1);
        Assert.Equal((true, true), (guns.IsFiringMainGun, PlayerShip.Instance.Cloak.IsEvading));
        RunUntil(() => !guns.IsFiringMainGun);
        Run(1);
        Assert.Equal((false, false), (guns.IsFiringMainGun, PlayerShip.Instance.Cloak.IsEvading));
    }

    [Fact]
    public void Each_further_hit_within_a_second_charges_ship_14_less()
    {
        Ship14Guns guns = new GameObject("Rig").Add<Ship14Guns>();
        float first = Absorb();
        float second = Absorb();
        // The third hit is measured inside the condition, and only if the second one already gave
        // less than the first.
        Assert.True(first > second && second > Absorb());
        // Slightly more than a second without hits, after which the next one must charge as much
        // as the first.
        Run(1.1f);
        Assert.Equal(first, Absorb(), 0.001f);

        float Absorb()
        {
            float before = guns.Charge;
            guns.TryAbsorbHit();
            return guns.Charge - before;
        }
    }

    /// <summary>
    /// A salvo is often more than its first target can take. The next target is closer than the turning radius of the
    /// shots.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Homing_shots_of_ship_14_continue_to_the_next_enemy_when_their_target_is_gone(
        bool isMissile,
        bool vanishes
    )
    {
        (Ship14Guns guns, Ship14Pod pod) = CreateGuns(power: 0);
        Enemy first = TestBattle.AddEnemy(new(0, 3));
        if (isMissile)
            pod.LaunchMissiles();
        else
            guns.FireBeak();
        Run(0.1f);
        // A target can be lost in two ways: it stays in the scene but cannot be hit, or its object
        // returns to the pool.
        if (vanishes)
            first.SetHitBoxEnabled(false);
        else
            Pools.Despawn(first.GameObject);
        // Only about 1.6 units from the guns at (0, -5), and to the side, so shots already on
        // their way up have to turn sharply.
        Enemy next = TestBattle.AddEnemy(new(0.9f, -3.7f));
        float before = next.Health;
        Run(2);
        Assert.True(next.Health < before);
    }

    [Fact]
    public void Ship_14_launches_missiles_continuously_only_while_its_main_beam_fires()
    {
        (Ship14Guns guns, Ship14Pod pod) = CreateGuns();
        guns.IsFiringMainGun = true;
        pod.LaunchMissiles();
        Run(0.25f);
        // Counts the missiles in flight. The number must stay the same after the beam stops, so
        // the second wait is short as well.
        int sent = Pools.CountInUse("Rocket");
        Assert.True(sent > 1);
        guns.IsFiringMainGun = false;
        Run(0.25f);
        Assert.Equal(sent, Pools.CountInUse("Rocket"));
    }

    /// <summary>The blades hit far more bullets than enemies.</summary>
    [Fact]
    public void Bullets_destroyed_by_the_blades_of_ship_14_charge_it_as_well()
    {
        (Ship14Guns guns, Ship14Pod pod) = CreateGuns();
        // Repeats the start of the shield until a blade exists. ResetShield runs after each
        // attempt, even the successful one, before the count is checked again.
        for (; Pools.CountInUse("PlayerBullet") == 0; pod.ResetShield())
            pod.StartShield();
        PlayerBullet blade = GameObject.FindAll<PlayerBullet>().First(static shot => shot.CanDestroyEnemyBullets);
        // The contact is reported by hand, so the charge can be checked without running a frame.
        Pools.Spawn<EnemyBullet>("EnemyBullet", blade.Transform.Position).HandleContact(blade.GameObject);
        Assert.True(guns.Charge > 0);
    }
}
