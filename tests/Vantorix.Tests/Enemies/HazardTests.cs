namespace Vantorix.Tests;

public class HazardTests
{
    readonly TestShip ship = new();

    public HazardTests()
    {
        GameStart.Register();
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(3, -6);
    }

    public static TheoryData<string, string, int, Action<EBull>, bool> Touches =>
        new()
        {
            { "the ship", "Player", 0, _ => { }, true },
            { "a cleared screen", "destroyall", 0, _ => { }, true },
            { "a shield", "shield", 0, _ => { }, true },
            { "a shield that it pierces", "shield", 0, bullet => bullet.canPierceShield = true, false },
            { "an ordinary shot", "bull", 1, _ => { }, false },
            { "a shot that clears bullets", "bull", -1, _ => { }, true },
            { "one that it resists", "bull", -1, bullet => bullet.canIgnoreDestroyers = true, false },
            {
                "one that nothing resists",
                "bull",
                BulletController.BULLET_ROCKET_11,
                bullet => bullet.canIgnoreDestroyers = true,
                true
            },
        };

    [Theory]
    [MemberData(nameof(Touches))]
    public void Enemy_bullet_is_destroyed_only_by_what_can_stop_it(
        string what,
        string tag,
        int kind,
        Action<EBull> prepare,
        bool ends
    )
    {
        EBull bullet = Pools.Spawn<EBull>("BullEnemy", new Vector2(0, 2));
        prepare(bullet);
        GameObject other = new(what) { Tag = tag };
        if (tag == "bull")
        {
            BulletController shot = other.Add<BulletController>();
            shot.typeBull = Math.Max(0, kind);
            shot.canDestroyEBulls = kind < 0;
        }
        bullet.HandleContact(other);
        bool ended = !bullet.GameObject.Active;
        bullet.canPierceShield = false;
        bullet.canIgnoreDestroyers = false;
        Assert.True(ends == ended, what);
    }

    [Fact]
    public void Thrown_rock_hovers_for_a_while_and_then_falls_once()
    {
        StoneBullet rock = Pools.Spawn<StoneBullet>("StoneBullet", new Vector2(0, 4));
        rock.StartMove(new Vector2(1, 3));
        TestShip.Run(1.9f);
        Assert.Equal(new Vector2(1, 3), rock.Transform.Position);
        TestShip.Run(1);
        Assert.InRange(rock.Transform.Position.Y, -8.9f, 2.9f);
        TestShip.Run(1);
        Assert.False(rock.GameObject.Active);
    }

    [Theory]
    [InlineData(2, 5, 300)]
    [InlineData(0, 5, 100)]
    public void Health_of_rocks_grows_with_difficulty_and_wave(int difficulty, int wave, float hp)
    {
        new GameObject("Level").Add<LevelManager>().countWave = wave;
        GameManager.difficultLevelCampaign = difficulty;
        Stone rock = Pools.Spawn<Stone>("Rock", new Vector2(0, 4));
        rock.SetInfo(
            new()
            {
                type = 1,
                hp = 100,
                speed = 1,
            }
        );
        Assert.Equal((hp, 100f), (rock.hp, rock.maxHp));
        GameManager.difficultLevelCampaign = 0;
    }

    [Fact]
    public void Iron_rock_takes_damage_from_beams_but_not_from_shots()
    {
        Stone rock = Pools.Spawn<Stone>("Rock", new Vector2(0, 4));
        rock.SetInfo(
            new()
            {
                type = 3,
                hp = 100,
                speed = 1,
                isIron = true,
            }
        );
        GameObject other = new("Shot") { Tag = "bull" };
        other.Add<BulletController>().dmg = 30;
        rock.OnGetHit(other);
        Assert.Equal(100, rock.hp);
        rock.TakeDamageByLaser(30, DamageType.Beam);
        Assert.True(rock.hp < 100);
    }

    [Theory]
    [InlineData(-5, 0, -3.8f, 1.2f)]
    [InlineData(5, 0, 3.8f, -1.2f)]
    [InlineData(0, -7, 0.73f, -6.27f)]
    [InlineData(1, 2, 1, 2)]
    public void Targets_of_lunging_enemies_are_kept_within_the_field(float x, float y, float toX, float toY)
    {
        Assert.True(Vector2.Distance(new Vector2(toX, toY), EnemyFly.KeepInField(new Vector2(x, y))) < 0.001f);
    }

