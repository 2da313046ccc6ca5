/*
 * Checks the dangers of the field apart from the enemies' ordinary fire: what stops a bullet, how
 * webs and black holes move the ship, and when bombs, dynamite, lasers and bouncing bullets take
 * effect. Contacts with enemy bullets are tested by handing an object to HandleContact, without
 * any movement. The other hazards run in game time, and the lengths of the runs lie on either side
 * of the moment in question. Pooled hazards must be prepared or started after spawning, as the
 * tests do.
 */
namespace Vantorix.Tests;

public class HazardTests : GameTest
{
    readonly TestShip ship;

    public HazardTests() => ship = TestShip.CreateIdle(new Vector2(3, -6));

    static GameObject CreateObstacle(string tag) => new("Obstacle") { Tag = tag };

    /// <summary>
    /// The defaults give a shot that leaves enemy bullets alone; a case changes only the property
    /// it is about.
    /// </summary>
    static GameObject CreateShot(bool canClear = false, int type = PlayerBulletType.OrdinaryBullet)
    {
        GameObject thing = CreateObstacle("PlayerBullet");
        PlayerBullet shot = thing.Add<PlayerBullet>();
        (shot.CanDestroyEnemyBullets, shot.BulletType) = (canClear, type);
        return thing;
    }

    static void Resist(EnemyBullet bullet) => bullet.CanResistClearers = true;

    /// <summary>
    /// Each entry says how to make the touching object, what to change on the bullet beforehand, if
    /// anything, and whether the bullet ends. The objects are made by functions, so they come into
    /// being within the running test and not when this static table is filled.
    /// </summary>
    static readonly Dictionary<string, (Func<GameObject> Create, Action<EnemyBullet>? Prepare, bool Ends)> Touches =
        new()
        {
            ["the ship"] = (static () => CreateObstacle("Player"), null, true),
            ["a blast that clears the field"] = (static () => CreateObstacle("ScreenClearer"), null, true),
            ["a shield"] = (static () => CreateObstacle("Shield"), null, true),
            ["a shield that it pierces"] = (
                static () => CreateObstacle("Shield"),
                static bullet => bullet.CanPierceShield = true,
                false
            ),
            ["an ordinary shot"] = (static () => CreateShot(), null, false),
            ["a shot that clears bullets"] = (static () => CreateShot(canClear: true), null, true),
            ["a shot that it resists"] = (static () => CreateShot(canClear: true), Resist, false),
            ["a shot that nothing resists"] = (
                static () => CreateShot(type: PlayerBulletType.Ship11FreezingRocket),
                Resist,
                true
            ),
        };

    public static TheoryData<string> TouchNames => [.. Touches.Keys];

    [Theory]
    [MemberData(nameof(TouchNames))]
    public void Enemy_bullet_is_destroyed_only_by_what_can_stop_it(string touch)
    {
        EnemyBullet bullet = Pools.Spawn<EnemyBullet>("EnemyBullet", new Vector2(0, 2));
        Touches[touch].Prepare?.Invoke(bullet);
        bullet.HandleContact(Touches[touch].Create());
        Assert.Equal(Touches[touch].Ends, !bullet.GameObject.IsActive);
    }

    /// <summary>
    /// The expected points keep x within 3.8 and y within 6.27, and what is cut from one coordinate
    /// also shifts the other. For (5, 0), the 1.2 beyond the edge makes y -1.2. For (5, -7),
    /// cutting 0.73 from y takes x to 5.73, and cutting 1.93 from x then takes y from -6.27 to
    /// -4.34. A point inside stays as it is.
    /// </summary>
    [Theory]
    [InlineData(-5, 0, -3.8f, 1.2f)]
    [InlineData(5, 0, 3.8f, -1.2f)]
    [InlineData(0, -7, 0.73f, -6.27f)]
    [InlineData(5, -7, 3.8f, -4.34f)]
    [InlineData(-5, 7, -3.8f, 4.34f)]
    [InlineData(1, 2, 1, 2)]
    public void Targets_of_lunging_enemies_are_kept_within_the_field(float x, float y, float toX, float toY)
    {
        Assert.True(Vector2.Distance(new Vector2(toX, toY), ShipLunge.KeepInField(new Vector2(x, y))) < 0.001f);
    }

    [Fact]
    public void A_web_slows_the_ship_only_while_it_is_near()
    {
        GameObject web = Pools.Spawn("StickyWeb", ship.Controller.Transform.Position);
        Run(0.1f);
        Assert.Equal(web.Get<ShipSlower>(), Assert.Single(ship.Controller.Steering.SlowingWebs));
        ship.Controller.Transform.Position += new Vector2(-2, 0);
        Run(0.1f);
        Assert.Empty(ship.Controller.Steering.SlowingWebs);
        // The ship returns to the web and stays there, so the list can only become empty if the
        // web stops holding it within 5 seconds.
        ship.Controller.Transform.Position = web.Transform.Position;
        Run(5);
        Assert.Empty(ship.Controller.Steering.SlowingWebs);
    }

    [Fact]
    public void Black_hole_pulls_the_ship_faster_the_nearer_it_is()
    {
        Pools.Spawn("Enemies/BlackHole", Vector2.Zero);
        float far = Pull(3);
        float near = Pull(1);
        // The pull at distance 3 must be noticeable, and at distance 1 at least twice as strong.
        Assert.InRange(far, 0.01f, near / 2);

        // Puts the ship straight below the hole and returns how much nearer it has come after a
        // tenth of a second. The position is set anew, so the measurements do not build on each
        // other.
        float Pull(float distance)
        {
            Transform pulled = ship.Controller.Transform;
            pulled.Position = new Vector2(0, -distance);
            Run(0.1f);
            return distance - pulled.Position.Length();
        }
    }

