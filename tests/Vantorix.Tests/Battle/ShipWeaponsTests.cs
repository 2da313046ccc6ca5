using System.Numerics;

namespace Vantorix.Tests;

public class ShipWeaponsTests : GameTest
{
    static TestShip Fly(int ship, int level)
    {
        TestShip test = new(ship, level);
        test.Controller.Enabled = false;
        return test;
    }

    static Enemy Target(Vector2 at) => TestBattle.AddEnemy(at, 100_000);

    /// <summary>The pool may reuse the enemy immediately for another one that flies in from the side.</summary>
    [Fact]
    public void Lightning_stays_where_its_target_was_destroyed()
    {
        TestShip test = Fly(5, 5);
        Enemy enemy = Target(new(1, 2));
        ChainBullet.Spawn("ChainBullet", new(0, -4), damage: 0, jumps: 2)!.Shoot(new(0, -4), null);
        Run(0.05f);
        Pools.Despawn(enemy.GameObject);
        Assert.Same(enemy, Target(new(8, 0)));
        Run(0.05f);
        LineRenderer bolt = GameObject
            .FindFirst<ChainBullet>()!
            .GetAllInChildren<LineRenderer>()
            .Find(static line => line.Enabled)!;
        Assert.True(Vector2.Distance(new(1, 2), bolt.Points[^1]) < 0.5f);
    }

    /// <summary>An enemy that shots pass through, such as a boss part whose phase has not begun.</summary>
    sealed class PassThroughEnemy : Enemy
    {
        public override bool IsPassableByShots => true;
    }

    [Theory]
    [InlineData(5)]
    [InlineData(9)]
    public void Enemy_that_lets_shots_pass_neither_stops_beams_nor_attracts_homing_shots(int ship)
    {
        TestShip test = Fly(ship, 5);
        GameObject cover = new("Cover")
        {
            Tag = "Deadly",
            Layer = CollisionLayers.Enemy,
            Transform = { Position = new Vector2(0, 1) },
        };
        cover.Add<PassThroughEnemy>().Health = 100;
        cover.Add<BoxCollider>().Size = new Vector2(6, 0.5f);
        Enemy behind = Target(new(0, 4));
        behind.Get<BoxCollider>()!.Size = new Vector2(3, 1);
        Run(0.1f);
        float before = behind.Health;
        test.Controller.Weapons.Fire();
        Assert.True(behind.Health < before);
        Assert.Same(behind.Transform, ShotTargets.FindNearest(test.State.Transform, 0, 1));
    }

    static TinyBoss CreateHittableBoss(int parts) =>
        new([parts], static boss => boss.Phases[0].Parts.ForEach(static part => part.Get<Collider>()!.Enabled = true));

    /// <summary>There may be nothing to hit in the middle of a boss.</summary>
    [Fact]
    public void Every_aiming_weapon_targets_a_part_of_the_boss()
    {
        TinyBoss tiny = CreateHittableBoss(1);
        Ship14Guns rig = new GameObject("Rig").Add<Ship14Guns>();
        Func<Transform?>[] weapons =
        [
            () => Battlefield.FindClosestEnemy(Vector2.Zero)?.Transform,
            () => Battlefield.FindRandomEnemy()?.Transform,
            () => ShotTargets.FindNearestEnemy(tiny.Ship.State.Transform.Position, 0, false)?.Transform,
            static () => PlayerShip.Instance.Evolution.Drones.FindTarget()?.Transform,
            () => rig.GetMissileTarget(9),
        ];
        for (int i = 0; i < 20; i++)
        {
            PlayerShip.Instance.Evolution.Drones.Target = null;
            Assert.All(weapons, weapon => Assert.Equal(tiny.GetPart(0).Transform, weapon()));
        }
    }

