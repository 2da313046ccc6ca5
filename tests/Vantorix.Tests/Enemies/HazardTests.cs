namespace Vantorix.Tests;

public class HazardTests : GameTest
{
    readonly TestShip ship;

    public HazardTests() => ship = TestShip.CreateIdle(new Vector2(3, -6));

    public static TheoryData<string, string, int, Action<EnemyBullet>, bool> Touches =>
        new()
        {
            { "the ship", "Player", 0, _ => { }, true },
            { "a blast that clears the field", "ScreenClearer", 0, _ => { }, true },
            { "a shield", "Shield", 0, _ => { }, true },
            { "a shield that it pierces", "Shield", 0, bullet => bullet.CanPierceShield = true, false },
            { "an ordinary shot", "PlayerBullet", 1, _ => { }, false },
            { "a shot that clears bullets", "PlayerBullet", -1, _ => { }, true },
            { "one that it resists", "PlayerBullet", -1, bullet => bullet.CanResistClearers = true, false },
            {
                "one that nothing resists",
                "PlayerBullet",
                PlayerBulletType.Ship11FreezingRocket,
                bullet => bullet.CanResistClearers = true,
                true
            },
        };

    [Theory]
    [MemberData(nameof(Touches))]
    public void Enemy_bullet_is_destroyed_only_by_what_can_stop_it(
        string what,
        string tag,
        int kind,
        Action<EnemyBullet> prepare,
        bool ends
    )
    {
        EnemyBullet bullet = Pools.Spawn<EnemyBullet>("EnemyBullet", new Vector2(0, 2));
        prepare(bullet);
        GameObject other = new(what) { Tag = tag };
        if (tag == "PlayerBullet")
        {
            PlayerBullet shot = other.Add<PlayerBullet>();
            shot.BulletType = Math.Max(0, kind);
            shot.CanDestroyEnemyBullets = kind < 0;
        }
        bullet.HandleContact(other);
        bool ended = !bullet.GameObject.IsActive;
        bullet.CanPierceShield = false;
        bullet.CanResistClearers = false;
        Assert.True(ends == ended, what);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(2, false)]
    public void Explosive_rock_does_not_fire_when_the_ship_is_too_close_to_dodge(float distance, bool fires)
    {
        Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 2));
        ship.Controller.Transform.Position = new Vector2(0, 2 - distance);
        rock.IsExplosive = true;
        rock.DeathShotChance = 101;
        rock.FireDeathShot();
        Run(0.5f);
        Assert.Equal(fires, PatternField.Bullets.Length > 0);
    }

    [Fact]
    public void Thrown_rock_hovers_for_a_while_and_then_falls_once()
    {
        ThrownRock rock = Pools.Spawn<ThrownRock>("ThrownRock", new Vector2(0, 4));
        rock.FlyTo(new Vector2(1, 3));
        Run(1.9f);
        Assert.Equal(new Vector2(1, 3), rock.Transform.Position);
        Run(1);
        Assert.InRange(rock.Transform.Position.Y, -8.9f, 2.9f);
        Run(1);
        Assert.False(rock.GameObject.IsActive);
    }

    [Fact]
    public void Rocks_get_tougher_with_each_difficulty_and_in_later_waves()
    {
        LevelManager level = new GameObject("Level").Add<LevelManager>();
        float normal = MeasureHealth(Difficulties.Normal, wave: 5);
        float hard = MeasureHealth(Difficulties.Hard, wave: 5);
        Assert.True(hard > normal);
        Assert.True(MeasureHealth(Difficulties.Crazy, wave: 5) > hard);
        Assert.True(MeasureHealth(Difficulties.Hard, wave: 8) > hard);

        float MeasureHealth(int difficulty, int wave)
        {
            CurrentBattle.CampaignDifficulty = difficulty;
            level.WaveNumber = wave;
            Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 4));
            rock.ApplyWaveData(new() { Size = 1, Health = 100 });
            return rock.Health;
        }
    }

    [Fact]
    public void Iron_rock_takes_damage_from_beams_but_not_from_shots()
    {
        Rock rock = Pools.Spawn<Rock>("Rock", new Vector2(0, 4));
        rock.ApplyWaveData(
            new()
            {
                Size = 3,
                Health = 100,
                Speed = 1,
                IsIron = true,
            }
        );
        GameObject other = new("Shot") { Tag = "PlayerBullet" };
        other.Add<PlayerBullet>().Damage = 30;
        rock.OnHitBy(other);
        Assert.Equal(100, rock.Health);
        rock.TakeAreaDamage(30, DamageType.Laser);
        Assert.True(rock.Health < 100);
    }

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
        Assert.InRange(far, 0.01f, near / 2);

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
        Run(2);
        Assert.True(Vector2.Distance(new Vector2(1, 1), flyer.Transform.Position) < 0.06f);
        Assert.True(path.HasStopped);
    }

    /// <summary>The player must be able to see what has hit the ship.</summary>
    [Fact]
    public void Bomb_that_hits_the_ship_explodes_visibly_and_hits_only_once()
    {
        TestBattle.Begin();
        PlayerShip ship = PlayerShip.Instance;
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>("EnemyBomb", ship.Transform.Position + new Vector2(0, 0.1f));
        bomb.Prepare(false);
        Run(0.1f);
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
        late.StartDelay = 8;
        Pools.Despawn(late.GameObject);
        LaserBomb next = Pools.Spawn<LaserBomb>("LaserBomb");
        next.StartCountdown();
        Run(2.2f);
        Assert.Equal((late, true), (next, next.Transform.Find("Beam")!.GameObject.IsActive));
    }
}