    [Fact]
    public void Path_ends_at_its_last_point()
    {
        GameObject flyer = new("Flyer");
        EnemyPathMovement path = flyer.Add<EnemyPathMovement>();
        path.Points = [Vector2.Zero, new(1, 0), new(1, 1)];
        path.Speed = 4;
        // The path is 2 units long and takes half a second at speed 4, so there is plenty of time
        // to overshoot if the flyer did not stop.
        Run(2);
        Assert.True(Vector2.Distance(new Vector2(1, 1), flyer.Transform.Position) < 0.06f);
        Assert.True(path.HasStopped);
    }

    /// <summary>The player must be able to see what has hit the ship.</summary>
    [Fact]
    public void Bomb_that_hits_the_ship_explodes_visibly_and_hits_only_once()
    {
        TestBattle.Begin();
        // Hides the field of the same name: this test needs the ship of a real battle, which
        // records what has struck it.
        PlayerShip ship = PlayerShip.Instance;
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>("EnemyBomb", ship.Transform.Position + new Vector2(0, 0.1f));
        bomb.Prepare(false);
        Run(0.1f);
        // The blast is visible while the collider is already off, so the same explosion cannot
        // strike a second time.
        Assert.Equal(
            (true, false, bomb.GameObject),
            (bomb.BlastEffect!.IsActive, bomb.Collider!.Enabled, ship.StrikingObject)
        );
        Run(2);
        Assert.False(bomb.GameObject.IsActive);
    }

    /// <summary>Fire that the bomb leaves behind burns on.</summary>
    [Theory]
    [InlineData(false, 0.3f, true)]
    [InlineData(false, 0.55f, false)]
    [InlineData(true, 2, true)]
    public void Explosion_kills_as_long_as_it_is_visible(bool leavesFire, float seconds, bool kills)
    {
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>("EnemyBomb", new Vector2(0, 2));
        bomb.Prepare(leavesFire);
        Run(0.1f);
        bomb.Explode();
        Run(seconds);
        // The bomb is still active in all three cases, so the collider alone decides whether it
        // kills. Without fire it is on at 0.3 seconds and off at 0.55; with fire it is still on
        // after 2.
        Assert.Equal((true, kills), (bomb.GameObject.IsActive, bomb.Collider!.Enabled));
    }

    /// <summary>It explodes as soon as it comes to rest, so a warning at that moment would be too late.</summary>
    [Fact]
    public void Dynamite_shows_its_reach_while_it_is_still_flying()
    {
        Dynamite dynamite = Pools.Spawn<Dynamite>("Dynamite", new Vector2(0, 6));
        dynamite.Throw();
        Run(0.5f);
        Assert.False(dynamite.IsArmed);
        Assert.True(dynamite.Transform.Find("Reach")!.GameObject.Get<SpriteRenderer>()!.Color.A > 0.3f);
    }

    /// <summary>
    /// The last laser of a wave has a long delay. Lasers of traps come from the same pool and must not inherit it.
    /// </summary>
    [Fact]
    public void Falling_laser_reused_from_the_pool_has_its_usual_delay()
    {
        LaserBomb late = Pools.Spawn<LaserBomb>("LaserBomb");
        // Changed just before the laser goes back to the pool, so the next spawn has to restore
        // the usual delay.
        late.StartDelay = 8;
        Pools.Despawn(late.GameObject);
        LaserBomb next = Pools.Spawn<LaserBomb>("LaserBomb");
        next.StartCountdown();
        // Enough for the usual delay but not for one of 8 seconds, so an active beam proves that
        // the delay was restored.
        Run(2.2f);
        Assert.Equal((late, true), (next, next.Transform.Find("Beam")!.GameObject.IsActive));
    }

    /// <summary>After its last bounce, the bullet flies through the wall without any more effects.</summary>
    [Fact]
    public void Bouncing_bullet_leaves_the_field_after_its_last_bounce()
    {
        const float WallX = 1;
        foreach (float x in (float[])[-WallX, WallX])
        {
            GameObject wall = new("BoxReflect") { Layer = CollisionLayers.Wall, Transform = { Position = new(x, 0) } };
            wall.Add<BoxCollider>().Size = new Vector2(0.1f, 4);
        }
        BouncingBullet bullet = new GameObject("Spark").Add<BouncingBullet>();
        (bullet.MaxBounces, bullet.ImpactEffect) = (2, "BossHit");
        // Turned by -90 degrees, the bullet's upward direction points to the right, towards the
        // wall at x = 1.
        bullet.Transform.Rotation = -90;
        List<float> headings = [];
        for (int frame = 0; frame < 200; frame++)
        {
            headings.Add(MathF.Round(bullet.Transform.Up.X));
            // The test moves the bullet itself, 0.05 a frame and 10 units in all. The way to the
            // right wall, back to the left one and to the right again takes about 5, so enough is
            // left to fly well past the wall.
            bullet.Transform.Position += bullet.Transform.Up * 0.05f;
            Run(Time.FrameSeconds);
        }
        // Keeps a heading only where it differs from the one before, which turns 200 frames into
        // the flights between bounces: right, left and right again.
        Assert.Equal([1, -1, 1], headings.Where((heading, i) => i == 0 || heading != headings[i - 1]));
        Assert.True(bullet.Transform.Position.X > 2 * WallX);
        // The impact furthest to the right must belong to the first bounce, on the near side of
        // the wall. An effect from passing through would lie beyond it.
        float lastImpactX = GameObject.FindAll<ReusedExplosion>().Max(static impact => impact.Transform.Position.X);
        Assert.InRange(lastImpactX, 0, WallX);
    }
}