    /// <summary>The wreck stays where the part was until the boss is defeated.</summary>
    [Fact]
    public void Guns_and_missiles_stop_targeting_a_destroyed_boss_part()
    {
        TinyBoss tiny = CreateHittableBoss(2);
        BossPart wreck = tiny.GetPart(0);
        BossPart next = tiny.GetPart(0, 1);
        wreck.Transform.Position = new(3, 5);
        next.Transform.Position = new(-3, 5);
        PlayerShip.Instance.Evolution.Drones.Target = wreck;
        Ship3Drone drone = Templates.Create("Ship3Drone").Get<Ship3Drone>()!;
        drone.Spawn();
        SupportGunship gun = Templates.Create("SupportGun", new Vector2(0, -5)).Get<SupportGunship>()!;
        gun.StartFiring();
        PlayerBullet missile = Pools.Spawn<PlayerBullet>("PlayerBullet", new Vector2(0, -5));
        missile.Initialise(BulletHitShape.Needle, 0, 0.1f, wreck.Transform);
        Run(0.1f);
        Assert.Equal((wreck, wreck), (drone.TargetEnemy, gun.TargetEnemy));
        Assert.InRange(missile.Transform.Rotation, -20, -10);
        wreck.Kill();
        Run(2);
        Assert.Equal((next, next), (drone.TargetEnemy, gun.TargetEnemy));
        Assert.Equal(0, missile.Transform.Rotation, 1f);
    }

    /// <summary>Otherwise, they would circle around its mirrors or the walls that it brings.</summary>
    [Fact]
    public void Missiles_target_a_mirror_enemy_itself_and_not_its_mirrors()
    {
        TestShip test = Fly(9, 5);
        GameObject guest = Templates.Create("Enemies/Mirror", new Vector2(0, 3));
        Run(0.2f);
        Assert.All(
            [-1, 0, 1],
            side => Assert.Same(guest.Transform, ShotTargets.FindNearest(test.State.Transform, side))
        );
        PlayerBullet shell = Pools.Spawn<PlayerBullet>("PlayerBullet", new Vector2(0, -1));
        Assert.All([-1, 1], side => Assert.Same(guest.Transform, ShotTargets.FindNearest(shell.Transform, side)));
    }