    [Fact]
    public void A_web_slows_the_ship_only_while_it_is_near()
    {
        GameObject web = Pools.Spawn("Bull_StickyBomb", ship.Controller.Transform.Position);
        TestShip.Run(0.1f);
        Assert.Equal(web.Get<MGWebber>(), Assert.Single(ship.Controller.webbers));
        ship.Controller.Transform.Position += new Vector2(-2, 0);
        TestShip.Run(0.1f);
        Assert.Empty(ship.Controller.webbers);
        ship.Controller.Transform.Position = web.Transform.Position;
        TestShip.Run(5);
        Assert.Empty(ship.Controller.webbers);
    }

    [Fact]
    public void A_path_without_a_loop_ends_at_its_last_point()
    {
        GameObject flyer = new("Flyer");
        EnemyPathMovement path = flyer.Add<EnemyPathMovement>();
        path.paths = [Vector2.Zero, new(1, 0), new(1, 1)];
        path.LoopPath = false;
        path.speed = 4;
        TestShip.Run(2);
        Assert.True(Vector2.Distance(new Vector2(1, 1), flyer.Transform.Position) < 0.06f);
        Assert.True(path.dontMove);
    }

    /// <summary>The player must be able to see what has hit the ship.</summary>
    [Fact]
    public void Bomb_that_hits_the_ship_explodes_visibly_and_hits_only_once()
    {
        TestBattle.Begin();
        Player ship = Player.Instance;
        Ebomb bomb = Pools.Spawn<Ebomb>("BombEnemy", ship.Transform.Position + new Vector2(0, 0.1f));
        bomb.SetNew(false);
        TestShip.Run(0.1f);
        Assert.Equal((true, false, bomb.GameObject), (bomb.effect!.Active, bomb.collider!.Enabled, ship.struckBy));
        TestShip.Run(2);
        Assert.False(bomb.GameObject.Active);
    }

    /// <summary>Fire that the bomb leaves behind burns on.</summary>
    [Theory]
    [InlineData(false, 0.3f, true)]
    [InlineData(false, 0.55f, false)]
    [InlineData(true, 2, true)]
    public void Explosion_kills_as_long_as_it_is_visible(bool leavesFire, float seconds, bool kills)
    {
        Ebomb bomb = Pools.Spawn<Ebomb>("BombEnemy", new Vector2(0, 2));
        bomb.SetNew(leavesFire);
        TestShip.Run(0.1f);
        bomb.Explosive();
        TestShip.Run(seconds);
        Assert.Equal((true, kills), (bomb.GameObject.Active, bomb.collider!.Enabled));
    }

    /// <summary>It explodes as soon as it comes to rest, so a warning at that moment would be too late.</summary>
    [Fact]
    public void Dynamite_shows_its_reach_while_it_is_still_flying()
    {
        Ebomb dynamite = Pools.Spawn<Ebomb>("DynamiteEnemy", new Vector2(0, 6));
        dynamite.DynamiteFire();
        TestShip.Run(0.5f);
        Assert.False(dynamite.isActiveBomb);
        Assert.True(dynamite.Transform.Find("Reach")!.GameObject.Get<SpriteRenderer>()!.Color.A > 0.3f);
    }

    /// <summary>
    /// The last laser of a wave has a long delay. Lasers of traps come from the same pool and must not inherit it.
    /// </summary>
    [Fact]
    public void Falling_laser_reused_from_the_pool_has_its_usual_delay()
    {
        BombLaser late = Pools.Spawn<BombLaser>("BombLaser");
        late.timeDelayStart = 8;
        Pools.Despawn(late.GameObject);
        BombLaser next = Pools.Spawn<BombLaser>("BombLaser");
        next.StartBomb();
        TestShip.Run(2.2f);
        Assert.Equal((late, true), (next, next.Transform.Find("Beam")!.GameObject.Active));
    }
}
