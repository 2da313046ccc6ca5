/*
 * Checks which enemy, boss part, rock or mirror the target searches, guns, drones and missiles
 * pick. A test first creates the ship or a small boss, then places candidates so that the one a
 * wrong rule would prefer is nearer or was already the target. It lets some time run and compares
 * the chosen transform or enemy by identity, or the angle at which a gun or missile points. The
 * searches read shared battle state such as the enemies on the battlefield and the current ship,
 * so the ship or boss has to exist before a weapon is asked.
 */
namespace Vantorix.Tests;

public class ShotTargetTests : GameTest
{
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
        TestShip test = TestShip.CreateIdle(ship: ship, level: 5);
        // The cover spans x from -3 to 3 at y = 1, in front of the target at y = 4. It has the
        // tag, layer and collider of an ordinary enemy, so only its IsPassableByShots
        // distinguishes it from an obstacle.
        GameObject cover = new("Cover")
        {
            Tag = "Deadly",
            Layer = CollisionLayers.Enemy,
            Transform = { Position = new Vector2(0, 1) },
        };
        cover.Add<PassThroughEnemy>().Health = 100;
        cover.Add<BoxCollider>().Size = new Vector2(6, 0.5f);
        Enemy behind = TestBattle.AddEnemy(new(0, 4));
        behind.Get<BoxCollider>()!.Size = new Vector2(3, 1);
        Run(0.1f);
        float before = behind.Health;
        test.Controller.Weapons.Fire();
        // No frame runs between Fire and this check, so a beam has to deal its damage within the
        // call itself. If the cover stopped the beam, the health would be unchanged.
        Assert.True(behind.Health < before);
        Assert.Same(behind.Transform, ShotTargets.FindNearest(test.State.Transform, 0, 1));
    }

    /// <summary>
    /// Builds a boss with a single phase of the given number of parts. The colliders are switched
    /// on because aiming skips enemies whose hit box is off, as the last test of this class shows.
    /// </summary>
    static TinyBoss CreateHittableBoss(int parts) =>
        new([parts], static boss => boss.Phases[0].Parts.ForEach(static part => part.Get<Collider>()!.Enabled = true));

    /// <summary>There may be nothing to hit in the middle of a boss.</summary>
    [Fact]
    public void Every_aiming_weapon_targets_a_part_of_the_boss()
    {
        TinyBoss tiny = CreateHittableBoss(1);
        Ship14Guns rig = new GameObject("Rig").Add<Ship14Guns>();
        // The searches are wrapped in functions so that each pass below asks them anew. All of
        // them return a transform, so one comparison fits every weapon.
        Func<Transform?>[] weapons =
        [
            () => Battlefield.FindClosestEnemy(Vector2.Zero)?.Transform,
            () => Battlefield.FindRandomEnemy()?.Transform,
            () => ShotTargets.FindNearestEnemy(tiny.Ship.State.Transform.Position, 0, false)?.Transform,
            static () => PlayerShip.Instance.Evolution.Drones.FindTarget()?.Transform,
            () => rig.GetMissileTarget(9),
        ];
        // One of the searches picks at random, so a single right answer could be luck.
        for (int i = 0; i < 20; i++)
        {
            // Without this, the drones could answer with the target remembered from the previous
            // pass instead of searching.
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
        // The parts lie on opposite sides, so the direction in which the missile turns reveals
        // which one it follows.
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
        // From (0, -5) to the wreck at (3, 5) is 3 to the right and 10 up, about 17 degrees off
        // vertical. Turning right counts as negative, hence a rotation near -17.
        Assert.InRange(missile.Transform.Rotation, -20, -10);
        wreck.Kill();
        Run(2);
        Assert.Equal((next, next), (drone.TargetEnemy, gun.TargetEnemy));
        // The missile does not switch to the other part, which would need a positive rotation. It
        // straightens up to within one degree of vertical.
        Assert.Equal(0, missile.Transform.Rotation, 1f);
    }

    /// <summary>Otherwise, they would circle around its mirrors or the walls that it brings.</summary>
    [Fact]
    public void Missiles_target_a_mirror_enemy_itself_and_not_its_mirrors()
    {
        TestShip test = TestShip.CreateIdle(ship: 9, level: 5);
        GameObject guest = Templates.Create("Enemies/Mirror", new Vector2(0, 3));
        Run(0.2f);
        // All three side values have to give the enemy's own transform, even where a mirror would
        // be the better match for that side.
        Assert.All(
            [-1, 0, 1],
            side => Assert.Same(guest.Transform, ShotTargets.FindNearest(test.State.Transform, side))
        );
        // Repeats the search from a bullet in flight, because a missile looks for targets from its
        // own position and not only from the ship's.
        PlayerBullet shell = Pools.Spawn<PlayerBullet>("PlayerBullet", new Vector2(0, -1));
        Assert.All([-1, 1], side => Assert.Same(guest.Transform, ShotTargets.FindNearest(shell.Transform, side)));
    }

    /// <summary>Missiles pass through iron rocks and would circle around them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Missiles_target_rocks_except_iron_ones(bool isIron)
    {
        TestShip test = TestShip.CreateIdle(ship: 9, level: 5);
        Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 1));
        rock.ApplyWaveData(
            new()
            {
                Size = 1,
                Health = 10,
                IsIron = isIron,
            }
        );
        Enemy behind = TestBattle.AddEnemy(new(0, 4));
        Run(0.1f);
        // The rock at y = 1 is nearer than the enemy at y = 4. The ordinary rock proves that rocks
        // are valid targets, so skipping the iron one is not just a side effect of its position.
        Assert.Same(isIron ? behind.Transform : rock.Transform, ShotTargets.FindNearest(test.State.Transform, 0, 1));
    }

    /// <summary>A boss is the only target, and seldom straight ahead.</summary>
    [Theory]
    [InlineData(-2, -2, 0, 0)]
    [InlineData(2, 2, 0, 0)]
    [InlineData(-2, 2, 0, 1)]
    public void Each_self_aiming_gun_has_a_target_as_long_as_there_is_one(float x, float otherX, int left, int right)
    {
        TestShip.CreateIdle(ship: 3, level: 5);
        Ship3AimingSkin skin = Templates.Create("ShipSkins/3/4").Get<Ship3AimingSkin>()!;
        // The first enemy is always the nearer one, at y = 2 instead of 5. With both at x = -2,
        // both guns have to aim at enemy 0, although one gun is on the other side. With x = -2 and
        // 2, the left gun takes enemy 0 and the right gun enemy 1.
        Enemy[] enemies = [TestBattle.AddEnemy(new(x, 2)), TestBattle.AddEnemy(new(otherX, 5))];
        Run(0.5f);
        Assert.Equal([Aim(left, 0), Aim(right, 1)], skin.Guns.Select(static gun => MathF.Round(gun.Rotation)));

        // Gives the rotation that a gun needs to point at an enemy. Direction angles start at the
        // x axis but rotation 0 points up, so 90 is subtracted: an enemy straight above gives 90 -
        // 90 = 0.
        float Aim(int target, int gun) =>
            MathF.Round(Angles.FromDirection(enemies[target].Transform.Position - skin.Guns[gun].Position) - 90);
    }

    /// <summary>
    /// For example, a shielded boss is closer than the generators of its shield. Other enemies are cloaked, or leap.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Aiming_weapons_ignore_enemies_that_cannot_be_damaged(bool isShielded)
    {
        TestShip test = TestShip.CreateIdle(ship: 9, level: 5);
        Enemy safe = TestBattle.AddEnemy(new(0, 1));
        Enemy other = TestBattle.AddEnemy(new(0, 4));
        Run(0.1f);
        // The drones begin with the nearer enemy as their target, so the second pass also shows
        // that they drop a remembered target once it cannot be damaged.
        PlayerShip.Instance.Evolution.Drones.Target = safe;
        // The first pass expects the nearer enemy, which is still vulnerable. The protection is
        // applied at the end of that pass, so the second one expects the farther enemy.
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
            // Only one obstacle applies per case: a shielded enemy is immune but keeps its hit
            // box, while the other one is not immune but has no hit box. Either alone must exclude
            // it. No frame runs before the next search, which therefore has to read the current
            // state.
            safe.IsImmuneToOrdinaryDamage = isShielded;
            safe.SetHitBoxEnabled(isShielded);
        }
    }
}