    /// <summary>Missiles pass through iron rocks and would circle around them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Missiles_target_rocks_except_iron_ones(bool isIron)
    {
        TestShip test = Fly(9, 5);
        Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 1));
        rock.ApplyWaveData(
            new()
            {
                Size = 1,
                Health = 10,
                IsIron = isIron,
            }
        );
        Enemy behind = Target(new(0, 4));
        Run(0.1f);
        Assert.Same(isIron ? behind.Transform : rock.Transform, ShotTargets.FindNearest(test.State.Transform, 0, 1));
    }

    [Fact]
    public void Self_aiming_guns_of_ship_3_do_at_least_as_much_damage_as_the_shots_they_replace()
    {
        Scenes.Load("ShipTest");
        Run(0.5f);
        ShipTestKeys keys = GameObject.FindFirst<ShipTestKeys>()!;
        ShipTestTargets target = GameObject.FindFirst<ShipTestTargets>()!;
        keys.ChangeShip(3);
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

    /// <summary>A boss is the only target, and seldom straight ahead.</summary>
    [Theory]
    [InlineData(-2, -2, 0, 0)]
    [InlineData(2, 2, 0, 0)]
    [InlineData(-2, 2, 0, 1)]
    public void Each_self_aiming_gun_has_a_target_as_long_as_there_is_one(float x, float otherX, int left, int right)
    {
        Fly(3, 5);
        Ship3AimingSkin skin = Templates.Create("ShipSkins/3/4").Get<Ship3AimingSkin>()!;
        Enemy[] enemies = [Target(new(x, 2)), Target(new(otherX, 5))];
        Run(0.5f);
        Assert.Equal([Aim(left, 0), Aim(right, 1)], skin.Guns.Select(static gun => MathF.Round(gun.Rotation)));

        float Aim(int target, int gun) =>
            MathF.Round(Angles.FromDirection(enemies[target].Transform.Position - skin.Guns[gun].Position) - 90);
    }

    /// <summary>
    /// Enemies seldom come close to the ship. Covers the charge of ship 8's shield, the ring of an unused ice shield,
    /// and the blades of an evolved ship 8.
    /// </summary>
    [Fact]
    public void Attacks_all_around_the_ship_reach_enemies_far_above_it()
    {
        (ActiveBoosters.HasShield, ActiveBoosters.ShieldType) = (true, (int)ShieldType.Ice);
        BattleSkins.SetSkin(8, 4);
        TestBattle.Begin(12);
        LevelManager.Instance.GameObject.SetActive(false);
        PlayerShip ship = PlayerShip.Instance;
        ship.ChangeShip(8);
        ship.Controller.FiringBan.IsDisabledByBoss = true;
        Enemy enemy = Target(new(2, 4));
        ship.Shields.ActivateShip8Shield(5, true);
        Battlefield.TotalKills += 7;
        Battlefield.TotalDamage += 1000;
        Run(6);
        Assert.True(enemy.Health < enemy.MaxHealth);
        Assert.False(enemy.Status.SlowSecondsLeft > 0);
        RunUntil(() => enemy.Status.SlowSecondsLeft > 0);
        ship.Controller.FiringBan.IsDisabledByBoss = false;
        ship.Evolution.Start(true);
        Run(2);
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
        Fly(1, 5);
        Enemy enemy = Target(new(x, y));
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
        Fly(1, 5);
        BurningZone first = Pools.Spawn<BurningZone>("BurningField");
        float usual = first.DamagePerSecond;
        first.DamagePerSecond = 2 * usual;
        Pools.Despawn(first.GameObject);
        Assert.Equal((first, usual), (Pools.Spawn<BurningZone>("BurningField"), first.DamagePerSecond));
    }

    [Theory]
    [InlineData(9)]
    [InlineData(14)]
    public void Damage_talent_and_evolved_ships_fully_increase_laser_damage(int ship)
    {
        float Struck(float rank)
        {
            TestShip test = Fly(ship, 5);
            Enemy enemy = Target(new(0, 2));
            Run(0.1f);
            test.Controller.Damage.EvolveRankPercent = rank;
            float before = enemy.Health;
            if (ship == 9)
                test.Controller.Weapons.Get<Ship9Weapon>().FireLaser();
            else
                test.Controller.Weapons.Get<Ship14Weapon>().FireMainBeam();
            return before - enemy.Health;
        }
        Assert.Equal(1.5f, Struck(50) / Struck(0), 0.01f);
    }

    /// <summary>
    /// Starts a test battle with an evolved ship and three enemies that never die, one ahead and one on each side.
    /// </summary>
    static PlayerController FlyEvolved(int ship, float rank = 0, int stage = 3)
    {
        TestProfile.CreatePlayer();
        GameRandom.Seed(5);
        CurrentBattle.Level = 1;
        CurrentBattle.IsShieldOrBombActive = true;
        BattleEquipment.EvolveStages[ship] = stage;
        BattleSkins.SetSkin(ship, 0);
        Scenes.Load("ShipTest");
        Run(1);
        PlayerController controller = PlayerController.Instance;
        controller.Ship.ChangeShip(ship);
        controller.Power.Level = 10;
        controller.Power.CollectedLevel = 10;
        controller.Damage.EvolveRankPercent = rank;
        controller.Ship.Evolution.Start(true);
        Run(1);
        return controller;
    }

    public static TheoryData<int> Fleet => [.. Enumerable.Range(1, GameNumbers.ShipCount)];

    [Theory]
    [MemberData(nameof(Fleet))]
    public void Damage_talent_and_evolved_ships_increase_all_damage_of_a_transformed_ship(int ship)
    {
        float Dealt(float rank)
        {
            Vector2 at = FlyEvolved(ship, rank).Transform.Position;
            Enemy[] foes = [.. Battlefield.Enemies];
            float dealt = 0;
            for (int frame = 0; frame < 5 * 60; frame++)
            {
                foes[1].Transform.Position = at + new Vector2(-1.2f, 0.7f);
                foes[2].Transform.Position = at + new Vector2(1.2f, 0.7f);
                float before = foes.Sum(static foe => foe.Health);
                World.RunFrame();
                dealt += Math.Max(0, before - foes.Sum(static foe => foe.Health));
            }
            return dealt;
        }
        Assert.True(Dealt(50) / Dealt(0) > 1.45f);
    }

    /// <summary>Survival races change skins during the battle.</summary>
    [Fact]
    public void Arrows_of_ship_4_do_the_same_damage_with_every_skin()
    {
        PlayerController ship = FlyEvolved(4);
        float Arrow()
        {
            Run(2.5f);
            return ship.CurrentSkin!.GetInChildren<PlayerPatternGun>()!.LastBullet!.Damage;
        }
        float first = Arrow();
        BattleSkins.SetSkin(4, 2);
        ship.Ship.ChangeShip(4);
        ship.Ship.Evolution.Start(true);
        Assert.Equal(first, Arrow());
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 5)]
    public void All_guard_balls_of_ship_10_emit_pulses_from_the_second_evolve_stage_on(int stage, int pulses)
    {
        Ship10Guard guard = FlyEvolved(10, stage: stage).Ship.Ship10Guard!;
        Assert.Equal(pulses, guard.Balls.Count(static ball => ball.Get<Ship10GuardBall>()!.CanThrowPulses));
    }

    /// <summary>
    /// Gunships, drones, blades, the arrows of a second life and the support gun all have timers of their own.
    /// </summary>
    [Theory]
    [InlineData(3, "PlayerBullet")]
    [InlineData(10, "Ship10Arrow")]
    [InlineData(13, "Ship13ThrownBlade")]
    [InlineData(1, "SupportGunBullet")]
    public void No_weapon_fires_after_the_battle_is_won(int ship, string shot)
    {
        FlyEvolved(ship).Ship.Ship10Guard!.StartSecondLife();
        DronePickup.AddDroneBesideShip(6);
        Templates.Create("SupportGun").Get<SupportGunship>()!.StartFiring();
        BattleManager.Instance.OnFieldCleared();
        Run(2);
        for (int frame = 0; frame < 8 * 60; frame++)
        {
            World.RunFrame();
            Assert.Equal(0, Pools.CountInUse(shot));
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(8)]
    public void Lasers_are_switched_off_when_a_match_ends(int ship)
    {
        FlyEvolved(ship);
        Run(1);
        Assert.NotEmpty(GameObject.FindAll<ShipBeam>());
        MatchBattleEnd.EndBattle(MatchOutcome.Won);
        World.RunFrame();
        Assert.Empty(GameObject.FindAll<ShipBeam>());
    }

    [Fact]
    public void Main_gun_of_an_evolved_ship_14_is_switched_off_when_a_match_ends()
    {
        FlyEvolved(14);
        Run(2);
        Ship14Guns rig = Ship14Guns.Instance!;
        rig.Charge = 1;
        Run(1);
        Assert.True(rig.IsFiringMainGun);
        MatchBattleEnd.EndBattle(MatchOutcome.Won);
        World.RunFrame();
        Assert.False(rig.IsFiringMainGun);
    }

    [Fact]
    public void Ship_14_evades_hits_only_while_its_main_gun_fires()
    {
        FlyEvolved(14);
        Run(2);
        Ship14Guns rig = Ship14Guns.Instance!;
        rig.Charge = 1;
        Run(1);
        Assert.Equal((true, true), (rig.IsFiringMainGun, PlayerShip.Instance.Cloak.IsEvading));
        RunUntil(() => !rig.IsFiringMainGun);
        Run(1);
        Assert.Equal((false, false), (rig.IsFiringMainGun, PlayerShip.Instance.Cloak.IsEvading));
    }

    /// <summary>Fireballs of ship 9 take a share of the enemy's health.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Fire_shield_doubles_the_damage_of_every_shot(float share)
    {
        TestShip test = Fly(9, 5);
        ElementalShieldEffect shield = new GameObject("Shield").Add<ElementalShieldEffect>();
        test.Controller.ShieldType = ShieldType.Fire;
        float Lost(bool isOn)
        {
            shield.SetActivated(isOn);
            Enemy enemy = Target(new(0, 2));
            float before = enemy.Health;
            PlayerBullet shot = Pools.Spawn<PlayerBullet>("PlayerBullet", new(3, -3));
            shot.Initialise(BulletHitShape.Bolt, 100, 0);
            shot.EnemyHealthPercent = share;
            enemy.Hits.TakeShot(shot);
            return before - enemy.Health;
        }
        Assert.Equal(2, Lost(true) / Lost(false), 0.01f);
    }

    /// <summary>Ships 1 and 2 glow while transformed. Any ship glows while it has an electro bomb.</summary>
    [Theory]
    [InlineData(false, 1, true)]
    [InlineData(false, 3, false)]
    [InlineData(true, 1, true)]
    [InlineData(true, 3, true)]
    public void Ship_glows_only_while_it_is_transformed_or_has_an_electro_bomb(bool hasBomb, int next, bool glows)
    {
        BattleEquipment.EvolveStages[1] = 2;
        TestBattle.Begin(3);
        PlayerController ship = PlayerController.Instance;
        ActiveBoosters.HasBomb = hasBomb;
        ship.BombType = hasBomb ? BombType.Electro : BombType.Basic;
        ship.Ship.Evolution.SecondsLeft = 5;
        ship.Weapons.Fire();
        Assert.True(ship.Weapons.ElectroBomb.Glow!.IsEmitting);
        if (next != 1)
            ship.Ship.ChangeShipAndLimitPower(next);
        ship.Weapons.Fire();
        Assert.Equal(glows, ship.Weapons.ElectroBomb.Glow!.IsEmitting);
        ship.Ship.Evolution.SecondsLeft = -1;
        ship.Weapons.Fire();
        Assert.Equal(hasBomb, ship.Weapons.ElectroBomb.Glow!.IsEmitting);
    }

    [Fact]
    public void Piercing_laser_does_less_damage_to_each_further_target()
    {
        TestShip test = Fly(9, 5);
        Enemy[] row = [Target(new(0, 0)), Target(new(0, 2)), Target(new(0, 4))];
        Run(0.1f);
        test.Controller.Weapons.Get<Ship9Weapon>().FireLaser();
        float[] lost = [.. row.Select(static enemy => enemy.MaxHealth - enemy.Health)];
        Assert.True(lost[0] > lost[1] && lost[1] > lost[2] && lost[2] > 0, string.Join(' ', lost));
    }

    /// <summary>
    /// For example, a shielded boss is closer than the generators of its shield. Other enemies are cloaked, or leap.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Aiming_weapons_ignore_enemies_that_cannot_be_damaged(bool isShielded)
    {
        TestShip test = Fly(9, 5);
        Enemy safe = Target(new(0, 1));
        Enemy other = Target(new(0, 4));
        Run(0.1f);
        PlayerShip.Instance.Evolution.Drones.Target = safe;
        foreach (Enemy wanted in new[] { safe, other })
        {
            Assert.Equal(
                (wanted.Transform, wanted, wanted),
                (
                    ShotTargets.FindNearest(test.State.Transform, 0, 1),
                    ShotTargets.FindNearestEnemy(test.State.Transform.Position, 0, false),
                    PlayerShip.Instance.Evolution.Drones.FindTarget()
                )
            );
            safe.IsImmuneToOrdinaryDamage = isShielded;
            safe.SetHitBoxEnabled(isShielded);
        }
    }

    /// <summary>Switching back and forth between two ships must not restore the guard every time.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(6, 5)]
    public void Guard_balls_of_ship_10_return_with_it_only_after_a_few_seconds_away(float away, int balls)
    {
        PlayerShip ship = FlyEvolved(10).Ship;
        int Guard() => ship.Ship10Guard!.Balls.Count(static ball => ball.IsActive);
        Assert.Equal(5, Guard());
        ship.ChangeShip(1);
        Run(away);
        ship.ChangeShip(10);
        Assert.Equal(balls, Guard());
    }

    [Theory]
    [InlineData(0, 50)]
    [InlineData(20, 60)]
    public void Guard_ball_of_ship_10_damages_the_boss_part_that_it_hits(float rank, float loss)
    {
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
        TestShip test = Fly(11, 8);
        test.Controller.Enabled = true;
        test.Battle.FlightPhase = FlightPhase.FlyingIn;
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
        TestShip test = Fly(11, 12);
        test.Controller.Enabled = true;
        test.Battle.FlightPhase = FlightPhase.FlyingIn;
        Enemy[] enemies = [Target(new(-2, 5)), Target(new(2, 5))];
        for (int volley = 0; volley < 3; volley++)
        {
            Run(1.1f);
            test.Controller.Transform.Position = new Vector2(0, -5);
            test.Controller.Weapons.Fire();
        }
        foreach (Enemy enemy in enemies)
            Pools.Despawn(enemy.GameObject);
        // The pool uses the same objects for the next enemies.
        Assert.Equal(enemies.ToHashSet(), [Target(new(-8, -5)), Target(new(8, -5))]);
        Run(1);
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

    [Fact]
    public void Each_further_hit_within_a_second_charges_ship_14_less()
    {
        Ship14Guns rig = new GameObject("Rig").Add<Ship14Guns>();
        float first = Absorb();
        float second = Absorb();
        Assert.True(first > second && second > Absorb());
        Run(1.1f);
        Assert.Equal(first, Absorb(), 0.001f);

        float Absorb()
        {
            float before = rig.Charge;
            rig.TryAbsorbHit();
            return rig.Charge - before;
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
        Fly(14, 0).State.Transform.Position = new Vector2(0, -5);
        Ship14Guns rig = new GameObject("Rig").Add<Ship14Guns>();
        Ship14Pod pod = new GameObject("Pod", parent: rig.Transform).Add<Ship14Pod>();
        (pod.Guns, pod.Launchers, rig.Transform.Position) = (rig, [pod.Transform], new Vector2(0, -5));
        Enemy first = Target(new(0, 3));
        rig.Enabled = false;
        if (isMissile)
            pod.LaunchMissiles();
        else
            rig.FireBeak();
        Run(0.1f);
        if (vanishes)
            first.SetHitBoxEnabled(false);
        else
            Pools.Despawn(first.GameObject);
        Enemy next = Target(new(0.9f, -3.7f));
        float before = next.Health;
        Run(2);
        Assert.True(next.Health < before);
    }

    [Fact]
    public void Ship_14_launches_missiles_continuously_only_while_its_main_beam_fires()
    {
        Fly(14, 8).Controller.FiringBan.Update();
        Ship14Guns rig = new GameObject("Rig").Add<Ship14Guns>();
        Ship14Pod pod = new GameObject("Pod", parent: rig.Transform).Add<Ship14Pod>();
        (pod.Guns, pod.Launchers, rig.Transform.Position) = (rig, [pod.Transform], new Vector2(0, -5));
        rig.Enabled = false;
        rig.IsFiringMainGun = true;
        pod.LaunchMissiles();
        Run(0.25f);
        int sent = Pools.CountInUse("Rocket");
        Assert.True(sent > 1);
        rig.IsFiringMainGun = false;
        Run(0.25f);
        Assert.Equal(sent, Pools.CountInUse("Rocket"));
    }

    /// <summary>The blades hit far more bullets than enemies.</summary>
    [Fact]
    public void Bullets_destroyed_by_the_blades_of_ship_14_charge_it_as_well()
    {
        Fly(14, 8);
        Ship14Guns rig = new GameObject("Rig").Add<Ship14Guns>();
        Ship14Pod pod = new GameObject("Pod", parent: rig.Transform).Add<Ship14Pod>();
        pod.Guns = rig;
        for (; Pools.CountInUse("PlayerBullet") == 0; pod.ResetShield())
            pod.StartShield();
        PlayerBullet blade = GameObject.FindAll<PlayerBullet>().First(static shot => shot.CanDestroyEnemyBullets);
        Pools.Spawn<EnemyBullet>("EnemyBullet", blade.Transform.Position).HandleContact(blade.GameObject);
        Assert.True(rig.Charge > 0);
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
        Assert.True(normal[0] > 0);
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
        TestShip test = Fly(ship, level);
        BattleEquipment.EvolveStages[ship] = isEvolved ? 3 : 0;
        test.State.Evolution.SecondsLeft = isEvolved ? 10 : -1;
        Enemy enemy = Target(new(0, 2));
        Run(0.1f);
        float health = enemy.Health;
        test.Controller.Weapons.Fire();
        float interval = test.Controller.Weapons.Current.ShotInterval;
        BattleEquipment.EvolveStages[ship] = 0;
        float bullets = GameObject.FindAll<PlayerBullet>().Sum(static bullet => bullet.Damage);
        return (bullets + health - enemy.Health) / interval;
    }
}
