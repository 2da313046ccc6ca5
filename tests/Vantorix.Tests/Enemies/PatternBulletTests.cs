/*
 * Fires single bullets from a gun at the origin and checks their flight, steering, lifetime,
 * contacts and removal. Most tests set fields of the shared gun, call Fire, let the world run and
 * then read the bullet through its handle or count PatternField. Headings are in degrees: 0 is up,
 * 90 is left and 180 is down. Bullets exist in two forms, as plain entries of PatternField and as
 * game objects with an EnemyBullet, and the last test covers both.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class PatternBulletTests : GameTest
{
    /// <summary>
    /// Created anew for each test by the constructor. Tests change its settings before firing, and
    /// sometimes between two shots.
    /// </summary>
    readonly SpiralShot gun;

    public PatternBulletTests()
    {
        gun = new GameObject("Gun").Add<SpiralShot>();
        gun.BulletTemplate = "orb";
        gun.BulletCount = 1;
    }

    /// <summary>
    /// Takes the same three steps for each test: create the bullet at the gun, fire it, then apply
    /// the gun's time limit. MaxLifetimeSeconds must therefore be set before this call.
    /// </summary>
    BulletHandle Fire(float speed, float angle, BulletSteering steering = default)
    {
        BulletHandle bullet = gun.CreateBullet(gun.Transform.Position)!.Value;
        gun.FireBullet(bullet, speed, angle, steering);
        gun.LimitBulletLifetime(bullet);
        return bullet;
    }

    static void AssertNear(Vector2 wanted, Vector2 found) =>
        Assert.True(Vector2.Distance(wanted, found) < 0.1f, $"{found} instead of {wanted}");

    /// <summary>
    /// Players who cannot distinguish the colours recognise enemy bullets by this edge alone. The player's bullets are
    /// white and bright.
    /// </summary>
    [Fact]
    public void Enemy_bullets_have_a_dark_edge()
    {
        foreach (
            (string name, Dictionary<string, string> colors) in Palettes
                .Read(Assets.ReadText("Palettes")!)
                .Where(static palette => palette.Key.StartsWith("shot-"))
        )
        {
            // Palettes without an "edge" fall back to "dark", which must exist in either case
            // because the fallback is looked up first. The brightest channel has to stay below one
            // half.
            Color edge = Color.FromHex(colors.GetValueOrDefault("edge", colors["dark"]));
            Assert.True(MathF.Max(edge.R, MathF.Max(edge.G, edge.B)) < 0.5f, name);
        }
    }

    [Fact]
    public void Bullet_accelerates_up_to_its_maximum_speed_and_can_pause_on_its_way()
    {
        gun.Acceleration = 1;
        gun.MaxSpeed = 4;
        BulletHandle fast = Fire(2, 180);
        // The first bullet is already in flight and must keep its acceleration, although the gun
        // is now set up differently for the second one.
        gun.Acceleration = 0;
        gun.MaxSpeed = 0;
        gun.HasPause = true;
        gun.PauseStartSeconds = 1;
        gun.PauseEndSeconds = 2;
        BulletHandle paused = Fire(2, 90);
        Run(1.5f);
        // After 1.5 seconds the bullet has flown for 1 second at speed 2 and has been waiting
        // since, so it is 2 units to the left.
        AssertNear(new Vector2(-2, 0), paused.Position);
        Run(1.5f);
        AssertNear(new Vector2(-4, 0), paused.Position);
        // Speeding up from 2 to 4 takes 2 seconds at an average of 3, which makes 6 units. The
        // third second at full speed adds 4. The paused bullet has flown for 2 of the 3 seconds,
        // so it is at 4 units.
        AssertNear(new Vector2(0, -(6 + 4)), fast.Position);
        Assert.Equal(4, fast.Speed);
    }

    [Fact]
    public void Homing_bullet_turns_the_shorter_way_and_flies_straight_on_without_a_target()
    {
        // The target is almost exactly behind the bullet but slightly to the left, so the shorter
        // turn from 0 leads through 90 and not through -90. At 90 degrees per second the heading
        // is about 90 after one second, halfway through the turn.
        GameObject target = new("Target") { Transform = { Position = new Vector2(-0.01f, -50) } };
        BulletHandle bullet = Fire(0.01f, 0, BulletSteering.CreateHoming(target.Transform, 90));
        Run(1);
        Assert.InRange(bullet.Heading, 88, 92);
        target.SetActive(false);
        Run(1);
        Assert.InRange(bullet.Heading, 88, 92);
    }

    [Fact]
    public void Wave_bullet_swings_by_half_its_range_to_each_side()
    {
        // A range of 40 around heading 180 allows 160 to 200. Both extremes must come within 0.2
        // degrees of these limits during the 120 frames, without passing them.
        BulletHandle bullet = Fire(0.1f, 180, BulletSteering.CreateSwaying(10, 40));
        float least = 360;
        float most = 0;
        for (int i = 0; i < 120; i++)
        {
            World.RunFrame();
            least = Math.Min(least, bullet.Heading);
            most = Math.Max(most, bullet.Heading);
        }
        Assert.InRange(least, 160, 160.2f);
        Assert.InRange(most, 199.8f, 200);
    }

    [Fact]
    public void Pausing_the_pattern_timer_stops_only_bullets_and_they_continue_without_a_jump()
    {
        BulletHandle bullet = Fire(1, 180);
        // The world keeps running for 2 seconds while the pattern clock stands still. Had the
        // bullet caught up on that time afterwards, it would be 3 units down instead of 1.
        PatternClock.Pause();
        Run(2);
        PatternClock.Resume();
        Run(1);
        AssertNear(new Vector2(0, -1), bullet.Position);
    }

    [Fact]
    public void Reused_bullet_is_not_affected_by_the_time_limit_or_the_handle_of_the_old_one()
    {
        gun.MaxLifetimeSeconds = 1;
        BulletHandle old = Fire(0.1f, 180);
        Run(0.5f);
        old.End();
        BulletHandle next = Fire(0.1f, 180);
        // The equal Id proves that the slot was reused. Without this the following checks would
        // say nothing about stale handles.
        Assert.Equal(old.Id, next.Id);
        // Ending the old handle a second time must not touch the bullet that now has its Id.
        old.End();
        Run(0.7f);
        // It is 1.2 seconds since the old bullet was fired, so its limit of 1 second has passed,
        // but the new one is just 0.7 seconds old. After another 0.4 seconds the new one exceeds
        // its own limit.
        Assert.True(next.IsAlive);
        Assert.False(old.IsAlive);
        Run(0.4f);
        Assert.False(next.IsAlive);
        Assert.Equal(0, PatternField.Count);
    }

    [Theory]
    [InlineData(180, 14)]
    [InlineData(0, 16)]
    [InlineData(90, 8)]
    public void Bullets_are_removed_outside_the_field(float angle, float seconds)
    {
        // The limit is far longer than the flight, so leaving the field is what ends the bullet.
        // At speed 1 the seconds equal the distance: 14 units down, 16 up and 8 to the left,
        // checked 0.1 seconds before and after.
        gun.MaxLifetimeSeconds = 100;
        BulletHandle bullet = Fire(1, angle);
        Run(seconds - 0.1f);
        Assert.True(bullet.IsAlive);
        Run(0.2f);
        Assert.False(bullet.IsAlive);
    }

    [Theory]
    [InlineData(25, 25)]
    [InlineData(0, 10)]
    public void Burning_ground_below_a_bullet_uses_the_damage_of_the_gun_if_that_is_set(float damage, float burns)
    {
        // The template has its burning zone as a child. With a gun damage of 0 the zone is
        // expected to burn with 10, otherwise with the gun's value.
        Templates.Register(
            "Ember",
            static thing => new GameObject("Ground", parent: thing.Transform).Add<BurningZone>()
        );
        (gun.BulletTemplate, gun.Damage, gun.BulletProcessor) = (
            "Ember",
            damage,
            gun.GameObject.Add<BurningZoneProcessor>()
        );
        Assert.Equal(burns, Fire(1, 180).Object!.GetInChildren<BurningZone>()!.DamagePerSecond);
    }

    /// <summary>
    /// Plays the part of something that a bullet hits. It notes its own name with the tag of the
    /// contact, and ends the bullet unless it resists.
    /// </summary>
    sealed class ContactRecorder : Component
    {
        public List<string> Contacts = [];
        public bool Resists;

        protected override void OnContactBegin(Contact contact)
        {
            EnemyBullet bullet = contact.Object.GetInChildren<EnemyBullet>(inactive: true)!;
            Contacts.Add($"{Name} {contact.Tag}");
            if (!Resists)
                bullet.EndBullet();
        }
    }

    ContactRecorder AddRecorder(string name, string tag, int layer, Vector2 at)
    {
        GameObject thing = new(name)
        {
            Tag = tag,
            Layer = layer,
            Transform = { Position = at },
        };
        thing.Add<CircleCollider>().Radius = 0.3f;
        return thing.Add<ContactRecorder>();
    }

    [Fact]
    public void Bullet_reports_each_contact_once_and_none_after_it_has_ended()
    {
        // Both allies stand at the same point. If they touched each other, OnContactBegin would
        // look for an EnemyBullet on an ally and fail on null.
        Physics.SetLayerCollision(CollisionLayers.Ally, CollisionLayers.Ally, false);
        ContactRecorder ship = AddRecorder("ship", "Player", CollisionLayers.Player, new Vector2(0, -1));
        // The ship lets the bullet pass, so that it reaches the two allies one unit further down.
        ship.Resists = true;
        ContactRecorder ally = AddRecorder("ally", "Untagged", CollisionLayers.Ally, new Vector2(0, -2));
        ContactRecorder behind = AddRecorder("behind", "Untagged", CollisionLayers.Ally, new Vector2(0, -2));
        BulletHandle bullet = Fire(1, 180);
        Run(3);
        Assert.Equal(["ship Deadly"], ship.Contacts);
        // Which of the two overlapping allies is hit first does not matter. The first one ends the
        // bullet, so the other must not get a contact.
        Assert.Equal(1, ally.Contacts.Count + behind.Contacts.Count);
        Assert.False(bullet.IsAlive);
    }

    /// <summary>
    /// Maps the name of a clearer to the action that brings it into play. The shots and obstacles
    /// appear right at BulletPosition, so they overlap the waiting bullets without having to fly
    /// there.
    /// </summary>
    static readonly Dictionary<string, Action<TestShip>> BulletClearers = new()
    {
        ["beam"] = static ship => ship.Controller.ClearingBeam.Start(seconds: 0.5f, radius: 1),
        ["shot"] = static _ => SpawnShot().CanDestroyEnemyBullets = true,
        ["thrown blade"] = static _ => SpawnShot().BulletType = PlayerBulletType.Ship13ThrownBlade,
        ["freezing rocket"] = static _ => SpawnShot().BulletType = PlayerBulletType.Ship11FreezingRocket,
        ["shield"] = static _ => AddObstacle(ContactTags.ShipShield),
        ["blast"] = static _ => AddObstacle(ContactTags.ClearingBlast),
        ["drone bomb"] = static _ => AddObstacle(ContactTags.DroneBombExplosion),
    };

    static readonly Vector2 BulletPosition = new(0, 3);

    static PlayerBullet SpawnShot()
    {
        PlayerBullet shot = Pools.Spawn<PlayerBullet>("PlayerBullet", BulletPosition);
        shot.Initialise(BulletHitShape.Needle, 1, 0.1f);
        return shot;
    }

    static void AddObstacle(string tag)
    {
        GameObject obstacle = new("Obstacle")
        {
            Tag = tag,
            Layer = CollisionLayers.Shield,
            Transform = { Position = BulletPosition },
        };
        obstacle.Add<CircleCollider>().Radius = 0.5f;
    }

    /// <summary>
    /// The test receives just the name and looks up the action itself, so an entry added to the
    /// dictionary is tested without further changes.
    /// </summary>
    public static TheoryData<string> BulletClearerNames => [.. BulletClearers.Keys];

    /// <summary>Most bullets of patterns have no game object, so each clearer has to look for them separately.</summary>
    [Theory]
    [MemberData(nameof(BulletClearerNames))]
    public void Everything_that_clears_bullets_clears_those_with_and_without_a_game_object(string clearer)
    {
        TestShip ship = new();
        // Keeps the ship from firing, so that its ordinary shots do not interfere with the clearer
        // under test.
        ship.Controller.FiringBan.IsDisabledByBoss = true;
        EnemyBullet bullet = Pools.Spawn<EnemyBullet>(EnemyBullet.Template, BulletPosition);
        bullet.Speed = 0;
        PatternField.AddBullet(BulletLooks.Find("orb@red")!, BulletPosition, 0);
        Run(0.1f);
        // Both bullets must still be there before the clearer acts, otherwise their absence
        // afterwards would prove nothing. The count is 1 because the bullet with a game object is
        // not part of PatternField.
        Assert.Equal((true, 1), (bullet.GameObject.IsActive, PatternField.Count));
        BulletClearers[clearer](ship);
        Run(0.1f);
        Assert.Equal((false, 0), (bullet.GameObject.IsActive, PatternField.Count));
    }
}
